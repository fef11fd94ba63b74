#include <atomic>

#include "CQZActionsInterfaces.h"
#include "IContentController.h"
#include "Journal.h"
#include "Logger.h"
#include "PaintModel.h"
#include "QZSimpleAudioEngine.h"
#include "QzEngineRestartScene.h"
#include "QzScenes.h"
#include "RandomFingers.h"
#include "RealBook.h"
#include "ScriptExecutionInterface.h"
#include "TextureCache.h"
#include "WUPaintEngine.h"

// Not there in a release build, which can't tell what memory is in use.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                         void (*)(const volatile void*))
    __attribute__((weak));

namespace {

struct MemoryInUse {
    size_t bytes = 0;
    long blocks = 0;  // more than at the first call

    static MemoryInUse now() {
        if (!__sanitizer_get_current_allocated_bytes) return {};
        static std::atomic<long> count = 0;
        [[maybe_unused]] static const int counting = __sanitizer_install_malloc_and_free_hooks(
            [](const volatile void*, size_t) { ++count; }, [](const volatile void*) { --count; });
        return {__sanitizer_get_current_allocated_bytes(), count};
    }
};

// The sample book, with one more page that counts taps and can be pinched. Each part has every so many games,
// so that they can run side by side.
struct WholeBook : RealBook, testing::WithParamInterface<size_t> {
    static constexpr size_t parts = 2;

    WholeBook() {
        folders.write("documents/Mirovel1.xml",
                      R"(<qzScenes><qzScene qzName="afterwards"><qzLayer qzName="all">
            <qzObject qzType="regularSprite" qzId="counter" qzImage="pictures/next.png"><qzBasePosition x="50" y="50"/>
                <qzActionsGroup qzTrigger="automatic">
                    <qzAction qzType="registerGesture"><qzGestureType>pinch</qzGestureType></qzAction>
                </qzActionsGroup>
                <qzActionsGroup><qzAction qzType="sendNotification" qzNotificationIdentifyer="tapped"/></qzActionsGroup>
            </qzObject></qzLayer></qzScene></qzScenes>)");
        openPlayground("doors");
        for (const auto& each : book().getScenes()->m_scenes)
            if (const std::string name = each->name.getString(); name.starts_with("playground/"))
                games.push_back(name);
    }

    void reload() {
        stage::Director::get().replaceScene(QzEngineRestartScene::create(false, false));
        seconds(2);
        EXPECT_EQ(page(), "pip");
    }
    // All but the painting and its stickers, with which the next paint page goes on.
    static void watch(stage::Node& node, std::vector<stage::Weak<stage::Node>>& nodes) {
        if (dynamic_cast<WUPaintEngine*>(&node) || dynamic_cast<StickerMgr*>(&node)) return;
        nodes.push_back(&node);
        for (const auto& child : node.children()) watch(*child, nodes);
    }
    void expectThatFingersWork() {
        turnTo("afterwards");
        tap("counter");
        EXPECT_EQ(posted("tapped"), 1);
        input("pinch 512 384 1.5");
        frame();
        EXPECT_GT(node("counter")->parent()->scale(), 1.1f);
    }
    // Without what is kept on purpose, and differs with what was played: the painting, sounds, pictures and the
    // last thousand lines of the testers' log.
    MemoryInUse memory() {
        PaintModel::forget();
        qzSimpleAudioEngine::QZSimpleAudioEngine::sharedEngine().reset();
        reload();
        turnTo("blank");
        seconds(1);
        picture();
        stage::Director::get().textures().removeUnused();
        // A script that wants too much makes all scripts give back what they don't need.
        CQZActionsInterfaces::ms_pScriptExecution->run("local s = 'x' while true do s = s .. s end");
        for (int i = 0; i < 1000; ++i) WUX::Logger::instance().logEvent(WUX::logActions, "", 0);
        forget();
        return MemoryInUse::now();
    }

    std::vector<std::string> games;
};

// In each round every game is left in mid-play in another way, with fingers still down.
TEST_P(WholeBook, leavesNothingBehindHoweverItsGamesAreLeft) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a page turn", [] {}},
        {"the back key", [&] { input("key back"), seconds(1); }},
        {"the background", [&] { input("background"), seconds(1), input("foreground"), seconds(0.3); }},
        {"lost graphics memory", [&] { input("graphicslost"), picture(); }},
        {"a reload", [&] { reload(); }}};
    MemoryInUse before;
    for (size_t round = 0; round < std::size(ways); ++round) {
        for (size_t i = GetParam(); i < games.size(); i += parts) {
            const auto& [way, leave] = ways[(round + i) % std::size(ways)];
            SCOPED_TRACE(games[i] + " is left by " + way);
            forget();
            RandomFingers child(unsigned(i * 10 + round + 1), [this] { frame(); });
            const int fingers = 1 + int(round % 2);
            if (fingers == 2) {  // it is the second visit, too
                turnTo(games[i]);
                EXPECT_EQ(child.enter(games[i]), "");
                child.touch();
                turnTo("blank");
                child.lift();
            }
            turnTo(games[i]);
            EXPECT_EQ(child.enter(games[i]), "");
            child.play(12 / fingers, fingers);
            child.touch(fingers);
            std::vector<stage::Weak<stage::Node>> shown;
            watch(*stage::Director::get().runningScene(), shown);
            leave();
            EXPECT_TRUE(leavesNothingBehind());
            for (const auto& each : shown)
                if (const stage::Node* kept = each.get(); kept && !kept->parent())
                    ADD_FAILURE() << "a node is kept: " << typeid(*kept).name() << " " << kept->name();
            child.lift();
            expectThatFingersWork();
            for (const std::string& line : journal("log"))
                EXPECT_THAT(line, testing::HasSubstr("There is no recorder"));  // without the Java side
            EXPECT_THAT(journal("message"), testing::IsEmpty());
        }
        const MemoryInUse used = memory();
        if (round > 0) {
            // The graphics driver holds on to a few large blocks of the pictures that it drew last.
            EXPECT_LT(used.bytes, before.bytes + 10'000'000) << "round " << round;
            // What only two fingers reach is made in the second round, and some of it stays for good.
            EXPECT_LT(used.blocks, before.blocks + (round == 1 ? 1000 : 300)) << "round " << round;
        }
        if (round < 2) before = used;
    }
}
INSTANTIATE_TEST_SUITE_P(, WholeBook, testing::Range<size_t>(0, WholeBook::parts));

}  // namespace
