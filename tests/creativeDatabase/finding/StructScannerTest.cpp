/*
 * Runs two workers over one small book and compares the log of their visits with the expected
 * sequence. The workers share the log, so it shows which of them was called first at each step.
 * The first worker also adds objects during the walk and reports a failure at the action, and
 * neither may upset the rest.
 */
#include "StructScanner.h"

#include <gtest/gtest.h>

#include "GroupBuilder.h"
#include "NewActions.h"

namespace {
using namespace CreativeStruct;

// Writes down what it sees, and adds something behind and before it.
struct Worker : ScanVisitInterface {
    // The log is kept by reference, so it has to outlive the workers.
    Worker(const std::string& called, std::string& log) : name(called), seen(log) {}
    bool see(const std::string& what) {
        seen += name + what + " ";
        return true;
    }
    bool scenesVisit(const ScanPosition&) override { return see("book"); }
    bool postScenesVisit(const ScanPosition&) override { return see("/book"); }
    bool sceneVisit(const ScanPosition&) override { return see("scene"); }
    bool postSceneVisit(const ScanPosition&) override { return see("/scene"); }
    bool layerVisit(const ScanPosition& at) override { return see(at.layer->name.getString()); }
    bool postLayerVisit(const ScanPosition& at) override { return see("/" + at.layer->name.getString()); }
    bool objectVisit(const ScanPosition& at) override {
        // The count lets this happen once, as the layer has three objects afterwards. The list
        // grows while the scanner walks through it, so the scanner must neither lose its place nor
        // visit the current object again.
        if (name == "1" && at.layer->m_childObjects.size() == 1) {
            at.layer->add(std::make_unique<QzObject>(), at.object);
            at.layer->add(std::make_unique<QzObject>());
        }
        return see("object");
    }
    bool postObjectVisit(const ScanPosition&) override { return see("/object"); }
    bool actionGroupVisit(const ScanPosition&) override { return see("group"); }
    bool postActionGroupVisit(const ScanPosition&) override { return see("/group"); }
    bool sequenceGroupVisit(const ScanPosition&) override { return see("sequence"); }
    bool postSequenceGroupVisit(const ScanPosition&) override { return see("/sequence"); }
    // The visit is logged first, and then the first worker fails. In the other order its entry
    // would be missing from the log.
    bool actionVisit(const ScanPosition& at) override { return see(at.action->getType()) && name != "1"; }
    const std::string name;
    std::string& seen;
};

TEST(StructScanner, workersSeeEachRecordInTheirOrder) {
    QzScenes book;
    Layers& layers = book.add(std::make_unique<QzScene>()).m_layers;
    for (Layers* list : {&layers, &layers}) list->push_back(std::make_shared<QzLayer>());
    layers[0]->name.setString("A");
    layers[1]->name.setString("B");
    // A1 is inside A, but its visit is expected after A is closed and before B starts.
    layers[0]->m_subLayers.push_back(std::make_shared<QzLayer>());
    layers[0]->m_subLayers[0]->name.setString("A1");
    group(*layers[0]->add(std::make_unique<QzObject>()), "automatic").then(show());

    std::string seen;
    StructScanner scanner;
    scanner.add(std::make_unique<Worker>("1", seen));
    scanner.add(std::make_unique<Worker>("2", seen));
    EXPECT_FALSE(scanner.run(book)) << "a failure is told, and ends nothing";
    // Of the two added objects only the one behind is visited, since the walk has already passed
    // the place of the other. Both workers see the action although the first one fails there, and
    // the closing visits follow as usual.
    EXPECT_EQ(seen,
              "1book 2book 1scene 2scene 1A 2A 1object 2object 1group 2group 1sequence 2sequence "
              "1makeVisible 2makeVisible 1/sequence 2/sequence 1/group 2/group 1/object 2/object "
              "1object 2object 1/object 2/object "  // the one that was added behind it
              "1/A 2/A 1A1 2A1 1/A1 2/A1 1B 2B 1/B 2/B 1/scene 2/scene 1/book 2/book ");
}

}  // namespace
