/*
 * Runs the whole player inside a test. An opening call puts the book's text into the content
 * folder or points the folders at the sample book, then start() launches the application and steps
 * frames until the journal shows a new "book" entry. From then on time passes when a test asks for
 * frames, and touches, waits and page turns are built on those. What happened is read back from
 * the Journal, which counting, waiting and error reports share. The book and its pages can be
 * reached after an opening call has created m_application, not before.
 */
#include "RealBook.h"

#include <cmath>
#include <regex>

#include "CVarsContainer.h"
#include "Director.h"
#include "Dispatcher.h"
#include "FindLayers.h"
#include "GameApplication.h"
#include "GameScope.h"
#include "GestureListener.h"
#include "Journal.h"
#include "Paths.h"
#include "QZSimpleAudioEngine.h"
#include "UserDataService.h"
#include "View.h"

using namespace stage;

constexpr int untilTouchesCount = 8;  // frames after the start of a page

RealBook::RealBook(const PageShape& shape) : Drawn(shape.window.width, shape.window.height), m_shape(shape) {
    configure(shape.landscape ? R"({"orientation": "landscape"})" : "{}");
}

RealBook::~RealBook() {
    // The stage is emptied while the application still exists, then the application goes. The
    // folders come last: openPlayground() may have pointed them at the sample book, and use()
    // turns them back to the test's own content.
    Director::get().reset();
    m_application = nullptr;
    folders.use();
}

// --- Opening

void RealBook::start() {
    WUX::ConfigurationService::instance().loadLocalConfigFile();
    m_application = std::make_unique<GameApplication>();
    m_application->run();
    // Counted after run() and compared while frames pass, so that an entry left by an earlier
    // start isn't taken for this one after a restart().
    const size_t pages = Journal::entries("book").size();
    if (!waitUntil([&] { return Journal::entries("book").size() > pages; }, 5))
        throw std::runtime_error("The book doesn't open:\n" + errors());
    frames(untilTouchesCount);
}

void RealBook::openBook(const std::string& xml) {
    m_xml = xml;
    writeBook();
    start();
}

// With the settings of the shape in the place of its own.
void RealBook::writeBook() {
    // A copy is changed, so that m_xml keeps the text as given and restart(shape) can put other
    // settings into it.
    std::string xml = m_xml;
    if (*m_shape.settings) {
        // The first dot takes the opening quote, the last one the closing quote, so "
        // qzResolutionPolicy='FixedWidth'" goes as a whole. Without this a shape with its own
        // policy would give the tag that attribute twice.
        xml = std::regex_replace(xml, std::regex(" qzResolutionPolicy=.[^'\"]*."), "");
        // "<qzScenes" has 9 characters, so the settings land right behind the tag's name; that is
        // why those of the shapes begin with a space. The book must contain this tag.
        xml.insert(xml.find("<qzScenes") + 9, m_shape.settings);
    }
    folders.write("content/Mirovel.xml", xml);
}

void RealBook::openPage(const std::string& xml, const std::string& ofBook, const std::string& attributes) {
    // "blank" stands first and "page" second, so turnTo() finds an empty page in the book and
    // needn't add one.
    openBook("<qzScenes>" + ofBook + "<qzScene qzName='blank'><qzLayer qzName='blank'/></qzScene>" +
             "<qzScene qzName='page' " + attributes + ">" + xml + "</qzScene></qzScenes>");
    turnFromBlankTo("page");
}

void RealBook::openPlayground(const std::string& name) {
    if (m_shape.name == shapes::landscape.name) {
        folders.use(paths::sampleBook);
    } else {
        using Copy = std::filesystem::copy_options;
        // What the test wrote before, such as a picture from writePicture(), wins over the
        // sample's file of the same name.
        std::filesystem::copy(paths::sampleBook, folders / "content", Copy::recursive | Copy::skip_existing);
        // Read before writeBook() overwrites the same file with the settings of the shape.
        m_xml = WUX::CMService::getFileContent("Mirovel.xml");
        writeBook();
    }
    start();
    turnFromBlankTo("playground/" + name);
}

