/*
 * Changes what the node of an object shows: another image of its list, a texture by name, or
 * numbered pictures in turn; it also starts the timelines of animation objects. The single changes
 * pass through change(), which gets the swap as a function and runs it at once or as part of a
 * fade. Names are looked up as files first, and as frames of loaded sheets if there is no such
 * file.
 */
#include "PictureActions.h"

#include <map>

#include "Actions.h"
#include "CActionsFactory.h"
#include "CGameHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CVarsContainer.h"
#include "Director.h"
#include "FeatureState.h"
#include "FileStructs.h"
#include "FrameCache.h"
#include "IImageReplacer.h"
#include "ImageStructs.h"
#include "Logger.h"
#include "PuzzlePieces.h"
#include "QzObjectStructAnimation.h"
#include "SceneSaveFileOperations.h"
#include "TextureCache.h"
#include "qzLog.h"

// Other pictures on objects.

using Interfaces = CQZActionsInterfaces;
using namespace stage;

namespace {
// Two tags, because replaceImage gives way to a running fade of its own kind, while changeTexture
// ends fades of both kinds.
constexpr int imageFade = 83665, textureFade = 83664;  // tags

// Fades count in whole seconds; shorter ones change the picture at once.
void change(Node& node, float duration, int fadeType, int fadeTag, const std::function<void()>& picture) {
    // The fraction is cut off: 1.9 fades for one second, and 0.9 doesn't fade.
    const int seconds = static_cast<int>(duration);
    if (seconds < 1 || fadeType < 0) return picture();
    if (fadeType == valueOf(CReplaceSpriteFadeTypeEnumData, "follow")) {
        // The swap happens while nothing is visible. Three seconds are split into 1.5 and 1.5; the
        // division is by a double, or odd numbers would lose a half on each side.
        node.run(Sequence::create(FadeOut::create(seconds / 2.), Call::create(picture),
                                  FadeIn::create(seconds / 2.)),
                 fadeTag);
        return;
    }
    // The old picture goes while the new one comes.
    Sprite* old = CGameHelper::copySprite(dynamic_cast<Sprite*>(&node));
    // Comes after the copy, which must still show the old picture.
    picture();
    node.run(FadeIn::create(seconds), fadeTag);
    // What is no sprite or has no parent can't have a copy beside it, so only the new picture
    // fades in.
    if (!old || !node.parent()) return;
    old->setColor(node.color());
    node.parent()->addChild(old, node.zOrder());
    // The copy belongs to the parent and takes itself away when it is invisible.
    old->run(Sequence::create(FadeOut::create(seconds), RemoveSelf::create()));
}

// From the sheet that the object names beside its image, or else from any that was loaded.
Frame* frameOf(const QzObject& object, size_t image, const std::string& name) {
    return Director::get().frames().find(name, object.image.getAttribute(image, "spriteSheet"));
}

bool isSeen(const Node& node) {
    const Size window = Director::get().winSize();
    // The box of a node is in the space of its parent, so it is brought to the window before it is
    // cut. Other nodes that cover it aren't considered.
    const Rect shown =
        (node.parentToWorld() * node.boundingBox()).intersected({0, 0, window.width, window.height});
    return node.shown() && node.shownOpacity() && shown.width > 0 && shown.height > 0;
}

// The one that is asked for, or else the next. A fade from one image to another isn't disturbed.
void replaceImage(const QzActionStructReplaceSprite& data, const ActionInfo& info, bool appears) {
    qzPrint("In Replace image update time %f", 1.0);
    const QzObject& object = *info.pQzObject.get();
    const IImageReplacer* images = Interfaces::ms_pImageReplacer;
    Node* node = object.getEngineNode();
    if (!object.image.getStringListSize())
        return qzPrint("CQZReplaceSpriteWithNextImage::applyData() --> Image list is empty!!");
    if (!node || !images || node->actionByTag(imageFade)) return;
    // A negative index means that the group has no image yet.
    const bool isFirst = appears && images->getGroupImageIndex(object.imageGroupIndex.getInt()) < 0;
    // A whole number from content goes before a fractional one, which is cut: 2.7 asks for image
    // 2. Labels ignore both and take the next text.
    const int image = object.isLabel()               ? IImageReplacer::none
                      : !data.intValue.atDefault()   ? data.intValue.getInt()
                      : !data.floatValue.atDefault() ? static_cast<int>(data.floatValue.getFloat())
                                                     : IImageReplacer::none;
    const int next = image != IImageReplacer::none ? image : isFirst ? 0 : images->getNextImageIndex(&object);
    // Texts change at once, and nothing fades for a picture that is missing.
    const std::string name = object.image.getStringSafely(size_t(next));
    const bool fades = !object.isLabel() &&
                       (!WUX::CMService::lookForFile(name).empty() || frameOf(object, size_t(next), name));
    // With "follow" the function runs only after half of the fade. It therefore holds the index
    // itself and asks again whether the object is still there.
    change(*node, fades ? data.actionDuration.getFloat() : 0, data.fadeType.getEnum(), imageFade,
           [next, shown = info.pQzObject] {
               if (shown && Interfaces::ms_pImageReplacer)
                   Interfaces::ms_pImageReplacer->replaceSpriteImage(shown.get(), next);
           });
}

// What isn't seen when its group starts, and whose image group has no image yet, begins with its first one.
Action* CQZReplaceSpriteWithNextImage(const QzActionStructReplaceSprite& data, const ActionInfo& info) {
    const Node* node = info.pQzObject->getEngineNode();
    // Asked while the action is made: when the call below plays, another action of the group may
    // already have shown the object.
    const bool appears = !info.pQzObject->imageGroupIndex.atDefault() && node && !isSeen(*node);
    return Call::create([&data, info, appears] {
        // `data` is only referred to, so the pointer to the action's struct is checked before it
        // is used. The other delayed calls here do the same.
        if (info.pQzActionStruct && info.pQzObject) replaceImage(data, info, appears);
    });
}

// The object's own images stay what they are.
void CQZChangeTexture(const QzActionStructFile& data, const ActionInfo& info) {
    const std::string name = data.file.getString(),
                      file = SceneSaveFileOperations::lookForFile(info.pQzObject->m_pLayer.get(), name);
    qzPrint("CQZChangeTexture::update changing to %s", name.c_str());
    // A name without a file may be that of a frame in a sheet.
    Frame* frame = file.empty() ? Director::get().frames().find(name) : nullptr;
    // For a frame the texture is that of its whole sheet, and the frame picks the part. If neither
    // a file nor a frame was found, the plain name goes to the texture cache.
    changeTexture(*info.pQzObject.get(),
                  frame ? frame->texture() : Director::get().textures().add(file.empty() ? name : file),
                  data.actionDuration.getFloat(), data.fadeType.getEnum(), frame);
}

// Numbered pictures, one after another. A newer one on the same object takes over.
struct CQZAnimationAction : IntervalAction {
    void init(const QzActionStructAnimation& animation, const ActionInfo& context) {
        info = context;
        data = &animation;
        index = size_t(info.pQzObject->activeImageIndex.getInt());
        image = info.pQzObject->image.getStringSafely(index);
        // Counts both ends and either direction: 1 to 12 and 12 to 1 are both 12 frames. The 64
        // bits keep the difference of extreme numbers from overflowing.
        frames = std::abs(int64_t(data->frameEnd.getInt()) - data->frameBegin.getInt()) + 1;
        // As unsigned, −1 becomes 4294967295 rounds, which a double holds for any number of frames
        // without wrapping. Two rounds of 12 frames at a delay of 0.1 are 24 steps in 2.4 seconds.
        steps = double(frames) * static_cast<unsigned>(data->actionRepeat.getInt());  // −1: for ever
        IntervalAction::init(steps * data->animationDelay.getFloat());
        qzPrint("CQZAnimationAction::applyData %s duration %f", image.c_str(),
                steps * data->animationDelay.getFloat());
    }
    void start(Node* node) override {
        IntervalAction::start(node);
        shown = -1;
        // Taking this place is what ends an older animation: its drives() turns false, and it
        // stops at its next update.
        if (info.pQzObject) info.pQzObject->m_pCurrentAnimation = this;
    }
    void update(float progress) override {
        if (!info.pQzActionStruct || !drives()) return IntervalAction::stop();
        const int first = data->frameBegin.getInt(), last = data->frameEnd.getInt();
        // The end needs a case of its own: there the step equals the number of steps, and its
        // remainder of 0 would show the first frame again.
        if (progress == 1) return show(restores() ? first : last);
        constexpr double rounding = 0.001;
        // A product that should be 7 may come out as 6.9999998 and would be cut to 6; the small
        // addition prevents that.
        const auto step = static_cast<int64_t>(steps * progress + rounding);
        // Updates come more often than steps, and the file is looked up only when the step
        // changes.
        if (step == std::exchange(shown, step)) return;
        // Step 14 of 12 frames is frame 2 of the second round: picture 3 when counting from 1 to
        // 12, picture 10 when counting from 12 to 1.
        const int64_t frame = step % frames;
        show(static_cast<int>(last < first ? first - frame : first + frame));
    }
    void stop() override {
        // Also puts the first picture back when the action is stopped early. An animation that was
        // replaced must not do so, or it would paint over the newer one.
        if (info.pQzActionStruct && drives() && restores()) show(data->frameBegin.getInt());
        IntervalAction::stop();
    }

private:
    bool drives() const { return info.pQzObject && info.pQzObject->m_pCurrentAnimation == this; }
    bool restores() const { return data->animationRestoreOriginalFrame.getBool(); }
    void show(int frame) const {
        const std::string name = data->fileOf(frame, image), path = WUX::CMService::lookForFile(name);
        // The sheet is tried only when no file is found. If that fails as well, the error is
        // logged and the sprite still gets the plain name.
        Frame* const inSheet = path.empty() ? frameOf(*info.pQzObject.get(), index, name) : nullptr;
        if (path.empty() && !inSheet)
            WUX::Logger::instance().logEvent(WUX::logErrors, "can not find file:" + name, 50);
        if (auto* sprite = dynamic_cast<Sprite*>(target()))
            inSheet ? sprite->setFrame(inSheet) : sprite->setPicture(path.empty() ? name : path);
    }

