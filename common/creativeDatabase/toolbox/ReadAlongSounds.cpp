#include "ReadAlongSounds.h"

#include "CMService.h"
#include "QzScenes.h"
#include "SoundStructs.h"

namespace {
void setRecording(const QzLayer& layer, const std::string& recording) {
    for (const auto& object : layer.m_childObjects)
        for (const auto& group : object->m_actionGroups)
            for (const auto& sequence : group->sequences)
                for (const auto& action : sequence->actions)
                    if (auto* sound = dynamic_cast<QzActionStructPlaySound*>(action.get()))
                        sound->recording = recording;
}
}  // namespace

void CCreativeStructHelper::replaceSoundFiles(QzScenes& book, bool useRecordings) {
    for (const auto& scene : book.m_scenes)
        for (size_t i = 0; i < scene->m_layers.size(); ++i) {
            const QzLayer& layer = *scene->m_layers[i];
            if (layer.name.getString().find("readAlongLayer") == std::string::npos) continue;
            // The recorder calls them by page and place of the layer.
            const std::string name = scene->name.getString() + "_" + std::to_string(i);
            setRecording(layer, useRecordings ? WUX::CMService::getDocumentsSoundFile(name) : "");
        }
}
