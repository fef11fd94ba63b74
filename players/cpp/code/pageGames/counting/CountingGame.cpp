/*
 * Runs the counting game from the start button to the stars. start() collects the items and opens
 * the board; then startNextLevel() and endLevel() take turns through timers, and itemClicked()
 * counts the taps between them until their number equals the level. m_level and m_taps carry the
 * state, and isCounting() keeps touches out before the first level and after the last tap. The
 * game object is held weakly, so it is checked before use.
 */
#include "CountingGame.h"

#include "CActionsFactory.h"
#include "CCountingGameHelper.h"
#include "Clock.h"
#include "GameActionStructs.h"
#include "Label.h"
#include "LanguageDictionaryService.h"
#include "PostNotification.h"
#include "ShownLayers.h"

namespace {
namespace Builder = CCountingGameHelper;

class CCountingGameActionMgr : public BoardGame {
public:
    CCountingGameActionMgr() : BoardGame(Builder::board) {}

    void start(QzObjectStructCountingGame* game, QzObject* button) {
        std::vector<CCountingItemData> items;
        // An item whose figure isn't found is left out, which shortens the game. Figure and sound
        // are joined here by the same index, so shuffling can't separate them.
        for (size_t i = 0; game && i < game->groupOfObjectsIdList.getStringListSize(); ++i)
            if (auto figure = CGamesHelper::figureOf(game->groupOfObjectsIdList.getStringSafely(i), scene(),
                                                     *book().getScenes()))
                items.push_back({std::move(*figure), game->itemSound.getStringSafely(i)});
        if (items.empty()) return refuse(game);
        // The state is replaced only after the board has opened.
        if (!openBoard(button)) return;

        m_game = game;
        m_items = std::move(items);
        shuffle(m_items);
        // At level 0 isCounting() is false whatever m_taps holds, so nothing can be counted until
        // the first level is built.
        m_level = 0;
        m_startTime = stage::Clock::monotonic();
        WUX::variables().setVar(Builder::labelVariable, 0);
        play(game->gameOpenSound.getString());
        // The first level is built before the board stops counting as moving.
        scope.after(1, [this] {
            startNextLevel();
            setMoving(false);
        });
    }

    void itemClicked(QzObject& item) {
        if (!isCounting() || !item.enabled.getBool()) return;
        // Disabling the item makes each copy count once.
        item.enabled.setBool(false);
        // Raised first, so the first tap gives the number 1 and the text and sound at index 0.
        ++m_taps;
        Builder::buildCountingNumberObject(*board(), *m_game.get(), item, m_taps, m_level);
        showTexts("", m_game->numberText.getStringSafely(m_taps - 1));
        WUX::variables().setVar(Builder::labelVariable, 1);
        sayNumber();
        fadeToObject(item, 120, 0.5f);
        // Must come last: endLevel() sets the label variable to 2, over the 1 from above.
        if (m_taps == m_level) endLevel();
    }

    // "Count the", "frogs", "please": beginning and end belong together.
    void playInstructionSound() {
        if (!isCounting() || stage::Clock::monotonic() < m_instructionsEnd) return;
        // One index serves for the beginning and the end of the phrase.
        const auto phrase =
            size_t(stage::Random::below(int(m_game->instructionsPrefixSound.getStringListSize())));
        const std::string prefix = m_game->instructionsPrefixSound.getStringSafely(phrase);
        const std::string& name = m_items[m_level - 1].sound;
        // If the beginning or the name has no sound, nothing is said and a later touch may try
        // again.
        if (lengthOf(prefix) <= 0 || lengthOf(name) <= 0) return;
        // If the three sounds take 3 seconds and the clock shows 100, touches are ignored until
        // 103.
        m_instructionsEnd =
            stage::Clock::monotonic() +
            playInTurn({prefix, name, m_game->instructionsSuffixSound.getStringSafely(phrase)});
    }

    void playNumberSound() {
        if (isCounting() && m_taps > 0 && stage::Clock::monotonic() >= m_numberEnd) sayNumber();
    }

    void end() { closeBoard(); }

private:
    struct CCountingItemData {
        CGamesHelper::Figure figure;
        std::string sound;
    };

    // The last comparison also guards m_level - 1, since it can't hold at level 0.
    bool isCounting() const { return isPlaying() && m_game && board() && m_taps < m_level; }

