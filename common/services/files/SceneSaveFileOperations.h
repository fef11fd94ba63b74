#pragma once

#include <set>
#include <string>

class QzLayer;
class QzScene;

// Where a child's creations are kept: each in a folder of its own, "Saves/save000001" and so on in the
// documents folder. Beside the files named here it holds what else belongs to the creation. The XML file
// is written last: a folder without one is what a crash has left, and is not listed.
class SceneSaveFileOperations {
public:
    static constexpr const char* saves = "Saves";
    // Behind a creation, unless it is from before the first one. In the documents folder lies the child's latest one,
    // or that of the last creation with a place for it.
    static constexpr const char* photo = "camera.jpg";

    static std::string createNewSaveDirectory();  // its full path; "" when that can't be done
    static void readSaveDirsList(std::set<std::string>& folders);  // full paths, the oldest first
    static std::string getSaveXmlFilename(const std::string& folder) { return folder + "/save.xml"; }
    static std::string getSaveTumbnailFilename(const std::string& folder) {
        return folder + "/thumbnail.jpg";
    }

    // A page into which a creation was brought back shows what was behind it, all others the child's latest photo.
    // So do menus on all pages, unless the creation stands in one.
    static void showPhoto(const QzScene& page);  // before it is built
    static void forgetPhotos();                  // a new one shows on all pages
    static std::string lookForFile(const QzLayer* layer, const std::string& image);  // as the layer shows it
};
