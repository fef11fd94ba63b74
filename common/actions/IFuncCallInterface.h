#pragma once

#include <functional>
#include <map>
#include <string>

struct ActionInfo;

// An object that offers functions to content: "qzCall" names the object's id, a point, and the function.
class IFuncCallInterface {
public:
    using Function = std::function<void(ActionInfo&)>;
    virtual ~IFuncCallInterface() = default;
    const Function* function(const std::string& call) const {  // null for an unknown one
        const auto found = m_functions.find(call.substr(std::min(call.find('.'), call.size())));
        return found == m_functions.end() ? nullptr : &found->second;
    }

protected:
    std::map<std::string, Function> m_functions;  // by ".name"
};
