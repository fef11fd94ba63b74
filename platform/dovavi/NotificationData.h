#pragma once

#include <map>
#include <string>
#include <variant>

#include "Counted.h"
#include "Values.h"

namespace WUX {

// What a notification brings: its subject, and named values. A value that is missing, or of another type,
// reads as "", 0, an empty rectangle or null.
class NotificationData : public virtual stage::Counted {
public:
    using Value = std::variant<std::string, double, stage::Rect, stage::Ptr<stage::Counted>>;

    static NotificationData* create(stage::Counted* subject = nullptr);
    explicit NotificationData(stage::Counted* subject = nullptr) : m_object(subject) {}

    stage::Counted* object() const { return m_object.get(); }
    NotificationData* set(const std::string& name, Value value);
    std::string text(const std::string& name) const { return get<std::string>(name); }
    double number(const std::string& name) const { return get<double>(name); }
    stage::Rect rect(const std::string& name) const { return get<stage::Rect>(name); }
    stage::Counted* objectNamed(const std::string& name) const;

private:
    template <class T>
    T get(const std::string& name) const {
        const auto found = m_values.find(name);
        const T* value = found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : T{};
    }

    stage::Ptr<stage::Counted> m_object;
    std::map<std::string, Value> m_values;
};

}  // namespace WUX
