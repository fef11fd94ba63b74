#pragma once

#include <map>
#include <string>

class QzObject;

namespace WUX {
class ParamsContainer;
}

// Runs the functions that content defines. False, and a message, for one that it doesn't know.
class IFunctionsManager {
public:
    virtual ~IFunctionsManager() = default;
    virtual bool runFunction(const std::string& name, QzObject* object,
                             const WUX::ParamsContainer& values) = 0;
    virtual bool runFunction(const std::string& name, QzObject* object,
                             const std::map<std::string, std::string>& valuesByName) = 0;
};
