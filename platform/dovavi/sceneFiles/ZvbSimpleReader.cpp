/*
 * Turns an XML scene file into a tree of nodes with timelines. The first element under the
 * document's root becomes the root node; build goes down from there, makes each node, sets its
 * attributes and properties and notes it in m_nodes. Once the tree is complete, timelines find
 * their nodes in that list, and bind uses it to fill outlets and connect buttons. An unknown
 * class, kind or attribute is logged with its line and reading goes on; without a root node the
 * result is null.
 */
#include "ZvbSimpleReader.h"

#include <tinyxml.h>

#include <algorithm>
#include <filesystem>
#include <sstream>

#include "BitmapLabel.h"
#include "CMService.h"
#include "ColorLayer.h"
#include "ContentFile.h"
#include "Director.h"
#include "Ease.h"
#include "FrameCache.h"
#include "ImageMenuItem.h"
#include "Journal.h"
#include "KeptForScene.h"
#include "Label.h"
#include "Menu.h"
#include "Numbers.h"
#include "ParticleSystem.h"
#include "Post.h"
#include "ProgressTimer.h"
#include "PropertyList.h"
#include "TextureCache.h"
#include "ZVBDynamicProperties.h"

using namespace stage;

namespace WUX {

namespace {
// A missing attribute and an empty one look the same here; where the difference counts, the code
// asks the element itself.
std::string text(const TiXmlElement& element, const char* attribute) {
    const char* value = element.Attribute(attribute);
    return value ? value : "";
}

// "1,2,3"; a single number stands for all. False for anything else.
template <size_t N>
bool numbers(const std::string& text, float (&values)[N]) {
    if (readNumbers(text, values)) return true;
    if (!readNumber(text, values[0])) return false;
    std::fill(std::begin(values), std::end(values), values[0]);
    return true;
}

void warn(const TiXmlElement& at, const std::string& what) {
    log(5, "QZ", "%s, line %d: %s", at.GetDocument()->Value(), at.Row(), what.c_str());
}

// Calls set with N numbers or not at all: a missing attribute leaves the node as it is, and an
// unreadable one is logged. With N = 2, a scale of "0.5" sets both axes to 0.5.
template <size_t N, class Set>
void with(const TiXmlElement& element, const char* attribute, const Set& set) {
    float values[N];
    const char* value = element.Attribute(attribute);
    if (!value) return;
    if (numbers(value, values))
        set(values);
    else
        warn(element, std::string(attribute) + " can't be " + value);
}

uint8_t toByte(float value) { return uint8_t(std::clamp(value, 0.f, 255.f)); }
// Compared exactly, so "Yes" and "TRUE" count as no.
bool isYes(const std::string& value) { return value == "1" || value == "true" || value == "yes"; }
bool isEnabled(const TiXmlElement& element) {
    // Enabled unless the file says otherwise; an attribute that is there but empty means disabled.
    return !element.Attribute("enabled") || isYes(text(element, "enabled"));
}

// By its path, or as a frame of a sheet that was added: the node's own, or any for a name without a file.
// Null when there is none.
Ptr<Frame> findPicture(const std::string& image, bool inSheet) {
    if (image.empty()) return nullptr;
    FrameCache& frames = Director::get().frames();
    if (inSheet) return frames.frame(image);
    // A file wins over a frame with the same name, because the sheets are asked only when the path
    // leads to no file.
    if (Frame* frame = resolveFile(image).empty() ? frames.find(image) : nullptr) return frame;
    Texture* texture = Director::get().textures().add(image);
    if (!texture) return nullptr;
    // A picture with a file of its own gets a frame that covers the whole texture.
    return make<Frame>(texture, Rect{0, 0, texture->size().width, texture->size().height});
}

void setPicture(const TiXmlElement& element, Sprite& sprite) {
    const std::string image = text(element, "image"), sheet = text(element, "sheet");
    // When the sheet can't be added, the sprite keeps the picture it has.
    if (sheet.empty() || Director::get().frames().addSheet(sheet))
        sprite.setFrame(findPicture(image, !sheet.empty()).get());
}

// Gathers whatever may be a file, in this element and all below it. Nothing is checked here:
// filesNamedIn drops the names for which no file is found.
void addFilesOf(const TiXmlElement& element, std::vector<std::string>& names) {
    for (const char* picture : {"image", "normal", "selected", "disabled"})
        names.push_back(text(element, picture));
    for (const char* attribute : {"sheet", "file"}) {  // property lists, each with a picture beside it
        const std::filesystem::path list = text(element, attribute);
        const Dictionary* keys = list.empty() ? nullptr : Dictionary::createWithContentsOfFile(list);
        if (!keys) continue;
        names.push_back(list);
        // The list may name its picture; if not, "fx/star.plist" leads to "fx/star.png".
        names.push_back(list.parent_path() /
                        keys->stringForKey("textureFileName", list.stem().string() + ".png"));
    }
    std::istringstream keys(text(element, "property") == "image" ? text(element, "keys") : "");
    // Keys of an image track look like "0.5:run.png", which gives "run.png". Without a colon, npos
    // + 1 wraps round to 0 and the whole key is taken.
    for (std::string key; keys >> key;) names.push_back(key.substr(key.find(':') + 1));
    for (const TiXmlElement* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        addFilesOf(*child, names);
}

Node* makeKind(const TiXmlElement& element) {
    const std::string& kind = element.ValueStr();
    if (kind == "layer") return Layer::create();
    if (kind == "colorlayer") return ColorLayer::create({255, 255, 255, 255});
    if (kind == "sprite") return Sprite::create();
    if (kind == "label") return Label::create("", text(element, "font"), 12);
    if (kind == "bmlabel") return BitmapLabel::create(text(element, "font"), text(element, "text"));
    if (kind == "menu") return Menu::create();
    if (kind == "item")
        return ImageMenuItem::create(text(element, "normal"), text(element, "selected"),
                                     text(element, "disabled"));
    if (kind == "particles") return ParticleSystem::fromFile(text(element, "file"));
    if (kind == "progress") {
        // The timer is made from a sprite, so the picture is set on that sprite beforehand.
        Sprite* sprite = Sprite::create();
        setPicture(element, *sprite);
        return ProgressTimer::create(sprite);
    }
    // An unknown kind still becomes a plain node, so that its children and their places aren't
    // lost.
    if (kind != "node") warn(element, "there is no " + kind);
    return Node::create();
}

void setAttributes(const TiXmlElement& element, Sprite& sprite) {
    setPicture(element, sprite);
    const std::string flip = text(element, "flip");
    sprite.setFlipX(flip.find('x') != flip.npos);
    sprite.setFlipY(flip.find('y') != flip.npos);
    with<2>(element, "blend", [&](const float* v) { sprite.setBlend({int(v[0]), int(v[1])}); });
}

void setAttributes(const TiXmlElement& element, Label& label) {
    if (const std::string font = text(element, "font"); !font.empty()) label.setFontName(font);
    with<1>(element, "fontSize", [&](const float* v) { label.setFontSize(v[0]); });
    with<1>(element, "align", [&](const float* v) {
        // The clamp keeps the cast within the three values from 0 to 2; the vertical alignment
        // stays as it was.
        label.setAlign(HorizontalAlign(std::clamp(int(v[0]), 0, 2)), label.verticalAlign());
    });
    // Set in any case: a label without the attribute ends up empty.
    label.setText(text(element, "text"));
}

void setAttributes(const TiXmlElement& element, ProgressTimer& progress) {
    if (text(element, "type") == "bar") progress.setType(ProgressTimer::Type::bar);
    with<2>(element, "midpoint", [&](const float* v) { progress.setMidpoint({v[0], v[1]}); });
    with<2>(element, "rate", [&](const float* v) { progress.setBarChangeRate({v[0], v[1]}); });
    with<1>(element, "percent", [&](const float* v) { progress.setPercentage(v[0]); });
}

// The picture first: places and sizes depend on it.
void setAttributes(const TiXmlElement& element, Node& node) {
    // The static type of the argument picks the overload, so these calls reach the ones above and
    // not this function again. Classes made by a loader pass here too and get what their base
    // class understands.
    if (auto* sprite = dynamic_cast<Sprite*>(&node)) setAttributes(element, *sprite);
    if (auto* label = dynamic_cast<Label*>(&node)) setAttributes(element, *label);
    if (auto* progress = dynamic_cast<ProgressTimer*>(&node)) setAttributes(element, *progress);
    // A node that has only an outlet can thus be found by that name in the tree.
    node.setName(text(element, element.Attribute("name") ? "name" : "outlet"));
    with<2>(element, "size", [&](const float* v) {
        auto* label = dynamic_cast<Label*>(&node);
        // For a label the size is that of its box, not of its content.
        label ? label->setBox({v[0], v[1]}) : node.setContentSize({v[0], v[1]});
    });
    with<2>(element, "anchor", [&](const float* v) { node.setAnchor({v[0], v[1]}); });
    with<2>(element, "pos", [&](const float* v) { node.setPosition(v[0], v[1]); });
    with<2>(element, "scale", [&](const float* v) { node.setScale(v[0], v[1]); });
    with<1>(element, "rotation", [&](const float* v) { node.setRotation(v[0]); });
    with<1>(element, "tag", [&](const float* v) { node.setTag(int(v[0])); });
    with<1>(element, "opacity", [&](const float* v) { node.setOpacity(toByte(v[0])); });
    with<3>(element, "color", [&](const float* v) {
        node.setColor({toByte(v[0]), toByte(v[1]), toByte(v[2])});
    });
    if (element.Attribute("visible")) node.setVisible(isYes(text(element, "visible")));
    // Written even when the attribute is missing, so cascading is then switched off, whatever the
    // node's class had set.
    node.setCascadeOpacity(isYes(text(element, "cascade")));
    if (auto* item = dynamic_cast<MenuItem*>(&node)) item->setEnabled(isEnabled(element));
}

// The names that checkAttributes lets pass. One that is newly read for a node must be added here,
// or each use of it is logged as unknown. The order doesn't matter.
constexpr std::string_view attributes[] = {
    "class",    "name",     "outlet",  "pos",     "scale",   "rotation", "anchor",  "size",
    "z",        "tag",      "visible", "enabled", "opacity", "color",    "cascade", "image",
    "sheet",    "flip",     "blend",   "text",    "font",    "fontSize", "align",   "normal",
    "selected", "disabled", "handler", "file",    "type",    "midpoint", "rate",    "percent"};

void checkAttributes(const TiXmlElement& element) {
    for (const TiXmlAttribute* each = element.FirstAttribute(); each; each = each->Next())
        if (std::find(std::begin(attributes), std::end(attributes), each->Name()) == std::end(attributes))
            warn(element, std::string("nobody knows ") + each->Name());
}

// Must keep the order of WUZVBAnimationManager::Property, since addTimeline casts the index to
// that enum: "rotation" is 2 in both.
constexpr const char* properties[] = {"pos",   "scale", "rotation", "opacity",
                                      "color", "size",  "visible",  "image"};
}  // namespace

std::vector<std::string> ZvbSimpleReader::filesNamedIn(const std::string& path) {
    const ContentFile xml(path, CMService::getFileContent(path));
    std::vector<std::string> names;
    // Starts at the document's root, not at the first node, so pictures in the keys of timelines
    // are found as well. A file that is used twice is listed twice.
    if (const TiXmlElement* root = xml.document().RootElement()) addFilesOf(*root, names);
    std::erase_if(names, [](const std::string& name) {
        return CMService::lookForFile(name).empty();
    });  // frames of sheets
    return names;
}

Node* ZvbSimpleReader::readNodeWithOwner(const std::string& path, ZvbObject* owner) {
    m_nodes.clear();
    m_timelines = nullptr;
    const std::string file = CMService::lookForFile(path);
    // The cache is shared by all readers and goes by the path that was found, so a file needn't be
    // parsed again while it is kept. The document is const, because several trees may be built
    // from it.
    static KeptForScene<std::shared_ptr<const ContentFile>> files;
    const auto xml =
        files.get(file, [&] { return std::make_shared<ContentFile>(path, CMService::getFileContent(file)); });
    // Each step gives null when the one before failed, so the single test of root below catches a
    // missing file, broken XML, an empty document and a root node that couldn't be made.
    const TiXmlElement* book = xml->fault().empty() ? xml->document().RootElement() : nullptr;
    const TiXmlElement* first = book ? book->FirstChildElement() : nullptr;
    Node* root = first ? build(*first, nullptr) : nullptr;
    if (!root) {
        const std::string why = file.empty() ? "there is none" : book ? "it has no root node" : xml->fault();
        log(6, "QZ", "Can't read the scene file %s: %s, line %d", path.c_str(),
            why.substr(0, why.find('\n')).c_str(), xml->line());
        return nullptr;
    }
    m_timelines = make<WUZVBAnimationManager>();
    root->addComponent(m_timelines.get());
    // Timelines are siblings of the root node and come after it; other elements at this level are
    // passed over. Their order decides the index that getSequenceId returns.
    for (const TiXmlElement* next = first->NextSiblingElement("timeline"); next;
         next = next->NextSiblingElement("timeline"))
        addTimeline(*next);
    bind(owner);
    // The list holds plain pointers, which mustn't stay behind when the tree is gone.
    m_nodes.clear();
    return root;
}

// Makes the node with all that is below it. Its attributes and properties are set before its
// children exist and before it is added to its parent, which is why the parent is handed down. A
// child's whole subtree is ready when it is added.
Node* ZvbSimpleReader::build(const TiXmlElement& element, Node* parent) {
    const std::string className = text(element, "class");
    // Without a library, or with a class it doesn't know, the loader is null and the element's
    // kind decides what is made.
    NodeLoader* loader = m_library && !className.empty() ? m_library->loader(className) : nullptr;
    if (!loader && !className.empty()) warn(element, "there is no class " + className);
    checkAttributes(element);
    Node* node = loader ? loader->createNode() : makeKind(element);
    // Leaves out this element with all its children; its siblings are still read.
    if (!node) return nullptr;
    setAttributes(element, *node);
    if (loader) loader->onAttributes(*node, isEnabled(element));
    // Noted before the children, so that the root is at index 0, as bind expects, and the others
    // follow in the order of the file.
    m_nodes.push_back({text(element, "name"), text(element, "outlet"), text(element, "handler"),
                       element.Attribute("sheet") != nullptr, node});
    setProperties(element, *node, parent, loader);
    for (const TiXmlElement* child = element.FirstChildElement(); child;
         child = child->NextSiblingElement()) {
        if (child->ValueStr() == "prop") continue;
        int z = 0;
        // Leaves z at 0 when the attribute is missing.
        child->QueryIntAttribute("z", &z);
        if (Node* made = build(*child, node)) node->addChild(made, z);
    }
    return node;
}

void ZvbSimpleReader::setProperties(const TiXmlElement& element, Node& node, Node* parent,
                                    NodeLoader* loader) {
    for (const TiXmlElement* each = element.FirstChildElement("prop"); each;
         each = each->NextSiblingElement("prop")) {
        const std::string name = text(*each, "name"), type = text(*each, "type"),
                          value = text(*each, "value");
        int whole = 0;
        float number = 0;
        leadingNumber(value, whole);
        leadingNumber(value, number);
        // These go to the node's own store and work without a loader: "$points" is kept as
        // "points". The type decides what is stored, and the getters ask for that type: a whole
        // number can also be read as a float, but a float read as an int gives 0. Any type not
        // named below is kept as text.
        if (name.starts_with('$')) {
            auto* store = dynamic_cast<ZVBDynamicProperties*>(&node);
            const std::string own = name.substr(1);
            if (!store)
                warn(*each, "its node can't keep " + name);
            else if (type == "float")
                store->setProperty(own, number);
            else if (type == "int")
                store->setProperty(own, whole);
            else if (type == "check")
                store->setProperty(own, isYes(value));
            else
                store->setProperty(own, value);
        } else if (loader) {
            // Names without the sign need a loader; nodes of a plain kind pass over them.
            if (type == "float")
                loader->onFloat(node, parent, name, number, *this);
            else if (type == "int")
                loader->onInteger(node, parent, name, whole, *this);
            else if (type == "check")
                loader->onCheck(node, parent, name, isYes(value), *this);
            else
                loader->onString(node, parent, name, value, *this);
        }
    }
}

// Offers each outlet and handler to the root node first, if it is a ZvbObject, and to the owner
// only when the root doesn't know the name. The list mustn't be empty, so this runs only after a
// root was built.
void ZvbSimpleReader::bind(const ZvbObject* owner) const {
    const auto* root = dynamic_cast<const ZvbObject*>(m_nodes[0].node);
    for (const Named& each : m_nodes) {
        // Knowing the name is enough to claim it: if the node's class doesn't fit, the root's
        // member becomes null and the owner isn't asked.
        if (!each.outlet.empty() && !(root && root->assign(each.outlet, each.node)) && owner)
            owner->assign(each.outlet, each.node);
        // Only menu items can call a handler; on other nodes the attribute has no effect.
        auto* item = each.handler.empty() ? nullptr : dynamic_cast<MenuItem*>(each.node);
        if (item && !(root && root->assign(each.handler, *item)) && owner) owner->assign(each.handler, *item);
    }
}

void ZvbSimpleReader::addTimeline(const TiXmlElement& element) const {
    WUZVBAnimationManager::Sequence sequence;
    sequence.name = text(element, "name");
    leadingNumber(text(element, "length"), sequence.length);
    for (const TiXmlElement* each = element.FirstChildElement("track"); each;
         each = each->NextSiblingElement("track")) {
        const std::string name = text(*each, "node"), what = text(*each, "property");
        const auto node = std::find_if(m_nodes.begin(), m_nodes.end(), [&](const Named& known) {
            // An empty name must match nothing, or it would find the first node without a name or
            // outlet.
            return !name.empty() && (known.name == name || known.outlet == name);
        });
        const auto property = std::find(std::begin(properties), std::end(properties), what);
        if (node == m_nodes.end() || property == std::end(properties)) {
            warn(*each, "there is no " + what + " of " + name);
            // Only this track is dropped; the timeline keeps the others.
            continue;
        }
        WUZVBAnimationManager::Track track;
        track.node = node->node;
        track.property = WUZVBAnimationManager::Property(property - std::begin(properties));
        leadingNumber(text(*each, "ease"), track.ease);
        // The exchange puts -1, which means no curve, into the track and hands the old number to
        // the message.
        if (track.ease >= 0 && !Ease::knows(track.ease))
            warn(*each, "there is no ease " + std::to_string(std::exchange(track.ease, -1)));
        leadingNumber(text(*each, "rate"), track.rate);
        std::istringstream keys(text(*each, "keys"));
        // Keys are separated by white space, each a time and a value. For a scale, "0:1 0.5:2,3"
        // means 1 and 1 at the start, then 2 and 3 after half a second.
        for (std::string key; keys >> key;) {
            // Without a colon the whole key is the time and the value is empty. Both uses of min
            // keep substr within the string, as it throws beyond the end.
            const size_t colon = std::min(key.find(':'), key.size());
            WUZVBAnimationManager::Key made;
            leadingNumber(key.substr(0, colon), made.time);
            const std::string value = key.substr(std::min(colon + 1, key.size()));
            float two[2];
            // Looked up while reading, by the same rule as the node's own picture: among the
            // frames of sheets if the node has a sheet, otherwise by path first.
            if (track.property == WUZVBAnimationManager::Property::image)
                made.picture = findPicture(value, node->isInSheet);
            else if (track.property == WUZVBAnimationManager::Property::visible)
                made.numbers[0] = isYes(value);
            else if (track.property == WUZVBAnimationManager::Property::color)
                readNumbers(value, made.numbers);
            else if (numbers(value, two))
                made.numbers = {two[0], two[1]};
            track.keys.push_back(made);
        }
        // Playing relies on keys sorted by time. The sort is stable, so two keys at one time keep
        // the order of the file and make a jump: values run towards the first and go on from the
        // second.
        std::stable_sort(track.keys.begin(), track.keys.end(),
                         [](const auto& a, const auto& b) { return a.time < b.time; });
        // A track without keys is left out, because show and glide take the first key without a
        // check.
        if (!track.keys.empty()) sequence.tracks.push_back(std::move(track));
    }
    m_timelines->addSequence(std::move(sequence));
}

}  // namespace WUX
