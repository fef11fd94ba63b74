#include "CxmlTransformator.h"

#include <tinyxml.h>

#include <algorithm>
#include <unordered_map>

#include "BookParts.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "DialogStructs.h"
#include "IBehaviorManager.h"
#include "IFunctionsManager.h"
#include "IPlatformDialogManager.h"
#include "ObjectRegistry.h"
#include "QzExternalLayer.h"
#include "QzPlatformDialog.h"
#include "StructFactories.h"
#include "qzLog.h"

using Reader = CxmlTransformator;
using Interfaces = CQZActionsInterfaces;

// --- What the records can't answer themselves

struct CxmlTransformator::Element {
    unsigned places = 0;  // where `read` is asked. Elsewhere it may be a part that the record declares
    bool (Reader::*read)(const TiXmlElement&, Parent) = nullptr;
    const char* misplaced = nullptr;  // what the message calls it, if not by its name
};

const CxmlTransformator::Element* CxmlTransformator::find(const std::string& name) {
    static const auto elements = [] {
        std::unordered_map<std::string, Element> all{
            {"qzMeta", {Anywhere, &Reader::readMeta}},
            {"qzMacro", {Anywhere, &Reader::readMacro}},
            {"qzFunction", {Anywhere, &Reader::readFunction}},
            {"qzMacroInvoke", {Anywhere | Object, &Reader::readMacroInvoke}},
            {"qzImport", {Anywhere, &Reader::readImport}},
            {"qzSceneImport", {Anywhere, &Reader::readSceneImport}},

            {"qzScenes", {Anywhere, &Reader::readScenes}},
            {"qzScene", {Book, &Reader::readScene}},
            {"qzActivity",
             {Book, &Reader::readBookPart, "qzActivity - qzActivity should be only under qzScenes"}},

            {"qzLayer", {Scene | Layer, &Reader::readLayer}},
            {"qzDialogLayer", {Scene | Layer, &Reader::readLayer}},
            {"qzExternalGameLayer", {Scene | Layer, &Reader::readLayer}},
            {"qzLayers", {Layer, &Reader::read}},
            {"qzObject", {Layer | Panel, &Reader::readObject}},
            {"qzObjects", {Object | Panel, &Reader::readObjects}},
            {"qzActionsGroup", {Object | Panel, &Reader::readActionsGroup}},
            {"qzTag", {Object, &Reader::readTag}},
            {"qzOperator", {Group | Action, &Reader::readOperator}},
            {"qzAction", {Group | Sequence, &Reader::readAction}},
            {"qzFunctionCall", {Sequence, &Reader::readFunctionCall}},

            {"qzBackBehaviour", {}},
            {"qzSequenceGroup", {}},
            {"qzOctaveList", {}},
            {"qzSoundList", {}},
            {"qzKeyActionGroup", {}},
            {"qzInteractionActionGroup", {}},
            {"qzHasntPlayed", {0, nullptr, "qzHastntPlayed"}},
        };
        for (const BookPart& part : BookPart::all())
            all.emplace(part.element, Element{Book, &Reader::readBookPart});
        return all;
    }();
    const auto found = elements.find(name);
    return found == elements.end() ? nullptr : &found->second;
}

CxmlTransformator::Parent CxmlTransformator::parentOf(CStrMemberContainer& record) {
    switch (record.structKind()) {
        case QzScenes::kind:
            return {record, Book};
        case QzScene::kind:
            return {record, Scene};
        case QzLayer::kind:
            return {record, Layer};
        case QzActionsGroup::kind:
            return {record, Group};
        case QzSequenceGroup::kind:
            return {record, Sequence};
    }
    return {record, dynamic_cast<QzObject*>(&record) ? Panel : Part};
}

// --- Faults

std::function<void(const CxmlTransformator::Fault&)> CxmlTransformator::messageBox = [](const Fault& fault) {
    stage::messageBox(fault.text + "\nin file " + fault.file + "\nin line #" + std::to_string(fault.line),
                      "XML ERROR");
};

