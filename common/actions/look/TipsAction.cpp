/*
 * Lays a tip over each object that is loaded, enabled and has a group for touches. It goes through
 * the layers of the scene, from an open game board upwards if there is one, and leaves out the
 * menus. The tip is a pulsing image or the object's name, as the book says. The image file has to
 * be found in both cases, or no tips appear.
 */
#include <algorithm>
#include <set>

#include "Actions.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "FindObjects.h"
#include "IGraphicInteface.h"
#include "Label.h"
#include "Sprite.h"
#include "Units.h"
#include "qzLog.h"

// Shows a child what can be touched on the page.

namespace {

// While a game's board is open, the layers under it don't count.
Layers::const_iterator firstLayerWithTips(const Layers& layers) {
    // A board counts as open when its layer has a node. With the layers background, memory board
    // and buttons, the search starts at the board, so the background gets no tips. If both boards
    // are open, the counting game's is taken.
    for (const char* board : {"countingGameGameBoard", "memoryGameGameBoard"}) {
        const auto found = std::ranges::find_if(layers, [&](const auto& layer) {
            return layer->getEngineNode() && layer->name.getString() == board;
        });
        if (found != layers.end()) return found;
    }
    return layers.begin();
}

stage::Node* pulsingTip(const std::string& image) {
    stage::Sprite* tip = stage::Sprite::create(image);
    if (!tip) return nullptr;
    tip->setScale(0.5f);
    // Each pulse takes a second down to a tenth, from 0.5 to 0.05, and a second back. Three pulses
    // and the fade make 7 seconds, after which the tip removes itself.
    stage::ScaleBy* shrink = stage::ScaleBy::create(1, 0.1f);
    tip->run(
        stage::Sequence::create(stage::Repeat::create(stage::Sequence::create(shrink, shrink->reverse()), 3),
                                stage::FadeOut::create(1), stage::RemoveSelf::create()));
    return tip;
}

// The name is the object's first image string, in the colour of the book. Like pulsingTip it may
// give null, and the caller then goes on to the next object.
stage::Node* nameAsTip(const QzScenes& book, const QzObject& object) {
    stage::Label* tip = stage::Label::create(object.image.getStringSafely(0), "Arieal", 30);
    if (tip) tip->setColor(Qz2Engine::color3B(CCreativeStructHelper::getColor(book)));
    return tip;
}

void CQZShowTipsAction(const QzActionStructBase&, const ActionInfo& info) {
    static const std::set<std::string> menus{"actionsMenuLayer", "pageControlLayer", "pagesLayer",
                                             "pagesBackgroung", "mainMenu"};
    constexpr int touches = valueOf(CTriggerFlagsData, "onTouchesBegan") |
                            valueOf(CTriggerFlagsData, "onTouchesMoved") |
                            valueOf(CTriggerFlagsData, "onTouchesEnded");
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    stage::Node* page = engine ? engine->getMainLayer() : nullptr;
    if (!page || !info.pQzScenes || !info.pQzScene) return;
    const QzScenes& book = *info.pQzScenes.get();
    const std::string image = WUX::CMService::lookForFile(book.tipsFileName.getString());
    if (image.empty()) return;

    const Layers& layers = info.pQzScene->m_layers;
    for (auto layer = firstLayerWithTips(layers); layer != layers.end(); ++layer) {
        if (menus.contains((*layer)->name.getString())) continue;
        for (const auto& object : (*layer)->m_childObjects) {
            const stage::Node* node = object->getEngineNode();
            // Without a node there is no position to put a tip at.
            if (!node || !object->enabled.getBool() || !object->containsActionGroup(touches)) continue;
            qzPrint("Object image is %s", object->image.getStringSafely(0).c_str());
            stage::Node* tip = book.showLabelTips.getBool() ? nameAsTip(book, *object) : pulsingTip(image);
            if (!tip) continue;
            // Objects without a place only carry groups.
            tip->setPosition(node->position() == stage::Point{}
                                 ? stage::Point{-100, -100}
                                 : page->toNode(node->parentToWorld() * node->position()));
            // The tip belongs to the page and not to the object, so its place was taken from the
            // object's parent to the world and from there into the page. The high z order keeps it
            // above children with a lower one.
            page->addChild(tip, 4000);
        }
    }
}

}  // namespace

void registerTipsAction(CActionsFactory& actions) { actions.add("showTips", CQZShowTipsAction); }
