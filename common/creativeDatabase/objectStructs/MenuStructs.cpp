/*
 * Builds a centred row of labelled buttons as an engine menu, and tells which picture and sound
 * files the games menu and the actions menu need. Both file lists come from the id text that
 * content gives: the files of the ids found are added first, then those that all buttons share.
 * When no id is found, nothing is added.
 */
#include "MenuStructs.h"

#include <algorithm>

#include "Label.h"
#include "Menu.h"
#include "OwnPictures.h"
#include "SpriteMenuItem.h"

const char* const QzObjectStructActionsMenu::termsOfUseURL = MIROVEL_TERMS_URL;

stage::Node* QzObjectStructMenu::createEngineNode(QzLayer*) {
    stage::Menu* menu = stage::Menu::create();
    if (!zOrder.atDefault()) {  // it comes before the layers below that z-order
        // A higher z-order gives a smaller number: 5 becomes 995 and 20 becomes 980.
        menu->setTouchPriority(1000 - zOrder.getInt());
        menu->setTouchEnabled(true);
    }
    const int count = int(menuItems.size());
    const float grown = ownPictureScale(), distance = grown * (count == 2 ? 240 : count == 3 ? 180 : 0);
    for (int i = 0; i < count; ++i) {
        stage::Sprite *normal = createOwnPicture(normalButtonImage.getStringSafely(i)),
                      *selected = createOwnPicture(selectedButtonImage.getStringSafely(i));
        // A button that lacks either picture is left out, but count still includes it, so its
        // place in the row stays free and the others do not move.
        if (!normal || !selected) continue;
        auto* item = stage::SpriteMenuItem::create(normal, selected, nullptr, menuItems[i].pressed);
        // Centres the row on the menu's origin: with grown at 1, three buttons stand at -180, 0
        // and 180, two at -120 and 120, and a single one at 0.
        item->setPosition(distance * (float(i) - float(count - 1) / 2), 0);
        stage::Label* label = stage::Label::create(menuItems[i].label, "Arial", 30 * grown);
        const auto [width, height] = item->contentSize();
        label->setPosition(width / 2, height / 2);
        // Shrinks a long text to 85 percent of the button's width but never enlarges a short one:
        // on a button 200 wide, a text 340 wide gets 170 / 340 = 0.5.
        label->setScale(std::min(1.f, 0.85f * width / label->contentSize().width));
        item->addChild(label);
        menu->addChild(item, i, i);
    }
    return menu;
}

// An id counts wherever it stands in the text. What all buttons share is needed as soon as there is one.

void QzObjectStructGamesMenu::AddResourcesToList(FileList& files) const {
    const std::string ids = gamesIdList.getString(), folder = "platform/games/gamesmenu/";
    bool any = false;
    for (const char* game :
         {"countingGame", "findItemInScene", "memoryGame", "placementPuzzle", "vocabularyPuzzle",
          "dressUpPuzzle", "memorizeAndPlace", "paint", "jigsawPuzzle"})
        if (ids.find(game) != std::string::npos) {
            files.add(folder + game + ".png");
            files.add(folder + game + "Text.png");
            any = true;
        }
    if (!any) return;
    for (const char* shared : {"homeButton.png", "menuOpenSound.mp3", "menuCloseSound.mp3", "menuOpen.png",
                               "MenuBackground.png", "BlockingView.png", "buttonClickSound.mp3"})
        files.add(folder + shared);
}

void QzObjectStructActionsMenu::AddResourcesToList(FileList& files) const {
    // A button that needs several files has a row for each of them: "info" adds a picture and a
    // sound, "mute" five pictures.
    constexpr struct {
        const char *button, *name;
    } buttons[] = {
        {"rateUs", "actionsmenu/am_rate_us.png"},    {"sendMail", "actionsmenu/am_mail.png"},
        {"camera", "actionsmenu/am_camera.png"},     {"info", "actionsmenu/am_info.png"},
        {"info", "bookshelf/Xbutton.mp3"},           {"home", "actionsmenu/am_home.png"},
        {"mute", "actionsmenu/am_sound.png"},        {"mute", "actionsmenu/am_sound_wave_1.png"},
        {"mute", "actionsmenu/am_sound_wave_2.png"}, {"mute", "actionsmenu/am_sound_wave_3.png"},
        {"mute", "actionsmenu/am_sound_x.png"},      {"pages", "actionsmenu/am_pages.png"},
        {"games", "actionsmenu/am_games.png"},       {"moreApps", "actionsmenu/am_more_apps.png"},
        {"language", "actionsmenu/am_language.png"},
    };
    const std::string ids = buttonsIdList.getString(), folder = "platform/";
    bool any = false;
    for (const auto& [button, name] : buttons)
        if (ids.find(button) != std::string::npos) {
            files.add(folder + name);
            any = true;
        }
    if (!any) return;
    for (const char* shared :
         {"am_button_tap.mp3", "am_background.png", "am_open.png", "am_close.png", "am_blocking_view.png"})
        files.add(folder + "actionsmenu/" + shared);
}
