#pragma once

#include "CGamesHelper.h"
#include "MiscCallBacks.h"

// A game whose board is laid over the page: counting and memory. Its start button and the empty board are
// written when the book is loaded.
class BoardGame : public MiscCallBacks {
public:
    struct Board {
        const char *startLayer, *layer;
        size_t fixedObjects;       // at the bottom of the layer; the others are those of a level
        const char* variable;      // 1 while the board opens or closes, when its buttons don't answer
        const char *open, *close;  // notifications
    };

    // --- At load time. The builder appends what starts and what ends its game to these groups.
    struct Groups {
        GroupBuilder reset, open, close;
    };
    static Groups addStartButton(QzScene& scene, const Board& board, const QzObject& game,
                                 const CBaseStringList& images);
    // It grows to this part of the window. Answers the layer.
    static QzLayer& addBackground(QzScene& scene, const Board& board, const std::string& image,
                                  stage::Point place, stage::Point size, float seconds);
    static QzObject& addCloseButton(QzLayer& layer, const Board& board, const std::string& image,
                                    const CBaseXYPos& place);

    void clean() { setMoving(false); }
    void showReadAlong();
    void onEnd() override;

protected:
    explicit BoardGame(const Board& board) : m_board(board) {}

    bool isPlaying() const { return m_playing; }
    QzLayer* board() const { return layer(m_board.layer); }
    void setMoving(bool moving) const { WUX::variables().setVar(m_board.variable, moving); }

    void refuse(const QzObject* game);  // that has nothing to play with
    bool openBoard(QzObject* button);   // false when the page has none, or another game is on
    void removeSprites() const;
    // With stars above 0 the stars dialog comes, and brings the read-along back instead of the game.
    void closeBoard(int stars = 0);

private:
    const Board m_board;
    bool m_playing = false, m_rated = false;
};
