// Dressing up as a page lays it out itself. Its objects send messages:
//
//     registerObject CATEGORY         the sender shows that category
//     setItem CATEGORY ITEM           the child's choice, with sound and notifications
//     setDefaultItem CATEGORY ITEM    shows it, and resets return to it
//     reset, resetAll                 the categories with objects on this page, or all
#include "Alerts.h"
#include "Analytics.h"
#include "Behavior.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "Controller.h"
#include "ControllersContainer.h"
#include "CreativeStructInterface.h"
#include "DressUpModel.h"
#include "Garments.h"
#include "IBehaviorManager.h"
#include "IImageReplacer.h"
#include "MiscCallBacks.h"
#include "SavedDesigns.h"
#include "qzLog.h"

namespace {
using Params = std::vector<std::string>;

DressUpModel& model() { return DressUpModel::sharedModel(); }
void alert(const std::string& text) { WUX::qz_alert_user("XML Error", text + "\n"); }

// The designer's way to the model
struct Wardrobe : WUX::FeatureState, IDressUpWardrobe {
    // The first match wins. Layer and preset categories have no group and answer −1.
    std::string getCategoryNameFromCategoryGroupIndex(int group) const override {
        for (const auto& category : model().getAllCategories())
            if (category->getCategoryGroupIndex() == group) return category->getName();
        return "";
    }
    // A designer's change makes no particles, and choosing the worn item again doesn't take it
    // off. An empty name is ignored before the model is asked.
    void changeCategoryItem(const std::string& name, int item) override {
        const auto category = name.empty() ? nullptr : model().expectCategory(name);
        if (!category) return;
        category->changeItem(item, false);
        category->hideDependencies();
    }
};

// Joins the open page to the model. The objects, sounds and settings here last as long as the
// page, while the categories and their choices belong to the model and go on to the next one.
class DressUpController : public Controller, public DressUpProvider, public WUX::IDressUpController {
public:
    explicit DressUpController(const ControllerContext& context)
        : Controller(context.name), m_book(context.creative) {
        WUX::bookState<Wardrobe>();
        // Those that are added later get the next controller.
        for (const auto& category : model().getAllCategories()) category->setDressUpProvider(this);
        const auto* init = dynamic_cast<const QzInitDressUpController*>(context.init);
        // Without this data the controller still works, with no sounds, no flying copies and no
        // script told about it.
        if (!init) return;
        m_showItemSounds = init->showSound.getStringList();
        m_hideItemSound = init->hideSound.getString();
        m_useSetItemAnimation = init->useSetItemAnimation.getBool();
        m_tailParticle = init->tailParticle.getString();
        // Comes last, because the script receives this controller and may call it right away, when
        // the settings must be complete.
        introduceTo(init->behaviorId.getString());
    }

    void handleTouchBegan(QzObject*) override {}
    void handleTouchEnded(QzObject*) override {}
    void handleTouchMoved(QzObject*) override {}
    void clean() override {
        // Ending the scope enables again the objects that registerObject noted. Those callbacks
        // hold their own references, so they don't need the map that is cleared next.
        m_scope.end();
        m_objectsByCategory.clear();
    }

    void handleMessage(QzObject* object, const std::string& message, const Params& params) override {
        qzLog(3, "QZ", "DressUpController received the message %s", message.c_str());
        // Takes two parameters or more and uses the first two; registerObject and setDefaultItem
        // want an exact number. The parameters are read only after categoryOf has checked how many
        // there are.
        if (message == "setItem") {
            if (const auto category = categoryOf(message, params, params.size() >= 2, ">=2"))
                select(*category.get(), object, params[1]);
        } else if (message == "registerObject") {
            if (const auto category =
                    categoryOf(message, params, params.size() == 1, "1", "unexist category"))
                registerObject(*category.get(), object);
        } else if (message == "setDefaultItem") {
            if (const auto category = categoryOf(message, params, params.size() == 2, "2"))
                category->setDefaultItem(std::atoi(params[1].c_str()));
        } else if (message == "resetAll" || message == "reset") {
            // A plain reset goes by the names registered on this page, so a name still counts when
            // its object has since gone.
            for (const auto& category : model().getAllCategories())
                if (message == "resetAll" || m_objectsByCategory.contains(category->getName()))
                    category->reset();
        } else {
            alert("Unknown message sent to DressUpController (" + message + ")");
        }
    }

