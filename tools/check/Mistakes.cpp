#include "Mistakes.h"

#include <tinyxml.h>

#include <filesystem>
#include <map>

#include "CExternalGameLayerFactory.h"
#include "CMService.h"
#include "CxmlTransformator.h"
#include "FileList.h"
#include "FindLayers.h"
#include "ForEachAction.h"
#include "ForEachLayer.h"
#include "Image.h"
#include "Journal.h"
#include "LayerStructs.h"
#include "PropertyList.h"
#include "QzExternalLayer.h"
#include "Ranges.h"
#include "ReadAlongPanel.h"
#include "ResourceLists.h"
#include "Sound.h"
#include "SpecialLayers.h"

namespace fs = std::filesystem;

void tellComplaints(const std::string& file, const std::function<void()>& read) {
    stage::Journal::clear();
    read();
    for (const stage::Journal::Entry& entry : stage::Journal::entries("log"))
        CxmlTransformator::messageBox({entry.value("text"), file, 1, true});
}

namespace {

void warn(const std::string& text, const std::string& file, int line) {
    CxmlTransformator::messageBox({text, file, line, false});
}

// Reads a file as the player will.
void tryOut(const std::string& path) {
    std::string kind = fs::path(path).extension();
    for (char& letter : kind) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    const auto isBrokenXml = [&] {
        const ContentFile file(path);
        if (!file.fault().empty()) CxmlTransformator::messageBox({file.fault(), path, file.line(), true});
        return !file.fault().empty();
    };
    if (kind == ".png" || kind == ".jpg" || kind == ".jpeg") {
        stage::Image::fromFile(path);
    } else if (kind == ".mp3" || kind == ".ogg" || kind == ".wav") {
        qzSimpleAudioEngine::Sound{path};
    } else if (kind == ".zvbi") {
        isBrokenXml();
    } else if (kind == ".plist") {
        const bool isBinary = WUX::CMService::getFileContent(path).starts_with("bplist");
        if (isBinary || !isBrokenXml()) stage::Dictionary::createWithContentsOfFile(path);
    }
}

// What the book's records are called, and what they name in vain.
class Names {
public:
    explicit Names(const BookRoots& roots) {
        add(roots.book, false);
        for (const QzScenes* shared : {&roots.pageControl, &roots.menu, &roots.debugMenu, &roots.games})
            add(*shared, true);
    }
    bool hasObject(const std::string& id) const { return id == "0" || m_ids.contains(id); }
    // On a page, or on any when it isn't known which.
    bool hasLayer(const std::string& name, const std::string& page) const {
        const auto found = m_layersOf.find(page);
        return m_sharedLayers.contains(name) || CCreativeStructHelper::getLayerZorder(-1, name) != -1 ||
               (found == m_layersOf.end() ? m_layers : found->second).contains(name);
    }

    std::set<std::string> unknownGames;

private:
    void add(const QzScenes& book, bool isShared) {
        for (const auto& scene : book.m_scenes)
            forEachLayer(scene->m_layers, [&](const QzLayer& layer) {
                const std::string name = layer.name.getString();
                m_layers.insert(name);
                (isShared ? m_sharedLayers : m_layersOf[scene->name.getString()]).insert(name);
                const auto* game = dynamic_cast<const QzExternalLayer*>(&layer);
                if (game && !CExternalGameLayerFactory::instance().names().contains(game->gameName()))
                    unknownGames.insert(game->gameName());
                for (const auto& object : layer.m_childObjects) add(*object);
            });
    }
    void add(const QzObject& object) {
        m_ids.insert(object.id.getString());
        forEachAction<QzActionCopyLayer>(
            object, [&](const auto& copy) { m_sharedLayers.insert(copy.name.getString()); });
        for (const auto& child : object.m_children) add(*child);
    }

    std::set<std::string> m_ids, m_layers, m_sharedLayers;
    std::map<std::string, std::set<std::string>> m_layersOf;  // by the name of the page
};

// Looks in the XML of the book for what is wrong, and tells it with file and line.
class Search {
public:
    Search(const BookRoots& roots, const Scripts& scripts, const std::set<std::string>& missingFiles)
        : m_book(roots.book),
          m_scripts(scripts),
          m_missingFiles(missingFiles),
          m_names(roots),
          m_unknownBehaviors(scripts.unknownBehaviors) {}

    void read(const fs::path& path) {
        m_file = path;
        m_ids.clear();
        const ContentFile file(path);
        if (const TiXmlElement* root = file.document().RootElement(); root && file.fault().empty())
            visit(*root, "");
    }
    // What macros make stands in no file as it is.
    void tellTheRest(const std::string& file) const {
        for (const std::string& name : m_unknownBehaviors) tellUnknownBehavior(name, file, 1);
        for (const std::string& name : m_names.unknownGames) warn(unknownGame(name), file, 1);
    }

private:
    static void tellUnknownBehavior(const std::string& name, const std::string& file, int line) {
        CxmlTransformator::messageBox({"there is no behaviour " + name, file, line, true});
    }
    static std::string unknownGame(const std::string& name) { return "there is no game " + name; }

