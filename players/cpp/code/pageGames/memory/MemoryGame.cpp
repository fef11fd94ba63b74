/*
 * Runs the rules of the memory game. The actions written into the button and the cards arrive at
 * one dispatcher, which hands them to a manager kept in page state. The manager deals a level,
 * judges two touched cards at a time, and answers by posting notifications that the cards hear.
 * The cards report finished turns, and until these reports are in, no new try is accepted. When
 * the pairs are found, the next level is dealt or the board closes with the stars.
 */
#include "MemoryGame.h"

#include <set>

#include "CActionsFactory.h"
#include "CMemoryGameHelper.h"
#include "GameActionStructs.h"
#include "PostNotification.h"
#include "qzLog.h"

namespace {
namespace Builder = CMemoryGameHelper;

class CMemoryGameActionMgr : public BoardGame {
public:
    CMemoryGameActionMgr() : BoardGame(Builder::board) {}

    // Collects the pictures before opening the board, so a game without a usable one is refused
    // while nothing has changed yet.
    void start(QzObjectStructMemoryGame* game, QzObject* button) {
        std::vector<CGamesHelper::Figure> pictures;
        if (game)
            for (const std::string& ids : game->groupOfObjectsIdList.getStringList())
                if (auto figure = CGamesHelper::figureOf(ids, scene(), *book().getScenes()))
                    pictures.push_back(std::move(*figure));
        if (pictures.empty()) return refuse(game);
        if (!openBoard(button)) return;

        const int levels = game->numberOfLevels.getInt();
        // Too few pictures are logged but don't stop the game, since createSprites() lowers the
        // number of pairs to what is there.
        if (pictures.size() < Builder::pairsOf(levels))
            qzLog(6, "QZ", "Memory Game Error: must provide at least %d different object groups.",
                  int(Builder::pairsOf(levels)));
        if (levels > 6) qzLog(6, "QZ", "Memory Game Warning: game should not have more than 6 levels.");
        m_game = game;
        m_pictures = std::move(pictures);
        m_level = 1;
        m_matches = m_misses = 0;
        const std::vector<std::string> greeting{game->gameOpenSound.getString(),
                                                game->instructionsSound.getString()};
        // Needs both sounds; if one has no length, neither is played here.
        if (lengthOf(greeting[0]) > 0 && lengthOf(greeting[1]) > 0) playInTurn(greeting);
        createSprites();
        scope.after(0.5, [this] {
            postNotification(Builder::cardsCome);
            setMoving(false);
        });
    }

    // The old cards get 0.5 seconds to shrink before they are replaced, which is as long as their
    // animation takes. Touches are ignored from the start, and the new table keeps it so until its
    // deal ends.
    void startLevel() {
        if (!isPlaying()) return;
        m_table.isDealing = true;
        scope.after(2, [] { postNotification(Builder::cardsGo); });
        scope.after(2.5, [this] {
            createSprites();
            postNotification(Builder::cardsCome);
        });
    }

    void itemClicked(int card) {
        Table& table = m_table;
        // Refuses touches during the deal or while turns of the last try are running, on pairs
        // already found, and on the first card of the current try.
        if (!isPlaying() || !m_game || table.isDealing || !table.turning.empty() ||
            table.matched.contains(card / 2) || table.first == card)
            return;
        postNotification(Builder::turnUp(card));
        // The first card isn't added to turning, so the second may be touched while it still
        // turns.
        if (!table.first) {
            table.first = card;
            return;
        }
        const int first = *std::exchange(table.first, std::nullopt);
        // Values 6 and 7 both give 3 and match, while 7 and 8 give 3 and 4.
        if (first / 2 == card / 2)
            match(first, card);
        else
            miss(first, card);
    }

    void flipEnded(int card) {
        if (const auto turn = m_table.turning.find(card); turn != m_table.turning.end())
            m_table.turning.erase(turn);
    }

