/*
 * Walks an XML tree and fills records from it. read puts the attributes of an element into the
 * record and then goes through its children, and readChild chooses who takes each child: a reader
 * from the table, a part that the record declares, or a plain member. The choice depends on the
 * Place of the parent, which parentOf derives from the class of the record. Texts pass through
 * value, which fills in macro parameters, before they reach a record. A fault is shown by fail,
 * whose false travels up through the recursion and ends the read.
 */
#include "CxmlTransformator.h"

#include <tinyxml.h>

#include <unordered_map>

#include "BookParts.h"
#include "Journal.h"
#include "ScriptPlaces.h"

using Reader = CxmlTransformator;

// --- What the records can't answer themselves

struct CxmlTransformator::Element {
    // A mask of Place bits. With 0 the null `read` is never called from readChild, and the entry
    // serves just for the message about a wrong level.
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
        // emplace leaves existing entries alone, so a row written out above wins over a book part
        // with the same element name.
        for (const BookPart& part : BookPart::all())
            all.emplace(part.element, Element{Book, &Reader::readBookPart});
        return all;
    }();
    const auto found = elements.find(name);
    return found == elements.end() ? nullptr : &found->second;
}

// An object that comes through here counts as Panel, so Object and Action are never the answer.
// Classes that aren't listed become Part, which still accepts the elements marked Anywhere.
CxmlTransformator::Parent CxmlTransformator::parentOf(CStrMemberContainer& record) {
    if (dynamic_cast<QzSequenceGroup*>(&record)) return {record, Sequence};
    if (dynamic_cast<QzActionsGroup*>(&record)) return {record, Group};
    if (dynamic_cast<QzObject*>(&record)) return {record, Panel};
    if (dynamic_cast<QzLayer*>(&record)) return {record, Layer};
    if (dynamic_cast<QzScene*>(&record)) return {record, Scene};
    if (dynamic_cast<QzScenes*>(&record)) return {record, Book};
    return {record, Part};
}

// --- Faults

std::function<void(const CxmlTransformator::Fault&)> CxmlTransformator::messageBox = [](const Fault& fault) {
    stage::messageBox(fault.text + "\nin file " + fault.file + "\nin line #" + std::to_string(fault.line),
                      "XML ERROR");
};

static CxmlTransformator::Fault faultAt(const TiXmlNode& node, const std::string& text, bool endsRead) {
    // Null for a node that belongs to no document; the fault is then shown without a file name.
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

// --- Values

const std::string& CxmlTransformator::value(const std::string& text, bool inside, const TiXmlNode& node,
                                            std::string& room) {
    // The result may refer to `text`, to an argument kept by the macros or to `room`. Callers must
    // keep `room` alive, and not use it again, as long as they need the result.
    if (m_asWritten || text.find('$') == text.npos) return text;
    // A text that begins with "$" is looked up as one whole name. With "12" given for "$size",
    // "$size" becomes "12", while "w$size" is left alone unless `inside` is set.
    if (isParameterName(text)) {
        if (const std::string* given = m_macros.resolveParameter(text)) return *given;
    } else if (inside) {
        room = text;
        if (m_macros.resolveParametersInside(room)) return room;
    } else {
        return text;
    }
    // An unknown parameter doesn't end the read: the author is told, and the text goes on with its
    // "$".
    tell("Unexpected macro parameter " + text, node);
    return text;
}

// In scripts, parameters count wherever they stand.
static bool isScriptText(std::string_view key, std::string_view text) {
    return key == "qzScript" || key == "qzVisibleScript" || key == "qzInitScript" ||
           text.starts_with("script:");
}

const std::string& CxmlTransformator::valueOfKey(const std::string& key, const std::string& text,
                                                 const TiXmlElement& element, int line, std::string& room) {
    const bool isScript = isScriptText(key, text);
    const std::string& result = value(text, isScript, element, room);
    // What is noted is the script after its parameters were filled in, together with the place
    // where it was written.
    if (const TiXmlDocument* file = isScript ? element.GetDocument() : nullptr)
        WUX::ScriptPlace::note(result,
                               {file->ValueStr(), line > 0 ? line : element.Row()});  // copies have none
    return result;
}

const std::string& CxmlTransformator::textOf(const TiXmlElement& element, std::string& room) {
    static const std::string none;
    // Only the first child counts: <a>5<b/></a> gives "5", but <a><b/>5</a> gives the empty text.
    const TiXmlNode* text = element.FirstChild();
    if (!text || !text->ToText()) return none;
    return valueOfKey(element.ValueStr(), text->ValueStr(), element, text->Row(), room);
}

// --- The walk

bool CxmlTransformator::read(const TiXmlElement& element, Parent parent) {
    // Macros and imports go deeper than any one file.
    constexpr int maxDepth = 8 * ContentFile::maxDepth;
    // Each level of elements is a level of recursion here, so the limit also protects the stack.
    // The fault comes before the attributes of the element that is too deep are touched.
    if (m_depth == maxDepth)
        return fail("more than " + std::to_string(maxDepth) + " elements inside each other", element);

    std::string room, error;
    for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute;
         attribute = attribute->Next()) {
        const std::string &key = attribute->NameTStr(), &text = attribute->ValueStr();
        if (changesType(key, text, parent))
            return fail("Wrong value in attribute: qzType value: " + text, element);
        if (!parent.record.putAttributeVal(key, valueOfKey(key, text, element, attribute->Row(), room),
                                           element.ValueStr(), error))
            return fail(error, element);
    }
    // The result is kept in `done` so that the depth goes down again after a fault too.
    ++m_depth;
    const bool done = readChildren(element, parent);
    --m_depth;
    return done;
}