    // --- For categories
    std::vector<QzObject*> getObjectsByCategoryName(const std::string& name) const override {
        std::vector<QzObject*> objects;
        // A multimap keeps equal keys in the order of insertion, so categories get the objects as
        // they registered; the first of them carries the particles of a flight. Objects that no
        // longer exist are skipped.
        for (auto [entry, end] = m_objectsByCategory.equal_range(name); entry != end; ++entry)
            if (entry->second) objects.push_back(entry->second.get());
        return objects;
    }
    bool shouldUseSetItemAnimation() const override { return m_useSetItemAnimation; }
    std::string getTailParticle() const override { return m_tailParticle; }

    // --- For scripts
    std::vector<WUX::IDressUpCategory*>* getCategories() const override {
        // The vector is new at each call and isn't kept here, but the categories in it still
        // belong to the model.
        auto* all = new std::vector<WUX::IDressUpCategory*>;
        for (const auto& category : model().getAllCategories()) all->push_back(category.get());
        return all;
    }
    void setItem(const std::string& name, const std::string& item, bool) override {
        const auto category = model().getCategoryByName(name);
        if (!category) return alert("DressUpController - category that doesn't exist - " + name);
        const int index = std::atoi(item.c_str());
        // A script's choice plays no sound and sends no notifications, unlike select. Any negative
        // number means hidden, so "-3" takes the item off. With no source object there is nothing
        // for a copy to fly from.
        if (category->setItem(nullptr, index < 0 ? IImageReplacer::hidden : index) ==
            DressUpCategory::Outcome::selected)
            category->hideDependencies();
    }

private:
    // An id of "-1", a missing manager or an object without that behavior means that nobody is
    // told. The cast matters because the class has several bases: the script must get the pointer
    // to the interface that the type name announces.
    void introduceTo(const std::string& targetId) {
        const IBehaviorManager* behaviors = CQZActionsInterfaces::ms_pBehaviorManager;
        if (WUX::Behavior* script =
                behaviors && targetId != "-1" ? behaviors->getBehavior(targetId, "DressUpBehavior") : nullptr)
            script->callMethod("onInitController", static_cast<WUX::IDressUpController*>(this),
                               "IDressUpController", true);
    }

    // The one that a message names first. Null when authors were told what is wrong with the message.
    static stage::Ptr<DressUpCategory> categoryOf(const std::string& message, const Params& params,
                                                  bool areEnough, const char* wanted,
                                                  const char* unknown = "a category that doesn't exist") {
        // A setItem with one parameter gives "setItem message was sent to DressUpController with 1
        // parameters instead of >=2".
        const std::string sent = message + " message was sent to DressUpController with ";
        // The first parameter is touched only if there are enough of them, since the list may be
        // empty.
        const auto category = areEnough ? model().getCategoryByName(params[0]) : nullptr;
        if (!areEnough)
            alert(sent + std::to_string(params.size()) + " parameters instead of " + wanted);
        else if (!category)
            alert(sent + unknown + " - " + params[0]);
        return category;
    }

    // What wears nothing is disabled meanwhile. On the next visit it must register again.
    void registerObject(DressUpCategory& category, QzObject* object) {
        std::string error;
        // Read before prepareObject, which may change it: an image category disables the object
        // while its choice is hidden.
        const bool isEnabled = object && object->enabled.getBool();
        if (!object || !category.prepareObject(*object, error)) return alert(error);
        // Registering twice adds a second entry, and the object is then listed twice for its
        // category.
        m_objectsByCategory.emplace(category.getName(), object);
        // Only an object that arrived enabled is enabled again at the end; one that arrived
        // disabled gets no callback. The reference is weak because the object may be gone by then.
        if (isEnabled)
            m_scope.atEnd([worn = stage::Weak<QzObject>(object)] {
                if (worn) worn->enabled.setBool(true);
            });
    }

