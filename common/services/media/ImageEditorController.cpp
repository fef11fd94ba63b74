/*
 * Lets the user shift and enlarge a picture above a bar with two buttons, and hands what the
 * window then shows to an observer as a new image. editImage() puts the editor on the running page
 * and claims the gestures. These reach the picture through the recogniser, while touches on the
 * buttons are passed on to the menu by hand. Done draws the picture and leaves at once; back
 * reports the cancel and fades out. Either way closeEditor() gives back touches, gestures and
 * area.
 */
#include "ImageEditorController.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "Actions.h"
#include "GameHelpers.h"
#include "ImageUtils.h"
#include "OwnPictures.h"
#include "QZSimpleAudioEngine.h"
#include "RenderTexture.h"
#include "Scene.h"
#include "SpriteMenuItem.h"
#include "Texture2DMutable.h"
#include "View.h"

using namespace stage;
using qzServices::GestureRecognizer;

namespace {
constexpr float barPercent = 10.7f;  // of the window's height

void playButtonSound() { audio().playEffect("Tinsora/sounds/painter/select_draw.mp3"); }
}  // namespace

bool ImageEditorController::init() {
    if (!Layer::init()) return false;
    // The bar's height is rounded down to a whole number, and twice the middle is the full width
    // of the window.
    const float middle = xPercentageToPoint(50), height = std::floor(yPercentageToPoint(barPercent));
    // Without its picture the bar is left out, but the buttons are still placed as if it were
    // there.
    if (Sprite* bar = createOwnPicture("platform/camera/bar.png")) {
        bar->setCorner(12);
        bar->setContentSize({2 * middle, height});
        bar->setPosition(middle, height / 2);
        addChild(bar, 101);
    }
    const auto button = [](const std::string& normal, const std::string& selected,
                           MenuItem::Callback pressed) {
        return SpriteMenuItem::create(createOwnPicture("platform/camera/" + normal),
                                      createOwnPicture("platform/camera/" + selected), nullptr,
                                      std::move(pressed));
    };
    auto* done = button("ok_button.png", "ok_button.png", [this](MenuItem*) { doneButtonPressed(); });
    auto* back = button("back_press.png", "back.png", [this](MenuItem*) { backButtonPressed(); });
    done->setPosition(middle, height / 2);
    back->setPosition(back->contentSize().width / 2, height / 2);
    m_buttonsMenu = Menu::create({done, back});
    m_buttonsMenu->setTouchEnabled(false);  // it gets its touches from the editor
    addChild(m_buttonsMenu.get(), 101);
    return true;
}

void ImageEditorController::editImage(ImageEditorObserver* observer, const Image& image, Size targetSize) {
    Scene* page = Director::get().runningScene();
    m_imageSprite = Sprite::create(Texture2DMutable::create(image));
    // Without a page or a texture the observer hears of a cancel at once, and the editor neither
    // joins a page nor listens to anything.
    if (!page || !m_imageSprite) {
        if (observer) observer->ImageEditorOnCancel();
        return;
    }
    m_observer = observer;
    m_targetSize = targetSize;
    // Half the window plus the bar, 60.7 percent: a picture as high as the window stands with its
    // lower edge on the bar.
    m_imageSprite->setPosition(percentageToLocation({50, 50 + barPercent}));
    addChild(m_imageSprite.get(), 0);
    page->addChild(this, page->highestChildZ());

    // GestureListener::onPinch() refuses the limits themselves, so a pinch leaves the scale above
    // 1 and below 2.3.
    m_minScale = 1;
    m_maxScale = 2.3f;
    GestureRecognizer& recognizer = GestureRecognizer::Instance();
    recognizer.listen(*this, Gesture::pinch);
    // One finger is enough to drag, and swipes are declined, so the picture is never flung.
    recognizer.listen(*this, Gesture::pan, 1, false);
    const Size frame = Director::get().view().frameSize();
    recognizer.setActiveRect(this, {0, 0.1f * frame.height, frame.width, 0.9f * frame.height});
    setTouchPriority(std::numeric_limits<int>::min());
    setTouchEnabled(true);
}

// It may run twice, from the back button and again when the editor leaves the stage. The second
// time the recogniser finds neither listener nor claim and does nothing.
void ImageEditorController::closeEditor() {
    setTouchEnabled(false);
    GestureRecognizer::Instance().stop(*this);
    GestureRecognizer::Instance().restoreActiveRect(this);
}