static CxmlTransformator::Fault faultAt(const TiXmlNode& node, const std::string& text, bool endsRead) {
    const TiXmlDocument* document = node.GetDocument();
    return {text, document ? document->ValueStr() : "Unknown filename", node.Row(), endsRead};
}

void CxmlTransformator::tell(const std::string& text, const TiXmlNode& node) {
    messageBox(faultAt(node, text, false));
}

bool CxmlTransformator::fail(const std::string& text, const TiXmlNode& node) {
    messageBox(faultAt(node, text, true));
    return false;
}

// --- Files

const ContentFile& CxmlTransformator::open(const std::string& path) {
    auto& file = m_files[path];
    if (!file) file = std::make_unique<ContentFile>(path);
    return *file;
}

void CxmlTransformator::add(std::unique_ptr<ContentFile> parsed) {
    const std::string path = parsed->document().ValueStr();
    m_files.emplace(path, std::move(parsed));
}

bool CxmlTransformator::readXml(const std::string& path, CStrMemberContainer& record) {
    const ContentFile& file = open(path);
    if (file.fault().empty()) {
        if (auto* book = dynamic_cast<QzScenes*>(&record)) m_functions = &book->m_functions;
        m_open.push_back(path);
        const bool read = readChildren(file.document(), parentOf(record));
        m_open.pop_back();
        m_functions = nullptr;
        return read;
    }
    // Books keep empty files for what they don't use.
    if (file.empty())
        qzLog(3, "QZ", "CxmlTransformator::readXml: failed to parse %s.", path.c_str());
    else
        messageBox({file.fault(), path, file.line(), true});
    return false;
}

bool CxmlTransformator::readElement(const TiXmlElement& element, CStrMemberContainer& record) {
    return read(element, parentOf(record));
}

bool CxmlTransformator::importFile(const std::string& name, CStrMemberContainer& record, QzScene* scene) {
    return import(name, parentOf(record), nullptr, scene);
}

bool CxmlTransformator::import(const std::string& name, Parent parent, const TiXmlElement* element,
                               QzScene* scene) {
    if (m_importOnce && !m_imported.insert(name).second) return true;
    const std::string path = WUX::CMService::lookForFile(name);
    const std::string failed = "Error loading XML file " + name + ": ";
    const bool isOpen = std::find(m_open.begin(), m_open.end(), path) != m_open.end();
    if (path.empty() || isOpen) {
        const std::string fault = failed + (isOpen ? "it imports itself" : "Failed to open file");
        if (element) return fail(fault, *element);
        messageBox({fault, name, 1, true});
        return false;
    }
    const ContentFile& file = open(path);
    if (!file.fault().empty()) {
        messageBox({failed + file.fault(), path, file.line(), true});
        return false;
    }
    m_open.push_back(path);
    QzScene* outer = std::exchange(m_scene, scene);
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
    if (!file || m_importOnce || !dynamic || value(*dynamic, true, element, room) != "yes")
        return readImport(element, parent);
    if (parent.place != Book) return fail("Error : false level of indentation for qzSceneImport", element);

    // It stands for the scene, by whose name other pages refer to it, until it is read.
    QzScene& scene = static_cast<QzScenes&>(parent.record).add(std::make_unique<QzScene>());
    scene.m_importFile = file;
    const size_t length = scene.m_importFile.size();
    scene.name.setString(scene.m_importFile.substr(0, length < 4 ? length : length - 4));
    return true;
}

// --- Values

const std::string& CxmlTransformator::value(const std::string& text, bool inside, const TiXmlNode& node,
                                            std::string& room) {
    if (m_asWritten || text.find('$') == text.npos) return text;
    if (isParameterName(text)) {
        if (const std::string* given = m_macros.resolveParameter(text)) return *given;
    } else if (inside) {
        room = text;
        if (m_macros.resolveParametersInside(room)) return room;
    } else {
        return text;
    }
    tell("Unexpected macro parameter " + text, node);
    return text;
}

