#include "TossingController.h"

#include <algorithm>
#include <climits>
#include <deque>

#include "Alerts.h"
#include "CQZActionsInterfaces.h"
#include "ControllerStructs.h"
#include "ControllersContainer.h"
#include "GameDataManager.h"
#include "GameHelpers.h"
#include "GameScope.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "NewActions.h"
#include "QZDictionary.h"
#include "Random.h"
#include "TossableObject.h"
#include "qzLog.h"

using namespace stage;

namespace {

constexpr const char* tossing = "Tossing";
constexpr const char* releaseMessage = "releaseTossableObject";
constexpr const char* numberMark = "---";  // in the id of a copy, between its item and its number
constexpr int tossesPerItem = 3, spentOpacity = 150;
constexpr double secondsToNextObject = 0.2;

void alertXml(const std::string& text) { WUX::qz_alert_user("XML Error", text + "\n"); }
void alertPlist(const std::string& text) { WUX::qz_alert_user("plist Error", text + "\n"); }

// Without a message it passes on the touch.
auto tellController(const char* message = nullptr) {
    return action<QzSendMessageToController>("sendMessageToController", [&](auto& a) {
        a.controllerName.setString(tossing);
        if (message) a.message.setString(message);
    });
}

class TossingController : public Controller {
public:
    explicit TossingController(const ControllerContext& context) : Controller(context.name) {
        readConfiguration(context.init);
        observeTosses("tossingEngineMoveBegin", &TossingController::tossingEngineBegin);
        observeTosses("tossingEngineMoveHit", &TossingController::tossingEngineHit);
        m_scope.observe("tossingEngineMoveMiss", [this] { m_hitStreak = 0; });
    }

    void handleTouchBegan(QzObject*) override {}
    void handleTouchEnded(QzObject*) override {}
    void handleTouchMoved(QzObject*) override {}
    void handleMessage(QzObject* object, const std::string& message,
                       const std::vector<std::string>&) override {
        if (message == "activate")
            activateTossableObject(object);
        else if (message == "nextItem")
            step(1);
        else if (message == "prevItem")
            step(-1);
        else if (message == releaseMessage)
            releaseTossableObject(object);
        else if (message != "createTossableObject")
            alertXml("Unknown message sent to tossing controller (" + message + ")");
    }
    void clean() override { m_scope.end(); }

private:
    struct TTossingData {
        std::string name;
        int hungerPoints, scorePoints, massPercent, tossesLeft;
        Weak<TossableObject> templateObject;
    };

    void readConfiguration(const QzInitController* init);
    TTossingData* findItem(const std::string& name);
    TTossingData* itemFor(const std::string& id);
    std::vector<TTossingData*> itemsInTurn();

    void activateTossableObject(QzObject* object);
    void step(int direction);
    void createTossableObject(QzLayer* layer = nullptr);
    std::unique_ptr<QzObject> tossableCopy(const TTossingData& item) const;
    static std::unique_ptr<QzObject> spentSprite(const QzObject& model);
    static void releaseTossableObject(QzObject* object);

    void observeTosses(const char* name,
                       void (TossingController::*handle)(TTossingData&, const std::string&));
    void tossingEngineBegin(TTossingData& item, const std::string& id);
    void tossingEngineHit(TTossingData& item, const std::string& id);