void ImageEditorController::onLeaveStage() {
    Layer::onLeaveStage();
    closeEditor();
}

// --- The buttons

bool ImageEditorController::onTouchBegan(Touch& touch, const TouchEvent& event) {
    // The touch that the menu accepted is remembered, so that its later moves and its end reach
    // the menu and those of other fingers don't. The editor takes the touch in either case.
    if (m_buttonsMenu->onTouchBegan(touch, event)) m_menuTouch = &touch;
    return true;
}

void ImageEditorController::onTouchMoved(Touch& touch, const TouchEvent& event) {
    if (m_menuTouch == &touch) m_buttonsMenu->onTouchMoved(touch, event);
}

void ImageEditorController::onTouchEnded(Touch& touch, const TouchEvent& event) {
    if (m_menuTouch == &touch) m_buttonsMenu->onTouchEnded(touch, event);
}

void ImageEditorController::onTouchCancelled(Touch& touch, const TouchEvent& event) {
    if (m_menuTouch == &touch) m_buttonsMenu->onTouchCancelled(touch, event);
}

void ImageEditorController::doneButtonPressed() {
    playButtonSound();
    const Size window = Director::get().winSize();
    // The strip that the bar hid isn't left empty while the picture has more to show above the window.
    const Rect box = m_imageSprite->boundingBox();
    // In a window of 1000, a picture from 107 to 1150 sinks by 107 to the lower edge. One from 107
    // to 1050 sinks by 50 only, since more would leave a gap at the top. A picture that ends below
    // the top isn't moved.
    const float down = std::max(0.f, std::min(box.minY(), box.maxY() - window.height));
    m_imageSprite->setPosition(m_imageSprite->position() - Point{0, down});
    auto* capture = RenderTexture::create(static_cast<int>(window.width), static_cast<int>(window.height));
    capture->begin();
    // Only the picture is drawn, so the bar and the buttons don't get into the result.
    m_imageSprite->visit();
    capture->end();
    removeFromParent();
    if (m_observer)
        m_observer->ImageEditorOnSuccess(
            ImageUtils::scaleImageToTargetSize(capture->newImage(), m_targetSize, false));
}

void ImageEditorController::backButtonPressed() {
    playButtonSound();
    // This comes before the fading, so that no finger moves the picture or presses a button in the
    // half second that the editor still stands on the page.
    closeEditor();
    constexpr float seconds = 0.5f;
    for (const auto& part : getAllChildrenOfNode(*this)) part->run(FadeOut::create(seconds));
    run(Sequence::create(Delay::create(seconds), RemoveSelf::create()));
    // The observer is told at once, while the editor is still fading.
    if (m_observer) m_observer->ImageEditorOnCancel();
}

// --- The picture

// It covers the window above the bar. One that is too small for that stays in the lower left corner.
void ImageEditorController::placeImage(Point wanted) {
    const Size size = m_imageSprite->boundingBox().size(), window = Director::get().winSize();
    const Point half{size.width / 2, size.height / 2};
    // In a window 1000 wide, a picture of 1400 may have its middle from 300, where its right edge
    // touches, to 700, where its left one does. For one of 600 the lower limit, 700, exceeds the
    // upper, 300. The outer min lets the upper one win, where std::clamp would demand limits in
    // order. Upwards the bar's height is added, so the lower edge may rise as far as the bar.
    m_imageSprite->setPosition(
        std::min(std::max(wanted.x, window.width - half.x), half.x),
        std::min(std::max(wanted.y, window.height - half.y), half.y + yPercentageToPoint(barPercent)));
}

void ImageEditorController::onPinch(float scale, Point focus) {
    // The middle is noted before the pinch and restored after it, within the limits for the new
    // size. The picture thus grows around its own middle and not around the fingers.
    const Point position = m_imageSprite->position();
    GestureListener::onPinch(scale, focus);  // which would place it like a page
    placeImage(position);
}

void ImageEditorController::panGestureStarted() { m_imagePanStart = m_imageSprite->position(); }

// The whole way is added to the starting place. A finger that went beyond a limit has to come back
// as far before the picture follows again.
void ImageEditorController::onPan(Point way) { placeImage(m_imagePanStart + Point{way.x, -way.y}); }
