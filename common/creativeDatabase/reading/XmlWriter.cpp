/*
 * Writes books, single scenes and saved layers as XML files. In all three cases a document is
 * built in memory from the records' own members and goes to disk as the last step. A saved layer
 * takes more work: each object first saves what it has of its own, its record is brought in line
 * with what the screen shows, objects that can't be seen may be left out, and the record's
 * visibility, opacity and image are then put back.
 */
#include <tinyxml.h>

#include <algorithm>

#include "Action.h"
#include "BookParts.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "Files.h"
#include "IImageReplacer.h"
#include "Node.h"
#include "PictureStructs.h"
#include "XmlText.h"
#include "qzLog.h"

namespace {

struct NewDocument : TiXmlDocument {
    // The declaration has to come first in the document, so it is linked before any record can be.
    NewDocument() { LinkEndChild(new TiXmlDeclaration("1.0", "", "")); }
    // Generated records are left out here; put writes a record whether it is generated or not.
    void add(const CStrMemberContainer& record, const char* name) {
        if (!record.isGenerated()) put(record, name);
    }
    void put(const CStrMemberContainer& record, const char* name) {
        auto* element = new TiXmlElement(name);
        LinkEndChild(element);
        record.AddMembersToXml(*element);
    }
    bool save(const std::string& path) const {
        qzPrint("Writing file : %s", path.c_str());
        TiXmlPrinter printer;
        Accept(&printer);
        return stage::writeFile(path, printer.Str());
    }
};

// Puzzles make such objects themselves, each time they are opened.
bool isPlaceholder(const QzObject& object) {
    for (size_t i = 0; i < object.image.getStringListSize(); ++i)
        if (object.image.getStringSafely(i) == "pco") return true;
    return false;
}

// As eyes that blink: what a group now plays on the object hides it first, and shows it last.
bool comesBack(const QzObject& object, const std::string& hide, const std::string& show) {
    return std::ranges::any_of(object.m_actionGroups, [&](const auto& group) {
        // A group counts only while its run exists and works on this object's own node.
        if (!group->m_run || group->m_run->target() != object.getEngineNode()) return false;
        std::vector<std::string> steps;
        // Steps are taken in the order in which they are stored, whatever their timing. Hide,
        // show, hide, show comes back; hide, show, hide doesn't, and neither does a group that
        // begins with show.
        for (const auto& sequence : group->sequences)
            for (const auto& action : sequence->actions)
                if (const std::string type = action->type.getStringValue(); type == hide || type == show)
                    steps.push_back(type);
        return !steps.empty() && steps.front() == hide && steps.back() == show;
    });
}

// What a doll wears is kept as it is seen; its record tells only how it began.
void noteWhatIsWorn(QzObject& object) {
    // This changes the live object's record, which is why writeXml copies the visibility, opacity
    // and image beforehand. Objects without an image group, or whose visibility a script decides,
    // are left alone.
    const IImageReplacer* images = CQZActionsInterfaces::ms_pImageReplacer;
    if (!images || object.imageGroupIndex.atDefault() || !object.visibleScript.getString().empty()) return;
    const stage::Node* node = object.getEngineNode();
    const int group = object.imageGroupIndex.getInt(), chosen = images->getGroupImageIndex(group);
    // A node that is hidden at this moment still counts as seen while it is in flight or blinking.
    // Without a node, a chosen image or the record's own visibility decides.
    const bool isSeen = node ? node->visible() || node->actionByTag(IImageReplacer::flight) ||
                                   comesBack(object, "makeInvisible", "makeVisible")
                             : chosen >= 0 || object.visible.getBool();
    if (isSeen != object.visible.getBool()) object.visible.setBool(isSeen);
    const bool isClear = node && !node->opacity() && !comesBack(object, "fadeOut", "fadeIn");
    // Just the step between clear and not clear is noted. A record with 128 stays at 128 while the
    // node is at 60, becomes 0 when the node is at 0 and isn't fading back in, and a record with 0
    // becomes 255 once the node shows.
    if (node && isClear != !object.opacity.getInt()) object.opacity.setInt(isClear ? 0 : 255);
    // Others of its group, as on a second doll, follow only at the next visit.
    if (chosen >= 0 && !object.activeImageIndex.isExpression()) object.activeImageIndex.setInt(chosen);
    auto* colored = dynamic_cast<QzColorObject*>(&object);
    // A negative colour index means that there is no choice to note, so the record keeps its
    // colour.
    if (const int color = images->getGroupColorIndex(group); colored && color >= 0)
        colored->activeColorIndex.setInt(color);
}

// An object whose group is hidden may have been put on since. But what a category takes off only stays visible on
// a second doll, until the next visit.
bool isPutOn(const QzObject& object, const QzLayer& layer) {
    const stage::Node* node = object.getEngineNode();
    // The object must be visible and so must the others of its group that have a node. If one of
    // two objects in group 3 is shown and the other hidden, the shown one doesn't count as put on.
    return node && node->visible() && object.activeImageIndex.atDefault() &&
           std::ranges::none_of(layer.m_childObjects, [&](const auto& other) {
               const stage::Node* shown = other->getEngineNode();
               return other->imageGroupIndex.getInt() == object.imageGroupIndex.getInt() && shown &&
                      !shown->visible();
           });
}

// Reads the visibility from the record and not from the node, so noteWhatIsWorn has to run first.
bool canBeSeen(const QzObject& object, const QzLayer& layer) {
    const IImageReplacer* images = CQZActionsInterfaces::ms_pImageReplacer;
    const bool hidden =
        images && !object.imageGroupIndex.atDefault() &&
        images->getGroupImageIndex(object.imageGroupIndex.getInt()) == IImageReplacer::hidden &&
        !isPutOn(object, layer);
    return object.visible.getBool() && !isPlaceholder(object) && !hidden;
}

}  // namespace

