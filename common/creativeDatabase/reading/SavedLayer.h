#pragma once

#include "CommonMembers.h"
#include "Members.h"

class QzLayer;

inline constexpr MemberClass CSaveNumber{"A natural integer value", 0};
inline constexpr MemberClass CPlatformVars{"A list of name-value pairs"};
inline constexpr MemberClass CLayerStates{"A list of loadAtInit-value pairs"};

// The element "qzMeta" of a saved layer: where it goes back to, and how the page was.
class XmlMetaProperties : public Declared<XmlMetaProperties> {
public:
    CBaseInt saveVersion{*this, "qzSaveVersion", CSaveNumber};
    CBaseInt sceneIndex{*this, "qzSceneIndex", CSaveNumber};
    CBaseString layerName{*this, "qzLayerName", CLayerName};
    CBaseStringList platformVars{*this, "qzPlatformVars", CPlatformVars};  // attribute "name"
    CBaseStringList layerState{*this, "qzLayerState", CLayerStates};       // names; attribute "loadAtInit"

    void keepVariables();  // all that are numbers, but for the player's own "sound"
    void restoreVariables() const;
    void keepLayers(const std::vector<QzLayer*>& layers);  // which of them are on screen
};
