/*
 * Plays the find-item game of a page, driven by "findItemInScene" commands. The start collects the
 * items and prepares their layers; then each turn runs from startNext through endNext, which makes
 * the item findable, to success, whose notification leads back to startNext. The number of finds
 * is also the index of the current item, so the game is won when no current item is left. Ending
 * takes two calls: end restores the page and keeps the game, showReadAlong then lets go of it.
 * Without a game, late commands from groups and timers change nothing in the play.
 */
#include "FindItemGame.h"

#include "Actions.h"
#include "CActionsFactory.h"
#include "CFindItemInSceneHelper.h"
#include "Clock.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "MiscCallBacks.h"
#include "NodeAreas.h"
#include "ObjectSounds.h"
#include "PageLooks.h"
#include "PageWorkers.h"
#include "PostNotification.h"
#include "Ranges.h"
#include "SearchedPage.h"
#include "ShownLayers.h"
#include "StarsDialog.h"
#include "StartButtons.h"
#include "qzLog.h"

using namespace CFindItemInSceneHelper;

namespace {

class CFindItemInSceneActionMgr : public MiscCallBacks {
public:
    void start(QzObjectStructFindItemInScene* game, QzObject* button) {
        if (!game) return;
        // The button has already changed its picture for a start. Closing as if finished presses
        // it once more and so changes it back.
        if (OpenGame::isOn()) return closeButtonLayer(true);  // another finger has started another game
        // Cleaning still needs the previous game and its items, so it comes before they are
        // replaced. The timers of that game would otherwise end or close the new one.
        clean();
        scope.cancelTimers();
        m_game = game;
        m_found = 0;
        m_failures = 0;
        m_isReady = false;
        m_startTime = stage::Clock::monotonic();
        // The button stays deaf until the first instruction is being said, when endNext() sets
        // this back to 0.
        WUX::variables().setVar(isMoving, 1);
        initData();
        if (m_items.empty()) {
            qzLog(6, "QZ", "The find-item game has nothing to ask for");
            return closeButtonLayer(true);
        }
        OpenGame::begin(*this);
        CGamesHelper::stopActionsOf(button);
        CGamesHelper::stopAutoPageTurn(scene());
        playSoundOf(button, game->gameOpenSound.getString());  // which stops it when the game is stopped
        startNext();
    }

    void startNext() {
        // After the last find there is no current item, so the request that follows the praise
        // loads nothing.
        if (const Item* item = current())
            loadLayerBeforeAfterLayer(&scene(), instructionLayerName(item->index), "pageControlLayer", false);
    }

    // The instruction is being said: from now on its item can be found.
    void endNext() {
        const Item* item = current();
        if (!item) return;
        m_isReady = true;
        WUX::variables().setVar(isMoving, 0);
        // Only a blocking game goes on from here: it disables what isn't asked for, and turns on
        // the layer that counts misses.
        if (!m_game->blockScene.getBool()) return;
        m_page.disableObjects(scene(), item->objects);
        SearchedPage::changeFailureLayerState(scene(), true);
    }

    void success(QzObject& object) {
        const Item* item = current();
        // Taking the flag away lets one find count per turn. A second finger on the same item, or
        // a touch during the praise, comes too late.
        if (!item || !std::exchange(m_isReady, false)) return;
        // From here on current() is the next item, while `item` still points to the one just
        // found.
        ++m_found;
        WUX::variables().setVar(foundItem, float(item->index));
        WUX::variables().setVar(activeItem, -1);
        if (const stage::Node* node = object.getEngineNode())
            addParticles(m_game->successParticle.getString(), &object, node->parent(), node->zOrder() - 1,
                         calculateGroupOfObjectMiddlePosition(shown(*item)));

        const std::string praise = anyOf(m_game->successSoundList);
        play(praise);
        // The next turn starts after the praise, so that the two voices don't overlap.
        scope.after(lengthOf(praise), [] { postNotification(nextItem); });
        // The rest is for the last item only.
        if (current()) return;

        WUX::variables().setVar(isMoving, 1);
        // The game ends after 1 second, but isn't let go before second 7. This leaves time for the
        // stars.
        scope.after(1, [this] {
            end();
            if (m_game && m_game->showStarsDialog.getBool())
                CStarsDialogActionMgr::instance().show(calcNumStars());
        });
        scope.after(7, [this] { showReadAlong(); });
        postNotification(allFound);
    }

    void failure() {
        if (!m_game) return;
        ++m_failures;
        play(anyOf(m_game->failureSoundList));
    }

