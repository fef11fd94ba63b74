#pragma once

#include <string>

namespace WUX {

// The variables of a book, as scripts and the player see them. Text and number read as each other: a variable
// set to "1" reads 1, one set to 1 reads "1". Unset ones read "" and 0. Any name is allowed.
class VarsContainerInterface {
public:
    virtual ~VarsContainerInterface() = default;

    // Effective at once. The flag says only whether the container counts as changed.
    virtual void setVar(const std::string& name, float value) = 0;
    virtual void setVar(const std::string& name, const std::string& value, bool changed) = 0;
    virtual float getFloatVar(const std::string& name) const = 0;
    virtual std::string getStringVar(const std::string& name) const = 0;

    // A walk in the order of the names: "" gives the first variable, an empty `next` ends the walk. The
    // second form visits only those whose value is a number.
    virtual void getNextStringVar(const std::string& name, std::string& next, std::string& value) const = 0;
    virtual void getNextFloatVar(const std::string& name, std::string& next, float& value) const = 0;

    virtual bool varChanged(bool reset) = 0;  // since the last reset
    virtual void setDirty(bool changed) = 0;
    virtual bool isReadOnlyVar(const std::string& name) const = 0;
};

}  // namespace WUX