    ActionInfo info;
    const QzActionStructAnimation* data = nullptr;
    size_t index = 0;
    std::string image;
    int64_t frames = 1;
    double steps = 0;
    int64_t shown = -1;
};

Action* animation(const QzActionStructAnimation& data, const ActionInfo& info) {
    return createPooled<CQZAnimationAction>(data, info);
}

void startAnimation(const QzActionStructStartAnimation& data, const ActionInfo& info,
                    const std::string& timeline) {
    qzPrint("CQZStartAnimation::update start animation");
    auto* object = dynamic_cast<QzObjectStructAnimation*>(info.pQzObject.get());
    if (!object) return qzLog(6, "QZ", "CQZStartAnimation::update - not an object of type animation");
    object->startAnimations(timeline, data.onCloseNotification.getString(), data.resetBaseValues.getBool(),
                            data.actionRepeat.getInt(), data.interactive.getBool());
}

void CQZStartAnimation(const QzActionStructStartAnimation& data, const ActionInfo& info) {
    startAnimation(data, info, data.name.getString());
}

// Shows authors all timelines of a scene file, one more whenever the group starts. A label may tell its name.
Action* CQZStartAnimationDebugPlayer(const QzActionStructStartAnimation& data, const ActionInfo& info) {
    constexpr const char* shown = "debugPlayerTimeline";
    const auto* object = dynamic_cast<const QzObjectStructAnimation*>(info.pQzObject.get());
    // getTimelines hands over a vector that the caller owns, so it is released on return.
    const std::unique_ptr<std::vector<std::string>> names(object ? object->getTimelines() : nullptr);
    if (!names || names->empty()) return nullptr;
    auto next = std::ranges::find(*names, WUX::variables().getStringVar(shown));
    // With A, B and C, a stored A leads to B, while C or an unknown name leads to A. The increment
    // runs only when the name was found, so it never goes past the end.
    if (next == names->end() || ++next == names->end()) next = names->begin();
    WUX::variables().setVar(shown, *next, false);
    // The name is copied, as the list is gone when the call plays.
    return Call::create([&data, info, name = *next] {
        if (info.pQzActionStruct) startAnimation(data, info, name);
    });
}

// Until the page ends, whatever layers close meanwhile.
struct LoadedSheets : WUX::FeatureState {
    std::map<std::string, Ptr<Sheet>> sheets;
};

// Pictures that share a file, before the first of them is needed.
void CQZLoadAtlasMap(const QzActionStructDataFile& data, const ActionInfo&) {
    const std::string name = data.data.getString();
    // Loading the same name again replaces its entry, so the page holds one sheet for each name.
    WUX::pageState<LoadedSheets>().sheets[name] = Director::get().frames().addSheet(name);
}

void CQZSetImageGroupIndex(const QzActionStructSetImageGroup& data, const ActionInfo&) {
    if (Interfaces::ms_pImageReplacer)
        Interfaces::ms_pImageReplacer->setGroupImageIndex(data.imageGroupIndex.getInt(),
                                                          data.imageIndex.getInt(), data.colorIndex.getInt());
}
}  // namespace