// Takes any node, so that a document can be walked like an element. Texts and comments between the
// children are passed over and don't count.
bool CxmlTransformator::readChildren(const TiXmlNode& node, Parent parent) {
    for (const TiXmlElement* child = node.FirstChildElement(); child; child = child->NextSiblingElement()) {
        // The count runs on from file to file, and a file that is imported twice counts twice.
        // With the default limit, element number 5,000,001 is refused.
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
    // The order of these questions matters. The table comes first where the place fits, so
    // "qzLayer" inside a layer goes to readLayer; elsewhere a part of that name gets its chance
    // before the element is called misplaced.
    if (known && known->places & parent.place) return (this->*known->read)(element, parent);
    if (const PartRow* part = parent.record.recordClass().findPart(name))
        return readPart(element, parent.record, *part);
    // Object and Action aren't in Anywhere, so inside them a known but misplaced element doesn't
    // end here. It goes on and is tried as a member.
    if (known && parent.place & Anywhere)
        return fail("Error : false level of indentation for " + (known->misplaced ? known->misplaced : name),
                    element);
    if (parent.place & (Book | Scene | Layer | Object) && std::string_view(name) == "qzBehavior")
        return readBehavior(element, parent);
    return readMember(element, parent);
}

bool CxmlTransformator::readPart(const TiXmlElement& element, CStrMemberContainer& record,
                                 const PartRow& part) {
    // With `inner` the element is just a shell, and its first child holds the content; further
    // children aren't read. An empty shell adds no part.
    const TiXmlNode* content = part.inner ? element.FirstChild() : &element;
    if (!content) return true;
    CStrMemberContainer& made = part.addTo(record);
    // If the content is a text, the part is made and closed without being filled. After a fault
    // close isn't called.
    if (content->ToElement() && !read(*content->ToElement(), parentOf(made))) return false;
    made.close();
    return true;
}

bool CxmlTransformator::readMember(const TiXmlElement& element, Parent parent) {
    // Two rooms are needed: `text` may refer to textRoom until the end, while each attribute below
    // uses `room` anew.
    std::string textRoom, room, error;
    const std::string& text = textOf(element, textRoom);
    if (changesType(element.ValueStr(), text, parent))
        return fail("Wrong value in property: qzType value: " + text, element);
    // So it stands in calls of functions that were written as actions.
    if (parent.place == Action && text.empty() && element.ValueStr() == "qzType") return true;
    Attributes attributes;
    // Here parameters count inside the text of any attribute, unlike in read, where that holds for
    // scripts alone.
    for (const TiXmlAttribute* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
        attributes.add(attribute->NameTStr(), value(attribute->ValueStr(), true, element, room));
    if (parent.record.putVal(element.ValueStr(), text, element.Parent()->ValueStr(), error, attributes))
        return true;
    // The place Object promises a QzObject, which makes the cast valid. The first image is added
    // to the message so that authors can tell which object is meant.
    if (parent.place == Object)
        if (const auto& image = static_cast<QzObject&>(parent.record).image; image.getStringListSize())
            error += " " + image.getStringSafely(0);
    return fail(error, element);
}