bool CxmlTransformator::writeXml(const QzScenes& book, const std::string& path) {
    const WritingSource asWritten;
    NewDocument document;
    document.add(book, "qzScenes");
    TiXmlElement* root = document.RootElement();
    for (const BookPart& part : BookPart::all())
        for (const CStrMemberContainer* record : part.recordsIn(book)) record->addTo(*root, part.element);
    // A scene that comes from a file and hasn't been imported yet has no content to write here, so
    // a reference to its file is written instead. Imported scenes are written out in full.
    for (const auto& scene : book.m_scenes)
        if (scene->m_importFile.empty() || scene->m_bImported)
            scene->addTo(*root, "qzScene");
        else
            addElement(*root, "qzSceneImport", scene->m_importFile, {{"dynamic", "yes"}});
    return document.save(path);
}

bool CxmlTransformator::writeXml(const QzScene& scene, const std::string& path,
                                 const std::vector<std::shared_ptr<QzActivity>>& activities) {
    const WritingSource asWritten;
    NewDocument document;
    for (const auto& activity : activities) document.put(*activity, "qzActivity");
    document.add(scene, "qzScene");
    return document.save(path);
}

bool CxmlTransformator::writeXml(int scene, const QzLayer& layer, const std::vector<QzLayer*>& companions,
                                 const std::string& path, bool filter) {
    XmlMetaProperties meta;
    meta.saveVersion.setInt(1);
    meta.sceneIndex.setInt(scene);
    meta.layerName.setString(layer.name.getString());
    meta.keepVariables();
    meta.keepLayers(companions);

    NewDocument document;
    document.add(meta, "qzMeta");
    // The first object that fails to save stops the work on those after it, and the XML file is
    // then not written at all.
    bool saved = true;
    layer.forEachObject([&](QzObject& object) {
        if (!saved) return;
        saved = object.saveObject(path);
        const CBaseBool visible = object.visible;
        const CBaseInt opacity = object.opacity;
        const CActiveImageIndex image = object.activeImageIndex;
        // The order matters: the record is adjusted, tested and written, and after that the old
        // values return, so saving doesn't alter how the object goes on. With filter off, objects
        // are written as their records stand.
        if (filter) noteWhatIsWorn(object);
        if (!filter || canBeSeen(object, layer)) document.add(object, "qzObject");
        object.visible = visible;
        object.opacity = opacity;
        object.activeImageIndex = image;
        object.cleanUpAfterSave();
    });
    return saved && document.save(path);
}
