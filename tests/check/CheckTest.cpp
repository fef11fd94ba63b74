/*
 * The checking program is run as a process of its own on small books written into temporary
 * folders, and its output is compared with the expected text. That output ends with the exit code,
 * so one comparison covers the messages, their order and the result: warnings alone leave 0,
 * faults give 1. The larger tests write one case on each line of a book, so that the line number
 * in a message tells which case it belongs to.
 */
#include <gmock/gmock.h>

#include <filesystem>
#include <regex>

#include "Files.h"
#include "Image.h"
#include "Paths.h"
#include "RunProgram.h"
#include "TestFolders.h"

using testing::HasSubstr;

namespace {

// Quoted, since it becomes part of a command line, where a space in the path would split it.
std::string book() { return quoted(paths::tests + "/creativeDatabase/reading/book"); }

// The arguments go to the command line as they stand, so quoting is up to the caller. The text
// returned ends with "exit" and the code, without a line break after it.
std::string check(const std::string& arguments) {
    return runProgram(quoted(paths::build + "/bin/mirovel-check") + " " + arguments);
}

// Reads the book and writes a copy, then reads the copy and writes another. Both trees must be the
// stored one, so nothing the tree shows may get lost on the way.
TEST(Check, printsABookAndWritesOneThatReadsAlike) {
    const TestFolders folders;
    const std::string copy = folders / "copy", again = folders / "again";
    const std::string tree = *stage::readFile(paths::tests + "/check/book.tree") + "exit 1";
    const auto print = [](const std::string& arguments) {  // its pictures, sounds and behaviours don't exist
        // The dot doesn't match a line break, so the expression removes single whole lines with
        // their ends and leaves the tree and the exit code, which stays 1, as they are.
        return std::regex_replace(check("--tree --write " + arguments),
                                  std::regex(".*: (warning:|there is no behaviour) .*\n"), "");
    };
    EXPECT_EQ(print(copy + " " + book()), tree);
    // Has to follow the line above, which wrote the copy that is read here.
    EXPECT_EQ(print(again + " " + copy), tree);

    // The elements are looked for by name in the written file, because comparing trees would miss
    // whatever the tree itself leaves out.
    const std::string written = *stage::readFile(copy + "/Mirovel.xml");
    for (const char* element : {"qzFunction", "qzActivity", "qzPlatformDialog", "qzStarsDialog", "qzTag",
                                "qzHealthCompound", "qzMuteHelpPage", "qzBackBehaviour", "qzSoundList"})
        EXPECT_THAT(written, HasSubstr(std::string("<") + element));
    // What is written from the copy must be the copy again, byte for byte: writing has settled
    // after the first time.
    for (const char* file : {"/Mirovel.xml", "/MirovelMenu.xml", "/scenes/night.xml"})
        EXPECT_EQ(stage::readFile(again + file), stage::readFile(copy + file));
}

TEST(Check, leavesVariablesAndScriptsAsTheyAreWritten) {
    const TestFolders folders;
    // The variables stand in fields of different kinds: names, an id and a yes or no. None of them
    // may be worked out or turned into a default while the book is read.
    folders.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName='pond' qzNextSceneName='#next'><qzLayer>
        <qzObject qzType='lable' qzImage='go' qzId='#whose' qzVisible='#shown'><qzActionsGroup>
            <qzAction qzType='moveToScene' qzSceneName='script:pick'/>
        </qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>)");
    // The bare exit code also shows that a page named by a variable or a script isn't reported as
    // missing.
    EXPECT_EQ(check("--write " + (folders / "copy") + " " + (folders / "content")), "exit 0");
    // The attributes come back as elements, hence the angle brackets around the texts. A file that
    // wasn't written counts as empty and fails the match.
    for (const char* text : {">#next<", ">#shown<", ">#whose<", ">script:pick<"})
        EXPECT_THAT(stage::readFile(folders / "copy/Mirovel.xml").value_or(""), HasSubstr(text));
}

