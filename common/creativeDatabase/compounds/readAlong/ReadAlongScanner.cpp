/*
 * Runs as a scan over a book: a layer visit builds the panel of a text or readies the page arrows,
 * and an action visit rewrites the choice of a reading mode as settings of two variables. When a
 * scene's visits are over, its measuring workers run and its layers are put in order. The visits
 * change the book in place, so what they add stays for whoever uses the scene next.
 */
#include "ReadAlongScanner.h"

#include "GroupBuilder.h"
#include "LogicStructs.h"
#include "NewActions.h"
#include "PageWorkers.h"
#include "ReadAlongPanel.h"
#include "ReadAlongSounds.h"
#include "SpecialLayers.h"
#include "qzLog.h"

namespace CreativeStruct {

namespace {

// The arrows pop in once their page has started.
void popIn(QzLayer& pageControl) {
    qzPrint("ReadAlongScannerWorker::pageControlLayerVisit() %d %zu", pageControl.m_bPageControlDone,
            pageControl.m_childObjects.size());
    // The exchange marks the layer at its first visit. A second visit would otherwise hide the
    // arrows again and give each another group.
    if (std::exchange(pageControl.m_bPageControlDone, true)) return;
    for (const auto& object : pageControl.m_childObjects) {
        object->enabled.setBool(false);
        object->visible.setBool(false);
        // The target scale is read while the group is built: an arrow of scale 0.8 shrinks to 0
        // unseen, is shown, then grows back to 0.8.
        group(*object, "automatic")
            .then(scaleTo(0, 0))
            .then(show(), enable())
            .then(scaleTo(object->scale.getFloat(), 0.5f));
    }
}

// The action keeps its place in the sequence and takes over the contents of a new one.
void becomeSetVariable(QzActionStructBase& choice, const char* variable, const char* value) {
    choice.assign(*setVariable(variable, value));
}

class ReadAlongScannerWorker : public ScanVisitInterface {
public:
    explicit ReadAlongScannerWorker(IGraphicsInfoInterface& graphics) : m_graphics(graphics) {}

    bool layerVisit(const ScanPosition& at) override {
        qzPrint("layerVisit scene %d %s", at.scene->m_sceneIndex, at.layer->name.getString().c_str());
        if (CCreativeStructHelper::isReadAlongLayer(*at.layer))
            return buildReadAlongPanel({*at.book, *at.scene, *at.layer}, m_graphics);
        if (at.layer->name.getString() == "pageControlLayer") popIn(*at.layer);
        return true;
    }

    // The panel's groups know the reading modes as two variables.
    bool actionVisit(const ScanPosition& at) override {
        if (!dynamic_cast<QzActionStructVariable*>(at.action)) return true;
        switch (const int type = at.action->type.getEnum()) {
            case valueOf(CActionTypeEnumData, "readMyself"):
            case valueOf(CActionTypeEnumData, "readItToMe"):
                becomeSetVariable(*at.action, "readingMode",
                                  type == valueOf(CActionTypeEnumData, "readMyself") ? "1" : "0");
                // The other variable is cleared, so no choice leaves both at 1: "readMyself" ends
                // as 1 and 0, "readItToMe" as 0 and 0, "readAuto" as 0 and 1.
                at.sequence->actions.push_back(setVariable("autoReadingMode", "0"));
                break;
            case valueOf(CActionTypeEnumData, "readAuto"):
                becomeSetVariable(*at.action, "autoReadingMode", "1");
                at.sequence->actions.push_back(setVariable("readingMode", "0"));
        }
        return true;
    }

    bool postSceneVisit(const ScanPosition& at) override {
        PageWorkers::run(PageWorkers::Pass::measuring, *at.book, *at.scene);
        // Comes last, so that layers added to the scene during its visits get their order too.
        CCreativeStructHelper::initLayersZOrder(at.scene->m_layers);
        return true;
    }

private:
    IGraphicsInfoInterface& m_graphics;
};

}  // namespace

ReadAlongScanner::ReadAlongScanner(IGraphicsInfoInterface& graphics) {
    add(std::make_unique<ReadAlongScannerWorker>(graphics));
}

}  // namespace CreativeStruct
