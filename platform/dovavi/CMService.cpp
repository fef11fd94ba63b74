/*
 * Turns names of a book's files into full paths by trying a fixed row of folders, and changes
 * files for callers in the documents folder alone. A look-up goes from lookForFile through a cache
 * per thread to the current service's resolveFilename and on to find; a target for writing has to
 * pass inDocuments first. setRoots comes before other use, as it stores what the folders are made
 * from. One mutex guards the language and the service. The counter `changes` holds the caches
 * together: when it has moved, a thread drops its answers at its next look-up.
 */
#include "CMService.h"

#include <strings.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <mutex>
#include <unordered_map>

#include "Application.h"
#include "Call.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "Dispatcher.h"
#include "Files.h"
#include "Image.h"
#include "NotificationCenter.h"
#include "Post.h"
#include "VMService.h"
#include "qzLog.h"

namespace WUX {

namespace fs = std::filesystem;

namespace {
struct Folder {
    Folder(const std::string& wanted, bool created) {
        std::error_code error;
        path = fs::absolute(wanted).lexically_normal();
        // Paths are made by adding "/" and a name, so "/books/duck/" loses its last slash; the
        // root "/" alone keeps it.
        if (path.size() > 1 && path.back() == '/') path.pop_back();
        if (created) fs::create_directories(path, error);
        // The weak form also takes a path whose last parts don't exist yet.
        real = fs::weakly_canonical(path, error);
        if (error) real = path;
    }
    // Expects a path with its links resolved. The character after the prefix has to be a slash, so
    // "/a/book" holds "/a/book/cat.png" and itself but not "/a/bookmark/cat.png".
    bool holds(const std::string& other) const {
        return other.starts_with(real) && (other.size() == real.size() || other[real.size()] == '/');
    }

    std::string path, real;  // as it was given, and with all links resolved
};

std::string own(const char* name) {
    const char* home = std::getenv("HOME");
    return std::string(home ? home : "/tmp") + "/.local/share/mirovel/" + name;
}

struct Places {
    explicit Places(const CMService::Roots& roots)
        : content(roots.content.empty() ? "." : roots.content, false),
          packages(roots.packages.empty() ? content.path : roots.packages, false),
          resources(stage::installedFile("resources"), false),
          documents(roots.documents.empty() ? own("documents") : roots.documents, true),
          designs(documents.path + "/DesignsOnShow", false),
          state(roots.state.empty() ? own("state") : roots.state, true) {}

    // The order is the precedence: a file in the documents folder hides one of the same name in
    // the packages, the content or the resources.
    std::array<const Folder*, 5> searched() const {
        return {&designs, &documents, &packages, &content, &resources};
    }

    // Whether look-ups may answer a path whose links are resolved. The state folder may lie inside a root.
    bool reach(const std::string& real) const {
        // The first root that holds the path decides. With the content in "/b" and the state in
        // "/b/state", "/b/cat.png" is within reach and "/b/state/x" is not. Documents that lie
        // inside the state folder stay within reach, because their root doesn't hold the state
        // folder.
        for (const Folder* root : searched())
            if (root->holds(real)) return !(root->holds(state.real) && state.holds(real));
        return false;
    }