// A page that is imported on demand has a function and an activity beside it in its own file. They
// must be written into that file, not dropped because they belong to no page.
TEST(Check, writesWhatStandsBesideAPageThatIsReadOnDemand) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzSceneImport dynamic='yes'>sky.xml</qzSceneImport>");
    folders.write("content/sky.xml",
                  "<qzFunction name='flap'><qzFunctionBody><qzActionsGroup/></qzFunctionBody></qzFunction>"
                  "<qzActivity qzName='flying' qzSceneNameList='sky'/><qzScene/>");
    EXPECT_EQ(check("--write " + (folders / "copy") + " " + (folders / "content")), "exit 0");
    // The second round reads what the first one wrote, so it fails as well if the function or the
    // activity is written in a form that can't be read.
    EXPECT_EQ(check("--write " + (folders / "again") + " " + (folders / "copy")), "exit 0");
    for (const char* text : {"flap", "flying"})
        EXPECT_THAT(stage::readFile(folders / "again/sky.xml").value_or(""), HasSubstr(text));
}

TEST(Check, tellsEachFaultInOneLine) {
    const TestFolders folders;
    // Written once just to learn its path; told() then replaces the text of this same file for
    // each case.
    const std::string path = folders.write("content/Mirovel.xml"), content = folders / "content";
    const std::string scene =
        "<qzScene qzName='sky'>\n<qzLayer><qzObject qzType='regularSprite' qzImage='a'>";
    const auto told = [&](const std::string& xml) {
        folders.write("content/Mirovel.xml", xml);
        return check(content);
    };
    EXPECT_EQ(told("<qzScenes>\n<qzSky>2</qzSky></qzScenes>"),
              path +
                  ":2: Property <qzSky> under <qzScenes> is not part of XML struct.  The Value of this node "
                  "is 2\nexit 1");
    // One line of the book can give two messages. Both are warnings, so the exit code stays 0.
    EXPECT_EQ(told(scene + "<qzActionsGroup><qzAction qzType='fly'/></qzActionsGroup></qzObject></qzLayer>"
                           "</qzScene>"),
              path + ":2: warning: Can't create action from type - \"fly\"\n" + path +
                  ":2: warning: there is no file a\nexit 0");
    EXPECT_EQ(told(""), path + ":1: there is no book\nexit 1");

    folders.write("content/packages/p/p.manifest", "<Dependencies/>");
    const std::string script = folders.write("content/packages/p/p.lua", "a = 1\nb = = 2");
    EXPECT_EQ(told("<qzScene qzName='sky'/>"), script + ":2: unexpected symbol near '='\nexit 1");
}

TEST(Check, warnsOfWhatWontPlay) {
    const TestFolders folders;
    // A real picture, so that the object itself gives no warning.
    stage::Image(1, 1).save(folders / "content/frog.png");
    const std::string path =
        folders.write("content/Mirovel.xml", R"(<qzScenes><qzScene qzName='pond'><qzLayer>
        <qzObject qzType='regularSprite' qzImage='frog.png'><qzActionsGroup>
            <qzOperator qzScript='return taps = 1'/>
            <qzAction qzType='playSound'
                      qzFile='croak.ogg'/>
            <qzAction qzType='moveToScene' qzSceneName='Pond'/>
            <qzAction qzType='moveToScene' qzSceneName='pond'/>
            <qzAction qzType='moveToScene' qzSceneName='late'/>
            <qzAction qzType='moveToScene' qzSceneName='night'/>
        </qzActionsGroup></qzObject>
        <qzObject qzType='lable' qzImage='quak' qzId='word'/>
        <qzObject qzType='lable' qzImage='croak' qzId='word'/></qzLayer></qzScene>
        <qzSceneImport dynamic='yes'>late.xml</qzSceneImport></qzScenes>)");
    // The page night is known by its name only once this file has been read, so moving there gets
    // a special warning. Moving to late, the name of the file, gets none.
    folders.write("content/late.xml", "<qzScene qzName='night'/>");
    // Names of pages are compared with their case: Pond is missing although pond is there. The
    // second of two equal ids is the one reported.
    const std::string warnings = path + ":3: warning: script:1: '<eof>' expected near '='\n" + path +
                                 ":5: warning: there is no file croak.ogg\n" + path +
                                 ":6: warning: there is no scene Pond\n" + path +
                                 ":9: warning: there is no scene night until late.xml has been read\n" +
                                 path + ":12: warning: qzId should be unique: 'word'\n";
    EXPECT_EQ(check(folders / "content"), warnings + "exit 0");
}