    void startNextLevel() {
        if (!m_game || !board()) return;
        // Level 1 uses the item at index 0. endLevel() stops the game before the index could pass
        // the end.
        ++m_level;
        m_taps = 0;
        m_instructionsEnd = m_numberEnd = 0;
        Builder::buildCountingGameObjects(*board(), *m_game.get(), m_items[m_level - 1].figure, m_level);
        WUX::variables().setVar(Builder::labelVariable, 0);
        showTexts(m_game->instructionsText.getStringSafely(0), "");
        // Only objects that exist hear the notification, so the items must be built before it is
        // posted.
        postNotification(Builder::itemsCome);
        // By then the items, which grow for half a second, have their full size.
        scope.after(0.5, [this] { playInstructionSound(); });
    }

    void endLevel() {
        WUX::variables().setVar(Builder::labelVariable, 2);
        // With 12 items the game ends after level 10, with 4 items after level 4.
        if (m_level == std::min(m_items.size(), Builder::levels)) {
            // The stars are worked out when the timer is set, so the two seconds of waiting don't
            // count against the child.
            scope.after(2, [this, stars = m_game->showStarsDialog.getBool() ? calcNumStars() : 0] {
                closeBoard(stars);
            });
            return;
        }
        const std::string praise = anyOf(m_game->successSoundList);
        // With praise the items go after 3 seconds, are removed at 3.6, when their shrinking of
        // half a second is over, and the next level begins at 4.1. The removal must stay before
        // the next level, which would otherwise be built beside the old items.
        const double shown = lengthOf(praise) > 0 ? 3 : 2;
        play(praise, 1);
        scope.after(shown, [] { postNotification(Builder::itemsGo); });
        scope.after(shown + 0.6, [this] {
            showTexts("", "");
            removeSprites();
        });
        scope.after(shown + 1.1, [this] { startNextLevel(); });
    }

    int calcNumStars() const {
        const int seconds = int(stage::Clock::monotonic() - m_startTime);
        // From one to five stars: 100 seconds meet three of the four limits and give 4, more than
        // 180 give 1. Fractions are cut off, so 90.9 still counts as 90.
        return 1 + (seconds <= 180) + (seconds <= 150) + (seconds <= 120) + (seconds <= 90);
    }

    void sayNumber() {
        const std::string sound = m_game->numberSound.getStringSafely(m_taps - 1);
        play(sound);
        // A sound without length sets no waiting time.
        m_numberEnd = stage::Clock::monotonic() + lengthOf(sound);
    }

    void showTexts(const std::string& instructions, const std::string& number) const {
        // An index beyond the layer or an object without a label node is passed over, so this may
        // run while the board is going away.
        const auto show = [layer = board()](size_t index, const std::string& text) {
            if (!layer || index >= layer->m_childObjects.size()) return;
            if (auto* label = dynamic_cast<stage::Label*>(layer->m_childObjects[index]->getEngineNode()))
                label->setText(LanguageDictionaryService::instance().getTranslation(text));
        };
        show(Builder::instructionsLabel, instructions);
        show(Builder::numberLabel, number);
    }

    stage::Weak<QzObjectStructCountingGame> m_game;
    std::vector<CCountingItemData> m_items;  // one for each level
    size_t m_level = 0, m_taps = 0;
    double m_startTime = 0;
    double m_instructionsEnd = 0, m_numberEnd = 0;  // till then their labels don't repeat them
};

void CQZCountingGameAction(const QzActionStructCountingGame& data, const ActionInfo& info) {
    auto& game = WUX::pageState<CCountingGameActionMgr>();
    switch (data.command) {
        case CountingGameCommand::clean:
            return game.clean();
        case CountingGameCommand::start:
            return game.start(gameOf(data), info.pQzObject.get());
        case CountingGameCommand::itemTouched:
            return game.itemClicked(*info.pQzObject.get());
        case CountingGameCommand::playInstruction:
            return game.playInstructionSound();
        case CountingGameCommand::playNumber:
            return game.playNumberSound();
        case CountingGameCommand::end:
            return game.end();
        case CountingGameCommand::showReadAlong:
            return game.showReadAlong();
    }
}
}  // namespace

void registerCountingGame() {
    CCompundsFactory::instance().addForEachScene("countingGame", Builder::CQZCompoundCountingGame);
    CActionsFactory::instance().add("countingGame", CQZCountingGameAction);
}