    // --- Hints. While the last one is praised, the next item isn't asked for.

    void showColorNotification() {
        // wanted() gives only objects with a node, so the hints use the nodes unchecked. The tint
        // goes to black, stays for a second and returns to the object's own.
        for (const QzObject* object : wanted())
            object->getEngineNode()->run(
                stage::Sequence::create(stage::TintTo::create(0.5, {0, 0, 0}), stage::Delay::create(1),
                                        stage::TintTo::create(0.5, PageLooks::of(*object).tint())));
    }

    void showMoveNotification() {
        for (const QzObject* object : wanted()) {
            std::vector<stage::Action*> shake;
            // The steps add up to 0, so the object ends where it began: 1, −1, 0.8, −0.4, 0.4,
            // −0.1, 0.
            for (const float percent : {1.f, -2.f, 1.8f, -1.2f, 0.8f, -0.5f, 0.1f})
                shake.push_back(stage::Ease::create(
                    stage::MoveBy::create(0.1, {xPercentageToPoint(percent), 0}), stage::Ease::in, 2));
            object->getEngineNode()->run(stage::Sequence::create(shake));
        }
    }

    void showParticleNotification() {
        const std::vector<QzObject*> objects = wanted();
        if (objects.empty()) return;
        int top = 0;
        // The particles go one above the highest object: orders 3 and 7 give 8.
        for (const QzObject* object : objects) top = std::max(top, object->getEngineNode()->zOrder() + 1);
        addParticles(m_game->highlightParticle.getString(), objects[0], objects[0]->getEngineNode()->parent(),
                     top, calculateGroupOfObjectMiddlePosition(objects));
    }

    // --- The end

    void end() {
        if (!m_game) return;
        clean();
        WUX::variables().setVar(activeItem, -1);
        // clean() has just set this to 0. It is set again so that the button waits until
        // closeButtonLayer() is done.
        WUX::variables().setVar(isMoving, 1);
    }

    void showReadAlong() {
        if (!m_game) return;
        // Cleaning keeps the list of items, so the count can still be compared after end().
        const bool finished = m_found == m_items.size();
        postNotification(Notification::showRecordButtons);
        if (OpenGame::is(*this)) {  // the stars dialog may have ended it, and another one be open
            OpenGame::end();
            OpenGame::goOnReading(finished);
        }
        closeButtonLayer(finished);
    }

    // The page is as it was before the game.
    void clean() {
        // These two are reset even without a game, as when the page sends its first reset.
        WUX::variables().setVar(foundItem, -1);
        WUX::variables().setVar(isMoving, 0);
        if (!m_game) return;
        m_page.restore();
        SearchedPage::changeFailureLayerState(scene(), false);
        // The layers are unloaded before the ones made for this game are removed from the page.
        // Layers that the page brought itself are only unloaded.
        for (const Item& item : m_items) book().unloadLayer(instructionLayerName(item.index));
        // The exchange empties the list, so a second call finds nothing to remove.
        for (const auto& made : std::exchange(m_instructions, {}))
            if (made) takeLayer(scene().m_layers, *made.get());
    }

    void onEnd() override {
        if (m_game) WUX::variables().setVar(activeItem, -1);
        WUX::variables().setVar(isActive, 0);
        clean();
    }

private:
    struct Item {
        size_t index;  // in the lists of the game
        SearchedPage::Objects objects;
    };

    // The pointer leads into the list and holds until the list is filled again.
    const Item* current() const { return m_game && m_found < m_items.size() ? &m_items[m_found] : nullptr; }

    static std::vector<QzObject*> shown(const Item& item) {
        std::vector<QzObject*> objects;
        for (const auto& object : item.objects)
            if (object && object->getEngineNode()) objects.push_back(object.get());
        return objects;
    }
    std::vector<QzObject*> wanted() const {
        // The first item may be hinted at before its instruction is said; later ones only once
        // they can be found.
        const bool isAskedFor = current() && (m_found == 0 || m_isReady);
        return isAskedFor ? shown(*current()) : std::vector<QzObject*>();
    }