TEST(Check, warnsOfWhatThePlayerWouldLookForInVain) {
    const TestFolders folders;
    stage::Image(1, 1).save(folders / "content/frog.png");
    folders.write("content/packages/p/p.manifest", "<Dependencies/>");
    // The behaviour declares the property height and mentions the word leaves. Both count later: a
    // property has to be declared, and a layer named in a script may be made by it.
    folders.write("content/packages/p/Hop.bvr", "self:property { name = 'height' } madeByScript = 'leaves'");
    // The names are put together while the script runs. The beginning 'petal' is enough for petal3
    // to be accepted.
    folders.write("content/packages/p/p.lua", "for i = 1, 5 do grow('petal' .. i) end");
    const auto layer = [](const std::string& inside, const std::string& name = "all") {
        return "<qzLayer qzName='" + name + "'>" + inside + "</qzLayer>";
    };
    // A button with the id 4 that loads the layer of the given name. It stands on a layer called
    // all, so loads("all") finds its target on its own page.
    const auto loads = [&](const std::string& name) {
        return layer(
            "<qzObject qzType='lable' qzImage='go' qzId='4'><qzActionsGroup><qzAction qzType='loadLayer' "
            "qzData='" +
            name + "'/></qzActionsGroup></qzObject>");
    };
    // The button from loads() is the object 4 that the lists refer to. A range is taken apart, so
    // "3-4" asks for 3 and 4 and just 3 is missing; 0 passes without an object.
    const auto counts = [&](const std::string& ids) {
        return loads("all") +
               layer("<qzObject qzType='countingGame' qzImage='-' qzGroupOfObjectsIdList='" + ids + "'/>");
    };
    // Both macros hold an object with the same id. As neither is invoked, there is no double id to
    // warn of.
    const auto macro = [](const std::string& name) {
        return "<qzMacro name='" + name + "'><qzMacroBody><qzObject qzId='twin'/></qzMacroBody></qzMacro>";
    };
    // The target of the button is a parameter, so whether the page exists can be told only where
    // the macro is invoked.
    const std::string arrow =
        "<qzMacro name='arrow'><qzMacroParams><qzMacroParamDef name='$to'/></qzMacroParams><qzMacroBody>"
        "<qzObject qzType='lable' qzImage='go'><qzActionsGroup><qzAction qzType='moveToScene' "
        "qzSceneName='$to'/></qzActionsGroup></qzObject></qzMacroBody></qzMacro>";
    // The value is checked as if it stood in the action itself: page2 is the scene of the first
    // case, Page2 differs by its case, and a variable or an empty name isn't looked up.
    const auto leads = [](const std::string& page) {
        return "<qzMacroInvoke macro_name='arrow'><qzMacroParam name='$to' value='" + page +
               "'/></qzMacroInvoke>";
    };
    const auto menu = [&](const std::string& type, const std::string& list) {
        return layer("<qzObject qzType='" + type + "' qzImage='menu' " + list + "/>");
    };
    // Each pair holds the inside of a scene and the warning it must give, where an empty text
    // means none. A property may have a number added, so height2 passes while the misspelt heigth
    // doesn't. Lists are split at the commas alone: in 'home, info' the space stays with the
    // second name, which is therefore unknown.
    const std::pair<std::string, std::string> cases[]{
        {loads("all"), ""},
        {loads("leaves"), ""},
        {loads("petal3"), ""},
        {loads("copy") + "<qzFunction name='copies'><qzFunctionBody><qzActionsGroup><qzAction "
                         "qzType='copyLayer' qzName='copy'/></qzActionsGroup></qzFunctionBody></qzFunction>",
         ""},
        {layer(macro("one") + macro("other")), ""},
        {loads("starsDialog"), ""},
        {loads("sky"), "there is no layer sky on this page"},
        {counts("0,4"), ""},
        {counts("3-4"), "there is no object 3"},
        {layer("<qzBehavior qzName='Hop'><qzProperties height='2'/></qzBehavior>"), ""},
        {layer("<qzBehavior qzName='Hop'><qzProperties height2='2'/></qzBehavior>"), ""},
        {layer("<qzBehavior qzName='Hop'><qzProperties heigth='2'/></qzBehavior>"),
         "no behaviour reads heigth"},
        {layer("<qzObject qzType='compoundReadAlong' qzImage='Hop!' qzBasePositionX='50'/>",
               "readAlongLayer"),
         ""},
        {layer(arrow + leads("page2") + leads("#last") + leads("")), ""},
        {layer(leads("Page2")), "there is no scene Page2"},
        {menu("gamesMenu", "qzGamesIdList='paint'") + menu("actionsMenu", "qzButtonsIdList=''"), ""},
        {menu("gamesMenu", "qzGamesIdList='paint,chess'"), "the menu has no game 'chess'"},
        {menu("actionsMenu", "qzButtonsIdList='home, info'"), "the menu has no button ' info'"},
        {"<qzExternalGameLayer qzName='game' qzType='tinsora'/>", ""},
        {"<qzExternalGameLayer qzName='game' qzType='chess'/>", "there is no game chess"},
    };
    const std::string path = folders / "content/Mirovel.xml";
    std::string book = "<qzScenes qzReadAlongWhiteBox='frog.png'>", warnings;
    // The first line holds the opening tag and each case begins a new one, so counting starts at
    // 2. The scenes carry the same number in their names.
    for (int line = 2; const auto& [inside, warning] : cases) {
        book += "\n<qzScene qzName='page" + std::to_string(line) + "'>" + inside + "</qzScene>";
        if (!warning.empty()) warnings += path + ":" + std::to_string(line) + ": warning: " + warning + "\n";
        ++line;
    }
    // These two texts have neither a frame nor a position. The first stands on a layer of the
    // right name but lacks the picture that the book names for it; the second fails because the
    // layer's name is written with a small a.
    for (const auto& [name, fault] :
         {std::pair{"readAlongLayer", "there is no picture frog.png on its layer"},
          {"readalongLayer", "only a \"readAlongLayer\" gives it one"}}) {
        book += "<qzScene qzName='" + std::string(name) + "'>" +
                layer("<qzObject qzType='compoundReadAlong' qzImage='Hop!'/>", name) + "</qzScene>";
        warnings += path + ":1: warning: " + name + ": The text of \"" + name +
                    "\" has no frame and no place of its own: " + fault + "\n";
    }
    folders.write("content/Mirovel.xml", book + "</qzScenes>");
    EXPECT_EQ(check(folders / "content"), warnings + "exit 0");
}

