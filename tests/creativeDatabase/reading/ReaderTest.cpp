/*
 * Feeds small XML texts to CxmlTransformator and compares the reported faults and the records that
 * result. Most tests go through read() or readObjects(), which use a new reader for each text, so
 * macros must be defined in the same text that invokes them. Tests about what lasts from one file
 * to the next keep a reader of their own, and the last test reads a whole book with readBook().
 * The cases of a table share one book that is not emptied between them, so object() looks at the
 * scene read last.
 */
#include "Reading.h"

#include "BookReader.h"
#include "DialogStructs.h"
#include "ObjectRegistry.h"

namespace {

struct Reader : Reading {};

// The element is left open on purpose: tests put members after ball and close it with end.
const std::string ball = "<qzObject qzType='regularSprite' qzImage='ball.png'>", end = "</qzObject>";

TEST_F(Reader, namesFileAndLineOfEachFaultOnce) {
    folders.write("content/broken.xml", "<qzObject>\n\n</qzLayer>");
    folders.write("content/wrong.xml", "\n<qzSky/>");
    folders.write("content/again.xml", "<qzImport>again.xml</qzImport>");
    const std::string macro = "<qzMacro name='m'><qzMacroBody>\n<qzSky/></qzMacroBody></qzMacro>\n";
    std::string deep;
    for (int i = 0; i < 200'000; ++i) deep += "<a>\n";

    const std::pair<std::string, std::string> cases[]{
        {"\n<qzScenes><qzScenes/></qzScenes>", "2: Error : false level of indentation for qzScenes"},
        {"<qzScene>\n<qzLayer>\n<qzScene/></qzLayer></qzScene>",
         "3: Error : false level of indentation for qzScene"},
        {"<qzScene><qzLayer><qzLayer/></qzLayer></qzScene>",
         "1: Error : false level of indentation for qzLayer"},
        {"<qzScene>\n<qzActivity/></qzScene>",
         "2: Error : false level of indentation for qzActivity - qzActivity should be only under qzScenes"},
        {"<qzScenes qzSky='1'/>",
         "1: Attribute: qzSky under <qzScenes>\nis not part of XML struct.\n The Value of this node is 1"},
        {"<qzImport>missing.xml</qzImport>", "1: Error loading XML file missing.xml: Failed to open file"},
        {"<qzScene>\n<qzImport/></qzScene>", "2: Error : qzImport names no file"},
        {"<qzMacroInvoke macro_name='m'/>", "1: Cannot find macro m"},
        {"<qzScenes><qzAppName>$x</qzAppName></qzScenes>", "1: Unexpected macro parameter $x"},
        {macro + "<qzMacroInvoke macro_name='m'/>",
         "2: Property <qzSky> under <qzMacroBody>\nis not part of XML struct.\n The Value of this node is "},
        {"<qzFunction name='f'><qzFunctionBody/></qzFunction>",
         "1: Error: The qzFunction f init failed with error :The body is empty"},
        {deep, "65: more than 64 elements inside each other"},
    };
    // The whole answer is compared, so a fault that is reported twice fails here as well.
    for (const auto& [xml, fault] : cases)
        EXPECT_EQ(read(xml), "book.xml:" + fault + "\n") << xml.substr(0, 99);

    // The 25 characters reach as far as "<qz". The book has a qzSky of its own, but the fault in
    // the imported file must come first and under the name of that file.
    EXPECT_EQ(read("<qzImport>wrong.xml</qzImport><qzSky/>").substr(0, 25), "wrong.xml:2: Property <qz");
    EXPECT_EQ(read("<qzImport>broken.xml</qzImport>").substr(0, 53),
              "broken.xml:3: Error loading XML file broken.xml: Erro");
    // The fault belongs to again.xml, where the repeated import stands, and not to the book that
    // started the chain.
    EXPECT_EQ(read("<qzImport>again.xml</qzImport>"),
              "again.xml:1: Error loading XML file again.xml: it imports itself\n");
    // An empty file is no fault.
    EXPECT_EQ(read(""), "");
}

TEST_F(Reader, tellsWhatIsWrongWithObjectsAndActions) {
    // The line numbers hold although readObjects() wraps the text in a scene and a layer, because
    // the wrapper adds no line break.
    const std::pair<std::string, std::string> cases[]{
        {"<qzObject qzImage='ball.png'/>",
         "1: qzType must be the first attribute in qzObject - in object with qzImage - ball.png"},
        {"<qzObject qzType='moon'/>", "1: Can't create object from type - \"moon\""},
        {ball + "<qzType>lable</qzType>" + end, "1: Wrong value in property: qzType value: lable"},
        {ball +
             "<qzActionsGroup><qzAction qzType='fadeIn'><qzType>jumpTo</qzType></qzAction></qzActionsGroup>" +
             end,
         "1: Wrong value in property: qzType value: jumpTo"},
        {"<qzObject/>", "1: Object without qzImage is forbidden !!!!"},
        {ball + "<qzKeyActionGroup><qzActionsGroup/></qzKeyActionGroup>" + end,
         "1: Property <qzKeyActionGroup> under <qzObject>\nis not part of XML struct.\n The Value of this "
         "node "
         "is  ball.png"},
        {ball + "<qzActionsGroup><qzOperator/>\n<qzOperator/></qzActionsGroup>" + end,
         "2: Error : qzOperator already exists for actiongroup"},
        {ball + "<qzActionsGroup><qzAction qzType='fadeIn'><qzOperator/></qzAction></qzActionsGroup>" + end,
         "1: qzOperator under invalid action parent"},
        {ball + "<qzActionsGroup><qzAction><qzFile/></qzAction></qzActionsGroup>" + end,
         "1: qzType not found - in object with qzImage - ball.png"},
        {ball +
             "<qzActionsGroup><qzSequenceGroup><qzFunctionCall qzCall='paint'/></qzSequenceGroup>"
             "</qzActionsGroup>" +
             end,
         "1: Can't create function call from type - \"paint\""},
        // Reading goes on after these.
        {"<qzObject qzType='lable' qzImage='Hello'><qzObjects>" + ball + "<qzId>lost</qzId>" + end +
             "</qzObjects></qzObject>",
         "1: Labels (objects with qzType lable) can not have children."},
        {ball + "<qzActionsGroup><qzAction qzType='fly'/></qzActionsGroup>" + end,
         "1: Can't create action from type - \"fly\""},
    };
    for (const auto& [xml, fault] : cases) EXPECT_EQ(readObjects(xml), "book.xml:" + fault + "\n") << xml;

    // This looks at the object of the last case, so the one with the action "fly" has to stay at
    // the end of the table.
    const auto& action = *object().m_actionGroups.at(0)->sequences.at(0)->actions.at(0);
    // An unknown action isn't dropped: an action with an error message takes its place. The cast
    // to a reference throws if another type was created, which fails the test.
    EXPECT_EQ(dynamic_cast<const QzActionStructErrorMessage&>(action).messageText.getString(),
              "Action fly is unkown");
    // The child that was refused by the label must not stay findable by its id.
    EXPECT_TRUE(ObjectRegistry::withId("lost").empty());
}

TEST_F(Reader, takesCallsOfFunctionsThatWereWrittenAsActions) {
    // The empty qzType names no action, yet there is no fault, because qzCall tells what to call.
    ASSERT_EQ(readObjects(ball +
                          "<qzActionsGroup><qzAction><qzType/><qzCall>canvas.paint</qzCall></qzAction>"
                          "</qzActionsGroup>" +
                          end),
              "");
    EXPECT_EQ(object().m_actionGroups.at(0)->sequences.at(0)->actions.at(0)->call.getString(),
              "canvas.paint");
}

TEST_F(Reader, keepsMacrosAndImportsForTheNextFile) {
    folders.write("content/page.xml", "<qzScene/>");
    const std::string import = "<qzImport>page.xml</qzImport>";
    const std::string first = folders.write(
        "content/first.xml", import + "<qzMacro name='m'><qzMacroBody><qzScene/></qzMacroBody></qzMacro>");
    const std::string next =
        folders.write("content/next.xml", import +
                                              "<qzMacroInvoke macro_name='m'/>"
                                              "<qzSceneImport dynamic='yes'>page.xml</qzSceneImport>");
    // One reader takes both files in turn, so the second can invoke macro m, which is defined in
    // the first.
    const auto scenes = [&](bool importOnce) {
        CxmlTransformator reader(importOnce);
        QzScenes root;
        EXPECT_TRUE(reader.readXml(first, root) && reader.readXml(next, root)) << faults;
        return root.m_scenes.size();
    };
    // The first file imports one scene. The second adds the same import again, the scene of the
    // macro and the dynamic import, which makes four.
    EXPECT_EQ(scenes(false), 4u);
    // With importOnce, page.xml counts the first time only, as a plain or a dynamic import, which
    // leaves its one scene and the scene of the macro.
    EXPECT_EQ(scenes(true), 2u);
}

TEST_F(Reader, groupsWithANameWaitToBeCalledByIt) {
    // The three groups have no name, a name alone, and a name together with a trigger.
    ASSERT_EQ(readObjects(ball +
                          "<qzActionsGroup/><qzActionsGroup qzName='dive'/>"
                          "<qzActionsGroup><qzName>shake</qzName><qzTrigger>onTouchesEnded</qzTrigger>"
                          "</qzActionsGroup>" +
                          end),
              "");
    std::string triggers;
    for (const auto& group : object().m_actionGroups) triggers += group->trigger.getStringValue() + " ";
    // A group without a name gets onTouchesBegan. A name alone turns that into doNothing, while a
    // trigger that is written out stays as it is.
    EXPECT_EQ(triggers, "onTouchesBegan doNothing onTouchesEnded ");
}

TEST_F(Reader, putsParametersInPlaceOfTheirNames) {
    // Puts the member into an object made by macro m and answers its visible script or, if that is
    // empty, its file. A trailing " !" means that reading reported a fault.
    const auto value = [&](const std::string& member) {
        // $h has the name of another parameter as its value and $me contains its own name, which
        // shows how often replacement is repeated.
        const std::string invoke =
            "<qzMacroParam name='$w' value='10'/><qzMacroParam name='$h' value='$w'/>"
            "<qzMacroParam name='$me' value='script:$me'/>";
        // read() adds to the book, so the scene of the case before is removed first.
        book.m_scenes.clear();
        const std::string said = read(
            "<qzMacro name='m'><qzMacroParams><qzMacroParamDef name='$w'/><qzMacroParamDef name='$h'/>"
            "<qzMacroParamDef name='$me'/></qzMacroParams><qzMacroBody><qzObject qzType='regularSprite' "
            "qzImage='b'>" +
            member +
            "</qzObject></qzMacroBody></qzMacro><qzScene><qzLayer>"
            "<qzMacroInvoke macro_name='m'>" +
            invoke + "</qzMacroInvoke></qzLayer></qzScene>");
        const std::string &name = object().visibleScript.asWritten(), &file = object().file.asWritten();
        return (name.empty() ? file : name) + (said.empty() ? "" : " !");
    };
    // A plain value is replaced only if it is a parameter name as a whole, and only once: $h gives
    // "$w", not 10. Inside a script names are replaced until none is left, so $h becomes $w and
    // then 10. If a name is unknown, as $w_ is, the script stays entirely as written and a fault
    // is reported, even though $w beside it could be replaced.
    const std::pair<std::string, std::string> cases[]{
        {"<qzFile>$w</qzFile>", "10"},
        {"<qzFile>$h</qzFile>", "$w"},
        {"<qzFile>w$w</qzFile>", "w$w"},
        {"<qzFile>$w px</qzFile>", "$w px !"},
        {"<qzFile>script:f($w,$h)</qzFile>", "script:f(10,10)"},
        {"<qzVisibleScript>f($w_,$w)</qzVisibleScript>", "f($w_,$w) !"},
        {"<qzVisibleScript>a$me</qzVisibleScript>", "a$me !"},  // it never ends
        {"<qzVisibleScript>cost $ 5</qzVisibleScript>", "cost $ 5 !"},
    };
    for (const auto& [member, expected] : cases) EXPECT_EQ(value(member), expected) << member;
}

TEST_F(Reader, boundsMacros) {
    const auto macro = [](const std::string& name, const std::string& body) {
        return "<qzMacro name='" + name + "'><qzMacroBody>" + body + "</qzMacroBody></qzMacro>";
    };
    const auto invoke = [](const std::string& name) { return "<qzMacroInvoke macro_name='" + name + "'/>"; };
    // Defining a macro that invokes itself is accepted; the invocation runs into the limit. That
    // limit is 512 here, not the 64 that applies to elements nested in the text itself.
    EXPECT_EQ(read(macro("m", invoke("m")) + invoke("m")),
              "book.xml:1: more than 512 elements inside each other\n");

    std::string doubling = macro("0", "");
    // Macro i invokes macro i-1 twice, so macro 59 would lead to 2^59 invocations of macro 0. The
    // chain is just 60 macros deep, so the limit on depth doesn't stop it and the limit on the
    // number of elements must.
    for (int i = 1; i < 60; ++i)
        doubling += macro(std::to_string(i), invoke(std::to_string(i - 1)) + invoke(std::to_string(i - 1)));
    // The limit is static and so shared by all readers. It is lowered to reach it quickly, and the
    // old value is kept to be put back below.
    const int usual = std::exchange(CxmlTransformator::maxElements, 1000);
    EXPECT_EQ(read(doubling + invoke("59")),
              "book.xml:1: This is more than a book can hold. Does a macro or an import multiply itself?\n");
    // The check above is an EXPECT, which goes on after a failure, so this line is reached and
    // later tests get the usual limit.
    CxmlTransformator::maxElements = usual;
}

TEST_F(Reader, tellsWhyAMacroCantBeUsed) {
    const std::string params = "<qzMacroParams><qzMacroParamDef name='$x'/></qzMacroParams>",
                      body = "<qzMacroBody/>";
    const auto macro = [](const std::string& inside) { return "<qzMacro name='m'>" + inside + "</qzMacro>"; };
    // Defines m with the single parameter $x and an empty body, then invokes it, so the definition
    // is valid and a fault can come only from what is inside the invocation.
    const auto invoke = [&](const std::string& inside) {
        return macro(params + body) + "<qzMacroInvoke macro_name='m'>" + inside + "</qzMacroInvoke>";
    };
    const std::string x = "<qzMacroParam name='$x' value='1'/>", y = "<qzMacroParam name='$y' value='1'/>";
    const std::string creation = "Macro m creation has failed: ",
                      invocation = "Invocation of macro m has failed: ",
                      mismatch = "Parameters mismatch in the invocation of macro m";
    // XML comments count as children of a macro: one before the body is an illegal child, and one
    // after it means that the body isn't last. An invocation must give exactly the declared
    // parameters, so none, a different one and one too many are all mismatches. qzMacroSilent
    // accepts "YES" but not "yes", and with it even the unknown macro n raises no fault.
    const std::pair<std::string, std::string> cases[]{
        {macro("<!-- -->" + body), creation + "Macro element has a child of an illegal type."},
        {macro(params), creation + "The macro body is absent."},
        {macro(body + "<!-- -->"), creation + "The body tag must be the last tag inside the macro element."},
        {macro("<qzMacroParams><qzMacroParamDef name='x'/></qzMacroParams>" + body),
         creation + "All parameter names must start with the dollar sign."},
        {macro(body) + macro(body), "Error: The macro m is defined more than once."},
        {invoke(""), mismatch},
        {invoke(y), mismatch},
        {invoke(x + y), mismatch},
        {invoke(x + x), invocation + "The parameter $x was defined more than once."},
        {invoke("<qzMacroSilent value='yes'/>"), invocation + "Found silent macro with invalud value"},
        {"<qzMacroInvoke macro_name='n'><qzMacroSilent value='YES'/></qzMacroInvoke>", ""},
        {invoke(x), ""},
    };
    for (const auto& [xml, fault] : cases)
        EXPECT_EQ(read(xml), fault.empty() ? "" : "book.xml:1: " + fault + "\n") << xml;
}

TEST_F(Reader, numbersScenesOnAndReadsDynamicOnesWhenAsked) {
    // The name a/one.xml is never written to disk, so reading that scene must fail, but not before
    // somebody asks for it.
    folders.write("content/Mirovel.xml",
                  "<qzScenes><qzFunction name='old'><qzFunctionBody><qzActionsGroup/></qzFunctionBody>"
                  "</qzFunction><qzScene/><qzSceneImport dynamic='yes'>a/one.xml</qzSceneImport></qzScenes>");
    folders.write("content/Mirovel0.xml",
                  "<qzScenes><qzSceneImport dynamic='yes'>two.xml</qzSceneImport></qzScenes>");
    // The macro sky isn't defined in the book files but in package p below, so the scene can be
    // read only with the macros of the packages at hand.
    folders.write("content/two.xml", "<qzScene qzName='two'><qzMacroInvoke macro_name='sky'/></qzScene>");
    folders.write("packages/packages/p/p.manifest", "<Dependencies/>");
    folders.write("packages/packages/p/p.xml",
                  "<qzMacro name='sky'><qzMacroBody><qzLayer qzName='sky'/></qzMacroBody></qzMacro>");
    BookRoots roots;
    ASSERT_TRUE(readBook(BookPaths::find(), roots)) << faults;
    std::string scenes;
    for (const auto& page : roots.book.m_scenes)
        scenes += std::to_string(page->m_sceneIndex) + " " + page->name.getString() + ", ";
    // Numbers run on from Mirovel.xml into Mirovel0.xml. A dynamic scene already has its number
    // and a name, which is the path of its import without the extension.
    EXPECT_EQ(scenes, "0 Name not defined, 1 a/one, 2 two, ");

    QzScene& two = *roots.book.m_scenes[2];
    // Up to here the dynamic scene is just an entry; its layers appear when it is read on demand.
    EXPECT_TRUE(two.m_layers.empty());
    // Here the opened file is handed over. The call for scene 1 further down passes none.
    EXPECT_TRUE(readDynamicScene(roots.book, two,
                                 std::make_unique<ContentFile>(WUX::CMService::lookForFile("two.xml"))));
    EXPECT_EQ(two.m_layers.at(0)->name.getString(), "sky");
    EXPECT_FALSE(functions.runFunction("old", nullptr, std::map<std::string, std::string>{}));
    EXPECT_FALSE(readDynamicScene(roots.book, *roots.book.m_scenes[1]));
    // Nothing clears faults in this test, since read() isn't used. This single message therefore
    // also shows that readBook() said nothing about the absent file.
    EXPECT_EQ(faults, "one.xml:1: Error loading XML file a/one.xml: Failed to open file\n");
}

}  // namespace
