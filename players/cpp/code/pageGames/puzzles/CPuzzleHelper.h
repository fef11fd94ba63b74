#pragma once

#include <string>
#include <vector>

#include "CGamesHelper.h"
#include "CannedGroups.h"
#include "GameNotifications.h"
#include "PuzzleGame.h"
#include "PuzzlePieces.h"

// Builds the deck of a puzzle: a strip that slides in at the left or right edge of the window, with a piece
// for each object or group of objects of the page. Those objects turn dark until their piece has been dragged
// onto them. A builder lives for one call; what it wrote belongs to `PuzzleGame`.
//
// Games with other things on their deck derive from it. Places and rectangles are percentages of the window.
class CPuzzleHelper {
public:
    CPuzzleHelper(QzObjectStructPlacementPuzzle& puzzle, QzScene& scene);
    virtual ~CPuzzleHelper() = default;

    void buildPuzzleObjects();  // in the place of any deck that the page has

    static constexpr const char *deckLayer = "puzzleDeckItemsLayer", *arrowsLayer = "puzzleArrowsLayer";
    // Of the arrows of the main deck
    static constexpr const char *scrollUp = "2053", *scrollDown = "2054";

protected:
    struct CGroupOfObjectsIdList {  // what one piece stands for
        std::vector<QzObject*> objects;
        std::string touchSound, notificationId, particles, type;  // attributes of its entry
        bool isGroup = false;
    };
    using Sources = std::vector<CGroupOfObjectsIdList>;
    enum class DeckRect { open, closed, closedWithBorder };
    struct Arrows {
        std::string upImage, downImage;
        float start, end, x, width;
        std::array<std::string, 4> notifications;  // that brighten the upper and lower one, then dim them
        std::string up, down;                      // that they post
    };

    // --- What other games do in their own way
    // Borrows the layers beside `deckLayer` and fills them; all are loaded afterwards.
    virtual void createItems();
    virtual float calculateScaleForMenu(stage::Size size, float sourceScale) const;
    virtual float calculateGapOnDeck(const std::vector<QzObjectStructPuzzle*>& pieces) const;
    virtual void markOriginalObject(QzObject& source, const std::string& placedNotification);
    virtual float secondsToOpen() const { return 1; }
    virtual bool fillsFromTop() const { return false; }
    virtual stage::Rect getCategoriesDeckRect(DeckRect) const { return {}; }

    // --- The deck, in CPuzzleHelper.cpp
    QzLayer& borrowLayer(const std::string& name);  // it comes in and goes out with the deck
    stage::Rect getMainDeckRect(DeckRect which) const;
    // An open deck that doesn't hover stays where it was, beside the page, which makes room for it.
    DeckRect whileOpen() const { return m_puzzle.menuHovering.getBool() ? DeckRect::open : DeckRect::closed; }
    float getDeckMiddlePoint() const;  // while it is closed
    float insideStart() const {
        return m_puzzle.menuHeightStart.getFloat() + m_puzzle.menuBordersSize.getFloat();
    }
    float insideEnd() const {
        return m_puzzle.menuHeightEnd.getFloat() - m_puzzle.menuBordersSize.getFloat();
    }
    void createMenuBackground(QzLayer& layer, const std::string& image, stage::Rect area);
    Arrows mainArrows() const;
    void addMenuArrows(QzLayer& layer, const Arrows& arrows) const;  // none without both images
    void scrollByArrows(QzLayer& layer, const Arrows& arrows) const;

    // --- Its pieces, in PuzzleItems.cpp
    // Add what "qzObjectsIdList" and "qzGroupOfObjectsIdList" name, of all categories for −1. False, and
    // authors were told, for an unknown id.
    bool getObjectsByRange(Sources& sources, int category = -1) const;
    bool getGroupedObjectsByRange(Sources& sources, int category = -1) const;
    void createPuzzleObjects(QzLayer& layer, const Sources& sources);
    QzObjectStructPuzzle& createPuzzleObject(QzLayer& layer, QzObject& source, const std::string& image,
                                             const Attributes& ofImage) const;
    void addObjectsToPiece(QzObjectStructPuzzle& piece, const std::vector<QzObject*>& sources, bool colored,
                           size_t image) const;
    void positionObjectsOnDeck(float gap, const std::vector<QzObjectStructPuzzle*>& pieces, float start,
                               float end) const;
    GroupBuilder addMark(QzObject& source, const std::string& notification);  // goes with the deck
    GroupBuilder::Action darken(float seconds) const;
    GroupBuilder::Action giveBackLook(float seconds) const;

    QzObjectStructPlacementPuzzle& m_puzzle;
    QzScene& m_scene;
    PuzzleGame& m_game;
    const NotificationStruct& m_notifications;
    QzLayer* m_deck = nullptr;  // from the beginning of the build

private:
    void addOpenCloseMenuAnimation(QzLayer& layer) const;
    void buildActionsForPuzzleObject(QzObjectStructPuzzle& piece, const CGroupOfObjectsIdList& source,
                                     int index, bool isShadow, QzObject* closeButton);
    void markToMemorize(GroupBuilder group, const QzObject& source,
                        const QzObjectMemorizeAndPlace& puzzle) const;
};