TEST(Check, tellsOfAMissingPageWhereItIsImported) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='pond'/></qzScenes>");
    const std::string path =
        folders.write("content/Mirovel0.xml", "\n<qzSceneImport dynamic='yes'>gone.xml</qzSceneImport>");
    EXPECT_EQ(check(folders / "content"), path + ":2: there is no file gone.xml\nexit 1");
}

// A picture may come from a file, from a sheet or from an action that makes it while the book is
// played. The cases tell apart which of these count for which use.
TEST(Check, knowsWhichFilesAndFramesThePlayerFinds) {
    const TestFolders folders;
    stage::Image(1, 1).save(folders / "content/frog.png");
    // The sheets don't name their pictures, so a file of the same name as the sheet lies beside
    // each.
    for (const auto& [sheet, frame] :
         {std::pair<std::string, std::string>{"birds", "robin.png"}, {"leaves", "oak.png"}}) {
        stage::Image(1, 1).save(folders / ("content/" + sheet + ".png"));
        folders.write("content/" + sheet + ".plist",
                      "<plist version='1.0'><dict><key>frames</key><dict><key>" + frame +
                          "</key><string>0,0,1,1</string></dict></dict></plist>");
    }
    // Empty, since it is enough for the controller's list that the file exists.
    folders.write("content/items.plist", "<plist version='1.0'><dict/></plist>");
    // The frame is listed, but the picture of the sheet is missing. The object that uses the frame
    // gets no warning; the sheet gets one, on its second line.
    folders.write("content/torn.plist",
                  "<plist version='1.0'><dict><key>frames</key><dict><key>ash.png</key><string/></dict>\n"
                  "<key>textureFileName</key><string>half.png</string></dict></plist>");

    const auto shows = [](const std::string& image, const std::string& type = "regularSprite") {
        return "<qzObject qzType='" + type + "'>" + image + "</qzObject>";
    };
    const auto plays = [](const std::string& actions) {
        return "<qzObject qzType='lable' qzImage='go'><qzActionsGroup><qzSequenceGroup>" + actions +
               "</qzSequenceGroup></qzActionsGroup></qzObject>";
    };
    // The second argument begins inside the opening tag: it brings the remaining attributes, the
    // closing bracket and, where needed, the content.
    const auto action = [&](const std::string& type, const std::string& inside) {
        return plays("<qzAction qzType='" + type + "' " + inside + "</qzAction>");
    };
    // The file is named by the function's parameter, so kept.png is known as a saved picture
    // through the call that passes this name.
    const auto function = [](const std::string& body) {
        return "<qzFunction name='keep'><qzFunctionParams><qzFunctionParamDef "
               "name='$name'/></qzFunctionParams>"
               "<qzFunctionBody><qzActionsGroup><qzAction qzType='saveLayerToPng' " +
               body + "/></qzActionsGroup></qzFunctionBody></qzFunction>";
    };
    // The parameter ends up in a number, so a comma in the value of an invocation has to be
    // noticed there.
    const std::string grow =
        "<qzMacro name='grow'><qzMacroParams><qzMacroParamDef name='$by'/></qzMacroParams><qzMacroBody>"
        "<qzObject qzType='lable' qzImage='go' qzScale='$by'/></qzMacroBody></qzMacro>";
    const auto grows = [](const std::string& by) {
        return "<qzMacroInvoke macro_name='grow'><qzMacroParam name='$by' value='" + by +
               "'/></qzMacroInvoke>";
    };
    const std::string loop = "qzControllerType='MusicLoopsController'><qzMusicLoop file=";
    // The oak is found without naming its sheet, because another case loads leaves.plist;
    // changeTexture wants a file and can't use a frame. Pictures that an action saves, takes or
    // picks needn't exist yet, nor a loop marked as custom. A comma is wrong in a number, but fine
    // between the arguments of a script and in a controller's parameters. The last case relies on
    // the one before it, which defines the macro, so the order of the two matters.
    const std::pair<std::string, std::string> cases[]{
        {shows("<qzImage spriteSheet='birds.plist'>robin.png</qzImage>"), ""},
        {shows("<qzImage spriteSheet='birds.plist'>frog.png</qzImage>"), "no sheet has a picture frog.png"},
        {shows("<qzImage spriteSheet='fish.plist'>robin.png</qzImage>"), "there is no file fish.plist"},
        {action("loadAtlasMap", "qzData='leaves.plist'>"), ""},
        {action("loadAtlasMap", "qzData='trees.plist'>"), "there is no file trees.plist"},
        {shows("<qzImage spriteSheet='torn.plist'>ash.png</qzImage>"), ""},
        {shows("<qzImage>oak.png</qzImage>"), ""},
        {shows("<qzImage>elm.png</qzImage>"), "there is no file elm.png"},
        {action("changeTexture", "qzFile='oak.png'>"), "there is no file oak.png"},

        {shows("<qzImage>page.png</qzImage>") + action("saveLayerToPng", "qzFileName='page.png'>"), ""},
        {shows("<qzImage>me/1.jpg</qzImage>") + action("screenshot", "qzPath='me' qzFileName='1.jpg'>"), ""},
        {shows("<qzImage>photo.jpg</qzImage>") + action("pickImage", "qzSavedImageName='photo.jpg'>"), ""},
        {shows("<qzImage>kept.png</qzImage>") + function("qzFileName='$name'") +
             action("runqzFunction", "qzName='keep'><qzFunctionParams name='kept.png'/>"),
         ""},

        {plays("<qzFunctionCall qzCall='canvas.setBrushImage' qzData='frog.png'/>"), ""},
        {plays("<qzFunctionCall qzCall='canvas.setBrushImage' qzData='chalk.png'/>"),
         "there is no file chalk.png"},
        {action("initMusicLoopsController", loop + "'mine.ogg' isCustom='true'>mine</qzMusicLoop>"), ""},
        {action("initMusicLoopsController", loop + "'gone.ogg'>drum</qzMusicLoop>"),
         "there is no file gone.ogg"},
        {action("initController", "qzControllerType='Tossing' qzParams='items.plist'>"), ""},
        {action("initController", "qzControllerType='Tossing' qzParams='list.plist'>"),
         "there is no file list.plist"},
        {action("initController", "qzControllerType='Lamp' qzParams='0,5'>"), ""},
        {action("startPhotoFun", "qzStickerSound='pop.ogg'>"), "there is no file pop.ogg"},
        {shows("<qzImage>frog.png</qzImage><qzColor r='9' g='9' b='9' qzLockImage='lock.png'/>",
               "colorObject"),
         "there is no file lock.png"},

        {shows("<qzImage>frog.png</qzImage><qzScale>0,5</qzScale>"),
         "a number takes a point, not a comma: 0,5"},
        {shows("<qzImage>frog.png</qzImage><qzBasePosition x='12,5' y='50'/>"),
         "a number takes a point, not a comma: 12,5"},
        {shows("<qzImage>frog.png</qzImage><qzScale>script:math.min(1,0.5)</qzScale>"), ""},
        {grow + grows("0.5"), ""},
        {grows("1,5"), "a number takes a point, not a comma: 1,5"},
    };
    const std::string path = folders / "content/Mirovel.xml";
    std::string book = "<qzScenes>", warnings;
    for (int line = 2; const auto& [inside, warning] : cases) {
        book += "\n<qzScene qzName='page" + std::to_string(line) + "'><qzLayer>" + inside +
                "</qzLayer></qzScene>";
        if (!warning.empty()) warnings += path + ":" + std::to_string(line) + ": warning: " + warning + "\n";
        ++line;
    }
    book += "<qzScene qzName='last'><qzLayer>" +
            action("initJigsawPuzzleController", "qzPuzzleMasksAtlasFilePath='masks'>") +
            "</qzLayer></qzScene>";
    // The sheet is reported after the pages, and the puzzle's masks after the sheet.
    warnings += folders / "content/torn.plist:2: warning: there is no file half.png\n";
    warnings += path + ":1: warning: there is no file masks.plist\n";
    folders.write("content/Mirovel.xml", book + "</qzScenes>");
    EXPECT_EQ(check(folders / "content"), warnings + "exit 0");
}

