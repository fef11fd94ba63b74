/*
 * Loads packages from a temporary folder tree and checks which scripts run, in what order, and
 * what their XML files leave behind. The fixture registers itself as the script runner, so a
 * script isn't executed but its folder is appended to ran. Tests lay out folders with package(),
 * then compare the string that load() returns.
 */
#include "NoScripts.h"
#include "PackagesManager.h"
#include "Reading.h"

namespace {

// Packages at work: scripts note their folder.
struct Packages : Reading, NoScripts {
    Packages() {
        CQZActionsInterfaces::ms_pScriptExecution = this;
        PackagesManager::init();
    }
    // The runner is a global pointer to this fixture, so it has to be cleared before the fixture
    // is gone.
    ~Packages() override { CQZActionsInterfaces::ms_pScriptExecution = nullptr; }

    bool runFile(const std::string& path, std::string&) override {
        const std::string folder = std::filesystem::path(path).parent_path();
        // 18 is the length of "packages/packages/", so packages/packages/public/d/d.lua is noted
        // as "public/d ".
        ran += folder.substr(folder.find("packages/packages/") + 18) + " ";
        return true;
    }
    void package(const std::string& folder, const std::string& needed = "") {
        // The files are named after the last part of the folder: "public/d" gets d.manifest and
        // d.lua inside public/d.
        const std::string name = std::filesystem::path(folder).filename();
        const std::string path = "packages/packages/" + folder + "/" + name;
        folders.write(path + ".manifest", "<Dependencies><Packages>" + needed + "</Packages></Dependencies>");
        folders.write(path + ".lua");
    }
    // Manager and reader are new on each call, so what must not run twice is remembered outside
    // them, until PackagesManager::init() forgets it.
    std::string load() {
        ran.clear();
        CxmlTransformator reader;
        PackagesManager(reader).loadPackages();
        return ran;
    }
    std::string ran;
};

TEST_F(Packages, runTheirScriptsOnceAfterThoseOfWhatTheyNeed) {
    package("a", "<Package name='c'/><Package name='a'/><!-- the rest is hidden --><Package name='none'/>");
    package("b");
    package("c", "<Package name='a'/><Package name='d'/>");
    package("public/d");
    package("d");
    // Package a needs c, and c needs a, which is already under way, and d, which is found as
    // public/d. So public/d runs first, then c, a and b, and the plain folder d doesn't run as
    // well.
    EXPECT_EQ(load(), "public/d c a b ");
    EXPECT_EQ(load(), "");
    PackagesManager::init();
    EXPECT_EQ(load(), "public/d c a b ");
}

TEST_F(Packages, comeInTheOrderOfTheirList) {
    package("a");
    package("b");
    package("c");
    folders.write("packages/packages/c/d.lua");
    const auto list = [&](const std::string& text) {
        folders.write("content/packages.json", text);
        PackagesManager::init();
        return load();
    };
    // Public packages come first although they are listed last. c runs twice because it lists two
    // scripts; the picture isn't run, and the empty list of a runs nothing.
    EXPECT_EQ(list(R"({"c": ["c.lua", "d.lua", "c.png"], "a": [], "public": {"b": ["b.lua"]}})"), "b c c ");
    EXPECT_EQ(list("{"), "a b c c ");  // without a list, every folder counts
}

TEST_F(Packages, reachNothingOutsideTheirFolder) {
    package("a", "<Package name='../b'/><Package name='public/b'/>");
    package("public/b");
    folders.write("packages/secret.lua");
    // One entry climbs out of the package by a relative path, the other names the same file by its
    // absolute path.
    folders.write("content/packages.json",
                  R"({"a": ["../../secret.lua", ")" + folders / "packages/secret.lua" + R"("]})");
    EXPECT_EQ(load(), "");
    const auto log = journal("log");
    EXPECT_EQ(std::count_if(log.begin(), log.end(),
                            [](const auto& line) { return line.find("is missing from") != line.npos; }),
              2);
}

TEST_F(Packages, leaveMacrosAndFunctionsButNoRecords) {
    package("a");
    folders.write("packages/packages/a/a.xml",
                  "<qzMacro name='m'><qzMacroBody qzAppName='Sun'/></qzMacro><qzBehavior qzName='b'/>"
                  "<qzSceneImport dynamic='yes'>x.xml</qzSceneImport>"
                  "<qzFunction name='f'><qzFunctionBody><qzActionsGroup/></qzFunctionBody></qzFunction>");
    CxmlTransformator reader;
    PackagesManager(reader).loadPackages();
    // The same reader has to read on, since it holds macro m from the package. Invoking m here
    // sets the app name, which its definition alone doesn't do.
    EXPECT_TRUE(reader.readXml(folders.write("content/b.xml", "<qzMacroInvoke macro_name='m'/>"), book));
    EXPECT_EQ(book.appName.getString(), "Sun");
    EXPECT_TRUE(book.m_scenes.empty());
    EXPECT_EQ(faults, "");
}

}  // namespace
