#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Counted.h"

namespace WUX {

// Where the files of a book are, and the few device settings that go with them.
//
// A resource name is looked up in the documents folder (what was saved or downloaded; the designs of open
// creations first), then among the packages, then in the content folder, and last among the app's own resources.
// Nothing outside these four is reached, whatever a name says. What must survive but is no book file (user data,
// reminders, mails) lives in the state folder, which no look-up reaches. Look-up and reading work on any thread.
//
// Only stories with a place of their own derive from it, to resolve names in their way.
class CMService {
public:
    struct Roots {
        std::string content, packages, documents, state;
    };
    // Before anything else runs. Folders are made absolute; documents and state are created.
    static void setRoots(const Roots& roots);

    // In each of the four, "CODE.lproj/" is tried first. New roots begin with "en".
    static void setLanguage(const std::string& code);

    static CMService& instance();
    static void setInstance(std::unique_ptr<CMService> service);  // null = a plain one

    virtual ~CMService() = default;
    virtual std::string resolveFilename(const std::string& name, bool flag = false);
    virtual bool isFileExist(const std::string& folder, const std::string& file);  // in the documents folder
    virtual bool saveFileToDocumentsDir(const std::string& content, const std::string& file,
                                        const std::string& story);
    virtual bool saveStringToDocumentsDir(const std::vector<std::string>& lines, const std::string& file,
                                          const std::string& story);
    virtual bool deleteDirectoryInDocumentsDir(const std::string& name);

    // --- Folders: absolute, never empty, without "/" at the end
    static std::string getResourcePath();
    static std::string getDocumentsDir();
    static std::string getCacheDirPath();  // inside the documents folder
    static std::string getDesignsDir();    // there, too: what open creations brought along
    static std::string getStateDir();

    // --- Look-up and reading. `lookForFile` answers the full path, or "" for what is missing, a folder or
    // outside; scene files may be named without extension. For upright books the app's own files may have a
    // twin, "NAME_portrait.plist". It is asked all the time, so answers are kept until a file changes.
    static std::string lookForFile(const std::string& name);
    static std::string lookForFileAgain(const std::string& name);  // for what other programs may bring
    static bool isAppResource(const std::string& name);  // whether a book has one of that name or not
    static bool isOwnFile(const std::string& path);      // one of the app's own resources, by its full path
    static std::string getFileContent(const std::string& nameOrPath);  // "" when absent
    static bool checkFileExistence(const std::string& path);           // file or folder
    // A file of the documents folder, and the recording made under a name; "" when absent.
    static std::string getDocumentsFile(const std::string& relativePath);
    static std::string getDocumentsSoundFile(const std::string& baseName);
    static std::string getBookFile(const std::string& name);  // never one of the documents folder
    // Names in a folder, which may be given relative to the roots. Filter: ".lua;.bvr"; "" = every entry.
    static std::set<std::string> getDirContents(const std::string& folder, const std::string& filter,
                                                bool foldersOnly);
    // RGBA, premultiplied, top row first; null when there is no such picture.
    static std::unique_ptr<uint8_t[]> getBitMapRawData(const std::string& path, int& width, int& height);

    // --- Changing files, in the documents folder only. False when it can't be done; deleting what is missing
    // is no failure.
    static bool createDir(const std::string& path, bool withParents);
    static bool copyFile(const std::string& from, const std::string& to, bool overwrite);  // from any root
    static bool renameFile(const std::string& from, const std::string& to);
    static bool deleteFile(const std::string& path);
    static bool deleteFolder(const std::string& path, bool recursive = true);
    static void deleteSoundFiles();  // downloaded ones, never a child's recordings

    // --- Device
    static void setMultipleTouchEnabled(bool enabled);
    static bool isMultipleTouchEnabled();
    static void setKeyboardEnabled(bool enabled);
    // Who handles "back": 1 the book, 2 the exit dialog, 0 the shelf.
    static void setState(int state);
    static int getState();
    // All three end the program at the end of the frame.
    static void backButtonOldBehavior();
    static void exitApp();
    static void exitAppAfterCallback();
    static void sendToNotificationCenter(const std::string& name, stage::Counted* object = nullptr);
    static bool canSave() { return true; }
    static bool checkAppPermissions() { return true; }

    static inline bool m_ignoreLayerVisit = false;  // layers draw unclipped, for a page drawn into a texture
};

}  // namespace WUX
