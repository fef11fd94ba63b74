#pragma once

#include "CPaintGameHelper.h"
#include "FeatureState.h"
#include "QzScenes.h"

// Runs the board that is open: that of the colouring game, or the designer's. The game starts on the page of
// its button and is played on "paint_game", so this lives as long as the book.
class CPaintGameActionMgr : public WUX::FeatureState {
public:
    static CPaintGameActionMgr& instance() { return WUX::bookState<CPaintGameActionMgr>(); }

    // --- The colouring game
    static QzScene& clean(QzScenes& book);  // answers "paint_game", which the book gets when it has none
    void start(QzScenes& book, const QzScene& from, const QzObjectStructPaintGame& game);
    void turnColoringPage(int direction);
    void setColoringPage(int index);
    void erase(const stage::Node* trash);
    void openSelectionDialog();

    // --- Both boards
    void takeUpTools(QzScene& scene, const QzObjectStructPaintGame& game, const std::string& mask);
    void boardIsShown();  // until `boardIsGone`, or the end of the page
    static void boardIsGone();
    void fixStructure(bool pencilsShow) const;  // when their layer is next loaded
    void setMode(paintBoard::Mode mode);
    void replaceBrush(int brush) const;
    void addSticker(QzObject& sticker) const;
    void createTransformableObject(QzObject& copy) const;
    void removeObjectIfNeeded(QzObject& object) const;
    void removeDecorations(size_t kept) const;

    QzLayer* layer(const char* name) const;

private:
    bool isOpen() const { return m_scene && m_game; }
    CPaintGameHelper builder() const { return {*m_game, *m_scene.get()}; }
    stage::Node* nodeOf(const char* layerName) const;
    void parkCanvas() const;
    void removePage() const;
    void createColorPageObject() const;
    void createTexture() const;

    stage::Weak<QzScene> m_scene;
    std::unique_ptr<QzObjectStructPaintGame> m_game;  // a copy: the page of the game's button may be unloaded
    std::string m_mask;                               // of the designer
    paintBoard::Mode m_mode = paintBoard::colorMode;
    int m_currentPage = 0;
    bool m_ownsBackKey = false;
};
