/*
 * Builds a message box as a layer of the scene, out of pictures, labels and a menu, and loads it
 * at once. Action groups on the paper open and close it. A pressed button arrives in menuCallback,
 * which starts the closing by a notification and passes on the button's index; after unloading,
 * unloadCompleted takes the layer out of the scene. The order in which show adds objects and
 * groups matters, because menuCallback finds them by index.
 */
#include "CMessageBoxLayer.h"

#include "BuildObjects.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "FindLayers.h"
#include "GroupBuilder.h"
#include "IContentController.h"
#include "LabelStructs.h"
#include "LanguageDictionaryService.h"
#include "MenuStructs.h"
#include "NewActions.h"
#include "OwnPictures.h"
#include "Post.h"

namespace {
const std::string boxLayer = "messageBox", boxFiles = "platform/misc/messageBox/msgBox";
// Posted by menuCallback and awaited by one of the closing groups on the paper.
const std::string closeBox = "MessageBoxCloseIndicator";
constexpr float popTime = 0.7f;
}  // namespace

void CMessageBoxLayer::show(QzScene& scene, const std::string& title, const std::string& text,
                            std::vector<std::string> buttons, Pressed pressed) {
    IContentController* book = CQZActionsInterfaces::ms_pContentController;
    // One box at a time: while one is loaded, a further request is dropped and its pressed is
    // never called.
    if (!book || book->checkIfLayerIsLoaded(boxLayer)) return;
    const auto box = std::make_shared<CMessageBoxLayer>();
    box->m_scene = &scene;
    box->m_pressed = std::move(pressed);
    box->setGenerated(true);
    box->name.setString(boxLayer);
    box->loadAtInit.setBool(false);
    // The box starts at nothing, and the paper's automatic group brings the whole layer up to 1.
    box->scale.setFloat(0);

    // The shade has to be added first and the paper second, since menuCallback takes child 1 for
    // the paper.
    QzObject& shade = box->addPicture("BlockingView.png", {50, 50});
    shade.opacity.setInt(0);
    shade.scale.setFloat(1000);
    group(shade, "automatic").then(fadeTo(255, popTime));

    const bool landscape = WUX::ConfigurationService::instance().isLandscape();
    // Used for the size of the paper as well as for the place of the close picture, so a change
    // affects both.
    const Percentages close = landscape ? Percentages{77, 70} : Percentages{84, 66};
    const float beside = landscape ? 23.52f : 40;  // room for three buttons
    QzObject& paper = CCreativeStructHelper::addPanel(*box, boxFiles + "Background.png", {50, 50},
                                                      panelSizeBy(close, {beside, 36.4f}), 60);
    CCreativeStructHelper::setCorners(paper, 0, 100, 0, 100);
    group(paper, "automatic").onLayer().then(springy(scaleTo(1, popTime)));
    // These become groups 1 and 2 of the paper, after the opening one, and menuCallback relies on
    // that. Unloading comes last so that the shrinking can be seen. A touch on the paper closes
    // the box without calling pressed.
    for (GroupBuilder closing : {notificationGroup(paper, closeBox), group(paper, "onTouchesBegan")})
        closing.onLayer().then(eased(scaleTo(0, popTime), "easeBackIn")).then(unloadLayer(boxLayer));

    box->addText(title, 40, 28, {18, 40, 55});
    box->addText(text, 28, 20, {40, 40, 40});
    // Always three entries: {"OK"} becomes "OK", "", "" and the empty ones are skipped later,
    // while a fourth is cut off.
    buttons.resize(3);
    box->addButtons(buttons);
    box->addPicture("CloseButton.png", close);
    // loadLayer gets only the name, so the box has to be in the scene before.
    scene.reinsertLayer(box);
    book->loadLayer(boxLayer);
}

QzObject& CMessageBoxLayer::addPicture(const char* file, stage::Point place) {
    return CCreativeStructHelper::addPicture(*this, boxFiles + file, place);
}

void CMessageBoxLayer::addText(const std::string& text, float y, float size, std::array<int, 3> color) {
    // Casting to a reference throws if the created object isn't a label, where a pointer would be
    // null.
    auto& label = dynamic_cast<QzObjectStructLabel&>(*CCreativeStructHelper::createAndAddNewObject(
        *this, valueOf(CObjectsTypeEnumData, "lableWithFrame")));
    label.image.setStringList(text);
    label.basePosition.setPos({50, y});
    label.redPercentage.setInt(color[0]);
    label.greenPercentage.setInt(color[1]);
    label.bluePercentage.setInt(color[2]);
    label.fontType.setEnum(std::string("ArialMT"));
    // Sizes are given for a scale of 1: 28 at a scale of 2 becomes 56.
    label.fontSize.setFloat(size * ownPictureScale());
    CCreativeStructHelper::setCorners(label, 25, 75, 45, 95);
}

void CMessageBoxLayer::addButtons(const std::vector<std::string>& buttons) {
    auto& menu = dynamic_cast<QzObjectStructMenu&>(
        *CCreativeStructHelper::createAndAddNewObject(*this, valueOf(CObjectsTypeEnumData, "menu")));
    menu.image.setStringList(boxLayer);  // never shown, but without one it gets no node
    menu.basePosition.setPos({50, 38});
    menu.zOrder.setInt(3000);
    for (size_t i = 0; i < buttons.size(); ++i) {
        // The first button is made even without a text. If the second is empty, the third still
        // keeps index 2 and its own pictures, which are numbered from 1.
        if (i > 0 && buttons[i].empty()) continue;
        menu.normalButtonImage.setStringList(boxFiles + "Button" + std::to_string(i + 1) + ".png");
        menu.selectedButtonImage.setStringList(boxFiles + "ButtonSelected" + std::to_string(i + 1) + ".png");
        // The menu item holds the box weakly, so a press after the box has gone does nothing.
        menu.menuItems.push_back({[box = stage::Weak<CMessageBoxLayer>(this), i](auto*) {
                                      if (box) box->menuCallback(i);
                                  },
                                  LanguageDictionaryService::instance().getTranslation(buttons[i])});
    }
}

void CMessageBoxLayer::menuCallback(size_t button) {
    const QzObject& paper = *m_childObjects[1];
    // Groups 1 and 2 are the closing ones from show; a press while either runs comes too late.
    const bool isClosing = paper.m_actionGroups[1]->m_run || paper.m_actionGroups[2]->m_run;
    // Taken out at the first press, so a quick second one finds nothing and pressed runs at most
    // once.
    const Pressed pressed = std::exchange(m_pressed, nullptr);
    if (isClosing || !pressed) return;
    postNotification(closeBox);
    pressed(button);
}

// Its own group is still running.
void CMessageBoxLayer::unloadCompleted() {
    stage::post([box = stage::Weak<CMessageBoxLayer>(this)] {
        // By the time this runs the box may be gone, or loaded again and have a node; then it
        // stays in the scene. Otherwise the scene gives up its hold on it.
        if (box && box->m_scene && !box->getEngineNode()) takeLayer(box->m_scene->m_layers, *box.get());
    });
}

void CMessageBoxLayer::appendMessageBoxResources(FileList& files) {
    // The numbered names must match those that addButtons puts together; another button would need
    // its two pictures here.
    for (const char* file : {"Background.png", "Button1.png", "Button2.png", "Button3.png",
                             "ButtonSelected1.png", "ButtonSelected2.png", "ButtonSelected3.png",
                             "CloseButton.png", "BlockingView.png", "TapButton.mp3"})
        files.add(boxFiles + file);
}
