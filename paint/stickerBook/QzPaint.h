#pragma once

#include "CommonMembers.h"
#include "IFuncCallInterface.h"
#include "QzObject.h"
#include "TargetedTouchDelegate.h"

class PaintMgr;

inline constexpr MemberClass CParticlesPlistFiles{"The files that hold the particles plist"};

// A canvas that content drives by function calls. Its corners say where fingers paint, its first image lies
// behind the painting and its second is a frame on top.
class QzPaint : public Declared<QzPaint, QzObject>, public IFuncCallInterface, public TargetedTouchDelegate {
public:
    CBaseStringList particlesPlistFiles{*this, "qzParticlesPlistFiles", CParticlesPlistFiles, File};
    CBaseString zoomInSoundFile{*this, "qzZoomInSoundFile", CSoundFile, "", File};
    CBaseString zoomOutSoundFile{*this, "qzZoomOutSoundFile", CSoundFile, "", File};

    PaintMgr* paintMgr() const;  // null while it isn't on a page
    Appearance appearance() const override {
        return {.needsImage = false, .takesOpacity = false, .takesFlips = false};
    }
    stage::Node* createEngineNode(QzLayer* layer) override;

    IFuncCallInterface* getFuncCallInterface() override { return this; }
    const Functions& functions() const override;

    bool isHandleTouches() const override { return true; }
    bool handleTouchBegan(stage::Touch& touch, const stage::TouchEvent& event) override;
    void handleTouchMoved(stage::Touch& touch, const stage::TouchEvent& event) override;
    void handleTouchEnded(stage::Touch& touch, const stage::TouchEvent& event) override;
    void handleTouchCancelled(stage::Touch& touch, const stage::TouchEvent& event) override;
};