    void startAnimationEnded() { m_table.isDealing = false; }
    void end() { closeBoard(); }

private:
    struct Table {
        size_t pairs = 0;
        bool isDealing = true;
        std::optional<int> first;    // card of this try
        std::multiset<int> turning;  // a card for each turn that must end before the next try
        std::set<int> matched;       // pairs
    };

    void createSprites() {
        if (!m_game || !board()) return;
        m_table = {};
        m_table.pairs = std::min(Builder::pairsOf(m_level), m_pictures.size());
        // A level uses the first pictures of the list, so shuffling also changes which ones
        // appear.
        shuffle(m_pictures);
        removeSprites();
        Builder::buildMemoryGameObjects(*board(), *m_game.get(), m_pictures, m_table.pairs);
    }

    void match(int first, int second) {
        ++m_matches;
        m_table.matched.insert(first / 2);
        // The first card was touched earlier, so waiting for the second is enough. A report from a
        // card that isn't listed is ignored.
        m_table.turning = {second};
        play(m_game->cardFlipSuccessSound.getString(), 0.5);
        // By now the second card has finished its turn of half a second, so the glow falls on an
        // open pair.
        scope.after(0.5, [=] {
            for (const int card : {second, first}) postNotification(Builder::glow(card));
        });
        if (m_table.matched.size() < m_table.pairs) return;

        play(anyOf(m_game->successSoundList), 1);
        // Compares the old level and then raises it: with 3 levels, 1 and 2 go on to the next, and
        // 3 ends the game.
        if (m_level++ < m_game->numberOfLevels.getInt()) return startLevel();
        scope.after(
            3, [this, stars = m_game->showStarsDialog.getBool() ? calcNumStars() : 0] { closeBoard(stars); });
    }

    // The second card turns up, then both turn down together.
    void miss(int first, int second) {
        ++m_misses;
        // The second card is listed twice, for its turn up and its turn down. The first turns down
        // at the same moment and needs no entry.
        m_table.turning = {second, second};
        play(m_game->cardFlipFailSound.getString(), 0.5);
        scope.after(1, [=] {
            for (const int card : {second, first}) postNotification(Builder::turnDown(card));
        });
    }

    int calcNumStars() const {
        // Called after a match, so m_matches is at least 1. Both counts run over the whole game.
        // With 4 misses and 10 matches the ratio is 0.4, which passes three limits and gives 4
        // stars; no misses give 5.
        const float ratio = float(m_misses) / float(m_matches);
        return 1 + (ratio <= 1.5f) + (ratio <= 0.8f) + (ratio <= 0.5f) + (ratio <= 0.3f);
    }

    stage::Weak<QzObjectStructMemoryGame> m_game;
    std::vector<CGamesHelper::Figure> m_pictures;
    Table m_table;
    int m_level = 1, m_matches = 0, m_misses = 0;
};

void CQZMemoryGameAction(const QzActionStructMemoryGame& data, const ActionInfo& info) {
    auto& game = WUX::pageState<CMemoryGameActionMgr>();
    switch (data.command) {
        case MemoryGameCommand::clean:
            return game.clean();
        case MemoryGameCommand::start:
            // The object here is the button that was touched, while for itemClicked and flipEnded
            // it is the card.
            return game.start(gameOf(data), info.pQzObject.get());
        case MemoryGameCommand::startLevel:
            return game.startLevel();
        case MemoryGameCommand::itemClicked:
            return game.itemClicked(Builder::valueOfCard(*info.pQzObject.get()));
        case MemoryGameCommand::end:
            return game.end();
        case MemoryGameCommand::flipEnded:
            return game.flipEnded(Builder::valueOfCard(*info.pQzObject.get()));
        case MemoryGameCommand::startAnimationEnded:
            return game.startAnimationEnded();
    }
}
}  // namespace

void registerMemoryGame() {
    CCompundsFactory::instance().addForEachScene("memoryGame", Builder::CQZCompoundMemoryGame);
    CActionsFactory::instance().add("memoryGame", CQZMemoryGameAction);
}
