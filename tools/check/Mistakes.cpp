#include "Mistakes.h"

#include <tinyxml.h>

#include <filesystem>
#include <set>

#include "CMService.h"
#include "CxmlTransformator.h"
#include "FileList.h"
#include "FindLayers.h"
#include "ResourceLists.h"

namespace fs = std::filesystem;

void findMistakes(const std::string& folder, const QzScenes& book,
                  const std::function<std::string(const std::string& script)>& faultOfScript) {
    FileList files;
    CCreativeStructHelper::processQzScenesIntoResourceList(book, files, true);
    std::set<std::string> missing;
    for (const std::string& name : files.names())
        if (WUX::CMService::lookForFile(name).empty()) missing.insert(name);

    std::set<std::string> ids;  // of the objects of one scene
    const auto mistakeIn = [&](const std::string& key, const std::string& text) -> std::string {
        if (text.empty() || text.find('$') != text.npos) return "";  // macros and functions put more in
        if (missing.contains(text)) return "there is no file " + text;
        if (key == "qzScript" || key == "qzVisibleScript" || key == "qzInitScript" ||
            key == "qzLoadAtInitScript")
            return faultOfScript(text);
        if (key == "qzId" && !ids.insert(text).second) return "qzId should be unique: '" + text + "'";
        if ((key == "qzSceneName" || key == "qzNextSceneName") && !text.starts_with('#') &&
            !text.starts_with("script:") && CCreativeStructHelper::findSceneByName(&book, text) < 0)
            return "there is no scene " + text;
        return "";
    };
    const auto search = [&](const auto& self, const TiXmlElement& element, const std::string& file) -> void {
        const auto look = [&](const std::string& key, const std::string& text, int line) {
            if (const std::string mistake = mistakeIn(key, text); !mistake.empty())
                CxmlTransformator::messageBox({mistake, file, line, false});
        };
        if (element.ValueStr() == "qzScene") ids.clear();
        for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute;
             attribute = attribute->Next())
            look(attribute->NameTStr(), attribute->ValueStr(), attribute->Row());
        if (const char* text = element.GetText()) look(element.ValueStr(), text, element.Row());
        for (const TiXmlElement* child = element.FirstChildElement(); child;
             child = child->NextSiblingElement())
            self(self, *child, file);
    };
    std::set<fs::path> paths;  // sorted
    for (const auto& entry : fs::recursive_directory_iterator(fs::canonical(folder),
                                                              fs::directory_options::skip_permission_denied))
        if (entry.path().extension() == ".xml") paths.insert(entry.path());
    for (const fs::path& path : paths) {
        ids.clear();
        const ContentFile file(path);
        if (const TiXmlElement* root = file.document().RootElement(); root && file.fault().empty())
            search(search, *root, path);
    }
}
