/*
 * Points the sound actions of read-along layers at the child's recordings, or takes these away
 * again. A layer is recognised by its name alone.
 */
#include "ReadAlongSounds.h"

#include "CMService.h"
#include "ForEachAction.h"
#include "QzScenes.h"
#include "SoundStructs.h"

bool CCreativeStructHelper::isReadAlongLayer(const QzLayer& layer) {
    return layer.name.getString().find("readAlongLayer") != std::string::npos;
}

void CCreativeStructHelper::replaceSoundFiles(QzScenes& book, bool useRecordings) {
    for (const auto& scene : book.m_scenes)
        for (size_t i = 0; i < scene->m_layers.size(); ++i) {
            // The index counts the scene's other layers too: the third layer of "page3" looks for
            // "page3_2", so moving a layer changes its recording's name.
            const QzLayer& layer = *scene->m_layers[i];
            if (!isReadAlongLayer(layer)) continue;
            // The recorder calls them by page and place of the layer.
            const std::string name = scene->name.getString() + "_" + std::to_string(i);
            const std::string recording = useRecordings ? WUX::CMService::getDocumentsSoundFile(name) : "";
            // Runs without recordings as well, to overwrite what an earlier call has set.
            for (const auto& object : layer.m_childObjects)
                forEachAction<QzActionStructPlaySound>(*object,
                                                       [&](auto& sound) { sound.recording = recording; });
        }
}
