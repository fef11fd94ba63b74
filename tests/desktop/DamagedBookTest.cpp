/*
 * Writes a damaged book into a fresh folder, runs the player or the checker on it, and looks for a
 * message and an exit code in what was printed. The helpers nest: a script or an action goes into
 * a sprite, the sprite into a book, the book into a file. Faults inside a page let the player go
 * on and end with 0, a book that can't be opened ends it with 1, and the checker ends with 1 for
 * what it finds.
 */
#include <gmock/gmock.h>

#include <map>

#include "Image.h"
#include "Paths.h"
#include "RunProgram.h"
#include "TestFolders.h"

using testing::AllOf;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

// Books that nobody should write, through the programs: each is told, none crashes or hangs.
struct DamagedBook : testing::Test {
    using Files = std::map<std::string, std::string>;
    // What xml holds depends on the test: only the objects of a page where the loop calls book(),
    // the whole file where it doesn't. Rows that need no more files leave the last member out.
    struct Case {
        std::string xml, told;
        Files files{};
    };

    static std::string book(const std::string& objects) {
        return "<qzScenes><qzScene qzName='pond'>\n<qzLayer qzSceneUsesWord='YesPhysicsOn'>" + objects +
               "</qzLayer></qzScene></qzScenes>";
    }
    static std::string sprite(const std::string& image, const std::string& inside = "") {
        return "<qzObject qzType='regularSprite' qzId='it' qzImage='" + image + "'>" + inside + "</qzObject>";
    }
    // The attributes go to the group, not to the action, whose own are all in the first argument.
    static std::string atOnce(const std::string& action, const std::string& attributes = "") {
        return "<qzActionsGroup qzTrigger='automatic' " + attributes + "><qzAction " + action +
               "/></qzActionsGroup>";
    }
    static std::string script(const std::string& text) {
        return sprite("dot.png", atOnce("qzType='runScript' qzScript='" + text + "'"));
    }
    // Expects that the picture exists: the result of readFile is used without a check.
    static std::string picture(const std::string& name) {
        return *stage::readFile(paths::tests + "/stage/pictureFiles/" + name);
    }

    // Each call has folders of its own, so no row sees the files of another. The returned text
    // ends with "exit" and the code of the program.
    static std::string run(const std::string& program, const Case& row) {
        const TestFolders folders;
        folders.write("content/Mirovel.xml", row.xml);
        folders.write("content/dot.png", picture("interlaced.png"));
        for (const auto& [name, content] : row.files) folders.write("content/" + name, content);
        return runProgram(quoted(paths::build + "/bin/") + program + " " + (folders / "content"));
    }
    // Without --until the player would have no reason to stop; after one second it ends by itself,
    // and a row that plays on gives "exit 0".
    static std::string play(const Case& row) { return run("mirovel --headless --size 48x64 --until 1", row); }
};