void RealBook::turnFromBlankTo(const std::string& page) {
    turnTo("blank");
    seconds(1);
    // Taken on the empty page, before the tested one opens; otherwise timers of that page would
    // count as normal in leavesNothingBehind().
    m_timers = Director::get().scheduler().pending();
    turnTo(page);
}

void RealBook::turnTo(const std::string& name) {
    QzScenes& scenes = *book().getScenes();
    // A book without an empty page gets one with a single empty layer. It stays in the book, so
    // the next call finds it by name.
    if (name == "blank" && !CCreativeStructHelper::getScene(&scenes, name)) {
        QzScene& blank = scenes.add(std::make_unique<QzScene>());
        blank.name.setString(name);
        blank.m_layers.push_back(std::make_shared<QzLayer>());
    }
    // Lets a turn that is still going finish first. The answer isn't looked at; the wait after
    // goTo() decides whether the page opened.
    waitUntil([&] { return !book().getInTransition(); }, 5);
    book().goTo(CCreativeStructHelper::findSceneByName(&scenes, name),
                valueOf(CPageTransitionEnumData, "fade"), 0, true);
    if (!waitUntil([&] { return page() == name && !book().getInTransition(); }, 5))
        throw std::runtime_error("The page " + name + " doesn't open:\n" + errors());
    frames(untilTouchesCount);
}

// Folders and m_xml stay as they are, so the same book opens again. The new view must be set
// before start(), with the window of the current shape.
void RealBook::restart() {
    Director::get().reset();
    m_application = nullptr;
    resetProcess();
    auto view = std::make_unique<View>();
    view->setFrameSize(m_shape.window);
    Director::get().setView(std::move(view));
    start();
}

// The book is written anew from m_xml, so its text must have been kept there: by openBook(),
// openPage(), or openPlayground() in a shape other than landscape.
void RealBook::restart(const PageShape& shape) {
    m_shape = shape;
    configure(shape.landscape ? R"({"orientation": "landscape"})" : "{}");
    writeBook();
    restart();
}

void RealBook::writePicture(const std::string& name, int width, int height, Color4 color) {
    Image image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) image.setPixel(x, y, color);
    image.save(folders.write("content/" + name));
}

IContentController& RealBook::book() const { return *m_application->book(); }
std::string RealBook::page() const { return CCreativeStructHelper::getCurrentSceneNameSafe(); }

// --- Time

void RealBook::frames(int count) {
    for (int i = 0; i < count; ++i) m_loop.frame(false);
}

// At 60 frames a second, rounded to the nearest: 0.4 becomes 24 frames.
void RealBook::seconds(double time) { frames(int(std::lround(time * 60))); }

// Time is that of the loop, not of the computer. The condition is asked before each frame, so what
// is already true costs none, and once more at the end for what the last frame brought.
bool RealBook::waitUntil(const std::function<bool()>& done, double atMost) {
    for (const double end = m_loop.seconds() + atMost; m_loop.seconds() < end; frame())
        if (done()) return true;
    return done();
}

bool RealBook::waitFor(const std::string& notification, double atMost) {
    WUX::GameScope listening;
    // A notification that is in the journal already counts as heard, so a test may wait for it
    // after it was posted.
    bool heard = posted(notification);
    listening.observe(notification, [&] { heard = true; });
    // Numbers from 1 to 900 are looked up in the journal again before each frame; others rely on
    // the observer. "875" is such a number, "2509" is too large, and "rain" gives 0.
    const bool isLocal = std::atoi(notification.c_str()) > 0 && std::atoi(notification.c_str()) <= 900;
    return waitUntil([&] { return heard || (isLocal && posted(notification)); }, atMost);
}

// --- Fingers

void RealBook::tap(const std::string& id) { tap(place(id)); }

void RealBook::tap(Point point) {
    down(point.x, point.y);
    frames(3);
    up(point.x, point.y);
    frames(2);
}

void RealBook::drag(const std::string& from, const std::string& to) { drag(place(from), place(to)); }

