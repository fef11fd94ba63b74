/*
 * Shows the rating at the end of a game. A page worker fills the layer "starsDialog" with the
 * panel, five stars and the close button, whose groups wait for notifications. The manager loads
 * the layer, posts one notification to open the panel and one for each star that was earned, and
 * adds a message timed to follow the last landing. The message or the button then posts the
 * closing notification; its group runs the close step, which ends the game, and unloads the layer.
 */
#include "StarsDialog.h"

#include "Actions.h"
#include "BoardStructs.h"
#include "CActionsFactory.h"
#include "CGamesHelper.h"
#include "CMService.h"
#include "Clock.h"
#include "ForEachAction.h"
#include "GameActionStructs.h"
#include "GameHelpers.h"
#include "IGraphicInteface.h"
#include "Node.h"
#include "ObjectSounds.h"
#include "OwnPictures.h"
#include "PageWorkers.h"
#include "PostNotification.h"
#include "ShownLayers.h"

using namespace CGamesHelper;
using stage::Point;

namespace {
constexpr const char* layerName = "starsDialog";
constexpr const char *opens = "2767", *messageComes = "2766", *closes = "2768";
// Star i listens to 2761 + i, so five stars take 2761 to 2765. The next number is already the
// message's, which leaves no room for a sixth star.
constexpr int firstStarComes = 2761;
// Star i sets off `beforeStars` + i * `betweenStars` after its notification. addWellDoneMessage
// reckons with the same values, so a change here moves the message too.
constexpr float betweenStars = 0.4f, beforeStars = 0.8f, flight = 0.5f;  // seconds
constexpr int tailTag = 33444;

// Empty until the timer is first started, which starsByTimer must tell apart from any time
// measured.
struct StarsTimer : WUX::FeatureState {
    std::optional<double> start;
};

std::string file(const char* name) { return std::string("platform/games/StarsDialog/") + name; }

// --- What the layer holds

auto step(StarsDialogCommand command) {
    return action<QzActionStructStarsDialog>("starsDialog", [=](auto& made) { made.command = command; });
}

auto dropTo(Percentages place) { return eased(moveTo(place, 1.5f), "easeElasticOut"); }

// The angle and page position of each star, in percent. The hollow stars and the flying ones both
// use this table, so a star lands exactly on its hollow.
constexpr struct {
    float degrees;
    Percentages place;
} stars[]{{-21, {29.39f, 47.66f}},
          {-11.5f, {39.06f, 51.57f}},
          {0, {49.02f, 52.99f}},
          {11.5f, {59.08f, 51.57f}},
          {21, {69.14f, 47.66f}}};

// Stars wait at a height of 120 percent, outside the page, spread from 0 to 100 percent across it.
void buildStar(QzLayer& layer, int number, float scale) {
    const auto& [degrees, place] = stars[number];
    QzObject& star = addPicture(layer, file("rating_star.png"), {25 * float(number), 120});
    star.rotate.setFloat(degrees);
    star.scale.setFloat(scale);
    auto jump = action<QzActionStructJump>("jumpTo", [&, place = place](auto& made) {
        made.finalPosition.setPos(place);
        made.actionHeigth.setFloat(10);
        made.actionDuration.setFloat(flight);
    });
    // Star 2 waits 0.8 + 2 * 0.4 = 1.6 seconds and lands at 2.1. The tail must be added before the
    // jump and removed after it, so that it is there for the flight alone.
    notificationGroup(star, std::to_string(firstStarComes + number))
        .then(delay(beforeStars + betweenStars * float(number)))
        .then(step(StarsDialogCommand::addTail), playSound(file("star_flying.mp3")))
        .then(eased(std::move(jump), "easeIn"))
        .then(step(StarsDialogCommand::removeTail), playSound(file("star_in_place.mp3")))
        .then(step(StarsDialogCommand::explode));
}

// On the panel, at a place of the page once that has come to rest.
QzObject& addToPanel(QzObject& panel, const char* image, Point place) {
    // Turns a place on the page into one on the panel, which will rest with its middle at 50, 50.
    // A panel of 60 by 40 percent has its corner at 20, 30, so the page's 50, 50 becomes 30, 20.
    const auto [width, height] = panel.m_panel.size;
    QzObject& part =
        addPart(panel, std::make_unique<QzObject>(), place - Point{50 - width / 2, 50 - height / 2}, 1);
    part.image.setStringList(file(image));
    return part;
}

void drawOnPanel(QzObject& panel, float scale) {
    const float grown = ownPictureScale();
    // The offset from the panel's edge is a length that grows with the pictures, so it is scaled
    // first and then turned into a percentage.
    addToPanel(
        panel, scale < 1 ? "rating_pipAlone.png" : "rating_pip.png",
        Point{50, 50 + panel.m_panel.size.height / 2} + locationToPercentage({3 * grown, -113 * grown}));
    for (const auto& [degrees, place] : stars) {
        QzObject& hollow = addToPanel(panel, "rating_hollow.png", place);
        hollow.rotate.setFloat(degrees);
        hollow.scale.setFloat(scale);
    }
}

void createLayer(QzLayer& layer) {
    // A layer that has objects is left alone, be they the book's own or those of an earlier call.
    if (!layer.m_childObjects.empty()) return;
    coverWindow(addHiddenLabel(layer, ""));

    const Point close{85, 80};
    const std::string picture = file("rating_panel.png");
    // The same factor goes to the hollow stars and to the flying ones, so that they keep fitting
    // each other.
    const float scale = narrowing(picture);
    QzObject& panel =
        CCreativeStructHelper::addPanel(layer, picture, {50, 120}, panelSizeBy(close, {41.6f, 39.6f}), 192);
    if (isOwnPicture(picture)) drawOnPanel(panel, scale);
    // Loading the layer does not bring the panel in: it stays at 120 percent until show() posts
    // this. The close button needs no notification and drops in by itself.
    notificationGroup(panel, opens).then(playSound(file("rating_open_sound.mp3"))).then(dropTo({50, 50}));
    // The close step comes first, so the game ends when the closing begins and not after the
    // movement. willEndGame searches the layer for this very step: without it show() would report
    // that no dialog ends the game. Unloading comes last, or the movement would not be seen.
    notificationGroup(panel, closes)
        .onLayer()
        .then(step(StarsDialogCommand::close), playSound(file("rating_close_sound.mp3")))
        .then(eased(moveBy({0, 70}, 1), "easeBackIn"))
        .then(unloadLayer(layerName));

    for (int star = 0; star < int(std::size(stars)); ++star) buildStar(layer, star, scale);

    QzObject& button = addPicture(layer, file("rating_close.png"), {close.x, 168});
    group(button, "automatic").then(dropTo({close.x, close.y}));
    // Posts the same notification as the message does at its end, so both ways of closing run one
    // group.
    group(button, "onTouchesBegan").then(notify(closes));
}

// --- The action

stage::Node* addParticle(stage::Node& star, const char* name) {
    // The particles become a child of the star and start from its middle, so they move along with
    // it.
    const stage::Size size = star.contentSize();
    return MiscCallBacks::addParticles(file(name), nullptr, &star, -1, {size.width / 2, size.height / 2});
}

stage::Action* CQZStarsDialogAction(const QzActionStructStarsDialog& data, const ActionInfo&) {
    // The command is copied into the callback, which runs later, when the action's turn comes in
    // its sequence.
    return stage::Call::create([command = data.command](stage::Node* node) {
        using Dialog = CStarsDialogActionMgr;
        switch (command) {
            case StarsDialogCommand::show:
                Dialog::instance().show(Dialog::starsByTimer());
                return;
            case StarsDialogCommand::startTimer:
                return Dialog::startTimer();
            case StarsDialogCommand::explode:
                if (stage::Node* sparks = addParticle(*node, "starsExplosion.plist")) sparks->setScale(0.5f);
                return;
            case StarsDialogCommand::addTail:
                // The tag is how removeTail finds this child again.
                if (stage::Node* tail = addParticle(*node, "starsTail.plist")) tail->setTag(tailTag);
                return;
            case StarsDialogCommand::removeTail:
                return node->removeChildByTag(tailTag);
            case StarsDialogCommand::close:
                return Dialog::instance().end();
        }
    });
}
}  // namespace

