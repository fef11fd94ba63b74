/*
 * Starts a sound for an object and stops read-along sounds on a set of layers. Playing resolves
 * the file name first, and a name that is empty or cannot be found starts nothing and leaves the
 * object's list unchanged.
 */
#include "ObjectSounds.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "QZSimpleAudioEngine.h"
#include "ReadAlongSounds.h"
#include "qzLog.h"

using Interfaces = CQZActionsInterfaces;

void stopReadAlongSound(const InLayers& layers) {
    IContentController* book = Interfaces::ms_pContentController;
    forEachLayer(layers, [&](QzLayer& layer) {
        // Layers without an engine node are passed over, so call this before the layers are
        // unloaded.
        if (book && layer.getEngineNode() && CCreativeStructHelper::isReadAlongLayer(layer))
            book->stopSoundsOnLayer(&layer);
    });
}

void playSoundOf(QzObject* object, const std::string& file, float volume, int repeat) {
    if (file.empty()) return;
    const std::string path = WUX::CMService::lookForFile(file);
    if (path.empty())
        return qzLog(6, "QZ", "MiscCallBacks::playSound error - file %s not found", file.c_str());
    const int id = audio().playEffect(path, repeat, volume, "-1");
    if (object) object->m_playingSounds.push_back({unsigned(id), path, true});
}