    // Notifications tell the item as it was sent: "00" stays "00".
    void select(DressUpCategory& category, const QzObject* source, const std::string& item) {
        const auto outcome = category.setItem(source, std::atoi(item.c_str()));
        // A refused item makes no sound and sends no notification, and other categories stay as
        // they are.
        if (outcome == DressUpCategory::Outcome::refused) return;
        const bool selected = outcome == DressUpCategory::Outcome::selected;
        if (selected) {
            // Taking an item off leaves the dependencies alone; only a selection hides them.
            category.hideDependencies();
            WUX::Analytics::logEvent(
                false, "QZ_DressUpItemSelected Category",
                WUX::Analytics::Pairs{{"QZ_Index", item}, {"QZ_Category Name", category.getName()}});
        }
        if (const std::string sound = selected ? getShowItemSound() : m_hideItemSound; !sound.empty())
            m_scope.playEffect(Garments::pathOf(sound));
        const std::string told =
            (selected ? "dressUpItemSelected(category:" : "dressUpItemUnselected(category:") +
            category.getName();
        // Item "00" of "hat" sends "dressUpItemSelected(category:hat,item:00)" and then
        // "dressUpItemSelected(category:hat)", so content can listen for one item or for the whole
        // category.
        m_book.executeNotification(told + ",item:" + item + ")", nullptr);
        m_book.executeNotification(told + ")", nullptr);
    }

    std::string getShowItemSound() const {
        // An empty list has to be caught first, as there is no valid index to draw from it.
        if (m_showItemSounds.empty()) return "";
        return m_showItemSounds[size_t(stage::Random::below(int(m_showItemSounds.size())))];
    }

    CreativeStructInterface& m_book;
    WUX::GameScope m_scope;
    std::multimap<std::string, stage::Weak<QzObject>> m_objectsByCategory;  // in the order in which they came
    std::vector<std::string> m_showItemSounds;
    std::string m_hideItemSound, m_tailParticle;
    bool m_useSetItemAnimation = false;
};

void CQZAddDressUpCategory(const QzActionStructAddDressUpCategory& data, const ActionInfo&) {
    const auto category = DressUpCategory::create(data);
    if (!category) return qzLog(6, "QZ", "DressUpController tried to add category with unknown type");
    WUX::bookState<Wardrobe>();
    // Runs before the model gets the category and before anything here gives it a provider. So
    // init finds no registered objects and, for images and colours, settles just the stored
    // choice.
    category->init();
    model().addCategory(category);
}

void CQZAddDressUpPresetItem(const QzActionStructAddDressUpPresetItem& data, const ActionInfo&) {
    const std::string name = data.categoryName.getString();
    const auto category = model().getCategoryByName(name);
    // The preset category must have been added before its items. The cast gives null both for an
    // unknown name and for another kind of category, and the alert tells the two apart.
    if (auto* presets = dynamic_cast<DressUpPresetCategory*>(category.get()))
        presets->addPresetItem(data.presetList);
    else
        alert("addDressUpPresetItem failed because category " + name +
              (category ? " is not a preset category" : " doesn't exist"));
}
}  // namespace

void registerDressUpControllers() {
    // These names are the ones that content uses, so changing one here cuts off the pages that
    // mention it.
    ControllersFactory::instance().add<DressUpController>("DressUp");
    CActionsFactory::instance().add("addDressUpCategory", CQZAddDressUpCategory);
    CActionsFactory::instance().add("addDressUpPresetItem", CQZAddDressUpPresetItem);
}