void changeTexture(const QzObject& object, Texture* texture, float duration, int fadeType, Frame* frame) {
    auto* sprite = dynamic_cast<Sprite*>(object.getEngineNode());
    if (!sprite || !texture) return;
    // A fade that is under way ends now, or its picture would come after this one.
    for (const int tag : {imageFade, textureFade})
        if (Action* fade = sprite->actionByTag(tag)) {
            // Runs the fade to its end, including a swap that is still to come. Stopping it alone
            // would leave the sprite half transparent.
            fade->update(1);
            sprite->stopAction(fade);
        }
    // The texture and the frame are kept alive until the swap, but the sprite and the object are
    // not: if the sprite has gone by then, nothing is changed.
    change(*sprite, duration, fadeType, textureFade,
           [texture = Ptr<Texture>(texture), frame = Ptr<Frame>(frame), shown = Weak<Sprite>(sprite),
            of = Weak<const QzObject>(&object)] {
               if (!shown) return;
               // Read before the new texture is set, which may bring its own size. A width of 0
               // isn't carried over to the new picture.
               const Size size = shown->contentSize();
               shown->setTexture(texture.get());
               if (shown->setFrame(frame.get()) && size.width > 0) shown->setContentSize(size);
               // A mask was drawn into a texture, which lies upside down.
               if (dynamic_cast<const MaskedPicture*>(of.get())) shown->setFlipY(of->flipY.getBool());
           });
}

void registerPictureActions(CActionsFactory& actions) {
    actions.add("replaceSpriteWithNextImage", CQZReplaceSpriteWithNextImage);
    actions.add("changeTexture", CQZChangeTexture);
    actions.add("setImageGroupIndex", CQZSetImageGroupIndex);
    actions.add("loadAtlasMap", CQZLoadAtlasMap);
    actions.add("animation", animation);
    actions.add("startAnimation", CQZStartAnimation);
    actions.add("startAnimationDebugPlayer", CQZStartAnimationDebugPlayer);
}
