#include "Proportions.h"

#include "ConfigurationService.h"
#include "Director.h"
#include "View.h"

void OstrelMacros::_makeNodeProportionalByX(stage::Node* node) {
    const stage::View& view = stage::Director::get().view();
    if (view.policy() != stage::View::Policy::exactFit) return;  // no other policy stretches the page
    const bool landscape = WUX::ConfigurationService::instance().isLandscape();
    const float width = landscape ? 1024 : 768, height = landscape ? 768 : 1024;
    const stage::Size frame = view.frameSize();
    if (frame.width > 0 && frame.height > 0)
        node->setScaleY(node->scaleY() * (frame.width / width) / (frame.height / height));
}
