/*
 * Carries the number variables and the on-screen state of layers through a saved layer's "qzMeta"
 * element. Variables are written as name and text, and set again from that text.
 */
#include "SavedLayer.h"

#include "CVarsContainer.h"
#include "Numbers.h"
#include "QzLayer.h"

void XmlMetaProperties::keepVariables() {
    std::string name, error;
    for (float number = 0;;) {
        // The name is both the key to go on from and the output, so the key is passed as a copy.
        // An empty name ends the walk.
        WUX::variables().getNextFloatVar(std::string(name), name, number);
        if (name.empty()) return;
        if (name != "sound") putVal("qzPlatformVars", stage::text(number), "", error, {{"name", name}});
    }
}

void XmlMetaProperties::restoreVariables() const {
    for (size_t i = 0; i < platformVars.getStringListSize(); ++i)
        if (const std::string& name = platformVars.getAttribute(i, "name"); !name.empty())
            WUX::variables().setVar(name, platformVars.asWritten(i), false);
}

void XmlMetaProperties::keepLayers(const std::vector<QzLayer*>& layers) {
    std::string error;
    for (const QzLayer* layer : layers)
        putVal("qzLayerState", layer->name.getString(), "", error,
               {{"loadAtInit", layer->m_tag == -1 ? "NO" : "YES"}});
}