// --- The manager

void CStarsDialogActionMgr::startTimer() { WUX::bookState<StarsTimer>().start = stage::Clock::monotonic(); }

int CStarsDialogActionMgr::starsByTimer() {
    const std::optional<double> start = WUX::bookState<StarsTimer>().start;
    if (!start) return 1;
    // Parts of a second are cut off, so 20.9 seconds still count as 20.
    const int seconds = int(stage::Clock::monotonic() - *start);
    // Each limit that is met adds a star: 50 seconds meet 90 and 60 and give 3 stars, 20 seconds
    // give 5, and 91 leave only the first.
    return 1 + (seconds <= 90) + (seconds <= 60) + (seconds <= 40) + (seconds <= 20);
}

bool CStarsDialogActionMgr::willEndGame() {
    if (!book().checkIfLayerIsLoaded(layerName)) return false;
    bool tells = false;
    // One object with a close step is enough. The answer thus depends on what the layer holds,
    // whether it was built here or written by a book.
    for (const auto& object : layer(layerName)->m_childObjects)
        forEachAction<QzActionStructStarsDialog>(
            *object, [&](const auto& step) { tells |= step.command == StarsDialogCommand::close; });
    return tells;
}

bool CStarsDialogActionMgr::show(int stars) {
    // Must come before m_dialog is set anew, since the old message is removed from the layer it
    // was added to.
    removeWellDoneMessage();
    book().loadLayer(layerName);
    // Loading can come to nothing on a page without the layer. False tells the caller that the
    // game is still its own to end.
    if (!book().checkIfLayerIsLoaded(layerName)) return false;
    m_dialog = layer(layerName);
    // Puts the dialog just below the page controls, so that these stay in front of it.
    if (const stage::Node* arrows = getIteractiveLayer(&scene(), "pageControlLayer"))
        setLayerZOrder(*m_dialog->getEngineNode(), arrows->zOrder() - 1);

    // Posted only after loading, as the groups that listen are in the layer.
    postNotification(opens);
    for (int i = 0; i < stars; ++i) postNotification(std::to_string(firstStarComes + i));
    if (m_dialog) addWellDoneMessage(*m_dialog.get(), stars);
    return willEndGame();
}

