#pragma once

#include <map>
#include <string>

class QzObject;
class TiXmlElement;

namespace WUX {
class ParamsContainer;
}

// The functions that content defines.
class IFunctionsManager {
public:
    virtual ~IFunctionsManager() = default;

    // From a "qzFunction" element. False, and the reason in `error`, when it is faulty or the name is taken.
    virtual bool createFunctionFromXml(const TiXmlElement& element, std::string& error) = 0;
    virtual void clearManager() = 0;  // forgets them all

    // False, and a line in the log, for an unknown one or other values than it wants.
    virtual bool runFunction(const std::string& name, QzObject* object,
                             const WUX::ParamsContainer& values) = 0;
    virtual bool runFunction(const std::string& name, QzObject* object,
                             const std::map<std::string, std::string>& valuesByName) = 0;
};
