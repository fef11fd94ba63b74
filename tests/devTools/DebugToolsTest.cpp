#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Analytics.h"
#include "Configured.h"
#include "DebugActions.h"
#include "DebugLayerManager.h"
#include "DebugServer.h"
#include "Files.h"
#include "IContentController.h"
#include "Label.h"
#include "PlayedActions.h"
#include "RealBook.h"
#include "ReportTexts.h"
#include "TestFolders.h"

using testing::HasSubstr;

namespace {

// A book with a debug menu: a layer for the log, and one for the address of a viewer.
struct DebugMenu : PlayedActions {
    DebugMenu() {
        registerDebugActions();
        analytics = show("analyticsLayer", "analyticsLabel");
        address = show("ipAddressLayer", "ipAddress");
        WUX::CVarsContainer::instance().setVar("showAnalytics", 1);
        load();
        log.emplace();
    }
    stage::Label* show(const char* layerName, const char* id) {
        QzLayer& shown = addLayer(getScene()->m_layers, layerName);
        QzObject& object = addObject(shown, id);
        loadLayer(&shown, nullptr, 0, 0, -1, true, false);
        stage::Label* label = stage::Label::create("", "Arial", 20);
        shown.getEngineNode()->addChild(label);
        object.m_pEngineNode = label;
        return label;
    }
    void play(const char* action, const std::string& settings = "") {
        PlayedActions::play(action, settings);
        frames(2);
    }
    static void happens(int module, const std::string& text) {
        WUX::Logger::instance().logEvent(module, text, WUX::levelWarning);
    }

