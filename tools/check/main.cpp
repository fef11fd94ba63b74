/*
 * Runs the check from the command line and answers with an exit status. A runtime that compiles
 * scripts without running them takes the player's place, and configuration, packages and book are
 * read through it. Problems sent to CxmlTransformator::messageBox end in print, which tells each
 * once and counts the faults. The order in check matters: copies are written before records are
 * merged, dynamic scenes are read before mistakes are looked for, and passes that change the
 * records come after that.
 */
#include <stdlib.h>

#include <cstdio>
#include <filesystem>
#include <sstream>

#include "Activities.h"
#include "BookReader.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "CxmlTransformator.h"
#include "Files.h"
#include "IBehaviorManager.h"
#include "Journal.h"
#include "LoadPasses.h"
#include "LuaLuncher.h"
#include "MembersReport.h"
#include "Mistakes.h"
#include "PackagesManager.h"
#include "QzFunctionsManager.h"
#include "Registrations.h"
#include "ScriptState.h"
#include "ScriptValues.h"
#include "Tree.h"
#include "XmlText.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* manual = R"(mirovel-check [OPTION…] FOLDER    reads a book without opening it

  --tree            print its scenes, layers, objects, groups and actions
  --passes          first do what the player does before a book is played: menus are shared by its pages,
                    compound objects get their groups
  --reference FILE  write the reference of the content language, as a web page; needs no FOLDER
  --write DIR       write the book's XML into another folder: macros and imports are resolved
  --help            this text

A fault of the content is told as FILE:LINE: TEXT, and the exit status is 1; pictures and sounds that can't be
read are faults, too. Warnings are about what the player passes over, like missing pictures. Scripts are compiled, not run.
)";

struct Options {
    std::string folder, reference, write;
    bool tree = false, passes = false, help = false;

    std::string read(int count, char** arguments) {  // answers what is wrong, "" for nothing
        for (int i = 1; i < count; ++i) {
            const std::string argument = arguments[i];
            // Points to the field that the next argument fills, and is null for options without a
            // value.
            std::string* text = argument == "--reference" ? &reference
                                : argument == "--write"   ? &write
                                                          : nullptr;
            if (text) {
                // The next argument is taken whatever it looks like: "--write --tree" writes into
                // a folder called "--tree".
                if (++i == count) return argument + " needs a value";
                *text = arguments[i];
            } else if (argument == "--tree") {
                tree = true;
            } else if (argument == "--passes") {
                passes = true;
            } else if (argument == "--help") {
                help = true;
            } else if (argument.starts_with("--")) {
                return "unknown option: " + argument;
            } else if (!folder.empty()) {
                return "more than one folder: " + argument;
            } else {
                folder = argument;
            }
        }
        std::error_code error;
        // The folder may be left out only with --help or --reference. One that is given must
        // exist, unless help is wanted.
        if (!help && !(folder.empty() && !reference.empty()) && !fs::is_directory(folder, error))
            return folder.empty() ? "no folder" : "there is no folder " + folder;
        // Compares the folders themselves, so another spelling of the same place is caught, too. A
        // target that doesn't exist yet gives false and is accepted.
        if (!write.empty() && fs::equivalent(folder, write, error)) return "--write needs another folder";
        return "";
    }
};

int faults = 0;

void print(const CxmlTransformator::Fault& fault) {
    std::string text = fault.text;
    for (size_t end; (end = text.find('\n')) != text.npos;) text.replace(end, 1, " ");
    static std::set<std::tuple<std::string, int, std::string>> told;  // packages are read more than once
    // A repeat is dropped before it is counted. Whether it is a fault or a warning isn't part of
    // the key, so the first telling decides.
    if (!told.emplace(fault.file, fault.line, text).second) return;
    std::fprintf(stderr, "%s:%d: %s%s\n", fault.file.c_str(), fault.line,
                 fault.endsRead ? "" : "warning: ", text.c_str());
    faults += fault.endsRead;
}

// Stands in for the player: scripts are only compiled.
struct Runtime : WUX::LuaLuncher, IBehaviorManager {
    // These pointers are static, so a Runtime must exist before anything is read, and there can be
    // only one at a time.
    Runtime() {
        CQZActionsInterfaces::ms_pScriptExecution = this;
        CQZActionsInterfaces::ms_pBehaviorManager = this;
        CQZActionsInterfaces::ms_pFunctionsManager = &functions;
    }
    ~Runtime() override {
        CQZActionsInterfaces::ms_pScriptExecution = nullptr;
        CQZActionsInterfaces::ms_pBehaviorManager = nullptr;
        CQZActionsInterfaces::ms_pFunctionsManager = nullptr;
    }

