#include "Proportions.h"

#include "ConfigurationService.h"
#include "Director.h"
#include "View.h"

void OstrelMacros::_makeNodeProportionalByX(stage::Node* node) {
    const bool landscape = WUX::ConfigurationService::instance().isLandscape();
    const float width = landscape ? 1024 : 768, height = landscape ? 768 : 1024;
    const stage::Size frame = stage::Director::get().view().frameSize();
    if (frame.width > 0 && frame.height > 0)
        node->setScaleY(node->scaleY() * (frame.width / width) / (frame.height / height));
}
