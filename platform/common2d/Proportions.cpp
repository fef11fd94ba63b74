/*
 * Works out the factor that undoes a page's uneven stretching, and marks corrected nodes with an
 * empty component, which is looked for up through the parents.
 */
#include "Proportions.h"

#include "Director.h"
#include "View.h"

namespace {
constexpr const char* rounded = "_makeNodeProportionalByX";  // no object has this id

bool isRounded(const stage::Node* node) {
    return node && (node->component(rounded) || isRounded(node->parent()));
}
}  // namespace

float OstrelMacros::roundingOfHeight() {
    const stage::View& view = stage::Director::get().view();
    if (view.policy() != stage::View::Policy::exactFit) return 1;  // no other policy stretches the page
    const stage::Size frame = view.frameSize(), page = view.designSize();
    // A page of 1000 by 500 on a frame of 1000 by 1000 gives 1 / 2 = 0.5: heights are halved
    // before the screen doubles them.
    return frame.width > 0 && frame.height > 0 ? (frame.width / page.width) / (frame.height / page.height)
                                               : 1;
}

void OstrelMacros::_makeNodeProportionalByX(stage::Node* node) {
    // Multiplies the present scale, so a second call would squeeze the node again.
    node->setScaleY(node->scaleY() * roundingOfHeight());
    markAsRounded(*node);
}

void OstrelMacros::markAsRounded(stage::Node& node) {
    if (!node.component(rounded)) node.addComponent(stage::make<stage::Component>(rounded).get());
}

float OstrelMacros::roundingOfHeight(const stage::Node* node) {
    return isRounded(node) ? roundingOfHeight() : 1;
}
