/*
 * Brings a book, or one scene that was read later, from its records to a playable state. For a
 * book, the page control, menus and games are first merged into it; then it is upgraded, its scene
 * names are checked, compounds are expanded and page workers run. A late scene takes the same way
 * without the merge, and gets a name if it has none. Workers come last because they work on what
 * expansion has left.
 */
#include "LoadPasses.h"

#include <iterator>
#include <set>

#include "BookReader.h"
#include "BuildObjects.h"
#include "CCompundsFactory.h"
#include "CVarsContainer.h"
#include "CXmlUpgrader.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "Journal.h"
#include "MergeBooks.h"
#include "NewActions.h"
#include "PageWorkers.h"
#include "SpecialLayers.h"
#include "StructScanner.h"
#include "UserDataService.h"
#include "qzLog.h"

namespace {
using namespace CCreativeStructHelper;

// Counts as no name, just like an empty one.
constexpr const char* unnamed = "Name not defined";

void merge(BookRoots& roots) {
    QzScenes& book = roots.book;
    // Only the first scene of each extra book is merged. An empty one is skipped, which is also
    // what happens on a second run, as the scenes are cleared at the end.
    if (!roots.pageControl.m_scenes.empty()) {
        QzScene& control = *roots.pageControl.m_scenes[0];
        buildRestartLayer(control);
        mergeScenes(book, control, book.pageControlStartScene.getInt(), "pageControlLayer");
        mergeTransistionInfo(book, roots.pageControl);
    }
    // The order matters: the debug menu, the closed layer and the pages layer go into the menu
    // first, and the merge below then takes them into the book with it.
    addDebugMenuToMenuStructure(roots.menu, roots.debugMenu);
    if (!roots.menu.m_scenes.empty()) {
        QzScene& menu = *roots.menu.m_scenes[0];
        addClosedLayer(menu, "starsDialog");
        addPagesLayerToMenuStructure(roots.menu);
        mergeScenes(book, menu, book.menuStartScene.getInt());
        book.pagesMenuGap.setFloat(roots.menu.pagesMenuGap.getFloat());
    }
    if (!roots.games.m_scenes.empty()) mergeScenes(book, *roots.games.m_scenes[0], 0);

    // Dialogs and activities belong to no scene, so they are taken over separately before the
    // scenes are dropped.
    for (QzScenes* merged : {&roots.pageControl, &roots.menu, &roots.debugMenu, &roots.games}) {
        takeActivitiesAndDialogs(book, *merged);
        merged->m_scenes.clear();
    }
}

// Names those scenes that were read late and have no name, so that they can be found.
struct FixSceneNames : CreativeStruct::ScanVisitInterface {
    bool sceneVisit(const CreativeStruct::ScanPosition& at) override {
        const std::string name = at.scene->name.getString();
        if (!name.empty() && name != unnamed) return true;
        std::string free;
        // Takes the lowest free number: with "scene-0" and "scene-1" in the book it is "scene-2".
        // The name is set at once, so the next nameless scene finds it taken.
        for (int i = 0; findSceneByName(at.book, free = "scene-" + std::to_string(i)) >= 0;) ++i;
        at.scene->name.setString(free);
        return true;
    }
};

bool adjust(QzScenes& book) {
    CreativeStruct::StructScanner adjustments;
    adjustments.add(std::make_unique<FixSceneNames>());
    return adjustments.run(book);
}

void runWorkers(QzScenes& book, QzScene& scene) {
    PageWorkers::run(PageWorkers::Pass::loading, book, scene);
    // After the workers, so that layers which a worker adds get their place in the order, too.
    initLayersZOrder(scene.m_layers);
}

// The pages are read aloud by the narrator, or by the child as far as there are recordings.
void chooseVoice(QzScenes& book) {
    // The user's setting is text and "1" means recordings; any other value, or none, means the
    // narrator. Actions see the same choice as a number in the variable.
    book.m_bUseRecordedSound = WUX::UserDataService::instance().get("sound_mode") == "1";
    WUX::variables().setVar("sound_mode", book.m_bUseRecordedSound ? 1 : 0);
    WUX::variables().setVar("start_record", 0);
}

// A hidden layer of the first page sets them.
void presetVariables(QzScenes& book, const Settings& settings) {
    constexpr const char* name = "SetOperatorLayer";
    if (book.m_scenes.empty()) return;
    Layers& layers = book.m_scenes[0]->m_layers;
    // The layer of an earlier run goes first, even when there are no settings now; otherwise old
    // values would be set again.
    if (const QzLayer* old = getLayer(layers, name)) takeLayer(layers, *old);
    if (settings.empty()) return;

    QzLayer& layer = **layers.insert(layers.begin(), std::make_shared<QzLayer>());
    layer.setGenerated(true);
    layer.name.setString(name);
    // The empty then() makes the one sequence that the loop fills, so all variables are set in the
    // same step.
    GroupBuilder start = group(addHiddenLabel(layer, "Dummy"), "automatic").then();
    for (const auto& [variable, value] : settings)
        start.get().sequences[0]->actions.push_back(setVariable(variable, value));
}

}  // namespace

namespace CCreativeStructHelper {

bool finishBook(BookRoots& roots, const Settings& settings) {
    QzScenes& book = roots.book;
    // Such a book isn't merged, upgraded, checked or expanded, but its page workers do run.
    if (!book.executeWorkers.getBool()) {
        presetVariables(book, settings);
        WUX::variables().setVar("showBaloon", 1);
        for (const auto& scene : book.m_scenes) runWorkers(book, *scene);
        return true;
    }
    merge(roots);
    qzPrint("Upgrading...");
    CXmlUpgrader::upgrade(book);
    qzPrint("Adjusting...");
    // Checked after the merge and before anything is built on the scenes. Names aren't made up
    // here as they are for a late scene: the book is refused, although the merge and the upgrade
    // have already changed it.
    if (const std::string fault = faultOfSceneNames(book); !fault.empty()) {
        stage::log(6, "QZ", "%s", fault.c_str());
        stage::messageBox(fault, "XML Error");
        return false;
    }
    qzPrint("Expanding compounds...");
    CCompundsFactory::instance().expandAllCompounds(book);
    for (const auto& scene : book.m_scenes) runWorkers(book, *scene);
    chooseVoice(book);
    return true;
}

bool finishScene(QzScenes& book, QzScene& scene) {
    CXmlUpgrader::upgrade(scene);
    // Goes through the whole book, not just the new scene, but touches only scenes without a name.
    if (!adjust(book)) return false;
    CCompundsFactory::instance().expandCompounds(book, scene);
    runWorkers(book, scene);
    return true;
}

std::string faultOfSceneNames(const QzScenes& book) {
    std::set<std::string> names;
    for (const auto& scene : book.m_scenes) {
        const std::string name = scene->name.getString();
        const std::string number = "Scene number " + std::to_string(scene->m_sceneIndex);
        if (name.empty()) return number + " has empty qzName";
        if (name == unnamed) return number + " doesn't have qzName value";
        // insert() reports whether the name was new. The first fault ends the search, so authors
        // are told of one at a time.
        if (!names.insert(name).second) return "Scene name " + name + " is defined more than once";
    }
    return "";
}

}  // namespace CCreativeStructHelper
