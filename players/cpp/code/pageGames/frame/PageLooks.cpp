/*
 * Works out how an object looks on its page and remembers that look while a game changes it. A
 * look comes from the remembered entry if there is one, else from the engine node, else from the
 * object's own settings. A game calls keep before its change and one of the giveBack methods after
 * it; the entry outlasts the animation back, so that questions in between get the lasting look and
 * not a passing one.
 */
#include "PageLooks.h"

#include "Actions.h"
#include "FindObjects.h"
#include "Units.h"

namespace {
constexpr std::array black{0, 0, 0}, ownColors{100, 100, 100};

// The smallest percentages that give this colour again.
std::array<int, 3> percentagesOf(stage::Color3 color) {
    // Rounds up in whole numbers: 127 gives 12954 / 255 = 50, and 255 gives 100. Even 1 becomes 1
    // percent, so only a true 0 in all three parts compares equal to black.
    const auto part = [](int value) { return (value * 100 + 254) / 255; };
    return {part(color.r), part(color.g), part(color.b)};
}

// What is changing counts as bright as it gets.
stage::Color3 brightest(const stage::Node& node) {
    stage::Color3 found = node.color();
    const auto consider = [&](stage::Color3 color) {
        // Brightness is the plain sum of the parts, and of equal sums the later candidate wins.
        if (color.r + color.g + color.b >= found.r + found.g + found.b) found = color;
    };
    node.forEachAction([&](const stage::Action& action) {
        const auto* tint = dynamic_cast<const stage::TintTo*>(&action);
        if (tint && !tint->isDone()) consider(tint->from());
        if (tint) consider(tint->to());
    });
    return found;
}

PageLooks::Look lookAtFirst(const QzObject& object) {
    const bool isTinted = object.appearance().tinted &&
                          !(object.redPercentage.atDefault() && object.greenPercentage.atDefault() &&
                            object.bluePercentage.atDefault());
    const auto [red, green, blue] = CCreativeStructHelper::getColor(object);
    return {isTinted ? std::array{int(red), int(green), int(blue)} : ownColors, object.opacity.getInt(),
            !object.visible.getBool() || !object.opacity.getInt()};
}
}  // namespace

stage::Color3 PageLooks::Look::tint() const {
    return Qz2Engine::color3B({float(color[0]), float(color[1]), float(color[2])});
}

// What twinkles or is just fading in counts as solid as it was at first, or is by now.
PageLooks::Look PageLooks::of(const QzObject& object) {
    if (auto* looks = WUX::findState<PageLooks>())
        if (const Kept* kept = looks->find(object)) return kept->look;
    const Look first = lookAtFirst(object);
    const stage::Node* node = object.getEngineNode();
    if (!node) return first;
    Look now{percentagesOf(brightest(*node)), node->opacity(), !node->visible() || !node->opacity()};
    // With an action running, a node at 40 counts as 200 if the object began with 200, and as 255
    // if it began with 0. A node at exactly 0 stays at 0 and hidden.
    if (node->runningActionCount() && now.opacity)
        now.opacity = first.opacity ? std::max(now.opacity, first.opacity) : 255;
    return now;
}

// Ask this before calling keep with isShadow: that replaces a remembered black by the object's own
// colours, and the answer is then no. An empty list counts as a shadow.
bool PageLooks::isShadow(const std::vector<QzObject*>& picture) {
    return std::ranges::all_of(picture, [](const QzObject* object) { return of(*object).color == black; });
}

PageLooks::Kept* PageLooks::find(const QzObject& object) {
    const auto found = std::ranges::find_if(m_kept, [&](const Kept& kept) { return kept.object == &object; });
    return found == m_kept.end() ? nullptr : &*found;
}

void PageLooks::keep(const QzObject& object, bool isSolid, bool isShadow) {
    // An existing entry keeps its first look, even while it is being given back; the present look
    // could already be the darkened one.
    if (!find(object)) m_kept.push_back({&object, of(object), true});
    Kept& kept = *find(object);
    kept.isChanged = true;
    if (isSolid && !kept.look.opacity) kept.look.opacity = 255;
    if (isShadow && kept.look.color == black) kept.look.color = ownColors;
}

const PageLooks::Look* PageLooks::giveBack(const QzObject& object, float seconds) {
    Kept* kept = find(object);
    // The flag is cleared last, so an object that has no node yet doesn't lose its look. Both
    // giveBack methods share the flag: after one of them the other does nothing until keep is
    // called again.
    if (!kept || !object.getEngineNode() || !std::exchange(kept->isChanged, false)) return nullptr;
    scope.after(seconds, [this] { std::erase_if(m_kept, [](const Kept& each) { return !each.isChanged; }); });
    return &kept->look;
}

void PageLooks::giveBackColor(const QzObject& object, float seconds) {
    if (const Look* look = giveBack(object, seconds))
        object.getEngineNode()->run(stage::TintTo::create(seconds, look->tint()));
}

void PageLooks::giveBackOpacity(const QzObject& object, float seconds) {
    const Look* look = giveBack(object, seconds);
    if (look && look->opacity)  // else it was hidden: the page may have faded it in since
        object.getEngineNode()->run(stage::FadeTo::create(seconds, uint8_t(look->opacity)));
}
