#pragma once

#include <memory>
#include <string>

namespace WUX {

class Behavior;
class IBehaviorTarget;
class ScriptState;

// A script class, read from one ".bvr" file.
class BehaviorResource {
public:
    const std::string& getClassName() const { return m_className; }
    const std::string& getFileName() const { return m_fileName; }
    Behavior* createBehavior(IBehaviorTarget* target);  // new; null when the script fails

private:
    std::string m_className, m_fileName;
};

}  // namespace WUX
