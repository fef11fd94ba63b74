/*
 * Checks how the read-along panel is hidden, brought back and rebuilt, and which variables and
 * notifications go with it. The fixture opens a page with two timed words and the layers around
 * them, moves the panel away from its place, and notes three notifications together with the state
 * of "readAlongIsOpen" at that moment. The tests then call the book directly and let frames pass
 * to see the animation halfway and finished.
 */
#include "FindLayers.h"
#include "Node.h"
#include "NotificationCenter.h"
#include "PlayedBook.h"

namespace {

// The first page's text to read along is away from its place. Notifications are noted with the text's state.
struct ReadAlong : PlayedBook {
    ReadAlong() {
        open("", R"(<qzLayer qzName='readAlongLayer'>
            <qzObject qzType='compoundReadAlong' qzImage='Once' qzStartTime='0' qzStopTime='1'/>
            <qzObject qzType='compoundReadAlong' qzImage='upon' qzStartTime='1' qzStopTime='2'/></qzLayer>
            <qzLayer qzName='RecordNew'/><qzLayer qzName='gamesMenuLayer'/>)");
        panel()->setPosition(30, 40);
        for (const char* name : {"2015", "2016", "2017"})
            WUX::NotificationCenter::sharedNotificationCenter().addObserver(
                name, this, [this](const std::string& posted, WUX::NotificationData*) {
                    note(posted + (book.getFloatVar("readAlongIsOpen") == 1 ? " open" : ""));
                });
    }
    // The observers hold this, so they must go before the fixture does.
    ~ReadAlong() override { WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this); }

    // The open page must have the layer, as the result of the search is used unchecked. The node
    // itself may be null, which is how the tests see that a layer is hidden.
    stage::Node* node(const char* layer) const {
        return CCreativeStructHelper::getLayer(book.getCurrentScene(), layer)->getEngineNode();
    }
    stage::Node* panel() const { return node("readAlongLayer"); }
};

TEST_F(ReadAlong, makesRoomAndComesBack) {
    book.setVar("readAlongIsOpen", 0);
    // The second round starts from the panel that the first one brought back. With false, "2016"
    // is posted as well and "blockReadAlong" stays 1.
    for (const bool unblock : {true, false}) {
        book.hideReadAlong();
        EXPECT_FALSE(panel() || node("RecordNew"));
        EXPECT_EQ(book.getFloatVar("blockReadAlong"), 1);

        notes();
        book.unhideReadAlong(unblock);
        // The number in front of each note is a count of frames, so all of them come at once. The
        // missing "open" shows that the variable has already changed back by the time of the later
        // ones.
        EXPECT_EQ(notes(), unblock ? "0 2017 open, 0 2015" : "0 2017 open, 0 2016, 0 2015");
        EXPECT_EQ(book.getFloatVar("blockReadAlong"), unblock ? 0 : 1);
        frame();
        // After one frame the panel is still left of the window, and 0.3 seconds later it is back
        // at (30, 40), not at the place the page gives it.
        EXPECT_LT(panel()->position().x, 0);
        seconds(0.3);
        EXPECT_EQ(panel()->position(), (stage::Point{30, 40}));
        const stage::Node& word = *panel()->children()[0];
        EXPECT_LT(word.opacity(), 100);
        EXPECT_EQ(book.getFloatVar("isReadAlongEnabled"), 0);
        seconds(1);
        EXPECT_EQ(word.opacity(), 255);
        EXPECT_EQ(book.getFloatVar("isReadAlongEnabled"), 1);
    }
}

TEST_F(ReadAlong, worksOnTheNextPageThoughItWasStillComingBack) {
    book.hideReadAlong();
    book.unhideReadAlong(false);
    frame();
    // Index 0 is the open page itself, which begins anew while the panel is still moving. The new
    // page must not inherit the block that false left behind.
    book.goTo(0, fade, 0, true);
    seconds(0.2);
    EXPECT_EQ(book.getFloatVar("isReadAlongEnabled"), 1);
    EXPECT_EQ(book.getFloatVar("blockReadAlong"), 0);
}

TEST_F(ReadAlong, beginsAnewUnderTheGamesMenu) {
    book.setVar("gamesMenuIsOpen", 1);
    // A weak pointer turns false once its node is destroyed, which proves that the panel is a new
    // one and not the old one moved.
    const stage::Weak<stage::Node> before = panel();
    book.resetReadAlong(true);
    frame();
    EXPECT_FALSE(before);
    EXPECT_EQ(panel()->position(), (stage::Point{30, 40}));
    for (const char* name : {"readAlongLayer", "RecordNew"})
        EXPECT_EQ(node(name)->zOrder(), node("gamesMenuLayer")->zOrder() - 1) << name;
}

TEST_F(ReadAlong, isNotMissedWhereThereIsNone) {
    book.goTo(1, fade, 0, true);
    seconds(0.2);
    // Empties the notes, so that only the three calls below could add to them.
    notes();
    book.hideReadAlong();
    book.resetReadAlong(false);
    book.unhideReadAlong(true);
    EXPECT_EQ(notes(), "");
    EXPECT_EQ(book.getFloatVar("isReadAlongEnabled"), 1);
}

}  // namespace