// It comes when the last star has landed, and closes the dialog.
void CStarsDialogActionMgr::addWellDoneMessage(QzLayer& dialog, int stars) {
    const QzObjectStructStarsDialog* messages = book().getScenes()->m_pStarsDialog.get();
    // The number of stars, less one, is the index into the messages, hence the range. Where no
    // message comes, the dialog waits for its close button.
    if (!messages || stars < 1 || stars > 5) return;
    const CBaseStringList &images = messages->ratingMessageImage[stars - 1],
                          &sounds = messages->ratingMessageSound[stars - 1];
    const size_t count = sounds.getStringListSize();
    // Pictures and sounds are pairs by their index, so lists of different length are not used at
    // all.
    if (count == 0 || count != images.getStringListSize()) return;
    const auto chosen = size_t(stage::Random::below(int(count)));
    // For 3 stars this is 0.8 + 1.2 + 0.5 = 2.5 seconds. The last of them lands at 2.1, which
    // leaves a pause of `betweenStars` before the message.
    const float wait = beforeStars + betweenStars * float(stars) + flight;

    // The owner is held weakly because the callback runs after the wait, when the object may be
    // gone.
    const auto speak = [owner = stage::Weak(dialog.m_childObjects[0].get()),
                        sound = sounds.getStringSafely(chosen)] { playSoundOf(owner.get(), sound); };
    // Scheduled before the picture is looked for, so the words are spoken even if the picture is
    // missing.
    dialog.getEngineNode()->run(
        stage::Sequence::create(stage::Delay::create(wait), stage::Call::create(speak)));

    const std::string image = images.getStringSafely(chosen);
    if (WUX::CMService::lookForFile(image).empty()) return;
    QzObject& message = addPicture(dialog, image, {50, 30});
    // Invisible at this scale until the wait is over and the first scaleXy makes it grow.
    message.scale.setFloat(0);
    notificationGroup(message, messageComes)
        .then(delay(wait))
        .then(scaleXy(0.8f, 1.3f, 0.15f))
        .then(scaleXy(1.3f, 0.8f, 0.15f))
        .then(springy(scaleXy(1, 1, 0.2f)))
        .then(delay(0.5f))
        .then(notify(closes));
    notificationGroup(message, closes)
        .then(fadeTo(0, 0.5f));  // where the book draws the stars, it stays loaded
    // The layer is already loaded, so the late object gets its sprite here, after its groups are
    // complete. Only then can the notification below set it going.
    book().getGraphicsInterface()->newSprite(&dialog, &message, 100, false);
    m_message = &message;
    postNotification(messageComes);
}

void CStarsDialogActionMgr::removeWellDoneMessage() { book().removeSprite(m_dialog.get(), m_message.get()); }

void CStarsDialogActionMgr::end() {
    // Ending the game comes before reading goes on; the message is cleared last.
    OpenGame::end();
    OpenGame::goOnReading();
    removeWellDoneMessage();
}

// Other pages share the layer.
void CStarsDialogActionMgr::onEnd() {
    if (m_dialog && m_message) CGamesHelper::forgetSprite(*m_dialog.get(), *m_message.get());
}

void registerStarsDialog() {
    PageWorkers::addForLayer(layerName, createLayer);
    CActionsFactory::instance().add("starsDialog", CQZStarsDialogAction);
}
