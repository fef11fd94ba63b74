// The files that are read, and how one reads another.

#include <tinyxml.h>

#include <algorithm>

#include "CMService.h"
#include "CxmlTransformator.h"
#include "QzScenes.h"
#include "qzLog.h"

// Files stay in the map, faulty ones too, so a path that is opened again isn't parsed again.
// Pointers into their trees, like Definition::body, depend on that.
const ContentFile& CxmlTransformator::open(const std::string& path) {
    auto& file = m_files[path];
    if (!file) file = std::make_shared<ContentFile>(path);
    return *file;
}

void CxmlTransformator::add(std::shared_ptr<const ContentFile> parsed) {
    // The name of the document is the key, so it must be the same full path that lookForFile
    // gives. It is copied before `parsed` is moved away, and a file already held under that path
    // stays.
    const std::string path = parsed->document().ValueStr();
    m_files.emplace(path, std::move(parsed));
}

bool CxmlTransformator::readXml(const std::string& path, CStrMemberContainer& record) {
    qzPrint("CxmlTransformator::readXml: -->");
    const ContentFile& file = open(path);
    if (file.fault().empty()) {
        qzPrint("CxmlTransformator::readXml - start parsing");
        // Functions in the file go to the book's own list while it is read. The pointer is cleared
        // afterwards, whether the read succeeded or not.
        if (auto* book = dynamic_cast<QzScenes*>(&record)) m_functions = &book->m_functions;
        m_open.push_back(path);
        const bool read = readChildren(file.document(), parentOf(record));
        m_open.pop_back();
        m_functions = nullptr;
        qzPrint("CxmlTransformator::readXml - finish parsing");
        return read;
    }
    // An empty file also gives false, but without a box; readBook asks for that case itself.
    qzPrint("%s in line #%d", file.fault().c_str(), file.line());
    // Books keep empty files for what they don't use.
    if (!file.empty()) messageBox({file.fault(), path, file.line(), true});
    qzPrint("CxmlTransformator::readXml: failed to parse %s.", path.c_str());
    return false;
}

bool CxmlTransformator::readElement(const TiXmlElement& element, CStrMemberContainer& record) {
    return read(element, parentOf(record));
}

bool CxmlTransformator::importFile(const std::string& name, CStrMemberContainer& record, QzScene* scene) {
    // Functions that stand beside a scene in its file are the scene's.
    FunctionElements* outer = std::exchange(m_functions, scene ? &scene->m_functions : m_functions);
    const bool done = import(name, parentOf(record), nullptr, scene);
    // Put back after a fault as well, so that later functions don't land in this scene.
    m_functions = outer;
    return done;
}

bool CxmlTransformator::import(const std::string& name, Parent parent, const TiXmlElement* element,
                               QzScene* scene) {
    // The name is noted before the file is looked for. A repeat is therefore passed over with
    // true, whatever became of the first import.
    if (m_importOnce && !m_imported.insert(name).second) return true;
    const std::string path = WUX::CMService::lookForFile(name);
    const std::string failed = "Error loading XML file " + name + ": ";
    // If a.xml imports b.xml and that imports a.xml, both paths are in m_open and the second a.xml
    // is refused. Importing a file twice in a row is fine, as its path is taken out after each
    // read.
    const bool isOpen = std::find(m_open.begin(), m_open.end(), path) != m_open.end();
    if (path.empty() || isOpen) {
        const std::string fault = failed + (isOpen ? "it imports itself" : "Failed to open file");
        // With an element the fault points to the line of the import; a call from importFile has
        // none, so the path where the file was expected is shown.
        if (element) return fail(fault, *element);
        messageBox({fault, WUX::CMService::getResourcePath() + "/" + name, 1, true});
        return false;
    }
    const ContentFile& file = open(path);
    if (!file.fault().empty()) {
        // Unlike in readXml, an empty file is shown as a fault here, because something asked for
        // it by name.
        messageBox({failed + file.fault(), path, file.line(), true});
        return false;
    }
    m_open.push_back(path);
    // A plain import passes null, so while its file is read, a "qzScene" in it can't fill the
    // scene that an outer import was given.
    QzScene* outer = std::exchange(m_scene, scene);
    // The content goes straight into the parent of the import, so its elements must be ones that
    // this place accepts.
    const bool read = readChildren(file.document(), parent);
    m_scene = outer;
    m_open.pop_back();
    return read;
}

bool CxmlTransformator::readImport(const TiXmlElement& element, Parent parent) {
    const char* name = element.GetText();
    return name ? import(name, parent, &element, nullptr)
                : fail("Error : " + element.ValueStr() + " names no file", element);
}

bool CxmlTransformator::readSceneImport(const TiXmlElement& element, Parent parent) {
    std::string room;
    const std::string* dynamic = element.Attribute(std::string("dynamic"));
    const char* file = element.GetText();
    // Only "yes" leaves the scene for later, and it may come from a macro parameter. In the other
    // cases the file is read at once, and readImport reports a missing name.
    if (!file || m_importOnce || !dynamic || value(*dynamic, true, element, room) != "yes")
        return readImport(element, parent);
    // Also needed for the cast below, which relies on the record being a QzScenes.
    if (parent.place != Book) return fail("Error : false level of indentation for qzSceneImport", element);

    // It stands for the scene, by whose name other pages refer to it, until it is read.
    QzScene& scene = static_cast<QzScenes&>(parent.record).add(std::make_unique<QzScene>());
    scene.m_importFile = file;
    // Cuts off the four characters of ".xml": "Page12.xml" has 10, so the first 6 remain,
    // "Page12". A name with fewer than four stays whole.
    const size_t length = scene.m_importFile.size();
    scene.name.setString(scene.m_importFile.substr(0, length < 4 ? length : length - 4));
    // The file hasn't been looked for yet, so a missing one is noticed when readDynamicScene
    // imports it.
    return true;
}