    stage::Label *analytics, *address;
    const std::string now = qzUtils::getTimeAsString().substr(11);
    std::optional<DebugLayerManager> log;
    DebugServer server;
};

TEST_F(DebugMenu, showsAndMailsTheLatestEvents) {
    const TestFolders folders;
    happens(WUX::logErrors, "no <picture>");
    happens(WUX::logActions, "jumped");
    happens(WUX::logDev, "internal");
    WUX::Logger::instance().logEvent("MyGame", "won", WUX::levelInfo);
    EXPECT_EQ(analytics->text(), now + " [Actions] jumped\n" + now + " [Errors] no <picture>\n");
    play("setDebugLogFilter", "<qzLogFilter>Errors</qzLogFilter>");
    EXPECT_EQ(analytics->text(), now + " no <picture>\n");

    play("sendDebugLog");
    happens(WUX::logErrors, std::string(2000, 'x'));
    EXPECT_EQ(analytics->text().size(), 1500u);
    play("sendDebugLog");
    const auto mail = [&](int number) {
        return *stage::readFile(folders / ("state/outbox/" + std::to_string(number) + ".eml"));
    };
    EXPECT_THAT(mail(1), HasSubstr("Subject: Log Information"));
    EXPECT_GT(mail(2).size(), 2000u);
}

TEST_F(DebugMenu, showsTheMemoryInUseAndTheMostSoFar) {
    const stage::Label* label = show("memoryUsageLayer", "memoryUsageLabel");
    play("resetMaxMemoryUsage");
    play("refreshMemoryUsageView");
    const stage::Point place = label->position();
    play("refreshMemoryUsageView");
    EXPECT_THAT(label->text(), testing::MatchesRegex("[0-9]+(,[0-9]{3}){2,} Max: [0-9]+(,[0-9]{3}){2,}"));
    EXPECT_EQ(place, stage::Point(0, -10.24f));  // on an upright screen, once
    EXPECT_EQ(label->position(), place);
}

TEST_F(DebugMenu, tellsHowTheAppIsSetUp) {
    const Configured app;
    play("showVersionInfo");
    EXPECT_EQ(variable("versionInfo"), "version information not provided");
    app.configure(R"({"versionInfo": "2.1##beta"})");
    play("showVersionInfo");
    EXPECT_EQ(variable("versionInfo"), "2.1\nbeta");
    play("printConfig");
    EXPECT_THAT(journal("mail"), testing::IsEmpty()) << "not from any book";
    app.configure(R"({"testbuildmode": "yes", "serverSecret": "sesame"})");
    play("printConfig");
    EXPECT_THAT(WUX::ConfigurationService::instance().getConfigValuesAsString(),
                HasSubstr("serverSecret = ***"));
    EXPECT_THAT(journal("mail"), testing::ElementsAre(HasSubstr("subject=Config values - ")));
}

TEST_F(RealBook, theToolsOfTheSampleBookOpenAndClose) {
    openPlayground("doors");
    turnTo("pip");  // it has the menus of the story
    book().loadLayer("toolsButton");
    const auto tapAt = [&](float x, float y) {
        tap(stage::Point{10.24f * x, 7.68f * y});
        seconds(0.2);
    };
    const std::pair<const char*, float> tools[]{{"debugMenu", 0},
                                                {"analyticsLayer", 82},
                                                {"ipAddressLayer", 72},
                                                {"memoryUsageLayer", 62},
                                                {"debugPlayerLayer", 52}};
    for (const auto& [layer, row] : tools) {
        tapAt(50, 97);
        if (row != 0) tapAt(20, row);
        EXPECT_TRUE(book().checkIfLayerIsLoaded(layer)) << layer;
        tapAt(87, 94);
        EXPECT_FALSE(book().checkIfLayerIsLoaded(layer) || book().checkIfLayerIsLoaded("debugMenu")) << layer;
    }
    EXPECT_EQ(errors(), "");
}

struct UprightBook : RealBook {
    UprightBook() : RealBook(shapes::upright) {}
};

TEST_F(UprightBook, showsItsToolsWhole) {
    writePicture("cross.png", 60, 60);
    const auto tool = [](const std::string& name, const std::string& label, const std::string& inside) {
        return "<qzLayer qzName='" + name + "'><qzObject qzId='" + label + "' qzImage=' ' " + inside +
               "<qzObject qzType='regularSprite' qzImage='cross.png' qzId='" + name +
               "Cross'><qzBasePosition x='90' y='94'/></qzObject></qzLayer>";
    };
    openPage(
        tool("analyticsLayer", "analyticsLabel",
             "qzType='lableWithFrame' qzTopLeftX='2' qzTopRightX='98' qzTopRightY='88' qzBottomRightY='2'>"
             "<qzBasePosition x='50' y='45'/></qzObject>") +
        tool("memoryUsageLayer", "memoryUsageLabel",
             "qzType='lable'><qzBasePosition x='50' y='60'/><qzActionsGroup qzTrigger='automatic'>"
             "<qzAction qzType='refreshMemoryUsageView'/></qzActionsGroup></qzObject>"));
    WUX::CVarsContainer::instance().setVar("showAnalytics", 1);
    WUX::Logger::instance().logEvent(WUX::logErrors, std::string(1000, 'x'), WUX::levelWarning);
    frames(2);
    for (const char* id : {"analyticsLabel", "memoryUsageLabel", "memoryUsageLayerCross"}) {
        const stage::Rect box = node(id)->parentToWorld() * node(id)->boundingBox();
        EXPECT_GT(box.width, 50) << id;
        EXPECT_GE(box.minX(), 0) << id;
        EXPECT_LE(box.maxX(), 768) << id;
    }
}

// A viewer on a computer. Each test program has an address of its own, so that they don't meet: 127.0.0.2 and each
// fourth after it, as process numbers have 22 bits.
struct Viewer {
    Viewer() {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(DebugServer::port);
        place.sin_addr.s_addr = htonl(0x7f000002u + 4 * static_cast<uint32_t>(getpid()));
        char text[INET_ADDRSTRLEN];
        address = inet_ntop(AF_INET, &place.sin_addr, text, sizeof text);
        if (bind(door, reinterpret_cast<sockaddr*>(&place), sizeof place) != 0 || listen(door, 1) != 0)
            throw std::runtime_error("nobody can connect to " + address);  // and `accept` would never return
    }
    ~Viewer() { close(door); }
    std::string lines() const {  // all that one connection sent
        const int connection = accept(door, nullptr, nullptr);
        std::string all;
        char part[1000];
        for (ssize_t size; (size = read(connection, part, sizeof part)) > 0;) all.append(part, size_t(size));
        close(connection);
        return all;
    }
    int door = socket(AF_INET, SOCK_STREAM, 0);
    std::string address;
};

TEST_F(DebugMenu, aViewerThatIsSlowMissesLinesButGetsNoHalfOnes) {
    const Viewer viewer;
    address->setText("IP:" + viewer.address);
    play("setIPAddress");
    const int connection = accept(viewer.door, nullptr, nullptr);
    std::string all;
    const auto readOn = [&](int flags) {
        static char part[1 << 16];
        for (ssize_t size; (size = recv(connection, part, sizeof part, flags)) > 0;)
            all.append(part, size_t(size));
    };
    const std::string longText(100'000, 'x');
    for (int line = 0; line < 200; ++line) happens(WUX::logErrors, longText);
    readOn(MSG_DONTWAIT);
    EXPECT_LT(all.size(), 200 * longText.size());
    happens(WUX::logErrors, "at last");
    server.disconnectFromServer();
    readOn(0);
    close(connection);
    std::istringstream lines(all);
    std::string line, last;
    for (; std::getline(lines, line); last = line)
        EXPECT_TRUE(line.starts_with('+') && (line.size() < 100 || line.size() > longText.size()))
            << line.size();
    EXPECT_THAT(last, HasSubstr("at last"));
}

TEST_F(DebugMenu, streamsEventsToAViewer) {
    const Viewer viewer;
    address->setText("IP:" + viewer.address);
    play("setIPAddress");
    address->setText("IP:127.0.0.1");
    play("setIPAddress");  // nobody answers there
    WUX::Analytics::logEvent(false, "Hop", {{"far", "yes"}});
    for (int i = 0; i < 2; ++i) WUX::CVarsContainer::instance().setVar("hops", 1);
    happens(WUX::logErrors, "no\npicture");
    WUX::Logger::instance().logEvent("MyGame", "won", WUX::levelInfo);
    WUX::Logger::instance().logEvent("MyGame", "lost", WUX::levelInfo);
    play("disconnectFromServer");
    happens(WUX::logErrors, "unheard");
    EXPECT_EQ(viewer.lines(),
              "+node|Analytics|MirovelLog\r\n+node|Local Notifications|MirovelLog\r\n"
              "+node|Variables|MirovelLog\r\n+node|Actions|MirovelLog\r\n+node|Errors|MirovelLog\r\n"
              "+node|Dev|MirovelLog\r\n"
              "+log|MirovelLog|Analytics|Info|" +
                  now +
                  ": event Hop, far: yes\r\n"
                  "+log|MirovelLog|Variables|Info|" +
                  now +
                  ": hops = 1\r\n"
                  "+log|MirovelLog|Errors|Warning|" +
                  now + ": no picture\r\n+node|MyGame|MirovelLog\r\n+log|MirovelLog|MyGame|Info|" + now +
                  ": won\r\n+log|MirovelLog|MyGame|Info|" + now + ": lost\r\n-node|MyGame\r\n");
    address->setText("IP:viewer.example");
    play("setIPAddress");
    happens(WUX::logErrors, "nobody there");
}

}  // namespace
