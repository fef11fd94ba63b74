/*
 * Builds the engine view for a progress object: a ring or a bar over its first image, set to the
 * starting percentage. Without the image file there is no view.
 */
#include "QzProgressView.h"

#include "CMService.h"
#include "ProgressTimer.h"

using namespace stage;

Node* QzProgressView::createEngineNode(QzLayer*) {
    const std::string path = WUX::CMService::lookForFile(image.getStringSafely(0));
    if (path.empty()) return nullptr;
    ProgressTimer* view = ProgressTimer::create(Sprite::create(path));
    // The midpoint is the edge from which the bar grows, in parts of 1 of the picture. The
    // direction names the axis that varies: {1, 0} changes the width and leaves the full height.
    const auto bar = [&](Point beginning, Point direction) {
        view->setType(ProgressTimer::Type::bar);
        view->setMidpoint(beginning);
        view->setBarChangeRate(direction);
    };
    // A style without a case here keeps the view as it was created.
    switch (progressStyle.getEnum()) {
        case valueOf(CProgressViewTypeEnumData, "Counterclockwise"):
            view->setReverse(true);
            break;
        case valueOf(CProgressViewTypeEnumData, "LeftToRight"):
            bar({0, 0}, {1, 0});
            break;
        case valueOf(CProgressViewTypeEnumData, "RightToLeft"):
            bar({1, 0}, {1, 0});
            break;
        case valueOf(CProgressViewTypeEnumData, "BottomUp"):
            bar({0, 0}, {0, 1});
            break;
        case valueOf(CProgressViewTypeEnumData, "TopDown"):
            bar({0, 1}, {0, 1});
            break;
    }
    view->setPercentage(startingPercentage.getFloat());
    return view;
}
