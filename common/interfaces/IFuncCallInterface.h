#pragma once

#include <functional>
#include <map>
#include <string>

class QzObject;
struct ActionInfo;

// An object that offers functions to content: "qzCall" names the object's id, a point, and the function. The
// record of each function's parameters is registered with CDynamicSturctFactory.
class IFuncCallInterface {
public:
    struct TFuncData {
        std::string description;  // of its parameters, for the reference
        std::function<void(QzObject& self, const ActionInfo& call)> handler;
    };
    using Functions = std::map<std::string, TFuncData>;  // by name

    virtual ~IFuncCallInterface() = default;
    virtual const Functions& functions() const = 0;  // the same for all objects of a class
};