    // A property stands as an attribute, or as an element of its own.
    static std::string propertyOf(const TiXmlElement& element, const char* key) {
        if (const char* attribute = element.Attribute(key)) return attribute;
        const TiXmlElement* child = element.FirstChildElement(key);
        return child && child->GetText() ? child->GetText() : "";
    }

    void visit(const TiXmlElement& element, std::string page) {
        if (element.ValueStr() == "qzScene") {
            m_ids.clear();
            page = propertyOf(element, "qzName");
        }
        for (const TiXmlAttribute* each = element.FirstAttribute(); each; each = each->Next())
            look(element, each->NameTStr(), each->ValueStr(), each->Row(), page);
        const TiXmlElement* parent = element.Parent()->ToElement();
        if (const char* text = element.GetText(); text && parent)
            look(*parent, element.ValueStr(), text, element.Row(), page);
        for (const TiXmlElement* child = element.FirstChildElement(); child;
             child = child->NextSiblingElement())
            visit(*child, page);
    }

    void look(const TiXmlElement& owner, const std::string& key, const std::string& text, int line,
              const std::string& page) {
        if (owner.ValueStr() == "qzBehavior" && key == "qzName" && m_unknownBehaviors.erase(text))
            return tellUnknownBehavior(text, m_file, line);
        if (owner.ValueStr() == "qzProperties" && m_scripts.unreadProperties.contains(key))
            return warn("no behaviour reads " + key, m_file, line);
        if (const std::string mistake = mistakeIn(owner, key, text, page); !mistake.empty())
            warn(mistake, m_file, line);
    }

    std::string mistakeIn(const TiXmlElement& owner, const std::string& key, const std::string& text,
                          const std::string& page) {
        if (text.empty() || text.find('$') != text.npos) return "";  // macros and functions put more in
        if (m_missingFiles.contains(text)) return "there is no file " + text;
        if (key == "qzScript" || key == "qzVisibleScript" || key == "qzInitScript" ||
            key == "qzLoadAtInitScript")
            return m_scripts.faultOf(text);
        if (key == "qzId" && !m_ids.insert(text).second) return "qzId should be unique: '" + text + "'";
        if (text.starts_with('#') || text.starts_with("script:")) return "";
        if ((key == "qzSceneName" || key == "qzNextSceneName") &&
            CCreativeStructHelper::findSceneByName(&m_book, text) < 0)
            return "there is no scene " + text;
        if (key == "qzObjectsIdList" || key == "qzGroupOfObjectsIdList")
            for (const std::string& id : qzUtils::getVectorFromRange(text))
                if (!m_names.hasObject(id) && !m_scripts.mention(id)) return "there is no object " + id;
        if (key == "qzData" && propertyOf(owner, "qzType").starts_with("loadLayer") &&
            !m_names.hasLayer(text, page) && !m_scripts.mention(text))
            return "there is no layer " + text + " on this page";
        if (owner.ValueStr() == "qzExternalGameLayer" && m_names.unknownGames.erase(text))
            return unknownGame(text);
        return "";
    }

    const QzScenes& m_book;
    const Scripts& m_scripts;
    const std::set<std::string>& m_missingFiles;
    Names m_names;
    std::set<std::string> m_unknownBehaviors;
    std::string m_file;
    std::set<std::string> m_ids;  // of the objects of one scene
};

}  // namespace

void findMistakes(const std::string& folder, const BookRoots& roots, const Scripts& scripts) {
    FileList files;
    const std::string bookFile = WUX::CMService::lookForFile("Mirovel.xml");
    tellComplaints(bookFile,
                   [&] { CCreativeStructHelper::processQzScenesIntoResourceList(roots.book, files, true); });
    std::set<std::string> missing;
    std::set<fs::path> paths;  // sorted
    for (const std::string& name : files.names())
        if (const std::string path = WUX::CMService::lookForFile(name); path.empty())
            missing.insert(name);
        else
            paths.insert(fs::canonical(path));
    for (const auto& entry : fs::recursive_directory_iterator(fs::canonical(folder),
                                                              fs::directory_options::skip_permission_denied))
        if (entry.is_regular_file()) paths.insert(entry.path());

    Search search(roots, scripts, missing);
    for (const fs::path& path : paths) {
        tellComplaints(path, [&] { tryOut(path); });
        if (path.extension() == ".xml") search.read(path);
    }
    search.tellTheRest(bookFile);
    for (const std::string& fault : faultsOfReadAlong(roots.book)) warn(fault, bookFile, 1);
}
