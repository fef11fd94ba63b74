/*
 * Changes what is worn for four kinds of category: an image or a colour of an image group, a layer
 * of a scene, and a preset that sets other categories. A choice enters through setItem, which may
 * refuse it or take the item off, and changeItem carries it out. Images and colours are stored in
 * the image groups, not in the category, so isEqual asks there. The objects to repaint come from
 * the provider of the open page; without one, a choice is stored but no object changes.
 */
#include "DressUpCategories.h"

#include "Actions.h"
#include "Alerts.h"
#include "CGameHelper.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "DressUpModel.h"
#include "FindLayers.h"
#include "Garments.h"
#include "IContentController.h"
#include "IImageReplacer.h"
#include "QzScenes.h"
#include "SavedDesigns.h"
#include "Sprite.h"
#include "qzLog.h"

using Outcome = DressUpCategory::Outcome;

DressUpCategory::DressUpCategory(const QzActionStructAddDressUpCategory& data)
    : m_name(data.categoryName.getString()),
      m_particlesFile(data.particles.getString()),
      m_canHide(data.enableHideCategory.getBool()),
      m_dependencies(data.dependencyCategory.getStringList()) {}

Outcome DressUpCategory::setItem(const QzObject*, int item) {
    changeItem(item, true);
    return Outcome::selected;
}

// Shows the item at once, through reset and therefore without particles.
void DressUpCategory::setDefaultItem(int item) {
    m_defaultItem = item;
    reset();
}

// Only image categories act on hide, and only if they were added as ones that can be hidden. For
// the other kinds it does nothing.
void DressUpCategory::hideDependencies() const {
    for (const std::string& name : m_dependencies)
        if (const auto other = DressUpModel::sharedModel().expectCategory(name)) other->hide();
}

// The provider is held weakly, so when its page has gone the list is simply empty.
std::vector<QzObject*> DressUpCategory::getObjects() const {
    return m_provider ? m_provider->getObjectsByCategoryName(m_name) : std::vector<QzObject*>();
}

// Makes a new vector at each call and keeps no hold on it. No objects give null, not an empty
// vector.
std::vector<WUX::IBehaviorTarget*>* DressUpCategory::getPlaceHolders() const {
    const std::vector<QzObject*> objects = getObjects();
    return objects.empty() ? nullptr : new std::vector<WUX::IBehaviorTarget*>(objects.begin(), objects.end());
}

namespace {
using stage::Node;

// The replacer must exist before a group category is used, since the pointer is followed without a
// test.
IImageReplacer& imageGroups() { return *CQZActionsInterfaces::ms_pImageReplacer; }

// Its choice is an entry of an image group, so objects of that group wear it on every page.
class GroupCategory : public DressUpCategory {
public:
    explicit GroupCategory(const QzActionStructAddDressUpCategory& data)
        : DressUpCategory(data), m_group(data.imageGroupIndex.getInt()) {}

    int getCategoryGroupIndex() const override { return m_group; }
    bool prepareObject(QzObject& object, std::string& error) override {
        if (object.imageGroupIndex.getInt() == m_group) return true;
        error = "The image group index of the object " + object.getTargetId() +
                " doesn't match to the category group index";
        return false;
    }

protected:
    // The page may add its categories at each visit, and still shows what the child chose.
    bool isOnPage() const {
        // Searches the layers of the page itself, because categories are added before any object
        // may have registered with them. Without a current page the answer is no.
        const QzScene* page = CCreativeStructHelper::getCurrentScene();
        return page && findObject(page->m_layers, [this](const QzObject& object) {
                   return object.imageGroupIndex.getInt() == m_group;
               });
    }
    void reveal(const QzObject& object, bool withParticles) const {
        Node* node = object.getEngineNode();
        if (node) node->setVisible(true);
        if (withParticles) Garments::addParticles(node, m_particlesFile, 0);
    }

    const int m_group;
};

class DressUpColorCategory : public GroupCategory {
public:
    using GroupCategory::GroupCategory;