    // Members are initialised in this order, and it matters: packages may need content.path, and
    // designs needs documents.path.
    Folder content, packages, resources, documents, designs, state;
};

int backState = 1;
CMService::Roots given;
Places& places() {
    // Built from `given` at the first call, whoever makes it; later roots are assigned over it, so
    // pointers to the folders stay valid.
    static Places result(given);
    return result;
}

std::mutex mutex;
std::shared_ptr<CMService> service;  // workers that look up a name hold it meanwhile

std::string language = "en";

std::string languageFolder() {
    // Returns a new string made under the lock, because another thread may change the language
    // meanwhile.
    std::lock_guard lock(mutex);
    return language + ".lproj/";
}

std::shared_ptr<CMService> current() {
    std::lock_guard lock(mutex);
    if (!service) service = std::make_shared<CMService>();
    return service;
}

// Answers of `lookForFile`, one set per thread, so that the most frequent call of all needs no lock. A set is
// out of date once a file has changed anywhere.
std::atomic<uint64_t> changes = 0;
struct Answers {
    uint64_t changes = 0;
    std::unordered_map<std::string, std::string> paths;
};
thread_local Answers answers;

// The full path of a name or path if it is of that type and within reach, else "".
std::string find(const std::string& name, fs::file_type type, bool alsoInDocuments = true) {
    // The type is asked of what a link points to, and so is the reach: a link inside a root that
    // leads out of all roots is refused.
    const auto fits = [type](const std::string& path) {
        std::error_code error;
        return fs::status(path, error).type() == type && places().reach(fs::canonical(path, error));
    };
    if (name.empty()) return "";
    // A full path isn't searched for, but it has to lie within reach like any other.
    if (name[0] == '/') return fits(name) ? name : "";
    // Both names are tried in one folder before the next folder has its turn: for "cat.png" in
    // English first "en.lproj/cat.png", then "cat.png". So a plain file in the documents folder
    // wins over a translated one in the content.
    const std::string translated = languageFolder() + name;
    for (const Folder* root : places().searched()) {
        if (!alsoInDocuments && (root == &places().designs || root == &places().documents)) continue;
        for (const std::string* each : {&translated, &name})
            if (const std::string path = root->path + "/" + *each; fits(path)) return path;
    }
    return "";
}

// The player's own files may have a twin for upright books, "NAME_portrait.plist" beside "NAME.plist".
std::string inShapeOfBook(const std::string& path) {
    // An empty path, the answer for a missing file, isn't an own file and passes through
    // unchanged.
    if (!CMService::isOwnFile(path) || ConfigurationService::instance().isLandscape()) return path;
    fs::path twin = path;
    twin.replace_filename(twin.stem().string() + "_portrait" + twin.extension().string());
    std::error_code error;
    return fs::is_regular_file(twin, error) ? twin.string() : path;
}

// Books made on computers that don't tell "Cat.png" from "cat.png" lack files here; say so.
void reportOtherCase(const std::string& name) {
    for (const Folder* root : places().searched()) {
        fs::path path = root->path;
        // Follows the name part by part and lists a folder for each: "Pics/Cat.png" may lead to
        // "pics" and then "cat.png". A part without a match leaves `next` empty and ends the walk
        // in this root.
        for (const fs::path& part : fs::path(name)) {
            std::error_code error;
            fs::path next;
            for (const auto& entry : fs::directory_iterator(path, error))
                if (strcasecmp(entry.path().filename().c_str(), part.c_str()) == 0) next = entry.path();
            path = next;
            if (path.empty()) break;
        }
        // The same spelling means that the file is there and was refused for another reason, so
        // case is not to blame.
        if (!path.empty() && path != root->path + "/" + name)
            qzLog(6, "QZ", "%s is missing: only upper and lower case differ from %s", name.c_str(),
                  path.c_str());
    }
}

// The full path of something in the documents folder, there or not; "" when it leads elsewhere.
std::string inDocuments(const std::string& path) {
    std::error_code error;
    // A full path stays where it is. Without "..": the folders on a detour would be created, too.
    const fs::path full = (fs::path(places().documents.path) / path).lexically_normal();
    // The target of a save needn't exist yet, hence the weak form; links in the part that exists
    // are still resolved.
    const std::string real = fs::weakly_canonical(full, error);
    // Holding isn't enough: reach also rules out a state folder that lies inside the documents.
    if (!error && places().documents.holds(real) && places().reach(real)) return full;
    qzLog(6, "QZ", "%s lies outside the documents folder", path.c_str());
    return "";
}

// Announces the change after a failure, too: deleting a folder may stop halfway with some files
// already gone.
bool report(bool done, const char* what, const std::string& path) {
    stage::fileChanged(path);
    if (!done) qzLog(6, "QZ", "Can't %s %s", what, path.c_str());
    return done;
}
}  // namespace

void CMService::setRoots(const Roots& roots) {
    given = roots;
    // The folders have to be in place before the configuration is loaded below and before the
    // resolver is handed out.
    places() = Places(roots);
    // Tells a Java side that already runs; one that is started later gets its folders at its
    // start.
    if (java::VMService::instance().vm())
        java::call("Desktop", "setFolders", "(Ljava/lang/String;Ljava/lang/String;)V", getStateDir(),
                   getDocumentsDir());
    // New roots begin in English again. This also moves the counter, so answers found in the old
    // roots are dropped.
    setLanguage("en");
    ConfigurationService::instance().loadLocalConfigFile();
    stage::setFileResolver(&CMService::lookForFile);
    static std::once_flag once;
    // Roots may be set repeatedly, but one listener is enough for all of them.
    std::call_once(once, [] {
        stage::onFileChanged([](const std::string& path) {
            // User data are saved all the time, and no name leads to them.
            if (fs::path(path).parent_path() != places().state.path) ++changes;
        });
    });
}

void CMService::setLanguage(const std::string& code) {
    std::lock_guard lock(mutex);
    language = code;
    // Counted after the language is set, so a thread that sees the new number also finds the new
    // language.
    ++changes;
}

CMService& CMService::instance() { return *current(); }

void CMService::setInstance(std::unique_ptr<CMService> next) {
    // Takes the new service in and the old one out, so the old one is released after the lock is,
    // at the end of this function or when the last worker lets go of it. With null, the next
    // look-up makes a plain service.
    std::shared_ptr<CMService> old = std::move(next);
    {
        std::lock_guard lock(mutex);
        service.swap(old);
    }
    ++changes;
}

// Tries the name as it stands, then with the ending added: "cat" and then "cat.zvbi". Only when
// both fail does the slow search for other spellings run, and it can't help with a full path.
std::string CMService::resolveFilename(const std::string& name, bool) {
    std::string path = find(name, fs::file_type::regular);
    if (path.empty() && !name.empty()) path = find(name + ".zvbi", fs::file_type::regular);
    if (path.empty() && !name.empty() && name[0] != '/') reportOtherCase(name);
    return path;
}

bool CMService::isFileExist(const std::string& folder, const std::string& file) {
    return !getDocumentsFile(folder + "/" + file).empty();
}

bool CMService::saveFileToDocumentsDir(const std::string& content, const std::string& file,
                                       const std::string& story) {
    const std::string path = inDocuments(story + "/" + file);
    // The target is checked before anything is created, so a refused path leaves no folders
    // behind.
    return !path.empty() && createDir(fs::path(path).parent_path(), true) && stage::writeFile(path, content);
}

bool CMService::saveStringToDocumentsDir(const std::vector<std::string>& lines, const std::string& file,
                                         const std::string& story) {
    std::string content;
    // The last line gets a line end as well; no lines at all make an empty file.
    for (const std::string& line : lines) content += line + "\n";
    return saveFileToDocumentsDir(content, file, story);
}

bool CMService::deleteDirectoryInDocumentsDir(const std::string& name) { return deleteFolder(name); }

std::string CMService::getResourcePath() { return places().content.path; }
std::string CMService::getDocumentsDir() { return places().documents.path; }
std::string CMService::getCacheDirPath() { return places().documents.path + "/cache"; }
std::string CMService::getDesignsDir() { return places().designs.path; }
std::string CMService::getStateDir() { return places().state.path; }

std::string CMService::lookForFile(const std::string& name) {
    // Read before the search: if a file changes during it, the answer is kept under the older
    // number and thrown away at the next call.
    const uint64_t now = changes;
    if (answers.changes != now) answers = {now, {}};
    if (const auto found = answers.paths.find(name); found != answers.paths.end()) return found->second;
    // Full paths are mostly earlier answers; a story's own service needn't know them.
    const bool isPath = name.starts_with('/');
    const std::string path = isPath ? find(name, fs::file_type::regular) : current()->resolveFilename(name);
    // Failures are kept as well, so a missing file is searched for once per thread until the
    // counter moves.
    return answers.paths[name] = inShapeOfBook(path);
}

std::string CMService::lookForFileAgain(const std::string& name) {
    // Forgets this one answer of the calling thread, for a file that has come or gone without the
    // counter being told.
    answers.paths.erase(name);
    return lookForFile(name);
}

bool CMService::isAppResource(const std::string& name) {
    return !find(places().resources.path + "/" + name, fs::file_type::regular).empty();
}

bool CMService::isOwnFile(const std::string& path) { return path.starts_with(places().resources.path + "/"); }

// Answers "" for a missing file, an unreadable one and an empty one alike.
std::string CMService::getFileContent(const std::string& nameOrPath) {
    const std::string path = lookForFile(nameOrPath);
    return path.empty() ? "" : stage::readFile(path).value_or("");
}

// Asks the file system directly: no roots, no reach and no cache, and a relative path counts from
// the working directory.
bool CMService::checkFileExistence(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

std::string CMService::getDocumentsFile(const std::string& relativePath) {
    // Handing over a full path keeps find from trying the other roots and the translated name.
    return find(places().documents.path + "/" + relativePath, fs::file_type::regular);
}

// Leaves out designs and documents, so that a saved file can't take the place of the book's own.
// The answer isn't cached.
std::string CMService::getBookFile(const std::string& name) {
    return find(name, fs::file_type::regular, false);
}

std::string CMService::getDocumentsSoundFile(const std::string& baseName) {
    return getDocumentsFile(baseName + ".3gp");
}

std::set<std::string> CMService::getDirContents(const std::string& folder, const std::string& filter,
                                                bool foldersOnly) {
    std::vector<std::string> paths;
    // Joining a full path to a root yields just that full path, so a full folder is listed five
    // times over; the set below keeps each name once.
    for (const Folder* root : places().searched()) paths.push_back(fs::path(root->path) / folder);
    std::set<std::string> names;
    for (const std::string& path : paths) {
        if (find(path, fs::file_type::directory).empty()) continue;
        std::error_code error;
        for (const auto& entry : fs::directory_iterator(path, error)) {
            const std::string name = entry.path().filename(), extension = entry.path().extension();
            // The semicolons around both sides make whole endings match: with the filter
            // ".mp3;.ogg" a file ending in ".mp" isn't wanted.
            const bool wanted =
                filter.empty() || (";" + filter + ";").find(";" + extension + ";") != filter.npos;
            // Names that begin with a dot are left out whatever the filter says.
            if (wanted && name[0] != '.' && (!foldersOnly || entry.is_directory(error))) names.insert(name);
        }
    }
    return names;
}

std::unique_ptr<uint8_t[]> CMService::getBitMapRawData(const std::string& path, int& width, int& height) {
    const stage::Image image = stage::Image::fromFile(path);
    // Set before the check, so the caller gets a size for a failed picture, too.
    width = image.width(), height = image.height();
    if (image.empty()) return nullptr;
    auto bytes = std::make_unique<uint8_t[]>(image.bytes().size());
    std::ranges::copy(image.bytes(), bytes.get());
    // Four bytes make a pixel. The caller owns the copy, whose colours are already multiplied by
    // their alpha.
    stage::premultiply(bytes.get(), image.bytes().size() / 4);
    return bytes;
}

bool CMService::createDir(const std::string& path, bool withParents) {
    const std::string full = inDocuments(path);
    std::error_code error;
    // A folder that is there already counts as success, a refused path as failure.
    if (full.empty() || fs::is_directory(full, error)) return !full.empty();
    withParents ? fs::create_directories(full, error) : fs::create_directory(full, error);
    // Judges by whether the folder exists now, so one that another thread has made in the meantime
    // is fine.
    return report(fs::is_directory(full, error), "create", full);
}

bool CMService::copyFile(const std::string& from, const std::string& to, bool overwrite) {
    // The source may come from any folder within reach, the target only from the documents.
    const std::string source = find(from, fs::file_type::regular), target = inDocuments(to);
    std::error_code error;
    if (source.empty() || target.empty() || (!overwrite && fs::exists(target, error))) return false;
    // The source is read whole before the target is opened, so a file copied onto itself keeps its
    // content.
    const std::optional<std::string> content = stage::readFile(source);
    return content && stage::writeFile(target, *content);
}

bool CMService::renameFile(const std::string& from, const std::string& to) {
    const std::string source = inDocuments(from), target = inDocuments(to);
    if (source.empty() || target.empty()) return false;
    std::error_code error;
    fs::rename(source, target, error);
    // Two paths change in a renaming; the report below announces only the new one.
    stage::fileChanged(source);
    return report(!error, "rename a file to", target);
}

bool CMService::deleteFile(const std::string& path) {
    const std::string full = inDocuments(path);
    std::error_code error;
    // Nothing to delete counts as done; only a refused path is a failure.
    if (full.empty() || !fs::exists(full, error)) return !full.empty();
    // Folders are turned away here, because fs::remove would take an empty one.
    return report(!fs::is_directory(full, error) && fs::remove(full, error), "delete", full);
}

bool CMService::deleteFolder(const std::string& path, bool recursive) {
    const std::string full = inDocuments(path);
    std::error_code error;
    if (full.empty() || !fs::exists(full, error)) return !full.empty();
    // An empty name must not cost a child everything it made.
    const bool everything = fs::equivalent(full, places().documents.path, error);
    // Without `recursive` only an empty folder goes; a full one gives an error and stays.
    if (!everything) recursive ? fs::remove_all(full, error) : fs::remove(full, error);
    return report(!everything && !error, "delete", full);
}

void CMService::deleteSoundFiles() {
    // The names come back without their folder, and deleteFile looks for them in the documents
    // again. The list is complete before the first file goes.
    for (const std::string& name : getDirContents(getDocumentsDir(), ".mp3;.ogg;.wav", false))
        deleteFile(name);
}

void CMService::setMultipleTouchEnabled(bool enabled) {
    stage::Director::get().dispatcher().setMultipleTouch(enabled);
}

bool CMService::isMultipleTouchEnabled() { return stage::Director::get().dispatcher().multipleTouch(); }

void CMService::setKeyboardEnabled(bool enabled) {
    stage::Journal::add("device", "keyboard", {{"on", enabled}});
}

void CMService::setState(int state) {
    // Only a change is written down, so setting the same state repeatedly doesn't fill the
    // journal.
    if (state != backState) stage::Journal::add("device", "back button", {{"state", state}});
    backState = state;
}

int CMService::getState() { return backState; }

void CMService::exitApp() {
    stage::Journal::add("device", "exit");
    // Returns to the caller; the loop in main ends when it next asks whether to quit, and the
    // closing steps follow there.
    stage::Application::quit();
}

void CMService::exitAppAfterCallback() { exitApp(); }
void CMService::backButtonOldBehavior() { exitApp(); }

// Without an object the notification is posted with no data at all, so observers have to expect
// null.
void CMService::sendToNotificationCenter(const std::string& name, stage::Counted* object) {
    NotificationCenter::sharedNotificationCenter().post(name,
                                                        object ? NotificationData::create(object) : nullptr);
}

}  // namespace WUX
