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
    // Null when the file fails; the reason is logged.
    static std::unique_ptr<BehaviorResource> load(std::shared_ptr<ScriptState> state,
                                                  const std::string& file);
    ~BehaviorResource();
    BehaviorResource(const BehaviorResource&) = delete;
    BehaviorResource& operator=(const BehaviorResource&) = delete;

    const std::string& getClassName() const { return m_className; }
    const std::string& getFileName() const { return m_fileName; }
    Behavior* createBehavior(IBehaviorTarget* target);  // new; null when the script fails

private:
    BehaviorResource() = default;

    std::shared_ptr<ScriptState> m_state;
    int m_class = 0;  // reference in the state's registry
    std::string m_className, m_fileName;
};

}  // namespace WUX
