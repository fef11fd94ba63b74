#include "Mistakes.h"

#include <tinyxml.h>

#include <filesystem>
#include <set>

#include "CMService.h"
#include "CxmlTransformator.h"
#include "FileList.h"
#include "FindLayers.h"
#include "Image.h"
#include "Journal.h"
#include "ResourceLists.h"
#include "Sound.h"

namespace fs = std::filesystem;

void tellComplaints(const std::string& file, const std::function<void()>& read) {
    stage::Journal::clear();
    read();
    for (const stage::Journal::Entry& entry : stage::Journal::entries("log"))
        CxmlTransformator::messageBox({entry.value("text"), file, 1, true});
}

// Reads a file as the player will.
static void tryOut(const std::string& path) {
    std::string kind = fs::path(path).extension();
    for (char& letter : kind) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    if (kind == ".png" || kind == ".jpg" || kind == ".jpeg") {
        stage::Image::fromFile(path);
    } else if (kind == ".mp3" || kind == ".ogg" || kind == ".wav") {
        qzSimpleAudioEngine::Sound{path};
    } else if (kind == ".zvbi") {
        if (const ContentFile file(path); !file.fault().empty())
            CxmlTransformator::messageBox({file.fault(), path, file.line(), true});
    }
}

void findMistakes(const std::string& folder, const QzScenes& book, std::set<std::string> unknownBehaviors,
                  const std::function<std::string(const std::string& script)>& faultOfScript) {
    FileList files;
    const std::string bookFile = WUX::CMService::lookForFile("Mirovel.xml");
    tellComplaints(bookFile,
                   [&] { CCreativeStructHelper::processQzScenesIntoResourceList(book, files, true); });
    std::set<std::string> missing;
    for (const std::string& name : files.names()) {
        const std::string path = WUX::CMService::lookForFile(name);
        if (path.empty())
            missing.insert(name);
        else
            tellComplaints(path, [&] { tryOut(path); });
    }
    const auto tellUnknown = [](const std::string& behavior, const std::string& file, int line) {
        CxmlTransformator::messageBox({"there is no behaviour " + behavior, file, line, true});
    };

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
            if (key == "qzName" && element.ValueStr() == "qzBehavior" && unknownBehaviors.erase(text))
                tellUnknown(text, file, line);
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
    for (const std::string& behavior : unknownBehaviors) tellUnknown(behavior, bookFile, 1);  // from macros
}
