/*
 * Shows the pictures of a selection dialog as a vertical slide menu and reports taps and deletions
 * to the dialog's handler. The record and the menu node share one Content, which holds the
 * remaining pictures, the handler and the parameters, so the node can go on without the record.
 * Touches are sorted by priority: a delete button's menu comes before the list, and both step back
 * where the close button lies. Deleting removes the picture from Content first and the item from
 * the menu after its animation.
 */
#include "ThumbnailsMenu.h"

#include <algorithm>
#include <map>

#include "Actions.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "ImageMenuItem.h"
#include "QZSimpleAudioEngine.h"
#include "WUSlideMenu.h"

using namespace stage;
using WUX::CMService;

namespace {
constexpr int aboveAllLayers = 50000;

Action* backIn(Action* action) { return Ease::create(action, Ease::backIn); }

// The close button lies in front of the list, which gets touches first. A large picture that reaches beyond the
// panel closes the dialog only beside it.
bool isOnButton(const Touch& touch, const QzObject* button, const WUSlideMenu& list) {
    const Node* node = button ? button->getEngineNode() : nullptr;
    if (!node || !button->enabled.getBool() || !node->contains(touch.location())) return false;
    // Both sizes are taken in world coordinates, so that the scales of the parents don't distort
    // the comparison.
    const Size size = (node->parentToWorld() * node->boundingBox()).size(),
               panel = (list.parentToWorld() * list.boundingBox()).size();
    // For a panel of 600 x 400, a button of 700 x 50 is too wide for the first test but passes the
    // second, as 35000 * 4 = 140000 is below 240000. One of 700 x 100 gives 280000 and leaves the
    // touch to the list.
    return (size.width < panel.width && size.height < panel.height) ||
           size.width * size.height * 4 < panel.width * panel.height;
}

// Holds the delete button of one thumbnail, and gets touches before the slide menu does.
class DeleteMenu : public WUPrioritizedMenu {
public:
    // This menu is asked before the list, so it must check for itself that the list is enabled and
    // that the touch lies inside it. Otherwise a delete button that was scrolled out of the panel
    // would still react.
    bool onTouchBegan(Touch& touch, const TouchEvent& event) override {
        const auto* list = ancestor<WUSlideMenu>();
        return list && list->enabled() && list->contains(touch.location()) &&
               !isOnButton(touch, closeButton.get(), *list) && WUPrioritizedMenu::onTouchBegan(touch, event);
    }
    Weak<const QzObject> closeButton;
};
}  // namespace

// A deletion erases from the pictures here, so a node created later from the same record leaves
// the deleted items out, while the others keep their indexes.
struct ThumbnailsMenu::Content {
    std::map<unsigned, std::string> pictures;  // by the items' indexes; those that weren't deleted
    std::shared_ptr<CSelectionDialogTouchInterface> handler;
    SelectionDialogParams params;
    Weak<const QzObject> closeButton;
};

class ThumbnailsMenu::Menu : public WUSlideMenu {
public:
    using WUSlideMenu::init;
    // The content has to be set first, as params() reads from it. In a window of 1000 x 1000 with
    // the default position and size, x starts at (50 - 40)% + 20 = 120 and the width is 800 - 40 =
    // 760. The half of 65 is cut to 32, so y starts at 180 + 20 = 200 and the height is 610.
    bool init(std::shared_ptr<Content> content) {
        m_content = std::move(content);
        constexpr float edge = 20;
        const auto [x, y] = params().position;
        const int width = params().widthPercent, height = params().heightPercent;
        const Rect place{
            xPercentageToPoint(x - float(width / 2)) + edge, yPercentageToPoint(y - float(height / 2)) + edge,
            xPercentageToPoint(float(width)) - 2 * edge, yPercentageToPoint(float(height)) - 2 * edge};
        m_cell = {std::min(xPercentageToPoint(22.5f), place.width),
                  std::min(yPercentageToPoint(23), place.height)};
        if (!WUSlideMenu::init(m_cell, place.size(), false, true, {})) return false;
        setPosition(place.origin());
        setTouchArea(place);
        setPriority(aboveAllLayers);
        setTouchEnabled(true);

        // The map runs through its indexes in ascending order, so the thumbnails keep the order in
        // which the items were given.
        for (const auto& [index, picture] : m_content->pictures) addThumbnail(index, picture);
        addMoveToScene();
        arrangeItems();

        setScale(0);
        setEnabled(false);  // until its items are seen
        run(Sequence::create(Ease::create(ScaleTo::create(0.3, 1), Ease::backOut),
                             Call::create([this] { setEnabled(true); })));
        return true;
    }
    bool onTouchBegan(Touch& touch, const TouchEvent& event) override {
        return !isOnButton(touch, m_content->closeButton.get(), *this) &&
               WUSlideMenu::onTouchBegan(touch, event);
    }

private:
    const SelectionDialogParams& params() const { return m_content->params; }

