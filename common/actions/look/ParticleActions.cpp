/*
 * Starts, stops and adds particle systems, and emits short-lived copies of objects. The particle
 * actions return a Call that casts its node when it plays. Copies are made as soon as the action
 * is called; the page's EmittedCopies remembers them, to hold each object to its maximum and to
 * time their removal.
 */
#include <algorithm>
#include <climits>

#include "Actions.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "FeatureState.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "IParticlesSystemProvider.h"
#include "ImageStructs.h"
#include "LayerStructs.h"
#include "ParticleSystem.h"
#include "qzLog.h"

// Particles, and copies of an object that come and go like them.

using Interfaces = CQZActionsInterfaces;
using namespace stage;

namespace {

Action* CQZStartParticles(const QzActionStructBase&, const ActionInfo&) {
    return Call::create([](Node* node) {
        if (auto* particles = dynamic_cast<ParticleSystem*>(node)) particles->reset();
    });
}

// Those that the object itself emits, and those that were added to it.
Action* CQZStopParticles(const QzActionStructBase&, const ActionInfo&) {
    return Call::create([](Node* node) {
        // The node's own system is only stopped and can be started again by CQZStartParticles,
        // while an added one is taken off the node.
        if (auto* particles = dynamic_cast<ParticleSystem*>(node)) particles->stop();
        // Without children there is no index 0 to look at.
        if (node->children().empty()) return;
        if (auto* added = dynamic_cast<ParticleSystem*>(node->children()[0].get())) added->removeFromParent();
    });
}

// From the middle of the object, or as far from it as the action says, in percent of half the window.
Action* CQZParticleWithFile(const QzActionStructParticleWithFile& data, const ActionInfo& info) {
    const Point way = percentageToLocation(data.basePosition.getPos()) * 0.5f;
    return Call::create([way, z = data.zOrder.getInt(), file = data.particlesPlist.getString(),
                         object = info.pQzObject](Node* node) {
        qzPrint("CQZParticleWithFile::update %s", file.c_str());
        IParticlesSystemProvider* provider = Interfaces::ms_pParticlesSystemProvider;
        auto* particles = dynamic_cast<ParticleSystem*>(
            provider ? provider->produceParticleSystem(object.get(), file, false) : nullptr);
        if (!particles) return;
        // Nothing here keeps hold of the system after addChild, so it has to remove itself.
        particles->removeWhenFinished = true;
        const Size size = node->contentSize();
        // The particles are placed inside the node, whose scale would stretch the way. Dividing
        // cancels that: a way of 100 at scale 2 becomes 50, which shows as 100. A scale of 0 can't
        // be divided by and gives no shift.
        const auto inNode = [](float length, float scale) { return scale == 0 ? 0 : length / scale; };
        particles->setPosition({size.width / 2 + inNode(way.x, node->scaleX()),
                                size.height / 2 + inNode(way.y, node->scaleY())});
        node->addChild(particles, z);
    });
}

struct EmittedCopies : WUX::FeatureState {
    struct Copy {
        // Weak, so that an entry doesn't keep a removed object alive.
        Weak<QzObject> source, copy;
    };
    std::vector<Copy> copies;  // those that are on the page
};

// A copy of the object, above it, which goes after a while and emits nothing itself.
void CQZEmitter(const QzActionStructEmitter& data, const ActionInfo& info) {
    IContentController* book = Interfaces::ms_pContentController;
    auto& emitted = WUX::pageState<EmittedCopies>();
    // Copies that are gone, or have lost their node, are dropped first, so that they don't count
    // towards the maximum.
    std::erase_if(emitted.copies, [](const auto& each) { return !each.copy || !each.copy->getEngineNode(); });
    if (!book || !info.pQzLayer) return;
    const auto count = std::ranges::count(emitted.copies, info.pQzObject.get(),
                                          [](const auto& each) { return each.source.get(); });
    // Only copies of this same object count. With a maximum of 3 and 3 on the page, nothing is
    // emitted until one has gone.
    if (count >= data.maxInstances.getInt())
        return qzPrint(
            "CQZEmitter::update do not emit new object since we reach the maximum instance allowed: %d",
            int(count));

    auto copy = info.pQzObject->clone();
    for (const auto& group : copy->m_actionGroups)
        for (const auto& sequence : group->sequences)
            std::erase_if(sequence->actions, [](const auto& action) {
                // A copy would count as a source of its own, starting from none, so emitting from
                // copies would get round the maximum.
                return action->type.getEnum() == valueOf(CActionTypeEnumData, "emitObject");
            });
    copy->setGenerated(true);
    copy->m_bGoesWithLayer = true;
    // The layer takes over the copy; shown only points to it from here on.
    QzObject* shown = info.pQzLayer->add(std::move(copy));
    qzPrint("CQZEmitter::loadObject %s", shown->image.getStringSafely(0).c_str());
    // One above the copy's own z order, so 5 loads at 6. The minimum comes before the addition, so
    // INT_MAX stays INT_MAX and doesn't overflow.
    book->loadObject(shown, std::min(shown->zOrder.getInt(), INT_MAX - 1) + 1);
    // A copy that got no node leaves the layer again before it is counted.
    if (!shown->getEngineNode()) return info.pQzLayer->remove(*shown);
    emitted.copies.push_back({info.pQzObject.get(), shown});
    // The copy may be gone or off its layer before the time is up, so both are checked. Its entry
    // in copies is cleared by the next call.
    emitted.scope.after(data.duration.getFloat(), [object = Weak(shown)] {
        if (!object || !object->m_pLayer) return;
        qzPrint("CQZEmitter::unLoadObject %s", object->image.getStringSafely(0).c_str());
        object->m_pLayer->remove(*object.get());
    });
}

}  // namespace

void registerParticleActions(CActionsFactory& actions) {
    actions.add("startParticles", CQZStartParticles);
    actions.add("stopParticles", CQZStopParticles);
    actions.add("startParticleWithFile", CQZParticleWithFile);
    actions.add("emitObject", CQZEmitter);
}
