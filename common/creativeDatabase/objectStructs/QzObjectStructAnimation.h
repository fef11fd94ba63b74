#pragma once

#include "QzLayer.h"
#include "WUZVBAnimationManager.h"

// What an animated object plays, only while it is on a page.
struct PlayingTimelines {
    struct Timeline {
        std::string closeNotification;  // "" = nobody waits for its end
        int repeat;                     // how often it still plays, −1 for ever
        bool resetBaseValues;
    };
    std::map<std::string, Timeline> m_playing;
    stage::Ptr<WUX::WUZVBAnimationManager> m_timelines;
};

// An object that was drawn, and animated, in a scene file.
class QzObjectStructAnimation : public Declared<QzObjectStructAnimation, QzObject>,
                                public WUX::IAnimationComponent,
                                public WUX::ZvbAnimationDelegate,
                                private NotCopied<PlayingTimelines> {
public:
    CBaseString path{*this, "qzPath", CFile};
    // Where it is touched, in percent around its node; unless it is a "block", only on its sprites.
    CBaseRect boundingBox{*this, "qzBoundingBox", CBoundingBox};
    CBaseString boundingBoxType{*this, "qzBoundingBoxType", CType, "block"};

    // Told of the notification that a timeline ends with, before others hear it.
    static inline WUX::IAnimationManager* ms_pAnimationManager = nullptr;

    QzObjectStructAnimation() = default;
    QzObjectStructAnimation(const QzObjectStructAnimation&) = default;
    QzObjectStructAnimation& operator=(const QzObjectStructAnimation&) = default;
    ~QzObjectStructAnimation() override { letGo(); }

    stage::Node* createEngineNode(QzLayer* layer) override;
    void reset() override;
    void AddResourcesToList(FileList& files) const override;  // what its scene file names

    // `interactive`: all that plays begins anew. One that plays already isn't started again.
    void startAnimations(const std::string& name, const std::string& closeNotification, bool resetBaseValues,
                         int repeat, bool interactive);
    void stopAnimation(const std::string& name);  // at the end of its round
    bool isAnimationRunning(const std::string& name) const { return m_playing.contains(name); }

    // --- Scripts
    std::vector<std::string>* getTimelines() const override;
    void runAnimation(const std::string& name) override;
    void runAnimation(const std::string& name, const std::string& closeNotification, bool resetBaseValues,
                      int interactive, bool repeat) override {
        startAnimations(name, closeNotification, resetBaseValues, repeat, interactive != 0);
    }
    void replaceChildSpriteImage(const std::string& child, const std::string& image) override;
    using QzObject::getComponent;
    WUX::ComponentHandle* getComponent(const std::string& name) override;

    void completedAnimationSequenceNamed(WUX::WUZVBAnimationManager& manager,
                                         const std::string& name) override;
    Appearance appearance() const override {
        return {.needsImage = false, .takesOpacity = false, .flipsByScale = true};
    }

private:
    void letGo();
};