TEST(Check, knowsWhatThePagesShare) {
    const TestFolders folders;
    const auto shows = [](const std::string& image, const std::string& action) {
        return "<qzObject qzType='regularSprite' qzImage='" + image + "'><qzActionsGroup><qzAction " +
               action + "</qzAction></qzActionsGroup></qzObject>";
    };
    stage::Image(1, 1).save(folders / "content/frog.png");
    const std::string path = folders.write(
        "content/Mirovel.xml", "<qzScenes><qzScene qzName='pond'><qzLayer>\n" +
                                   shows("frog.png", "qzType='loadLayer' qzData='restartLayer'>") +
                                   "</qzLayer></qzScene></qzScenes>");
    EXPECT_EQ(check(folders / "content"),
              path + ":2: warning: there is no layer restartLayer on this page\nexit 0");

    // Once the four shared files lie beside the book, the warning about restartLayer is no longer
    // expected, although none of them writes a layer of that name.
    std::string warnings;
    for (const std::string name : {"DebugMenu", "Games", "Menu", "PageControl"}) {
        const std::string file = folders.write(
            "content/Mirovel" + name + ".xml",
            "<qzScenes><qzScene><qzLayer>\n" +
                shows(name + ".png",
                      "qzType='initJigsawPuzzleController' qzPuzzleMasksAtlasFilePath='masks'>") +
                "</qzLayer></qzScene>\n<qzPlatformDialog qzType='exitApp'>" +
                shows("bye.png", "qzType='playSound' qzFile='bye.ogg'>") + "</qzPlatformDialog></qzScenes>");
        for (const auto& [line, missing] :
             {std::pair(":2", name + ".png"), {":3", "bye.png"}, {":3", "bye.ogg"}})
            warnings += file + line + ": warning: there is no file " + missing + "\n";
    }
    // The four files want the same masks, but these are reported once, for the last of the files.
    warnings += folders / "content/MirovelPageControl.xml:1: warning: there is no file masks.plist\n";
    EXPECT_EQ(check(folders / "content"), warnings + "exit 0");
}