    // A page with a layer of the instructions' plain name brings all of them itself.
    void initData() {
        const QzObjectStructFindItemInScene& game = *m_game.get();
        const bool blocking = game.blockScene.getBool(), hasOwnInstructions = layer(instructionsLayer);
        m_items.clear();
        for (size_t i = 0; i < game.groupOfObjectsIdList.getStringListSize(); ++i) {
            const std::string ids = game.groupOfObjectsIdList.getStringSafely(i);
            Item item{i, SearchedPage::objectsOf(scene(), qzUtils::getVectorFromRange(ids), blocking)};
            // An entry needs both an instruction and an object on the page, or it is left out. The
            // others keep their index: without entry 1, the items are 0 and 2, with the layers
            // "_0" and "_2".
            const bool hasText = hasOwnInstructions ? layer(instructionLayerName(i)) != nullptr
                                                    : i < game.text.getStringListSize();
            if (hasText && !item.objects.empty())
                m_items.push_back(std::move(item));
            else
                qzLog(6, "QZ", "The find-item game leaves out \"%s\": it has no %s", ids.c_str(),
                      hasText ? "object" : "qzText");
        }
        stage::Random::reseed();
        // Only the order changes. Each item carries its index, so texts and layers still belong to
        // it.
        if (game.orderRandom.getBool()) shuffle(m_items);

        for (const Item& item : m_items) {
            for (const auto& object : item.objects)
                if (blocking)
                    m_page.fixActionsGroupBlockingGame(*object.get());
                else
                    m_page.fixActionsGroupNoBlockingGame(*object.get(), item.index);
            if (!hasOwnInstructions)
                m_instructions.emplace_back(
                    &createFindItemInstructionLayer(*book().getScenes(), scene(), game, item.index));
        }
        // This holds from the start, before the first instruction is said. It relies on the count
        // of finds being 0 already.
        if (blocking && current()) m_page.disableObjects(scene(), current()->objects);
    }

    int calcNumStars() const {
        const int seconds = int(stage::Clock::monotonic() - m_startTime);
        // From 1 to 5 stars. No failure within 12 seconds gives 5; two failures and 20 seconds
        // give 1 + 0 + 1 + 0 + 1 = 3. The time includes the instructions and the praise.
        return 1 + (m_failures == 0) + (m_failures <= 3) + (seconds <= 15) + (seconds <= 35);
    }

    // A game that ends by itself presses its own button, which then shows its first picture again.
    void closeButtonLayer(bool finished) {
        // Letting go comes first, so commands that arrive during the half second find no game.
        m_game = nullptr;
        scope.after(0.5, [this, finished] {
            // This must be 0 before the notification below, or the button would ignore it.
            WUX::variables().setVar(isMoving, 0);
            if (CCreativeStructHelper::checkIfMenuExistInScene(&scene())) {
                WUX::variables().setVar(isActive, 0);
                postNotification(hideButton);
                scope.after(0.1, [] { postNotification(Notification::gameEnded); });
            } else if (finished) {
                // A game that the button itself has stopped isn't finished, and needs no second
                // press: the picture has changed already.
                postNotification(Notification::findOrStop);
            }
        });
    }

    stage::Weak<QzObjectStructFindItemInScene> m_game;  // null while none is played
    std::vector<Item> m_items;                          // in the order in which they are asked for
    size_t m_found = 0;
    bool m_isReady = false;
    int m_failures = 0;
    double m_startTime = 0;
    SearchedPage m_page;
    std::vector<stage::Weak<QzLayer>> m_instructions;
};

void CQZFindItemInSceneAction(const QzActionStructFindTheItem& data, const ActionInfo& info) {
    // The state belongs to the page, so all commands of a page reach the same game.
    auto& game = WUX::pageState<CFindItemInSceneActionMgr>();
    switch (data.command) {
        case FindItemCommand::reset:
            return game.clean();
        case FindItemCommand::start:
            // Only this command brings the game along. The others work on the one that was
            // started.
            return game.start(gameOf(data), info.pQzObject.get());
        case FindItemCommand::startTurn:
            return game.startNext();
        case FindItemCommand::closeTurn:
            return game.endNext();
        case FindItemCommand::end:
            return game.end();
        case FindItemCommand::showReadAlong:
            return game.showReadAlong();
        case FindItemCommand::success:
            return game.success(*info.pQzObject.get());
        case FindItemCommand::failure:
            return game.failure();
        case FindItemCommand::particleHint:
            return game.showParticleNotification();
        case FindItemCommand::colorHint:
            return game.showColorNotification();
        case FindItemCommand::moveHint:
            return game.showMoveNotification();
    }
}
}  // namespace

void registerFindItemGame() {
    // The worker writes the button and the layers into the page; the action answers the commands
    // that they send.
    PageWorkers::add(FindtemInSceneWorker);
    CActionsFactory::instance().add("findItemInScene", CQZFindItemInSceneAction);
}
