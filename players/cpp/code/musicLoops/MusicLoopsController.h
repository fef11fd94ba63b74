#pragma once

#include <optional>
#include <vector>

#include "ControllerStructs.h"
#include "ControllersContainer.h"
#include "DraggableItemSlideMenu.h"
#include "MusicLoop.h"

namespace MusicLoopsGame {

// Decides which loop sits on which target, and tells the loop's object each step. Showing it is up to the
// page: the controller moves an object only while a finger holds it.
class MusicLoopsController : public Controller,
                             public DraggableItemSlideMenuDelegate,
                             public qzServices::GestureListener {
public:
    explicit MusicLoopsController(const ControllerContext& context);

    void handleTouchBegan(QzObject*) override;
    void handleTouchEnded(QzObject*) override;
    void handleTouchMoved(QzObject*) override;
    void handleMessage(QzObject* object, const std::string& message,
                       const std::vector<std::string>&) override;
    void clean() override;

    void itemSelected(stage::MenuItem& item) override;
    void itemDragBegan(stage::MenuItem& item, stage::Touch& touch) override;
    void itemDragMoved(stage::MenuItem& item, stage::Touch& touch) override;
    void itemDragEnded(stage::MenuItem& item, stage::Touch& touch) override;
    void handleTouchCancelled(stage::Touch&, const stage::TouchEvent&) override;

    void panGestureStarted() override;
    void onPan(stage::Point way) override;
    void pinchGestureStarted() override;
    void onPinch(float scale, stage::Point focus) override;
    void onTap() override;
    void gestureEnded(Gesture gesture) override;
    void gestureCancelled(Gesture gesture) override;

private:
    using Settings = QzInitMusicLoopsController;

    // --- Setting up
    void init(const Settings* settings, QzScene& scene);
    void initMusicLoops(const CBaseStringList& entries, QzScene& scene, const stage::Node* menu);
    void initMusicLoopsTargets(const CBaseStringList& entries, QzScene& scene);
    void setListenersAndRegisterWithTouchDispatcher(const Settings& settings);

    // --- The child's own loop
    bool hasCustomLoop() const;
    void toggleRecording(QzObject* sender);
    void handleStopRecording(QzObject* sender);
    static float useRecording(MusicLoop& loop);
    void toggleCustomPlay(QzObject* sender);

    // --- Fingers
    bool onTouchBegan(const stage::Touch& touch);
    bool isOnSlider(stage::Point finger) const;
    MusicLoop* getMusicLoopByMenuItem(const stage::MenuItem& item);
    void handleLoopMoved(MusicLoop& loop);
    void handleMusicLoopDropped();
    void breakOffDrag();
    void keepGesturesFromOthers(bool keep);

    // --- Placing
    void handleSnapping(MusicLoop& loop, MusicLoopsTarget& target);
    void snapLoopToTarget(MusicLoop& loop, MusicLoopsTarget& target);
    void removeLoopFromStage(MusicLoop& loop);
    void handleCustomLoopAddedToScene(MusicLoop& loop);
    void handleResetButtonPressed();
    void tell(const MusicLoop& loop, const std::string& notification);

    CreativeStructInterface& m_creative;
    LoopsPlayer m_player;
    std::vector<MusicLoopsTarget> m_targets;     // fixed after the set-up
    std::vector<MusicLoop*> m_placementHistory;  // the loops on the stage, in the order of their arrival
    stage::Weak<QzObject> m_removeZone, m_slider;
    stage::Rect m_activeArea;  // in frame pixels

    MusicLoop* m_customLoop = nullptr;  // the last one that was placed
    int m_loopsLength = 0;              // seconds
    bool m_recordScreenOpen = false;
    int m_recordTimer = 0, m_customTimer = 0;  // 0: not recording, not playing
    int m_customSoundId = -1;

    struct Drag {
        MusicLoop* loop = nullptr;  // null: there is no drag
        bool fromSlider = false;
        stage::Point start;  // of the object, for a pan
        MusicLoopsTarget* hoverTarget = nullptr;
    } m_drag;
    MusicLoop* m_currentLoop = nullptr;                // the one that was touched last
    std::optional<stage::Point> m_touchStartPosition;  // of its object, while a finger rests on it
    bool m_panActive = false, m_pinchActive = false, m_keepsGestures = false;
    float m_pinchStartScale = 1;

    WUX::GameScope m_scope;
};

}  // namespace MusicLoopsGame