TEST(Check, warnsOfLanguageFoldersThatNoLanguageOpens) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='pond'/></qzScenes>");
    // This folder makes zh-Hans a language of the book, which the last cases depend on.
    folders.write("content/language/zh-Hans/notes.txt", "");
    // Listed in the order of their bytes, capitals first, as the messages come in that order. Two
    // of the names differ by their case alone, so the test needs a file system that tells them
    // apart.
    const std::pair<const char*, const char*> cases[]{
        {"He", "the language he looks for its files in he.lproj"},
        {"de", ""},
        {"pt-BR", "no language has this folder: there is no language/pt-BR"},
        {"zh-Hans", ""},
        {"zh-hans", "the language zh-Hans looks for its files in zh-Hans.lproj"},
    };
    std::string warnings;
    for (const auto& [name, warning] : cases) {
        const std::string folder = std::string("content/") + name + ".lproj";
        // The note is there to create the folder; it is the folder's name that is checked.
        folders.write(folder + "/notes.txt", "");
        if (*warning) warnings += folders / folder + ":1: warning: " + warning + "\n";
    }
    EXPECT_EQ(check(folders / "content"), warnings + "exit 0");
}

// Nothing in the book refers to these files, and still a fault in one of them is found.
TEST(Check, readsEveryFileThatThePlayerMayRead) {
    const TestFolders folders;
    folders.write("content/Mirovel.xml", "<qzScenes><qzScene qzName='pond'/></qzScenes>");
    const std::string list = "<plist version='1.0'><dict>\n<key>a</key><string>";
    // Text in UTF-8 passes with and without a byte order mark. The single byte E9 is no valid
    // UTF-8 when followed by a bracket, so that file is reported as written in another encoding.
    const std::pair<std::string, std::string> cases[]{
        {list + "café</string></dict></plist>", ""},
        {"\xEF\xBB\xBF" + list + "café</string></dict></plist>", ""},
        {list + "caf\xE9</string></dict></plist>",
         "The file is written in another encoding: save it as UTF-8"},
        {list + "a</string><key>b</key><real>0,5</real></dict></plist>",
         "warning: a number takes a point, not a comma: 0,5"},
        {list + "</dict></plist>", "Error reading end tag. <key>a</key><string></dict></plist>"},
        {"<plist version='1.0'>\n<!-- <dict/></plist>", "Error reading Element value. <!-- <dict/></plist>"},
    };
    std::string faults;
    // The files are called a, b and so on, which makes the order of the cases the order of the
    // messages.
    for (char name = 'a'; const auto& [text, fault] : cases) {
        const std::string path = folders.write(std::string("content/") + name++ + ".plist", text);
        if (!fault.empty()) faults += path + ":2: " + fault + "\n";
    }
    // Sorted after the lists by its name, so its message comes last.
    faults += folders.write("content/notes.xml", "<a>\n</b>") + ":2: Error reading end tag. </b>\n";
    // Neither a picture that isn't one but has this special prefix, nor a link that points to
    // itself, may give a message or stop the search.
    folders.write("content/._notes.png", "which another system keeps beside the picture");
    std::filesystem::create_symlink("loop", folders / "content/loop");
    EXPECT_EQ(check(folders / "content"), faults + "exit 1");
}

