/*
 * Converts between percentages and points, draws random values, and helps with particles, the
 * order of nodes and type names. The conversions ask the Director at each call, so a stored result
 * is outdated once the window or the view changes.
 */
#include "GameHelpers.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>

#include "Director.h"
#include "Random.h"
#include "View.h"

using namespace stage;

float xPercentageToPoint(float percent) { return Director::get().winSize().width * percent / 100; }
float yPercentageToPoint(float percent) { return Director::get().winSize().height * percent / 100; }

Point percentageToLocation(Point percent) {
    return {xPercentageToPoint(percent.x), yPercentageToPoint(percent.y)};
}

Point locationToPercentage(Point location) {
    const Size window = Director::get().winSize();
    return {location.x * 100 / window.width, location.y * 100 / window.height};
}

namespace {
struct Span {
    float left, right;
};

// Both edges of the screen are converted to page coordinates and then limited to the page, so a
// screen that is wider than the page gives the whole width.
Span shownPart() {
    const View& view = Director::get().view();
    const float width = view.designSize().width;
    return {std::max(0.f, view.fromFrame({0, 0}).x),
            std::min(width, view.fromFrame({view.frameSize().width, 0}).x)};
}
}  // namespace

// On a page 1000 wide with 100 cut off at each side, 25 gives 100 + 800 × 0.25 = 300.
float xPercToAbsoluteScreenPoint(float percent) {
    const Span shown = shownPart();
    return shown.left + (shown.right - shown.left) * percent / 100;
}

float xScaleToAbsoluteScreenScale(float scale) {
    const Span shown = shownPart();
    return scale * (shown.right - shown.left) / Director::get().winSize().width;
}

int getRandomIntInRange(int low, int high) {
    // Swapped bounds still leave out the higher one: 6 and 2 give 2 to 5.
    if (high < low) std::swap(low, high);
    return low + Random::below(high - low);
}

float getRandomFloatInRange(float low, float high) {
    return low + static_cast<float>(Random::real()) * (high - low);
}

Point getRandomPointInRect(const Rect& rect) {
    const float x = getRandomFloatInRange(rect.minX(), rect.maxX());
    return {x, getRandomFloatInRange(rect.minY(), rect.maxY())};
}

ParticleSystem* createParticles(const std::string& path) {
    ParticleSystem* system = ParticleSystem::fromFile(path);
    if (system) system->removeWhenFinished = true;
    return system;
}

ParticleSystem* addParticles(const std::string& path, Node* parent, Point position) {
    ParticleSystem* system = parent ? createParticles(path) : nullptr;
    if (!system) return nullptr;
    system->setPosition(position);
    parent->addChild(system);
    return system;
}

std::vector<Ptr<Node>> getAllChildrenOfNode(const Node& node) {
    std::vector<Ptr<Node>> all;
    for (const Ptr<Node>& child : node.children()) {
        all.push_back(child);
        const std::vector<Ptr<Node>> below = getAllChildrenOfNode(*child);
        all.insert(all.end(), below.begin(), below.end());
    }
    return all;
}

void bringNodeToFront(Node* node) {
    // Takes the highest z itself, not one more, and relies on being placed last among equals.
    if (node && node->parent()) node->parent()->reorderChild(node, node->parent()->highestChildZ());
}

void bringNodeToBack(Node* node) {
    if (!node || !node->parent()) return;
    // A copy, because setting z may reorder the parent's own list. The first child is taken as the
    // lowest, which needs children sorted by z.
    const std::vector<Ptr<Node>> siblings = node->parent()->children();
    const int lowest = siblings.front()->zOrder();
    node->setZOrder(lowest);
    // Equal ones are drawn in order of placing: place them all behind the node, one by one.
    for (const Ptr<Node>& sibling : siblings)
        if (sibling != node && sibling->zOrder() == lowest) sibling->setZOrder(lowest);
}

std::string demangle(const char* typeName) {
    int status = 0;
    // The demangler allocates with malloc, so free must release the result. Null means that it
    // failed, and the raw name is returned.
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeName, nullptr, nullptr, &status), &free);
    return name ? name.get() : typeName;
}