    void init() override {
        // A colour chosen earlier survives if the page has objects of the group. A negative index
        // counts as no colour yet, and then the default is stored.
        if (imageGroups().getGroupColorIndex(m_group) < 0 || !isOnPage()) changeItem(m_defaultItem, false);
    }
    bool isEqual(int item) const override { return item == imageGroups().getGroupColorIndex(m_group); }
    void changeItem(int item, bool withParticles) override {
        std::vector<QzObject*> objects = getObjects();
        const size_t lacking =
            std::erase_if(objects, [&](auto* each) { return !Garments::hasColor(*each, item); });
        // Gives up only if there were objects and none of them has the colour. With three objects
        // of which one lacks it, the other two change. With no objects at all the colour is still
        // stored, which init relies on.
        if (lacking && objects.empty()) return;
        // Stores the colour and leaves the image index of the group as it is.
        imageGroups().setGroupImageIndex(m_group, IImageReplacer::unchanged, item);
        for (QzObject* object : objects) {
            Garments::replaceSpriteColor(*object, item);
            reveal(*object, withParticles);
        }
    }
};

class DressUpImageCategory : public GroupCategory {
public:
    using GroupCategory::GroupCategory;

    void init() override {
        // Replaces the inherited default of 0, so a reset takes the item off until setDefaultItem
        // names another.
        m_defaultItem = hidden;
        if (isEqual(IImageReplacer::none) || !isOnPage()) remember(hidden);
    }
    bool isEqual(int item) const override { return item == imageGroups().getGroupImageIndex(m_group); }
    // A hidden default goes straight to hideItem and so works even where hide would do nothing,
    // because m_canHide is false.
    void reset() override { m_defaultItem == hidden ? hideItem() : changeItem(m_defaultItem, false); }
    void hide() override {
        if (m_canHide) hideItem();
    }

    bool prepareObject(QzObject& object, std::string& error) override {
        if (!GroupCategory::prepareObject(object, error)) return false;
        // An object that shows nothing is disabled. The controller reads the old value before it
        // calls this, to restore it when the page ends.
        object.enabled.setBool(!isEqual(hidden));
        return true;
    }

    void changeItem(int item, bool withParticles) override {
        // Passes through hide, so a category that can't be hidden keeps what it shows.
        if (item == hidden) return hide();
        if (!has(item)) return;
        // The choice is stored first, and this also makes any copy still in flight out of date.
        remember(item);
        for (QzObject* object : getObjects()) showObject(*object, item, withParticles);
        updateVisibilityVar(true);
    }

    Outcome setItem(const QzObject* source, int item) override {
        if (item != hidden && !has(item)) return Outcome::refused;
        // Choosing the worn item again takes it off: with item 3 worn, another 3 hides it. If the
        // category can't be hidden, 3 is shown once more and counts as selected.
        const bool takesOff = m_canHide && (item == hidden || isEqual(item));
        if (takesOff)
            hideItem();
        else if (item == hidden)
            qzLog(6, "QZ", "Dress up category %s cannot be hidden", m_name.c_str());
        else if (source && source->getEngineNode() && m_provider && m_provider->shouldUseSetItemAnimation())
            showItemWithAnimation(*source->getEngineNode(), item);
        else
            changeItem(item, true);
        DesignerPriorities::updateDesignerPriorityQueue(!takesOff, m_group);
        return takesOff ? Outcome::unselected : Outcome::selected;
    }

private:
    static constexpr int hidden = IImageReplacer::hidden;

    // Without objects nobody can tell. −1 asks for the first image.
    bool has(int item) const {
        const std::vector<QzObject*> objects = getObjects();
        // One object with enough images is sufficient: with 3 and 5 images, item 4 passes. The
        // size is cast to int because −1 compared with an unsigned size would become a huge number
        // and fail.
        const auto shows = [&](const QzObject* each) { return item < int(each->image.getStringListSize()); };
        if (item >= -1 && (objects.empty() || std::ranges::any_of(objects, shows))) return true;
        qzLog(6, "QZ", "Dress up category %s has no item %d", m_name.c_str(), item);
        return false;
    }

