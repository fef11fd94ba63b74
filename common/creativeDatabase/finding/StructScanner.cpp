/*
 * Walks a book from scenes down to single actions and calls all workers at each record, before and
 * after what it holds. m_at is shared by the whole walk: each level sets its own pointer and
 * leaves the outer ones alone, so a visit can rely on everything above its record.
 */
#include "StructScanner.h"

#include "ForEachRecord.h"

namespace CreativeStruct {

using Worker = ScanVisitInterface;

void StructScanner::call(Visit visit) {
    // `&=` still calls the remaining workers after a failure, where `&&` would skip them.
    for (const auto& worker : m_workers) m_succeeded &= (worker.get()->*visit)(m_at);
}

template <class Record, class Records, class Inside>
void StructScanner::walk(Record*& current, const Records& records, Visit before, Visit after,
                         const Inside& inside) {
    forEachRecord(records, [&](Record& record) {
        // `current` refers to a field of m_at, so it must be set before the first visit.
        current = &record;
        call(before);
        inside(record);
        call(after);
    });
}

bool StructScanner::run(QzScenes& book) {
    m_succeeded = true;
    m_at.book = &book;
    call(&Worker::scenesVisit);
    walk(m_at.scene, book.m_scenes, &Worker::sceneVisit, &Worker::postSceneVisit,
         [this](const QzScene& scene) { walk(scene.m_layers); });
    call(&Worker::postScenesVisit);
    return m_succeeded;
}

bool StructScanner::run(QzScenes& book, QzScene& scene) {
    m_succeeded = true;
    // Also resets the deeper pointers to null. The visits for the whole book are left out in this
    // run.
    m_at = {&book, &scene};
    call(&Worker::sceneVisit);
    walk(scene.m_layers);
    call(&Worker::postSceneVisit);
    return m_succeeded;
}

void StructScanner::walk(const Layers& layers) {
    forEachRecord(layers, [this](QzLayer& layer) {
        m_at.layer = &layer;
        call(&Worker::layerVisit);
        walk(m_at.object, layer.m_childObjects, &Worker::objectVisit, &Worker::postObjectVisit,
             [this](const QzObject& object) {
                 walk(m_at.group, object.m_actionGroups, &Worker::actionGroupVisit,
                      &Worker::postActionGroupVisit, [this](const QzActionsGroup& group) {
                          walk(m_at.sequence, group.sequences, &Worker::sequenceGroupVisit,
                               &Worker::postSequenceGroupVisit, [this](const QzSequenceGroup& sequence) {
                                   // Actions hold nothing to walk into and have a single visit, so
                                   // there is no call after it.
                                   forEachRecord(sequence.actions, [this](QzActionStructBase& action) {
                                       m_at.action = &action;
                                       call(&Worker::actionVisit);
                                   });
                               });
                      });
             });
        call(&Worker::postLayerVisit);
        // Comes after postLayerVisit because the sublayers overwrite m_at.layer; the other way
        // round, that visit would see the wrong layer.
        walk(layer.m_subLayers);
    });
}

}  // namespace CreativeStruct