TEST(Check, holdsTheActivitiesOfAllFilesAgainstThePages) {
    const TestFolders folders;
    const auto activity = [](const std::string& name, const std::string& page) {
        return "<qzActivity qzName='" + name + "' qzSceneNameList='" + page + "'/>";
    };
    const std::string path = folders.write(
        "content/Mirovel.xml",
        "<qzScenes><qzScene qzName='pond'/><qzSceneImport dynamic='yes'>sky.xml</qzSceneImport></qzScenes>");
    // The page sky is known by the name of its file, so the first activity is right. The cave is
    // nowhere, but as its activity sits in a file read on demand this is a warning, reported for
    // the main book.
    folders.write("content/sky.xml", activity("fly", "sky") + activity("dig", "cave") + "<qzScene/>");
    const std::string late = path + ":1: warning: Activity name dig contains non existing scene cave\n";
    EXPECT_EQ(check(folders / "content"), late + "exit 0");

    // The same mistake in a file that is read at the start is a fault: it comes first, has no
    // "warning" in it and turns the exit code to 1.
    folders.write("content/MirovelGames.xml", "<qzScenes>" + activity("swim", "sea") + "</qzScenes>");
    EXPECT_EQ(check(folders / "content"),
              path + ":1: Activity name swim contains non existing scene sea\n" + late + "exit 1");
}