    // Every change of the stored image goes through here, so that m_choice moves with it. Writing
    // to the image group directly would let an old copy land on top of a newer choice.
    void remember(int item) {
        ++m_choice;
        imageGroups().setGroupImageIndex(m_group, item, IImageReplacer::unchanged);
    }

    void updateVisibilityVar(bool visible) const {
        // For a category "hat", scripts see "hat_isCategoryVisible" as 1 or 0.
        WUX::variables().setVar(m_name + "_isCategoryVisible", visible ? 1.f : 0.f);
    }

    void showObject(QzObject& object, int item, bool withParticles) const {
        // An item of −1 becomes 0, the first image.
        imageGroups().replaceSpriteImage(&object, std::max(item, 0));
        object.enabled.setBool(true);
        reveal(object, withParticles);
    }

    // Doesn't ask m_canHide; callers have to decide that first.
    void hideItem() {
        remember(hidden);
        for (QzObject* object : getObjects()) {
            if (Node* node = object->getEngineNode()) node->setVisible(false);
            object->enabled.setBool(false);
        }
        updateVisibilityVar(false);
    }

    void showItemWithAnimation(const Node& source, int item) {
        // The choice counts from the start of the flight, so isEqual already agrees with it while
        // the objects still look as before.
        remember(item);
        bool isFirst = true;
        // The first object alone gets the particles; exchange hands out true once and false from
        // then on.
        for (QzObject* object : getObjects()) flyTo(*object, source, item, std::exchange(isFirst, false));
        updateVisibilityVar(true);
    }

    // A copy of the item covers the source, then grows into its place. The object changes when it has landed.
    void flyTo(QzObject& object, const Node& source, int item, bool withParticles) {
        const auto* target = dynamic_cast<const stage::Sprite*>(object.getEngineNode());
        const std::string file = lookForDesignedFile(object.image.getStringSafely(size_t(item)));
        stage::Sprite* copy =
            target && target->parent() && !file.empty() ? CGameHelper::copySprite(file, target) : nullptr;
        // Without a sprite on the page or a file to copy, the item appears at once instead of
        // flying.
        if (!copy) return showObject(object, item, withParticles);

        Garments::takeSizeOf(source, *copy);
        const stage::Size size = source.boundingBox().size();
        const stage::Point apart = source.anchor() - target->anchor();
        // The copy will be a sibling of the target, so the source's position goes to world space
        // and then into that parent's space. The shift makes up for different anchors: a source
        // 100 wide, anchored in its middle at 200, spans 150 to 250. If the target is anchored at
        // its left edge, the copy moves by 100 × 0.5 and starts at 150.
        copy->setPosition(target->parent()->toNode(source.parentToWorld() * source.position()) -
                          stage::Point{size.width * apart.x, size.height * apart.y});
        if (withParticles) Garments::addParticles(copy, m_provider->getTailParticle(), -1);
        // The page may close or the child may choose again during the flight. Weak references
        // cover the first case. For the second, a copy that left with choice 5 finds 6 on landing
        // and changes nothing.
        const auto land = [self = stage::Weak(this), weak = stage::Weak(&object), choice = m_choice, item,
                           withParticles] {
            if (self && weak && self->m_choice == choice) self->showObject(*weak.get(), item, withParticles);
        };
        // Moves nothing, but carries the flight tag for as long as the copy travels. Change this
        // duration together with the two below.
        object.getEngineNode()->run(stage::Delay::create(0.5), IImageReplacer::flight);
        // Landing comes before the removal, so the object already shows the item when the copy
        // disappears.
        copy->run(stage::Sequence::create(
            stage::Together::create(stage::ScaleTo::create(0.5, target->scaleX(), target->scaleY()),
                                    stage::MoveTo::create(0.5, target->position())),
            stage::Call::create(land), stage::RemoveSelf::create()));
        target->parent()->addChild(copy,
                                   object.zOrder.atDefault() ? target->zOrder() : object.zOrder.getInt());
    }

