/*
 * Creates a notification's data, fills in named values by calls that can be chained, and hands out
 * stored objects.
 */
#include "NotificationData.h"

namespace WUX {

NotificationData* NotificationData::create(stage::Counted* subject) {
    auto* data = new NotificationData(subject);
    data->autorelease();
    return data;
}

NotificationData* NotificationData::set(const std::string& name, Value value) {
    m_values[name] = std::move(value);
    return this;
}

stage::Counted* NotificationData::objectNamed(const std::string& name) const {
    // The Ptr returned by get is temporary; the one in m_values keeps the object alive.
    return get<stage::Ptr<stage::Counted>>(name).get();
}

}  // namespace WUX
