/*
 * Writes a small book into test folders and plays it, so that a test can tap its pages and read
 * its variables. A fixture or test puts its own files in place, then calls open() with extra
 * layers for the first page or extra scenes for the end of the book. Pages are then addressed by
 * index: 0 is "first", 1 is "second", 2 is "third". Script variables and the director outlive a
 * single test, so they are cleared around it.
 */
#pragma once

#include "AppStarter.h"
#include "CVarsContainer.h"
#include "Director.h"
#include "Run.h"
#include "TestFolders.h"

constexpr int fade = 4;

// A book of three pages, the last one with a file of its own. Each has a button in the middle that counts.
struct PlayedBook : Run {
    PlayedBook() {
        WUX::CVarsContainer::instance().clear();
        folders.write("content/config.json", R"({"orientation": "landscape"})");
        folders.write("content/third.xml", page("third", ""));
    }
    ~PlayedBook() override {
        // Runs before the members are destroyed, so the director is reset while the player and its
        // folders still exist.
        stage::Director::get().reset();
        WUX::CVarsContainer::instance().clear();
    }

    static std::string page(const std::string& name, const std::string& more) {
        return "<qzScene qzName='" + name + R"('><qzLayer qzName='meadow'>
            <qzObject qzType='lable' qzImage='tap' qzId='button' qzFontSize='80'>
                <qzBasePosition x='50' y='50'/>
                <qzActionsGroup><qzAction qzType='setVariable' qzVariable='taps'>
                    <qzOperator><qzScript>return (taps or 0) + 1</qzScript></qzOperator></qzAction>
                </qzActionsGroup>
            </qzObject></qzLayer>)" +
               more + "</qzScene>";
    }
    bool open(const std::string& more = "", const std::string& first = "") {
        folders.write("content/Mirovel.xml", "<qzScenes>" + page("first", first) + page("second", "") +
                                                 "<qzSceneImport dynamic='yes'>third.xml</qzSceneImport>" +
                                                 more + "</qzScenes>");
        const bool opened = player.startContent();
        seconds(0.3);
        return opened;
    }
    // Whether the button of the open page reacts.
    bool reacts() {
        const float before = book.getFloatVar("taps");
        // The button stands at 50 and 50 percent, which is (512, 384) in a window of 1024 by 768.
        tap(512, 384);
        seconds(0.3);
        return book.getFloatVar("taps") > before;
    }
    std::string name() const { return book.getCurrentScene()->name.getString(); }

    // The order of these members matters: the folders are destroyed last, after the player that
    // reads them, and book can only be taken from a player that is already constructed.
    TestFolders folders;
    Player::AppStarter player;
    CBook& book = player.book();
};