    bool runFile(const std::string& path, std::string&) override {
        const std::string text = WUX::CMService::getFileContent(path);
        // The name of the file goes in with its text, so that a behaviour called like its file
        // counts as mentioned when findMistakes looks for it.
        scripts.text += fs::path(path).stem().string() + "\n" + text + "\n";
        WUX::ScriptState::Visit visit(state);
        // Lua takes a chunk name after "@" for a file name, so its message has the same form as
        // those of print. It doesn't pass through print, however, and has to be counted here.
        if (WUX::ScriptState::compile(state.lua(), text, ("@" + path).c_str())) return true;
        std::fprintf(stderr, "%s\n", lua_tostring(state.lua(), -1));  // begins with file and line
        ++faults;
        // The fault has been told and counted already, so the caller gets no failure.
        return true;
    }
    std::string faultOf(const std::string& script) {
        WUX::ScriptState::Visit visit(state);
        // With "=script" Lua's message begins with "script:" and the line within the script. It is
        // copied into the result before `visit` is destroyed.
        return WUX::ScriptState::compile(state.lua(), script, "=script") ? "" : lua_tostring(state.lua(), -1);
    }
    void addBehaviorResource(const std::string& path) override {
        std::string error;
        runFile(path, error);
    }
    void addBehavior(WUX::IBehaviorTarget*, const QzBehavior* wanted) override {
        // Makes no behaviour, but notes its name and properties, which findMistakes compares with
        // the text of the scripts.
        scripts.behaviors.insert(wanted->name.getString());
        for (const auto& [name, value] : wanted->properties.getParamAttribute(0))
            scripts.properties.insert(name);
    }
    // addBehavior doesn't look at the target, so null will do.
    void addLayerBehavior(QzLayer*, const QzBehavior* wanted) override { addBehavior(nullptr, wanted); }
    WUX::Behavior* addBehaviorFromCache(WUX::IBehaviorTarget*, const QzBehavior*) override { return nullptr; }
    void initBehaviors() override {}
    WUX::Behavior* getBehavior(const std::string&, const std::string&) const override { return nullptr; }
    WUX::Behavior* getBehaviorOf(const WUX::IBehaviorTarget&, const std::string&) const override {
        return nullptr;
    }
    std::vector<WUX::Behavior*> getBehaviorsList(const WUX::IBehaviorTarget&) const override { return {}; }
    void destroyBehaviors(WUX::IBehaviorTarget*) override {}
    void removeBehaviorsOfTarget(WUX::IBehaviorTarget*) override {}

    WUX::ScriptState state;
    QzFunctionsManager functions;
    // The lambda holds `this`, so a Runtime must stay where it was made: the one in a copy would
    // still call the first.
    Scripts scripts{"", {}, {}, [this](const std::string& script) { return faultOf(script); }};
};

// The player looks into the folder of saved files first; here there are none.
struct NoSavedFiles {
    explicit NoSavedFiles(const std::string& content) {
        // Saved files get a new and empty folder, so that none left by the player can hide a file
        // of the book.
        WUX::CMService::setRoots({content, "", path + "/documents", path + "/state"});
    }
    ~NoSavedFiles() { fs::remove_all(path); }
    // Must stand before `path`, as members are initialised in this order: mkdtemp replaces the X's
    // in this array and returns a pointer to it.
    char name[32] = "/tmp/mirovel-check-XXXXXX";
    const std::string path = mkdtemp(name);
};

// What the player reads before the book: its configuration and its packages.
void checkSetUp(Runtime& runtime) {
    const std::string folder = WUX::CMService::getResourcePath();
    tellComplaints(folder + "/config.json",
                   [] { WUX::ConfigurationService::instance().loadLocalConfigFile(); });
    tellComplaints(folder + "/packages", [] {
        CxmlTransformator reader;
        // Serves only as a target for loading and is thrown away afterwards.
        QzScenes passing;
        PackagesManager(reader).loadPackages(&passing);
    });
    runtime.functions.clearManager();
}

// The player complains of those that it knows at its start. Those of pages read later just don't count.
void checkActivities(const QzScenes& book, const std::string& file, bool atStart) {
    // Each line of the answer is a problem of its own; atStart makes it a fault, otherwise it is a
    // warning.
    std::istringstream lines(faultsOfActivities(book));
    for (std::string line; std::getline(lines, line);) print({line, file, 1, atStart});
}

