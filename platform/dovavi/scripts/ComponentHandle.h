#pragma once

#include "Components.h"
#include "ScriptServices.h"

namespace WUX {

// The answer to `getComponent`: one of an object's faces, with the name that scripts know its type by. The
// script may keep the face longer than the object lives (see forgetInScripts).
//
// An object with several faces says which one it hands out:
//     return new ComponentHandle(static_cast<IAdsComponent*>(this));
class ComponentHandle {
public:
    explicit ComponentHandle(IRateUsComponent* face) : ComponentHandle("IRateUsComponent", face) {}
    explicit ComponentHandle(IAdsComponent* face) : ComponentHandle("IAdsComponent", face) {}
    explicit ComponentHandle(IPlatformDialogComponent* face)
        : ComponentHandle("IPlatformDialogComponent", face) {}
    explicit ComponentHandle(ICrashAnalyticsToolComponent* face)
        : ComponentHandle("ICrashAnalyticsToolComponent", face) {}
    explicit ComponentHandle(IApplicationComponent* face) : ComponentHandle("IApplicationComponent", face) {}
    explicit ComponentHandle(IXmlEngineComponent* face) : ComponentHandle("IXmlEngineComponent", face) {}
    explicit ComponentHandle(IAnimationComponent* face) : ComponentHandle("IAnimationComponent", face) {}
    explicit ComponentHandle(ISliderComponent* face) : ComponentHandle("ISliderComponent", face) {}
    explicit ComponentHandle(IPaintLayerComponent* face) : ComponentHandle("IPaintLayerComponent", face) {}
    explicit ComponentHandle(IExternalLayerProxy* face) : ComponentHandle("IExternalLayerProxy", face) {}
    explicit ComponentHandle(IAudience* face) : ComponentHandle("Audience", face) {}
    explicit ComponentHandle(GameDataConfigInterface* face)
        : ComponentHandle("GameDataConfigInterface", face) {}

    const char* type() const { return m_type; }
    void* face() const { return m_face; }

private:
    ComponentHandle(const char* type, void* face) : m_type(type), m_face(face) {}
    const char* m_type;
    void* m_face;
};

}  // namespace WUX