// In scripts, parameters count wherever they stand.
static bool isScriptText(const std::string& key, const std::string& text) {
    return key == "qzScript" || key == "qzVisibleScript" || key == "qzInitScript" ||
           text.starts_with("script:");
}

const std::string& CxmlTransformator::textOf(const TiXmlElement& element, std::string& room) {
    static const std::string none;
    const TiXmlNode* text = element.FirstChild();
    if (!text || !text->ToText()) return none;
    return value(text->ValueStr(), isScriptText(element.ValueStr(), text->ValueStr()), element, room);
}

// --- The walk

bool CxmlTransformator::read(const TiXmlElement& element, Parent parent) {
    // Macros and imports go deeper than any one file.
    constexpr int maxDepth = 8 * ContentFile::maxDepth;
    if (m_depth == maxDepth)
        return fail("more than " + std::to_string(maxDepth) + " elements inside each other", element);

    std::string room, error;
    for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute;
         attribute = attribute->Next()) {
        const std::string &key = attribute->NameTStr(), &text = attribute->ValueStr();
        if (!parent.record.putAttributeVal(key, value(text, isScriptText(key, text), element, room),
                                           element.ValueStr(), error))
            return fail(error, element);
    }
    ++m_depth;
    const bool done = readChildren(element, parent);
    --m_depth;
    return done;
}

bool CxmlTransformator::readChildren(const TiXmlNode& node, Parent parent) {
    for (const TiXmlElement* child = node.FirstChildElement(); child; child = child->NextSiblingElement()) {
        if (++m_elements > maxElements)
            return fail("This is more than a book can hold. Does a macro or an import multiply itself?",
                        *child);
        if (!readChild(*child, parent)) return false;
    }
    return true;
}

bool CxmlTransformator::readChild(const TiXmlElement& element, Parent parent) {
    const std::string& name = element.ValueStr();
    const Element* known = find(name);
    if (known && known->places & parent.place) return (this->*known->read)(element, parent);
    if (const PartRow* part = parent.record.recordClass().findPart(name))
        return readPart(element, parent.record, *part);
    if (known && parent.place & Anywhere)
        return fail("Error : false level of indentation for " + (known->misplaced ? known->misplaced : name),
                    element);
    if (name == "qzBehavior" && parent.place & (Book | Scene | Layer | Object))
        return readBehavior(element, parent);
    return readMember(element, parent);
}

bool CxmlTransformator::readPart(const TiXmlElement& element, CStrMemberContainer& record,
                                 const PartRow& part) {
    const TiXmlNode* content = part.inner ? element.FirstChild() : &element;
    if (!content) return true;
    CStrMemberContainer& made = part.addTo(record);
    if (content->ToElement() && !read(*content->ToElement(), parentOf(made))) return false;
    made.close();
    return true;
}

bool CxmlTransformator::readMember(const TiXmlElement& element, Parent parent) {
    std::string textRoom, room, error;
    const std::string& text = textOf(element, textRoom);
    // So it stands in calls of functions that were written as actions.
    if (parent.place == Action && text.empty() && element.ValueStr() == "qzType") return true;
    Attributes attributes;
    for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
        attributes.add(attribute->NameTStr(), value(attribute->ValueStr(), true, element, room));
    if (parent.record.putVal(element.ValueStr(), text, element.Parent()->ValueStr(), error, attributes))
        return true;
    if (parent.place == Object)
        if (const auto& image = static_cast<QzObject&>(parent.record).image; image.getStringListSize())
            error += " " + image.getStringSafely(0);
    return fail(error, element);
}

// --- Definitions

bool CxmlTransformator::readMeta(const TiXmlElement& element, Parent) {
    if (!read(element, {m_meta, Part})) return false;
    m_meta.restoreVariables();
    return true;
}