int check(const Options& options) {
    // Locals are destroyed in reverse order, so the temporary folder goes last, after the runtime.
    const NoSavedFiles folders(options.folder);
    const WritingSource asWritten;  // also while it is read: an id is evaluated as soon as it is set
    Runtime runtime;
    bool written = true;
    const auto write = [&](const auto& record, const fs::path& file, const auto&... beside) {
        // Normalising brings to light a name that leads out of the folder: "a/../../b.xml" becomes
        // "../b.xml". Such a record, or one with an absolute name, isn't written, and `written`
        // then stays false.
        const fs::path name = file.lexically_normal(), path = options.write / name;
        std::error_code error;
        fs::create_directories(path.parent_path(), error);
        // A scene may have been imported from elsewhere.
        written &= name.is_relative() && *name.begin() != ".." &&
                   CxmlTransformator::writeXml(record, path, beside...);
    };
    // Reads the number of faults when it is called, so it has to be the last step on each way out.
    const auto result = [&written] {
        if (!written) std::fprintf(stderr, "mirovel-check: not everything could be written\n");
        return faults || !written;
    };
    if (!options.reference.empty())
        written &= stage::writeFile(options.reference, CCreativeStructHelper::membersReport());
    if (options.folder.empty()) return result();

    checkSetUp(runtime);
    const BookPaths paths = BookPaths::find();
    BookRoots roots;
    if (!readBook(paths, roots)) {
        // A fault told while reading says more than this general one, which is left for the case
        // that there was none.
        if (!faults) print({"there is no book", options.folder + "/Mirovel.xml", 1, true});
        return 1;
    }
    // The pairs hold references, so `root` in the loops below is the record itself, and its
    // address tells whether it is the book.
    const std::pair<const std::string&, QzScenes&> files[]{{paths.book, roots.book},
                                                           {paths.pageControl, roots.pageControl},
                                                           {paths.menu, roots.menu},
                                                           {paths.debugMenu, roots.debugMenu},
                                                           {paths.games, roots.games}};
    // Dynamic scenes stay in files of their own.
    if (!options.write.empty())
        for (const auto& [path, root] : files)
            if (!path.empty()) write(root, fs::path(path).filename());
    // This changes the book, which is why the copies are written above.
    for (const auto& [path, root] : files)
        if (&root != &roots.book) takeActivitiesAndDialogs(roots.book, root);
    checkActivities(roots.book, paths.book, roots.book.executeWorkers.getBool());
    for (const auto& scene : roots.book.m_scenes) {
        QzScenes beside;
        const std::string& file = scene->m_importFile;  // one that is missing is among the mistakes below
        if (file.empty() || WUX::CMService::lookForFile(file).empty() || !readDynamicScene(beside, *scene))
            continue;
        // Written before its activities are handed to the book, while `beside` still has them.
        if (!options.write.empty()) write(*scene, scene->m_importFile, beside.m_activities);
        takeActivitiesAndDialogs(roots.book, beside);
    }
    // Goes over the earlier activities again. print knows their text with this file and line and
    // drops them, so only what the dynamic scenes add is told, as warnings.
    checkActivities(roots.book, paths.book, false);
    // Comes after all reading, because the runtime gathers the scripts on the way: a behaviour
    // whose script wasn't there yet would be told as missing.
    findMistakes(options.folder, roots, runtime.scripts);
    // Changes the records, so it follows the search for mistakes and precedes the tree, which
    // shows the result. Warnings don't prevent it.
    if (options.passes && !faults) CCreativeStructHelper::finishBook(roots);
    if (const std::string fault = CCreativeStructHelper::faultOfSceneNames(roots.book); !fault.empty())
        print({fault, paths.book, 1, true});
    if (options.tree)
        for (const auto& [path, root] : files)
            if (!root.m_scenes.empty())
                std::printf("%s\n%s", fs::path(path).filename().c_str(), treeOf(root).c_str());
    return result();
}

}  // namespace

int main(int count, char** arguments) {
    Options options;
    if (const std::string mistake = options.read(count, arguments); !mistake.empty()) {
        std::fprintf(stderr, "mirovel-check: %s (--help tells more)\n", mistake.c_str());
        return 1;
    }
    if (options.help) {
        std::fputs(manual, stdout);
        return 0;
    }
    stage::printLog(false);
    stage::setLogLevel(6);
    // Has to be set before anything is read, or problems would be neither printed nor counted
    // here.
    CxmlTransformator::messageBox = print;
    registerEverything();
    return check(options);
}