    unsigned m_choice = 0;  // counts them: a copy that lands after a later one changes nothing
};

// An item is a layer of a scene. The chosen one is loaded, now and when the scene is shown again.
class DressUpLayerCategory : public DressUpCategory {
public:
    explicit DressUpLayerCategory(const QzActionStructAddDressUpCategory& data)
        : DressUpCategory(data),
          m_sceneName(data.sceneName.getString()),
          m_layerNames(data.layerName.getStringList()) {}

    void init() override {
        // With no layers, a reset to item 0 would only alert the author.
        if (!m_layerNames.empty()) reset();
    }

    void changeItem(int item, bool) override {
        IContentController& book = *CQZActionsInterfaces::ms_pContentController;
        // The cast turns a negative item into a huge index, so one comparison covers both ends of
        // the range.
        const bool exists = size_t(item) < m_layerNames.size();
        if (!exists)
            WUX::qz_alert_user("XML Error", "Layer index " + std::to_string(item) +
                                                " doesn't exist in the layer category\n");
        for (size_t i = 0; i < m_layerNames.size(); ++i) {
            const std::string& name = m_layerNames[i];
            // Every layer is unloaded before the chosen one is loaded. For an item out of range
            // all of them stay unloaded, with loadAtInit off.
            book.unloadLayer(name);
            const QzScene* scene = CCreativeStructHelper::getScene(book.getScenes(), m_sceneName);
            if (QzLayer* layer = scene ? CCreativeStructHelper::getLayer(scene, name) : nullptr)
                layer->loadAtInit.setBool(i == size_t(item));
            else
                WUX::qz_alert_user("XML Error", "Layer doesn't exist - " + name + "\n");
        }
        if (exists) book.loadLayer(m_layerNames[size_t(item)]);
    }

private:
    const std::string m_sceneName;
    const std::vector<std::string> m_layerNames;
};
}  // namespace

stage::Ptr<DressUpCategory> DressUpCategory::create(const QzActionStructAddDressUpCategory& data) {
    const std::string type = data.categoryType.getString();
    if (type == "image") return stage::make<DressUpImageCategory>(data);
    if (type == "layer") return stage::make<DressUpLayerCategory>(data);
    if (type == "color") return stage::make<DressUpColorCategory>(data);
    if (type == "preset") return stage::make<DressUpPresetCategory>(data);
    return nullptr;
}

// --- Presets

void DressUpPresetCategory::addPresetItem(const CBaseStringList& list) {
    std::vector<Preset> presets;
    for (size_t i = 0; i < list.getStringListSize(); ++i)
        presets.push_back({list.getAttribute(i, "category"), std::atoi(list.getStringSafely(i).c_str())});
    // Items are numbered by the order of the calls: the first list added is item 0.
    m_presetItems.push_back(std::move(presets));
}

Outcome DressUpPresetCategory::setItem(const QzObject*, int item) {
    if (item < 0) return Outcome::unselected;
    if (size_t(item) >= m_presetItems.size()) {
        qzLog(6, "QZ", "Dress up category %s has no item %d", m_name.c_str(), item);
        return Outcome::refused;
    }
    // The parts are gathered before anything changes. Names that the model doesn't know are left
    // out, and the rest of the outfit still goes on.
    std::vector<std::pair<stage::Ptr<DressUpCategory>, int>> outfit;
    for (const Preset& preset : m_presetItems[size_t(item)])
        if (const auto category = DressUpModel::sharedModel().expectCategory(preset.category))
            outfit.emplace_back(category, preset.item);
    // Every part must be worn for the outfit to come off: with hat 2 and shirt 1 in the preset,
    // wearing just hat 2 sets both. Layer categories don't override isEqual, so a preset that
    // contains one never counts as worn.
    const bool isWorn =
        std::ranges::all_of(outfit, [](const auto& each) { return each.first->isEqual(each.second); });
    // Uses changeItem rather than setItem, which would take off a part that is already worn.
    for (const auto& [category, wanted] : outfit)
        isWorn ? category->hide() : category->changeItem(wanted, true);
    return Outcome::selected;
}
