#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string_view>
#include <unordered_map>

#include "VarsContainerInterface.h"

namespace WUX {

// The one store of variables, read at every evaluation of every expression. Engine thread only.
class CVarsContainer : public VarsContainerInterface {
public:
    struct Value {
        std::string text;
        float number = 0;       // what the text begins with, else 0
        bool isNumber = false;  // the whole text is a number
    };

    static CVarsContainer& instance();

    // Null when unset. The value stays where it is until then, and follows later changes.
    const Value* find(std::string_view name) const;
    bool containsVar(std::string_view name) const { return find(name); }

    void setVar(const std::string& name, float value) override;
    void setVar(const std::string& name, const std::string& value, bool changed) override;
    float getFloatVar(const std::string& name) const override;
    std::string getStringVar(const std::string& name) const override;
    void getNextStringVar(const std::string& name, std::string& next, std::string& value) const override;
    void getNextFloatVar(const std::string& name, std::string& next, float& value) const override;
    bool varChanged(bool reset) override;
    void setDirty(bool changed) override { m_changed = changed; }
    bool isReadOnlyVar(const std::string&) const override { return false; }

    void unsetVar(const std::string& name);

    using Before = std::map<std::string, std::optional<std::string>>;  // none where it wasn't set
    Before setBy(const std::function<void()>& work);  // what each variable was, for `takeBack`
    void takeBack(const Before& before);

    void clear();  // for tests: a run begins without variables

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    Value& at(const std::string& name);

    std::unordered_map<std::string, Value, Hash, std::equal_to<>> m_values;
    std::set<std::string_view> m_names;  // views of the keys above
    Before* m_before = nullptr;
    bool m_changed = false;
};

inline CVarsContainer& variables() { return CVarsContainer::instance(); }

}  // namespace WUX