    // The callback captures the item's index and not its place in the list, so the handler gets
    // the same number after other items were deleted.
    void addThumbnail(unsigned index, const std::string& picture) {
        MenuItem* item = ImageMenuItem::create(picture, "", "", [this, index](MenuItem*) {
            audio().playEffect(params().buttonTapSound);
            m_content->handler->handleItemSelection(index);
        });
        item->setName("thumbnail" + std::to_string(index));
        if (item->contentSize().width <= 0) {  // without its picture it is an empty sheet of the usual size
            item->setContentSize({xPercentageToPoint(20), yPercentageToPoint(20)});
            cover(*item, params().backgroundImage, 1, 1);
        }
        const Size size = item->contentSize();
        // Large ones shrink into their place, and leave a gap to the next one. Small ones grow, or the delete
        // button would cover them.
        const float fit = std::min(m_cell.width / size.width, m_cell.height / size.height);
        // For a cell of 225 x 230, a picture of 450 x 230 has a fit of 0.5 and is scaled to 0.45.
        // One of 100 x 100 has a fit of 2.25 and grows to 2.025. With a fit from 1 to 2 it keeps
        // its own size.
        if (fit < 1 || fit > 2) item->setScale(0.9f * fit);
        cover(*item, params().frameImage, params().frameScaleX, params().frameScaleY);
        if (params().allowDeletion) addDeleteButton(*item, index);
        addChild(item);
    }

    // Stretches a picture over the item; factors of 1 cover it exactly. The item's unscaled size
    // is used because a child is scaled along with it. If the picture can't be loaded, the item
    // stays as it is.
    static void cover(MenuItem& item, const std::string& picture, float scaleX, float scaleY) {
        Sprite* cover = Sprite::create(picture);
        if (!cover) return;
        const Size size = item.contentSize(), own = cover->contentSize();
        cover->setPosition(size.width / 2, size.height / 2);
        cover->setScale(scaleX * size.width / own.width, scaleY * size.height / own.height);
        item.addChild(cover, 1);
    }

    void addDeleteButton(MenuItem& item, unsigned index) {
        MenuItem* button = ImageMenuItem::create(params().deleteButtonImage, "", "",
                                                 [this, &item, index](MenuItem*) { remove(item, index); });
        button->setName("delete" + std::to_string(index));
        // Undoes the item's scale, so that delete buttons look equally large on large and small
        // thumbnails; at an item scale of 0.5 the button gets 2. The item must therefore have its
        // final scale before this method is called.
        button->setScale(1 / item.scale());
        auto* menu = createPooled<DeleteMenu>();
        menu->closeButton = m_content->closeButton;
        menu->addChild(button);
        menu->setPriority(aboveAllLayers + 1);
        menu->setTouchEnabled(true);
        const auto [x, y] = params().deleteButtonPosition;
        menu->setPosition(item.contentSize().width * x / 100, item.contentSize().height * y / 100);
        item.addChild(menu, 2);
    }

    // One deletion runs at a time: a tap on a second delete button is ignored until the first item
    // is gone and the rest have moved up. The shrinking takes 0.5 and the turn 0.6, so the item is
    // already invisible when it is removed.
    void remove(MenuItem& item, unsigned index) {
        if (std::exchange(m_deletionInProgress, true)) return;
        m_content->pictures.erase(index);
        m_content->handler->handleItemDeletion(index);
        item.setEnabled(false);
        item.run(backIn(ScaleTo::create(0.5, 0)));
        item.run(Sequence::create(backIn(RotateBy::create(0.6, 360)), Call::create([this](Node* gone) {
                                      gone->removeFromParent();
                                      arrangeItems();
                                      m_deletionInProgress = false;
                                  })));
        audio().playEffect(params().deleteSound);
    }

    void addMoveToScene() {
        const std::string path = CMService::lookForFile(params().moveToSceneImage);
        if (path.empty()) return;
        MenuItem* item = ImageMenuItem::create(path, "", "", [this](MenuItem*) {
            audio().playEffect(params().buttonTapSound);
            if (IContentController* book = CQZActionsInterfaces::ms_pContentController)
                book->goTo(params().moveToSceneIndex, valueOf(CPageTransitionEnumData, "pageTurnBack"), 1,
                           true);
        });
        item->setName("moveToScene");
        // Width and height are fitted separately, so the picture's proportions may change. With a
        // frameScaleX of 1.1 it becomes 22% of the window wide.
        item->setScale(params().frameScaleX * xPercentageToPoint(20) / item->contentSize().width,
                       params().frameScaleY * yPercentageToPoint(20) / item->contentSize().height);
        addChild(item);
    }

    std::shared_ptr<Content> m_content;
    Size m_cell;
    bool m_deletionInProgress = false;
};

ThumbnailsMenu::ThumbnailsMenu(const std::vector<QzObject*>& items,
                               std::shared_ptr<CSelectionDialogTouchInterface> handler,
                               const SelectionDialogParams& params, const QzObject& closeButton)
    : m_content(new Content{{}, std::move(handler), params, &closeButton}) {
    for (unsigned i = 0; i < items.size(); ++i) m_content->pictures[i] = items[i]->image.getStringSafely(0);
}

Node* ThumbnailsMenu::createEngineNode(QzLayer*) { return createPooled<Menu>(m_content); }

// Does nothing while there is no menu node. The menu is disabled before it shrinks, so that no
// thumbnail is picked on the way out; the node itself isn't removed here.
void ThumbnailsMenu::dismiss() {
    auto* menu = dynamic_cast<Menu*>(getEngineNode());
    if (!menu) return;
    menu->setEnabled(false);
    menu->run(backIn(ScaleTo::create(0.5, 0)));
}
