/*
 * Shows one line of text and a progress bar on the engine's main layer. No pointer to a node is
 * kept: the page is looked up at each call and its nodes are found again by their tags, so a
 * change of page leaves nothing stale. Without an engine or a page, the calls do nothing.
 */
#include "StoryStatus.h"

#include "Actions.h"
#include "CQZActionsInterfaces.h"
#include "GameHelpers.h"
#include "IGraphicInteface.h"
#include "Label.h"
#include "ProgressTimer.h"

using namespace stage;

namespace {
enum StatusTag { statusTag = 10001, barTag, barBackTag, amountTag };
constexpr const char* statusFont = "TimesNewRomanPSMT";

Node* statusPage() {
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    return engine ? engine->getMainLayer() : nullptr;
}

// Callers check first that there is a page, since it is used here unchecked. A null node is
// skipped.
void addToPage(Node* node, Point percent, int z, StatusTag tag) {
    if (!node) return;
    node->setPosition(percentageToLocation(percent));
    statusPage()->addChild(node, z, tag);
}

void setStatus(const std::string& text, Color3 color) {
    if (!statusPage()) return;
    statusPage()->removeChildByTag(statusTag);
    const Point box = percentageToLocation({80, 20});
    Label* label = Label::create(text, statusFont, 35, {box.x, box.y}, HorizontalAlign::left);
    label->setColor(color);
    addToPage(label, {50, 17}, 1000, statusTag);
}

void addBar() {
    addToPage(Sprite::create("images/progressbarBG.png"), {50, 30}, 1001, barBackTag);
    ProgressTimer* bar = ProgressTimer::create(Sprite::create("images/progressbar.png"));
    bar->setType(ProgressTimer::Type::bar);
    // Midpoint and change rate together make the bar grow from its left edge, in width only.
    bar->setMidpoint({0, 0});
    bar->setBarChangeRate({1, 0});
    addToPage(bar, {50, 30}, 1002, barTag);
    Label* amount = Label::create("0", statusFont, 40);
    amount->setColor({0, 0, 255});
    addToPage(amount, {82, 30}, 1003, amountTag);
}
}  // namespace

void storyStatus::say(const std::string& text) { setStatus(text, {0, 255, 0}); }

void storyStatus::fail(const std::string& text) {
    removeProgress();
    setStatus(text, {255, 0, 0});
}

void storyStatus::showProgress(const std::string& amount, std::optional<float> percent) {
    Node* page = statusPage();
    if (!page) return;
    // addBar adds the amount last, so finding it stands for the whole set.
    if (!page->childByTag(amountTag)) addBar();
    if (auto* label = dynamic_cast<Label*>(page->childByTag(amountTag))) label->setText(amount);
    // Without a percentage the bar keeps its fill, and only the amount changes.
    if (auto* bar = dynamic_cast<ProgressTimer*>(page->childByTag(barTag)); bar && percent)
        bar->setPercentage(*percent);
}

void storyStatus::removeProgress() {
    if (Node* page = statusPage())
        for (const int tag : {barTag, barBackTag, amountTag}) page->removeChildByTag(tag);
}