// The whole output must be the exit code, so even a single warning about the sample book fails
// this test.
TEST(Check, findsNoFaultInTheSampleBook) { EXPECT_EQ(check(quoted(paths::sampleBook)), "exit 0"); }

TEST(Check, writesTheReferenceWithoutABook) {
    const TestFolders folders;
    // No folder of a book is given here, which is allowed just because a reference is asked for.
    // One known word in the written file shows that it has content.
    EXPECT_EQ(check("--reference " + (folders / "reference.html")), "exit 0");
    EXPECT_THAT(stage::readFile(folders / "reference.html").value_or(""), HasSubstr("compoundSnapBack"));
}

TEST(Check, refusesWhatItCantDo) {
    const std::string folder = book();
    // The option stands last, so there is nothing left that could be its value.
    EXPECT_THAT(check("--reference"), HasSubstr("--reference needs a value"));
    EXPECT_THAT(check(""), HasSubstr("no folder"));
    EXPECT_THAT(check("--fly " + folder), HasSubstr("unknown option: --fly"));
    // Writing into the folder that is being read would overwrite the book, so the program refuses
    // it.
    EXPECT_THAT(check("--write " + folder + " " + folder), HasSubstr("--write needs another folder"));
    // No folder can be made under /proc, whoever runs the test, so the writing is bound to fail
    // and must end with exit code 1.
    EXPECT_THAT(check("--write /proc/none " + folder), HasSubstr("could be written\nexit 1"));
}

}  // namespace
