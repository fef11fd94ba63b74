/*
 * Loads an animated object from its scene file and plays the timelines in it by name.
 * createEngineNode reads the file and keeps its animation manager, with this object as the
 * delegate. startAnimations then notes each timeline in m_playing and runs it, and the manager
 * reports the end of every round, where it is played again or closed with its notification.
 * Without a node there is no manager, and requests to play do nothing.
 */
#include "QzObjectStructAnimation.h"

#include "CMService.h"
#include "Director.h"
#include "FileList.h"
#include "Journal.h"
#include "PostNotification.h"
#include "TextureCache.h"
#include "TraceScope.h"
#include "WUSprite.h"
#include "ZvbSimpleReader.h"
#include "qzLog.h"

namespace {
constexpr const char* notFound = "Animation not Found";

WUX::NodeLoaderLibrary* library() {
    // Built at the first call and kept for good, so the bare pointer returned stays valid for each
    // reader.
    static const stage::Ptr<WUX::NodeLoaderLibrary> classes = [] {
        auto made = stage::make<WUX::NodeLoaderLibrary>();
        made->registerClass<WUX::WUSprite>("WUSprite");
        return made;
    }();
    return classes.get();
}
}  // namespace

void QzObjectStructAnimation::letGo() {
    // The manager is shared and may outlive this object, so it must forget its delegate before the
    // pointer is dropped.
    if (m_timelines) m_timelines->setDelegate(nullptr);
    m_timelines = nullptr;
    m_playing.clear();
}

void QzObjectStructAnimation::AddResourcesToList(FileList& files) const {
    Declared::AddResourcesToList(files);
    // The path isn't flagged File, so the scene file is added here along with what it names.
    files.add(path.getString());
    for (const std::string& name : WUX::ZvbSimpleReader::filesNamedIn(path.getString())) files.add(name);
}

void QzObjectStructAnimation::reset() {
    letGo();
    QzObject::reset();
}

stage::Node* QzObjectStructAnimation::createEngineNode(QzLayer*) {
    // Names left in m_playing from an earlier node would make startAnimations refuse them as
    // already running.
    letGo();
    const std::string sceneFile = path.getString();
    WUX::ZvbSimpleReader reader(library());
    stage::Node* node = sceneFile.empty() ? nullptr : reader.readNode(sceneFile);
    if (!node) {
        stage::messageBox(sceneFile.empty() ? "qzPath is empty" : "missing zvb file:" + sceneFile, notFound);
        return nullptr;
    }
    m_timelines = reader.getAnimationManager();
    m_timelines->setDelegate(this);
    return node;
}

void QzObjectStructAnimation::startAnimations(const std::string& name, const std::string& closeNotification,
                                              bool resetBaseValues, int repeat, bool interactive) {
    const TraceScope trace("QzObjectStructAnimation:startAnimations");
    if (!m_timelines) {
        qzLog(6, "QZ", "QzObjectStructAnimation:startAnimations - animation manager is NULL");
        return;
    }
    if (m_timelines->getSequenceId(name) == -1)
        return stage::messageBox("animation:" + name + " doesn't exist", notFound);
    if (interactive)
        for (const auto& [playing, timeline] : m_playing) m_timelines->resetAnimations(playing, true);
    // An entry that exists keeps its first notification and count. The new one is stored before
    // the run, so that its end can be matched.
    if (m_playing.try_emplace(name, Timeline{closeNotification, repeat, resetBaseValues}).second)
        m_timelines->runAnimations(name, 0, resetBaseValues);
    else
        qzPrint("QzObjectStructAnimation:startAnimations - animationName %s is already running !",
                name.c_str());
}

void QzObjectStructAnimation::stopAnimation(const std::string& name) {
    // The round under way still finishes, and its notification is still sent.
    if (const auto playing = m_playing.find(name); playing != m_playing.end()) playing->second.repeat = 1;
}

void QzObjectStructAnimation::completedAnimationSequenceNamed(WUX::WUZVBAnimationManager& manager,
                                                              const std::string& name) {
    qzPrint("QzObjectStructAnimation:completedAnimationSequenceNamed - finished animation %s ", name.c_str());
    const auto playing = m_playing.find(name);
    // Timelines started by runAnimation with a name alone have no entry and end here.
    if (playing == m_playing.end()) return;
    Timeline& timeline = playing->second;
    if (timeline.repeat == -1 || timeline.repeat >= 2) {
        // A count of 3 goes to 2 and then 1, each with another run, so three rounds play in all.
        if (timeline.repeat != -1) --timeline.repeat;
        return manager.runAnimations(name, 0, timeline.resetBaseValues);
    }
    // Saved first, because erasing destroys the entry that `timeline` refers to.
    const std::string notification = std::move(timeline.closeNotification);
    m_playing.erase(playing);
    // Whoever hears it may delete this object.
    if (notification.empty()) return;
    // From here on only the local string and a static are used, which stay valid if the object is
    // gone.
    if (ms_pAnimationManager) ms_pAnimationManager->onStopAnimation(notification);
    postNotification(notification);
}

std::vector<std::string>* QzObjectStructAnimation::getTimelines() const {
    // No pointer to it is kept here, so the caller has to delete it. Without a node it is empty,
    // not null.
    auto* names = new std::vector<std::string>;
    if (m_timelines)
        for (const auto& sequence : m_timelines->sequences()) names->push_back(sequence.name);
    return names;
}

void QzObjectStructAnimation::runAnimation(const std::string& name) {
    if (m_timelines) m_timelines->runAnimations(name);
}

void QzObjectStructAnimation::replaceChildSpriteImage(const std::string& child,
                                                      const std::string& imageName) {
    const std::string picture = WUX::CMService::lookForFile(imageName);
    // A picture that isn't found leaves the sprite as it is.
    if (m_timelines && !picture.empty())
        m_timelines->replaceChildSpriteTexture(child, stage::Director::get().textures().add(picture));
}

WUX::ComponentHandle* QzObjectStructAnimation::getComponent(const std::string& name) {
    // The cast picks the interface's part of this object, one of several bases. Each call makes a
    // new handle.
    return name == "IAnimationComponent"
               ? new WUX::ComponentHandle(static_cast<WUX::IAnimationComponent*>(this))
               : QzObject::getComponent(name);
}