bool CxmlTransformator::readMacro(const TiXmlElement& element, Parent) {
    const std::string fault = m_macros.createMacroFromXml(element);
    return fault.empty() || fail(fault, element);
}

bool CxmlTransformator::readMacroInvoke(const TiXmlElement& element, Parent parent) {
    std::string error;
    const TiXmlElement* body = m_macros.begin(element, error);
    if (!body) return error.empty() || fail(error, element);
    const bool done = read(*body, parent);
    m_macros.end();
    return done;
}

bool CxmlTransformator::readFunction(const TiXmlElement& element, Parent) {
    IFunctionsManager* functions = Interfaces::ms_pFunctionsManager;
    std::string error = "There is nothing that keeps functions";
    if (!functions || !functions->createFunctionFromXml(element, error = "")) return fail(error, element);
    if (m_functions) m_functions->emplace_back(static_cast<TiXmlElement*>(element.Clone()));
    return true;
}

// --- Book, scenes, layers

bool CxmlTransformator::readScenes(const TiXmlElement& element, Parent parent) {
    if (m_depth > 0 || m_scene) return fail("Error : false level of indentation for qzScenes", element);
    if (!read(element, parent)) return false;
    parent.record.close();
    return true;
}

bool CxmlTransformator::readScene(const TiXmlElement& element, Parent parent) {
    QzScene& scene =
        m_scene ? *m_scene : static_cast<QzScenes&>(parent.record).add(std::make_unique<QzScene>());
    FunctionElements* outer = std::exchange(m_functions, &scene.m_functions);
    const bool done = read(element, {scene, Scene});
    m_functions = outer;
    if (done) scene.close();
    return done;
}

bool CxmlTransformator::readBookPart(const TiXmlElement& element, Parent parent) {
    auto& book = static_cast<QzScenes&>(parent.record);
    CStrMemberContainer& record = BookPart::find(element.ValueStr()).addTo(book);
    if (!read(element, parentOf(record))) return false;
    record.close();
    if (element.ValueStr() == "qzPlatformDialog") {
        book.m_platformDialogs.back()->onLoadFinished();
        if (Interfaces::ms_pPlatformDialogManager)
            Interfaces::ms_pPlatformDialogManager->addDialog(book.m_platformDialogs.back());
    }
    return true;
}

bool CxmlTransformator::readLayer(const TiXmlElement& element, Parent parent) {
    const std::string& name = element.ValueStr();
    std::shared_ptr<QzLayer> layer;
    if (name == "qzExternalGameLayer")
        layer = std::make_shared<QzExternalGameLayer>();
    else if (element.FirstChildElement("qzLayer"))  // they stand in "qzLayers"
        return fail("Error : false level of indentation for " + name, element);
    else if (name == "qzDialogLayer")
        layer = std::make_shared<QzDialogLayer>();
    else
        layer = std::make_shared<QzLayer>();

    Layers& layers = parent.place == Scene ? static_cast<QzScene&>(parent.record).m_layers
                                           : static_cast<QzLayer&>(parent.record).m_subLayers;
    layers.push_back(layer);
    if (!read(element, {*layer, Layer})) return false;
    layer->close();
    return true;
}

bool CxmlTransformator::readBehavior(const TiXmlElement& element, Parent parent) {
    auto behavior = std::make_unique<QzBehavior>();
    if (!read(element, {*behavior, Part})) return false;
    auto& target = dynamic_cast<BehaviorTarget&>(parent.record);
    const QzBehavior* description = target.m_behaviors.emplace_back(std::move(behavior)).get();
    IBehaviorManager* behaviors = Interfaces::ms_pBehaviorManager;
    if (behaviors && parent.place == Layer)
        behaviors->addLayerBehavior(&static_cast<QzLayer&>(parent.record), description);
    else if (behaviors)
        behaviors->addBehavior(&target, description);
    return true;
}
