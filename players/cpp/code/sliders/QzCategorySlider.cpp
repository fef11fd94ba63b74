/*
 * Marks one item of a slider and moves the mark when another is tapped. While the menu is being
 * built, itemAdjustment finds the item to begin with and scrolls to it; later onItemSelected moves
 * the mark and stores the new index. Both leave the looks to mark, which changes the picture
 * inside the item. m_marked is weak, so an item that has gone needs no unmarking.
 */
#include "QzCategorySlider.h"

#include <algorithm>
#include <cmath>

#include "Actions.h"
#include "CVarsContainer.h"

using namespace stage;

namespace {
constexpr int underlayTag = 4142016;
}  // namespace

void QzCategorySlider::itemAdjustment(WUSlideMenu& menu) {
    const bool remembers = !selectedIndexVariable.atDefault();
    // Variables are floats, so the value is rounded to the nearest whole number before it is
    // compared with an index.
    const long index =
        remembers ? std::lround(WUX::variables().getFloatVar(selectedIndexVariable.getString())) : 0;
    const auto& items = menu.children();
    // Without a variable it is the first item that is shown, whatever its tag.
    const auto found =
        std::ranges::find_if(items, [&](const auto& item) { return !remembers || indexOf(*item) == index; });
    m_marked = found == items.end() ? nullptr : dynamic_cast<SpriteMenuItem*>(found->get());
    if (!m_marked) return;
    mark(*m_marked.get(), true, false);
    // Replaces the shift that createEngineNode set just before. Without a variable that shift
    // stays.
    if (remembers) setStartingShift(menu, size_t(found - items.begin()));
}

// As close to the middle as the ends allow.
void QzCategorySlider::setStartingShift(WUSlideMenu& menu, size_t position) const {
    const float seen = (isHorizontal.getBool() ? numberOfItemInRow : numberOfItemInCol).getFloat();
    // With 3 cells in view and 10 items, position 5 gives min(4, 7), so 4 cells; position 9 gives
    // min(8, 7), so 7. Position 0 gives -1, which the next line raises to 0, as it does when all
    // the items fit.
    const float cells = std::min(float(position) - (seen - 1) / 2, float(menu.children().size()) - seen);
    menu.setShift(std::max(cells, 0.f) * menu.step());
    menu.arrangeItems();
}

void QzCategorySlider::onItemSelected(MenuItem& item) {
    const Item* shown = itemShownBy(item);
    auto* tapped = dynamic_cast<SpriteMenuItem*>(&item);
    // An object whose updateOnSelect is off leaves the mark and the variable as they were, though
    // the sound still plays. An item without a known object can be marked.
    if (tapped && !(shown && shown->object && !shown->object->updateOnSelect.getBool())) {
        if (m_marked) mark(*m_marked.get(), false, true);
        mark(*tapped, true, true);
        m_marked = tapped;
        if (!selectedIndexVariable.atDefault())
            WUX::variables().setVar(selectedIndexVariable.getString(), float(indexOf(item)));
    }
    playSound();
}

// The picture moves inside the item, which the menu goes on arranging.
void QzCategorySlider::mark(SpriteMenuItem& item, bool marked, bool animated) const {
    if (const Item* shown = itemShownBy(item); shown && !shown->selectedFile.empty())
        if (Sprite* picture = Sprite::create(marked ? shown->selectedFile : shown->normalFile)) {
            // A new sprite starts with its own colour and opacity, so it takes over those of the
            // item.
            picture->setColor(item.color());
            picture->setOpacity(item.opacity());
            item.setNormalImage(picture);
        }
    Node* picture = item.normalImage();
    if (!picture) return;
    // A tap may come during the last animation, which would go on pulling the picture to its old
    // goal.
    picture->stopAllActions();
    // Taken off in either case, so that marking an item twice doesn't stack two underlays.
    if (Node* underlay = picture->childByTag(underlayTag)) underlay->removeFromParent();
    if (Sprite* underlay = marked ? Sprite::create(selectedUnderlayImage.getString()) : nullptr)
        picture->addChild(underlay, 0, underlayTag);

    struct Pose {
        Point place, scale;
    };
    const float height = selectedItemHeight.getFloat();
    const Size size = picture->contentSize();
    // An 80 by 60 picture anchored at its middle rests at (40, 30). With a height of 10 it is
    // raised to (40, 40) in a horizontal slider and to (50, 30) in a vertical one.
    const Pose plain{{picture->anchor().x * size.width, picture->anchor().y * size.height}, {1, 1}};
    const Pose raised{plain.place + (isHorizontal.getBool() ? Point{0, height} : Point{height, 0}),
                      {selectedItemScaleX.getFloat(), selectedItemScaleY.getFloat()}};
    // Without animation both poses are the goal, so the two setters below already finish the work.
    const Pose &to = marked ? raised : plain, &from = !animated ? to : marked ? plain : raised;
    picture->setPosition(from.place);
    picture->setScale(from.scale.x, from.scale.y);
    if (animated)
        picture->run(Ease::create(
            Together::create(MoveTo::create(0.5, to.place), ScaleTo::create(0.5, to.scale.x, to.scale.y)),
            Ease::bounceOut));
}
