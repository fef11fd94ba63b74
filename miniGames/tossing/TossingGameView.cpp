/*
 * Runs the page of a level: its opening, the background sound, the progress bar with its stars,
 * the flick of a finger and the closing animation. On entry the view reads the model to choose
 * between the tutorial and a numbered level with a bar. Each accepted flick is handed to tossItem,
 * and the controller reports the score back through updateProgressBar. Once the level has ended,
 * no new background sound is started.
 */
#include "TossingGameView.h"

#include "GameMoves.h"
#include "qzLog.h"

namespace TossingGame {

using namespace arcade;
using namespace stage;

namespace {
constexpr const char* starNames[] = {"firstStar", "secondStar", "thirdStar"};
}

// These outlets may be absent from a scene, so this finds the ones that the level at hand can't do
// without. A numbered level with neither particles nor stars needs the bar's placeholder but not
// the start and end points. The code further down uses them without a test and relies on this list
// being empty.
std::string TossingGameView::missingOutlets() const {
    const bool hasBar = !model->isTutorial(), hasParticles = !model->resource("progressBarParticles").empty();
    const bool hasMarks = hasBar && (hasParticles || model->useStarSystem);
    const struct {
        const char* name;
        Node* node;
        bool isUsed;
    } outlets[]{{"m_targetsPlaceholder", targetsPlaceholder, !model->targets.empty()},
                {"m_progressBarPlaceholder", m_progressBarPlaceholder, hasBar},
                {"m_progressBarParticlesPlaceholder", m_particlesPlaceholder, hasBar && hasParticles},
                {"m_startPointProgressBar", m_startPoint, hasMarks},
                {"m_endPointProgressBar", m_endPoint, hasMarks}};
    std::string missing;
    for (const auto& [name, node, isUsed] : outlets)
        if (isUsed && !node) missing += std::string(" ") + name;
    return missing;
}

void TossingGameView::onFirstEntry() {
    if (model->isTutorial()) {
        if (m_progressBarPlaceholder) m_progressBarPlaceholder->setVisible(false);
        loopTimeline("tutorialAnimation");
    } else {
        initProgressBar();
        if (m_levelNumberLabel) m_levelNumberLabel->setText("Level " + std::to_string(model->levelNumber()));
    }
    m_backgroundSound = playSound("backgroundSound");
    repeatTimeline("backgroundAnimation", [this] {
        // The timeline goes on repeating behind the closing animation. Without this test its next
        // round would bring back the sound that handleLevelEnded has stopped.
        if (!controller().levelHasEnded()) m_backgroundSound = playSound("backgroundSound");
        return true;
    });
    runTimeline("startLevelAnimation");
    playSound("startLevelSound");
}

void TossingGameView::handleLevelEnded(int stars, std::function<void()> then) {
    qzPrint("TossingGameView handle level ended %d", stars);
    pauseGame();
    audio().stopEffect(m_backgroundSound);
    // The stars are the index and must be 0 to 3. With 2, the timeline is
    // "endLevelAnimation2Stars" and the sound "endLevel2StarsSound".
    const std::string result = std::array{"Fail", "1Star", "2Stars", "3Stars"}[size_t(stars)];
    runTimelineAlone("endLevelAnimation" + result, std::move(then));
    playSound("endLevel" + result + "Sound");
}

// --- The bar

Point TossingGameView::pointOfBar(float percent) const {
    // Runs straight from the start point to the end point: with x at 0 and 200, 25 percent gives
    // 50. The result is in the space of the start point's parent.
    return m_startPoint->position() + (m_endPoint->position() - m_startPoint->position()) * (percent / 100);
}

void TossingGameView::initProgressBar() {
    m_bar.setUp(m_progressBarPlaceholder, model->resource("progressBarImage"), GoalBar::upwards);
    for (size_t i = 0; model->useStarSystem && i < model->goals.size(); ++i) {
        m_emptyStars[i] =
            addPicture(m_progressBarPlaceholder, model->resource(starNames[i] + std::string("Image")));
        // Places are measured against the goal for three stars. Goals of 100, 200 and 400 put the
        // stars at 25, 50 and 100 percent.
        m_emptyStars[i]->setPosition(pointOfBar(percentOfGoal(model->goals[i], model->goals[2])));
    }
}

void TossingGameView::updateProgressBar(float total, Point hit) {
    const std::string file = model->resource("progressBarParticles");
    Node* particles =
        file.empty() ? nullptr : burst(file, m_particlesPlaceholder, m_particlesPlaceholder->toNode(hit));
    // The particles fly to the end of the bar as it stood before this hit, because its percent is
    // read ahead of fillTo.
    if (particles)
        particles->run(MoveTo::create(
            0.3, positionAt(particles, m_startPoint->parentToWorld() * pointOfBar(m_bar.percent()))));
    else if (!file.empty())
        log(6, "QZ", "Failed to add progress bar particles for %s", file.c_str());
    m_bar.fillTo(percentOfGoal(total, model->goals[2]));
    for (size_t i = 0; i < model->goals.size(); ++i)
        if (m_emptyStars[i] && total >= float(model->goals[i])) {
            const std::string star = starNames[i];
            playSound(star + "AchievedSound");
            // The exchange clears the entry, so a star is celebrated once. The pointer it returns
            // keeps the empty picture alive until showPicture is done.
            showPicture(std::exchange(m_emptyStars[i], nullptr).get(), model->resource(star + "FullImage"));
        }
}

// --- Flicks

bool TossingGameView::onTouchBegan(Touch& touch, const TouchEvent&) {
    // A touch counts when an item is waiting and no other finger is flicking. The location is
    // converted for the sprite's parent, since that is the space of its bounding box.
    if (m_state != ready || !m_tossable ||
        !m_tossable->boundingBox().contains(positionAt(m_tossable.get(), touch.location())))
        return false;
    m_state = flicking;
    m_flick = {toNode(touch), {}, TossingEngine::now()};
    return true;
}

void TossingGameView::onTouchEnded(Touch& touch, const TouchEvent&) {
    // If the level was stopped during the flick, the state is no longer flicking and the toss is
    // dropped.
    if (m_state != flicking) return;
    // Being ready again before the toss lets the child retry with the same item when the toss
    // isn't accepted.
    m_state = ready;
    m_flick.to = toNode(touch);
    tossItem(m_flick);
}

void TossingGameView::onTouchCancelled(Touch&, const TouchEvent&) {
    if (m_state == flicking) m_state = ready;
}

}  // namespace TossingGame