    std::deque<TTossingData> m_items;  // in the order of the list
    TTossingData* m_currentItem = nullptr;
    Weak<QzObject> m_currentObject;  // waits to be tossed
    bool m_activated = false;
    int m_windLow = 0, m_windHigh = 0;
    int m_hitStreak = 0;
    WUX::GameScope m_scope;
};

// --- The items

void TossingController::readConfiguration(const QzInitController* init) {
    if (!init || init->params.getStringListSize() != 1)
        return alertXml("no plist file configuration available for tossing controller");
    const std::string path = init->params.getStringSafely(0), source = "QZDictionary from plist file " + path;
    const Dictionary* list = WUX::createQZDictionaryWithFile(path);
    if (!list) return alertPlist("failed to get " + source);
    const PropertyArray *items = list->arrayForKey("items"), *levels = list->arrayForKey("levels");
    if (!items) return alertPlist("failed to find 'items' in the " + source);
    if (!levels) return alertPlist("failed to find 'levels' in the " + source);

    for (const auto& entry : *items) {
        const auto* itemData = dynamic_cast<const PropertyArray*>(entry.get());
        const auto value = [&](size_t i) {
            return dynamic_cast<const PropertyText*>(itemData->objectAtIndex(i));
        };
        const auto number = [&](size_t i) { return value(i) ? value(i)->integer() : 0; };
        if (!itemData || !value(0)) {
            WUX::qz_assert(__FILE__, __LINE__, "itemData");
            continue;
        }
        const std::string& name = value(0)->text();
        bool& spent = TossingHistory::instance().nextItemSpent;
        const int tosses = std::exchange(spent, !spent) ? 0 : tossesPerItem;
        const bool known = findItem(name);
        m_items.push_back({name, number(3), number(4), number(5), tosses, {}});
        if (known) return alertPlist("item " + name + " is duplicated");
    }

    const auto* level = dynamic_cast<const Dictionary*>(levels->objectAtIndex(0));
    if (!level) return qzLog(6, "QZ", "%s has no level: there is no wind", path.c_str());
    m_windLow = level->intForKey("windSpeedLow");
    m_windHigh = level->intForKey("windSpeedHigh", m_windLow);
}

TossingController::TTossingData* TossingController::findItem(const std::string& name) {
    const auto found = std::ranges::find(m_items, name, &TTossingData::name);
    return found == m_items.end() ? nullptr : &*found;
}

TossingController::TTossingData* TossingController::itemFor(const std::string& id) {
    TTossingData* item = findItem(id.substr(0, id.find(numberMark)));
    if (!item) qzLog(6, "QZ", "the tossing controller has no item %s", id.c_str());
    return item;
}

// Those with tosses left, then the spent ones.
std::vector<TossingController::TTossingData*> TossingController::itemsInTurn() {
    std::vector<TTossingData*> items;
    for (TTossingData& item : m_items) items.push_back(&item);
    std::ranges::stable_partition(items, [](const TTossingData* item) { return item->tossesLeft > 0; });
    return items;
}

// --- What is shown

void TossingController::activateTossableObject(QzObject* object) {
    TTossingData* item = m_activated || !object ? nullptr : itemFor(object->id.getString());
    if (!item) return;
    item->templateObject = dynamic_cast<TossableObject*>(object);
    if (!item->templateObject) return qzLog(6, "QZ", "the item %s is no tossableObject", item->name.c_str());
    if (object->enabled.getBool()) {
        object->enabled.setBool(false);
        m_scope.atEnd([model = item->templateObject] {
            if (model) model->enabled.setBool(true);
        });
    }
    m_activated = std::ranges::all_of(
        m_items, [&](const TTossingData& each) { return bool(findItem(each.name)->templateObject); });
    if (!m_activated) return;
    m_currentItem = itemsInTurn().front();
    createTossableObject(object->m_pLayer.get());
}

void TossingController::step(int direction) {
    const auto items = itemsInTurn();
    if (items.empty()) return qzLog(6, "QZ", "the tossing controller has no items");
    const auto index = m_currentItem ? std::ranges::find(items, m_currentItem) - items.begin() : 0;
    m_currentItem = items[size_t(index + direction + std::ssize(items)) % items.size()];
    createTossableObject();
}

// In place of the current one; without a layer, in that of its template.
void TossingController::createTossableObject(QzLayer* layer) {
    m_scope.cancelTimers();
    releaseTossableObject(m_currentObject.get());
    const TTossingData& item = *m_currentItem;
    if (!item.templateObject)
        return alertXml("no object was configured in Mirovel.xml for with id '" + item.name +
                        "' wasn't defined in the plist configuration file.");
    if (!layer) layer = item.templateObject->m_pLayer.get();
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    if (!layer || !book) return qzLog(6, "QZ", "the layer of the item %s isn't shown", item.name.c_str());
    QzObject* object =
        layer->add(item.tossesLeft > 0 ? tossableCopy(item) : spentSprite(*item.templateObject.get()));
    object->setGenerated(true);
    object->m_bGoesWithLayer = true;
    m_currentObject = object;
    book->loadObject(object, 0);
}

// Its hit and its miss get names of their own, as other copies may be in the air, and end with its release.
std::unique_ptr<QzObject> TossingController::tossableCopy(const TTossingData& item) const {
    std::unique_ptr<QzObject> object = item.templateObject->clone();
    auto& copy = static_cast<TossableObject&>(*object);
    const std::string number = std::to_string(TossingHistory::instance().tossedObjectCounter++);
    copy.id = QzObject().id;  // an object gets its id only once
    copy.id.setString(item.name + numberMark + number);
    copy.enabled.setBool(true);
    copy.visible.setBool(true);
    copy.mass.setFloat(float(item.massPercent) / 100 + 1);
    const float wind = getRandomFloatInRange(float(m_windLow), float(m_windHigh));
    copy.gravityX.setFloat(Random::below(2) ? wind : -wind);

    const std::string hit = copy.hitNotification.getString(), miss = copy.missNotification.getString();
    for (const auto& each : copy.m_actionGroups) {
        const std::string heard = each->notificationIdentifyer.getString();
        if (each->trigger.getFlags() != valueOf(CTriggerFlagsData, "notification")) continue;
        if (heard != hit && heard != miss) continue;
        (heard == hit ? copy.hitNotification : copy.missNotification).setString(heard + number);
        GroupBuilder(*each).onNotification(heard + number).then(tellController(releaseMessage));
    }
    return object;
}

std::unique_ptr<QzObject> TossingController::spentSprite(const QzObject& model) {
    auto sprite = std::make_unique<QzObject>();
    sprite->image = model.image;
    sprite->basePosition = model.basePosition;
    sprite->opacity.setInt(spentOpacity);
    group(*sprite, "onTouchesBegan").then(tellController());
    return sprite;
}

void TossingController::releaseTossableObject(QzObject* object) {
    if (object && object->m_pLayer) object->m_pLayer->remove(*object);
}

// --- Tosses

void TossingController::observeTosses(const char* name,
                                      void (TossingController::*handle)(TTossingData&, const std::string&)) {
    m_scope.observe(name, [this, handle](const std::string&, WUX::NotificationData* data) {
        const std::string id = data ? data->text("id") : "";
        if (TTossingData* item = itemFor(id)) (this->*handle)(*item, id);
    });
}

void TossingController::tossingEngineBegin(TTossingData& item, const std::string& id) {
    if (m_currentObject && m_currentObject->id.getString() == id) m_currentObject = nullptr;
    if (--item.tossesLeft == 0 || !m_currentItem) m_currentItem = &item;
    m_scope.after(secondsToNextObject, [this] { createTossableObject(); });
}

// Each hit in a row counts twice as much as the one before.
void TossingController::tossingEngineHit(TTossingData& item, const std::string&) {
    const int64_t points = int64_t{item.scorePoints} << std::min(m_hitStreak++, 31);
    WUX::Scores& scores = WUX::GameDataManager::sharedGameDataManager().scores();
    scores.add("gameScore", int(std::clamp<int64_t>(points, INT_MIN, INT_MAX)));
    scores.add("hungerLevel", item.hungerPoints);
}

}  // namespace

TossingHistory& TossingHistory::instance() {
    static TossingHistory history;
    return history;
}

void registerTossingControllers() { ControllersFactory::instance().add<TossingController>(tossing); }
