#pragma once

#include <memory>

#include "QzScenes.h"

// Load-time passes walk through a whole book, and workers look at, change or add to what they meet.
namespace CreativeStruct {

// Where the walk stands. What is deeper than the record that is being visited is left from before.
struct ScanPosition {
    QzScenes* book = nullptr;
    QzScene* scene = nullptr;
    QzLayer* layer = nullptr;
    QzObject* object = nullptr;
    QzActionsGroup* group = nullptr;
    QzSequenceGroup* sequence = nullptr;
    QzActionStructBase* action = nullptr;
};

// One concern of a pass; it overrides the visits that it needs. False reports a failure, the walk goes on.
//
// A pass runs again once a scene is read later, and a layer that many pages share is met on each of them: a
// worker skips what it built before.
class ScanVisitInterface {
public:
    virtual ~ScanVisitInterface() = default;
    virtual bool scenesVisit(const ScanPosition&) { return true; }
    virtual bool postScenesVisit(const ScanPosition&) { return true; }
    virtual bool sceneVisit(const ScanPosition&) { return true; }
    virtual bool postSceneVisit(const ScanPosition&) { return true; }
    virtual bool layerVisit(const ScanPosition&) { return true; }
    virtual bool postLayerVisit(const ScanPosition&) { return true; }  // before the layers on top of it
    virtual bool objectVisit(const ScanPosition&) { return true; }     // not for objects inside objects
    virtual bool postObjectVisit(const ScanPosition&) { return true; }
    virtual bool actionGroupVisit(const ScanPosition&) { return true; }
    virtual bool postActionGroupVisit(const ScanPosition&) { return true; }
    virtual bool sequenceGroupVisit(const ScanPosition&) { return true; }
    virtual bool postSequenceGroupVisit(const ScanPosition&) { return true; }
    virtual bool actionVisit(const ScanPosition&) { return true; }
};

// All workers see a record, in the order in which they were added, before any sees the next one. What they
// add behind the record that is being visited is visited in the same run; they must not remove that record or
// what holds it.
class StructScanner {
public:
    void add(std::unique_ptr<ScanVisitInterface> worker) { m_workers.push_back(std::move(worker)); }
    bool run(QzScenes& book);                  // false when any visit was a failure
    bool run(QzScenes& book, QzScene& scene);  // over this one only

private:
    using Visit = bool (ScanVisitInterface::*)(const ScanPosition&);
    void call(Visit visit);
    template <class Record, class Records, class Inside>
    void walk(Record*& current, const Records& records, Visit before, Visit after, const Inside& inside);
    void walk(const Layers& layers);

    std::vector<std::unique_ptr<ScanVisitInterface>> m_workers;
    ScanPosition m_at;
    bool m_succeeded = true;
};

}  // namespace CreativeStruct