TEST_F(DamagedBook, playsOn) {
    // Numbers are chosen to be far beyond what can be drawn or stored. The two scripts that store
    // too much build 1000 x 70000 = 70 million letters, and cut.png is a good picture of which
    // only the first 41 bytes are kept.
    const Case cases[] = {
        {sprite("cut.png"), "cut.png: Read Error", {{"cut.png", picture("interlaced.png").substr(0, 41)}}},
        {sprite("huge.png"), "20000 x 20000 pixels is too large", {{"huge.png", picture("huge.png")}}},
        {sprite("dot.png", atOnce("qzType='screenshot' qzPath='shots' qzScale='100'")), "is too large"},
        {sprite("dot.png", atOnce("qzType='createMaskFromSprite' qzObjectId='it' qzMaskFileName='mask.png' "
                                  "qzMaskWidth='90000' qzMaskHeight='90000'")),
         "90000 x 90000 pixels is too large"},
        {"<qzObject qzType='animation' qzPath='owl.zvbi'>" + atOnce("qzType='startAnimation' qzName='fly'") +
             "</qzObject>",
         "owl.zvbi, line 2: there is no ease 19",
         {{"owl.zvbi",
           "<zvbi><node name='owl'/><timeline name='fly' length='1'>\n"
           "<track node='owl' property='rotation' ease='19' keys='0:0 1:90'/></timeline></zvbi>"}}},
        {"<qzObject qzType='particles' qzImage='dot.png'><qzParticles qzType='snow' qzNumber='2147483647'/>" +
             atOnce("qzType='startParticles'") + "</qzObject>",
         "2147483647 particles are too many"},
        {"<qzObject qzType='worldSprite' qzId='ball' qzImage='dot.png' qzRadius='1e30'/>",
         "ball has no size that it can have"},
        {"<qzObject qzType='compoundJiggle' qzImage='dot.png' qzNumberOfActions='2147483647'/>",
         "qzNumberOfActions can't be 2147483647"},
        {sprite("dot.png", atOnce("qzType='animation' qzFrameFileName='hop' qzFrameBegin='0' "
                                  "qzFrameEnd='2147483647'") +
                               atOnce("qzType='show'", "qzFirstSequenceToRun='-2147483647'")),
         "hop00.png"},
        {script("unpack({}, 0, 2147483647)"), "Mirovel.xml:2: too many results to unpack"},
        {script("x = 1\n\nreturn x .. {}"), "Mirovel.xml:4: attempt to concatenate"},
        {script("return = 1"), "Mirovel.xml:2: unexpected symbol"},
        // In one step: on a busy machine a loop would meet the time limit first.
        {script("vars:setVar(\"v\", (\"x\"):rep(1e3):rep(7e4))"), "stored too much"},
        {script("persistency:put((\"x\"):rep(1e3):rep(7e4), 1)"), "stored too much"},
    };
    // The exit code matters as much as the message: the fault is told, and the page goes on until
    // its time is over.
    for (const auto& [objects, told, files] : cases)
        EXPECT_THAT(play({book(objects), "", files}), AllOf(HasSubstr(told), EndsWith("exit 0"))) << objects;
}

TEST_F(DamagedBook, saysWhyItDoesNotOpen) {
    // These rows are whole files, since here the frame of the book may be what is broken. The
    // UTF-16 text is given with its length of 6, because a string made from the literal alone
    // would end at the first zero byte.
    const Case cases[] = {
        {book("<qzObject qzType='lable' qzImag='a'/>"), "Mirovel.xml\nin line #2"},
        {"<qzScenes>\n<qzScene></qzScenes>", "Mirovel.xml\nin line #2"},
        {"", "there is no book"},
        {"<qzScenes/>", "the book has no pages"},
        {std::string("\xFF\xFE<\0q\0", 6), "written in UTF-16"},
        {"<?xml version='1.0' encoding='ISO-8859-1'?>" + book(sprite("caf\xE9.png")),
         "written in ISO-8859-1"},
    };
    for (const Case& row : cases)
        EXPECT_THAT(play(row), AllOf(HasSubstr(row.told), EndsWith("exit 1"))) << row.xml;
}

TEST_F(DamagedBook, failsTheCheck) {
    // The checker also looks at what lies beside the book: packages, settings, pictures and
    // sounds. Rows with empty xml still get a sound page from book(), so only their extra files
    // can be at fault.
    const Case cases[] = {
        {sprite("dot.png", "\n<qzBehavior qzName='Hop'/>"),
         "Mirovel.xml:3: there is no behaviour Hop",
         {{"packages/p/p.manifest", "<Dependencies/>"}, {"packages/p/Hopper.bvr", "return {}"}}},
        {"", "package toys is missing", {{"packages/toys/toys.xml", "<qzScenes/>"}}},
        {"", "config.json:1: Can't read", {{"config.json", "{ orientation: landscape }"}}},
        {sprite("frog.png"), "frog.png:1: Can't read the picture", {{"frog.png", "GIF89a"}}},
        {sprite("dot.png", atOnce("qzType='playSound' qzFile='croak.ogg'")),
         "croak.ogg:1: can't read",
         {{"croak.ogg", "OggS"}}},
        {sprite("dot.png", atOnce("qzType='animation' qzFrameFileName='hop' qzFrameEnd='2000000000'")),
         "frames 0 to 2000000000 is too long"},
    };
    // Unlike the player, the checker must end with 1 for each of these.
    for (const auto& [objects, told, files] : cases)
        EXPECT_THAT(run("mirovel-check", {book(objects), "", files}),
                    AllOf(HasSubstr(told), EndsWith("exit 1")))
            << objects;
}

}  // namespace
