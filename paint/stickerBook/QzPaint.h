#pragma once

#include <optional>

#include "CommonMembers.h"
#include "IFuncCallInterface.h"
#include "QzObject.h"
#include "StickerBookFile.h"
#include "TargetedTouchDelegate.h"

class PaintMgr;

inline constexpr MemberClass CParticlesPlistFiles{"The files that hold the particles plist"};
inline constexpr MemberClass CXmlPath{"xml that hold all sticker book data."};

// A canvas that content drives by function calls. Its corners say where fingers paint, its first image lies
// behind the painting and its second is a frame on top. It is saved with its layer, in files of its own.
class QzPaint : public Declared<QzPaint, QzObject>, public IFuncCallInterface, public TargetedTouchDelegate {
public:
    CBaseStringList particlesPlistFiles{*this, "qzParticlesPlistFiles", CParticlesPlistFiles, File};
    CBaseString zoomInSoundFile{*this, "qzZoomInSoundFile", CSoundFile, "", File};
    CBaseString zoomOutSoundFile{*this, "qzZoomOutSoundFile", CSoundFile, "", File};
    CBaseString xmlPath{*this, "qzXmlPath", CXmlPath};  // read once, when the page is next built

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

    bool saveObject(const std::string& layerFile) override;
    void cleanUpAfterSave() override;

protected:
    std::optional<StickerBookFile> takeSavedFile();
    // Writes the file, and its pictures into the same folder. False when one of them couldn't be written, and
    // while it isn't on a page.
    bool saveDrawing(const std::string& path) const;
    virtual bool savePictures(const std::string& folder, StickerBookFile& contents) const;

private:
    std::optional<CBaseString> m_toShow;  // what `xmlPath` says, but for the moment in which it is saved
};
