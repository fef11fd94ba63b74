#pragma once

#include <gmock/gmock.h>

#include <memory>

#include "Configured.h"
#include "Drawn.h"
#include "FrameLoop.h"

class GameApplication;
class IContentController;
class QzObject;

// How a book's pages are shaped, by its settings and the window.
struct PageShape {
    const char* name;
    bool landscape;
    stage::Size window;
    const char* settings;  // attributes of "qzScenes"
};
namespace shapes {
constexpr PageShape landscape{"landscape", true, {1024, 768}, ""};
constexpr PageShape upright{"upright", false, {768, 1024}, ""};
constexpr PageShape fine{
    "fine", true, {1024, 768}, " qzBaseResulotionWidth='2048' qzBaseResulotionHeight='1536'"};
constexpr PageShape fineUpright{
    "fineUpright", false, {768, 1024}, " qzBaseResulotionWidth='1536' qzBaseResulotionHeight='2048'"};
constexpr PageShape wide{"wide", true, {844, 390}, " qzResolutionPolicy='FixedHeight'"};
constexpr PageShape tall{"tall", false, {390, 844}, " qzResolutionPolicy='FixedWidth'"};
}  // namespace shapes

// The whole player in a window of 1024 x 768, or with pages of another shape, and with the commands of
// scripted input. Frames are drawn only for `picture` and `colorAt`.
//
//     TEST_F(RealBook, frogsAreCounted) {
//         openPlayground("counting");
//         tap("frog-1");
//         drag("fly", "frog-2");
//         EXPECT_TRUE(waitFor("2509"));
//         EXPECT_EQ(var("counted"), "2");
//         EXPECT_TRUE(leavesNothingBehind());
//         EXPECT_EQ(errors(), "");
//     }
struct RealBook : Drawn, Configured {
    explicit RealBook(const PageShape& shape = shapes::landscape);
    ~RealBook() override;

    // --- Opening, once. Each waits until the page is started.
    // What stands inside a "qzScene" called "page", and inside the book; the page is turned to from "blank".
    void openPage(const std::string& xml, const std::string& ofBook = "", const std::string& attributes = "");
    void openPlayground(const std::string& name);  // of the sample book, with documents of the test's own
    void openBook(const std::string& xml);         // all of "Mirovel.xml", from its start page
    void writePicture(const std::string& name, int width, int height, stage::Color4 color = {255, 0, 0, 255});

    void turnTo(const std::string& page);
    void restart();                        // the program; only what was saved is left
    void restart(const PageShape& shape);  // the same, in another shape
    std::string page() const;
    IContentController& book() const;

    // --- Time
    void frame() { frames(1); }
    void frames(int count);
    void seconds(double time);
    bool waitUntil(const std::function<bool()>& done, double atMost = 30);
    bool waitFor(const std::string& notification, double atMost = 30);  // until `posted` counts one

    // --- Fingers, by the ids of objects and the names of nodes or at points of the page (y up). Each has
    // lifted when the call returns; `down`, `move` and `up` arrive with the next frame.
    void tap(const std::string& id);
    void tap(stage::Point point);
    void drag(const std::string& from, const std::string& to);
    void drag(stage::Point from, stage::Point to, double time = 0.4);
    void input(const std::string& command);  // any of "mirovel --help", such as "key back"; takes a frame
    void post(const std::string& notification);

    // --- What is there, and what has happened since the journal was last forgotten
    static QzObject* object(const std::string& id);
    static stage::Node* node(const std::string& id);   // null when it isn't shown
    static stage::Point place(const std::string& id);  // of its middle; fails the test when it isn't shown
    static std::string var(const std::string& name);
    static int posted(const std::string& notification);  // how often
    static int played(const std::string& partOfFileName);
    static std::string errors();      // of the log, and messages for authors; one a line
    static std::string complaints();  // errors and alerts
    static void forget();

    stage::Image picture();
    stage::Color4 colorAt(int x, int y);  // y up

    // Turns to an empty page, where there must be no sound, timer, notification or switch of the one before.
    testing::AssertionResult leavesNothingBehind();

private:
    void start();
    void turnFromBlankTo(const std::string& page);
    void writeBook();

    PageShape m_shape;
    std::string m_xml;  // of the book, as it was given
    stage::FrameLoop m_loop;
    std::unique_ptr<GameApplication> m_application;
    size_t m_timers = 0;  // on the empty page
};
