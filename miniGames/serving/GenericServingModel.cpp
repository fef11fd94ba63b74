/*
 * Reads one level of the serving game out of a settings dictionary. load finds the level's own
 * entry, copies its plain values, and then resolves its customer and request numbers against the
 * tables at the root, through readCustomer and createRequest. A name or number without an entry
 * there is logged, and the load goes on. Customers later hold references into customerTypes and
 * requests, so both lists have to stay unchanged once play has begun.
 */
#include "GenericServingModel.h"

#include "Journal.h"

namespace VodiradOdov {

using namespace arcade;

namespace {
constexpr const char* configurationFile = "miniGames/serving/servingConfiguration.plist";

void reportUnknown(const char* list, const std::string& name) {
    stage::log(6, "QZ", "%s: \"%s\" has no entry %s", configurationFile, list, name.c_str());
}

// A missing entry counts as 0: an ingredient without one adds nothing to the price, and a dish
// type without one gets slot 0.
int numberOf(const Dictionary& root, const char* table, const std::string& name, const char* key) {
    const Dictionary* entry = dictionaryIn(root, table).dictionaryForKey(name);
    if (!entry) reportUnknown(table, name);
    return entry ? entry->intForKey(key) : 0;
}

CustomerModel readCustomer(const Dictionary& type) {
    const std::string normal = type.stringForKey("normalImage");
    // The two angry faces fall back on the normal one. happyImage may stay empty, which the
    // customer's view takes as a wish to keep the face.
    const auto orNormal = [&](const std::string& image) { return image.empty() ? normal : image; };
    return {normal,
            orNormal(type.stringForKey("angryImage")),
            orNormal(type.stringForKey("veryAngryImage")),
            type.stringForKey("happyImage"),
            type.stringForKey("eyesOpened"),
            type.stringForKey("eyesClosed"),
            type.stringForKey("thankYouSound")};
}

Request createRequest(const Dictionary& root, int index) {
    const stage::PropertyArray* all = root.arrayForKey("Requests");
    const stage::PropertyValue* dishes = all ? all->objectAtIndex(size_t(index)) : nullptr;
    if (!dishes) reportUnknown("Requests", std::to_string(index));
    Request request;
    for (const Dictionary* dish : dictionariesOf(dishes)) {
        const std::string type = dish->stringForKey("type");
        // Starts the item afresh, so a type listed twice in one request keeps its last dish, with
        // the price counted from 0 again.
        RequestItem& item = request[type] = {};
        item.position = numberOf(root, "RequestItemTypes", type, "position");
        item.image = dish->stringForKey("image");
        for (const std::string& name : textsOf(dish->arrayForKey("Ingridients"))) {
            item.ingridients.insert(name);
            item.price += numberOf(root, "Ingridients", name, "value");
        }
    }
    return request;
}
}  // namespace

bool GenericServingModel::load(const ExternalLayerConfig& config) {
    const Dictionary* root = readSettings(configurationFile);
    const Dictionary* own = root ? findLevel(root->arrayForKey("Levels"), config, level) : nullptr;
    if (!own) return false;
    const auto seconds = [&](const std::string& of) {
        return Seconds{own->intForKey("minTimeFor" + of), own->intForKey("maxTimeFor" + of)};
    };
    debug = root->boolForKey("showDebugLayer");
    maxCustomersAtOnce = own->intForKey("maxCustomersAtOnce");
    timeForNewCustomer = seconds("NewCustomer");
    timeForNoCustomers = seconds("NoCustomers");
    timeForCustomerLeaving = seconds("CustomerLeaving");
    backgroundImage = own->stringForKey("backgroundImage");
    moneyGoal = own->intForKey("moneyGoal");
    levelTime = own->intForKey("levelTime");
    makerSpecificConfiguration = textTableIn(*own, "makerSpecificConfig");

    const std::vector<const Dictionary*> allTypes = dictionariesOf(root->arrayForKey("Customers"));
    for (const std::string& entry : textsOf(own->arrayForKey("Customers"))) {
        // The entry is a position in the root's list. A negative number becomes a huge size_t and
        // fails the same test as one past the end: with 4 types, 4 and -1 are both reported and
        // skipped.
        if (const size_t index = size_t(wholeNumber(entry)); index < allTypes.size())
            customerTypes.push_back(readCustomer(*allTypes[index]));
        else
            reportUnknown("Customers", entry);
    }
    for (const Dictionary* entry : dictionariesOf(own->arrayForKey("Requests")))
        requests.emplace_back(createRequest(*root, entry->intForKey("requestIndex")),
                              entry->intForKey("requestQuantity"));
    return true;
}

}  // namespace VodiradOdov
