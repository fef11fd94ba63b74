/*
 * Switches the sounds on the read-along layers of a page to recordings or back. The walk through
 * the layers extends the name by an index at each depth, and the play-sound actions of a matching
 * layer get the file looked up under that name, or an empty string when recordings are off.
 */
#include "ReadAlongSounds.h"

#include "CMService.h"
#include "ForEachAction.h"
#include "QzScene.h"
#include "SoundStructs.h"

bool CCreativeStructHelper::isReadAlongLayer(const QzLayer& layer) {
    return layer.name.getString().find("readAlongLayer") != std::string::npos;
}

// The recorder calls a recording by its page and the place of the layer at each depth: "forest_2_0".
static void useRecordingsIn(const Layers& layers, const std::string& below, bool useRecordings) {
    for (size_t i = 0; i < layers.size(); ++i) {
        const QzLayer& layer = *layers[i];
        const std::string name = below + "_" + std::to_string(i);
        // This comes before the check, so read-along layers inside ordinary ones are reached too.
        useRecordingsIn(layer.m_subLayers, name, useRecordings);
        if (!CCreativeStructHelper::isReadAlongLayer(layer)) continue;
        const std::string recording = useRecordings ? WUX::CMService::getDocumentsSoundFile(name) : "";
        for (const auto& object : layer.m_childObjects)
            forEachAction<QzActionStructPlaySound>(*object,
                                                   [&](auto& sound) { sound.recording = recording; });
    }
}

void CCreativeStructHelper::replaceSoundFiles(QzScene& scene, bool useRecordings) {
    useRecordingsIn(scene.m_layers, scene.name.getString(), useRecordings);
}