void RealBook::drag(Point from, Point to, double time) {
    down(from.x, from.y);
    frame();
    // At least one step, so that a drag without time still moves. The default of 0.4 seconds makes
    // 24 steps, and the last one lands on the target.
    const int steps = std::max(1, int(time * 60));
    for (int i = 1; i <= steps; ++i, frame()) {
        const Point point = from + (to - from) * float(i) / float(steps);
        move(point.x, point.y);
    }
    up(to.x, to.y);
    frames(2);
}

void RealBook::input(const std::string& command) {
    EXPECT_EQ(m_loop.readInput("0 " + command), "");
    frame();
}

void RealBook::post(const std::string& notification) {
    book().sendNotification(notification, nullptr);
    frames(2);
}

// --- Looking

QzObject* RealBook::object(const std::string& id) {
    return CCreativeStructHelper::getObjectByQzId(CCreativeStructHelper::getCurrentScene(), id);
}

Node* RealBook::node(const std::string& id) { return InputScript::find(id); }

Point RealBook::place(const std::string& id) {
    const Node* found = node(id);
    EXPECT_TRUE(found) << id << " isn't shown";
    // The test has failed by now but goes on, with a point outside the page.
    return found ? InputScript::middleOf(*found) : Point{-1, -1};
}

std::string RealBook::var(const std::string& name) {
    return WUX::CVarsContainer::instance().getStringVar(name);
}

int RealBook::posted(const std::string& notification) {
    return int(std::ranges::count_if(Journal::entries("notification"),
                                     [&](const auto& entry) { return entry.value("name") == notification; }));
}

int RealBook::played(const std::string& partOfFileName) {
    return int(std::ranges::count_if(Journal::entries("sound"), [&](const auto& entry) {
        return entry.event == "start" && entry.value("file").find(partOfFileName) != std::string::npos;
    }));
}

std::string RealBook::errors() {
    std::string lines;
    for (const char* area : {"log", "message"})
        for (const std::string& line : journal(area)) lines += line + "\n";
    return lines;
}

std::string RealBook::complaints() {
    std::string lines = errors();
    for (const std::string& line : journal("alert")) lines += line + "\n";
    return lines;
}

void RealBook::forget() { Journal::clear(); }

Image RealBook::picture() {
    // Named in full, since RealBook::frame() hides it and steps m_loop instead.
    Drawn::frame();
    return Drawn::picture();
}

// Rows of the picture count from the top: in a window 768 high, y = 0 is row 767.
Color4 RealBook::colorAt(int x, int y) { return picture().pixel(x, int(m_shape.window.height) - 1 - y); }

testing::AssertionResult RealBook::leavesNothingBehind() {
    turnTo("blank");
    seconds(1);
    std::string left;
    const auto& audio = qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine();
    // Music in the background may go on from page to page; other voices may not.
    for (const auto& voice : audio.voices())
        if (voice.id != audio.backgroundMusicId()) left += "\nthe sound " + voice.file;
    // Compared with the count from turnFromBlankTo(). After openBook() alone that is still 0, so a
    // single pending timer is reported.
    if (Director::get().scheduler().pending() > m_timers) left += "\na timer";
    if (!WUX::CMService::isMultipleTouchEnabled()) left += "\nmulti-touch off";
    if (qzServices::GestureListener::m_ignoreGestures) left += "\ngestures ignored";
    const Gestures& gestures = Director::get().dispatcher().gestures();
    const Size window = m_shape.window;
    if (gestures.activeRect() != Rect{0, 0, window.width, window.height})
        left += "\na smaller area for gestures";

    // Marks the journal, then ten seconds must pass without an entry. The numbers that add()
    // answers give how many came between: with "quiet" as 40 and "over" as 43 it is 43 - 40 - 1 =
    // 2, the last two of the entries, which were taken before "over" was added.
    const uint64_t quietSince = Journal::add("test", "quiet");
    seconds(10);
    const auto entries = Journal::entries();
    for (size_t i = entries.size() - (Journal::add("test", "over") - quietSince - 1); i < entries.size(); ++i)
        left += "\n" + entries[i].line();
    return left.empty() ? testing::AssertionSuccess() : testing::AssertionFailure() << "Left behind:" << left;
}
