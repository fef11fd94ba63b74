#include "CQZActionsInterfaces.h"
#include "IPlatformDialogManager.h"
#include "Journal.h"
#include "PlayedBook.h"
#include "QzDialogLayer.h"
#include "ScriptExecutionInterface.h"

// Not there in a release build, which can't tell what memory is in use.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {

// Two pages of the book and three with files of their own, of which one stays when it is left. On most of
// them a behaviour moves an object, and a question can be asked.
struct LongRun : PlayedBook {
    LongRun() {
        folders.write("content/packages/pond/pond.manifest", "<Dependencies/>");
        folders.write("content/packages/pond/Frog.bvr", R"(
            return Behavior.createBehavior("Frog", function(self)
                function self:start() vars:setVar("frogs", vars:getFloatVar("frogs") + 1) end
                function self:update() self._behaviorTarget:moveTo(0.1, 20 + 10 * math.random(), 20) end
                return self
            end))");
        for (const char* name : {"third", "fourth", "fifth"})
            folders.write("content/" + std::string(name) + ".xml", page(name, life));
    }
    bool open() {
        const std::string import = "<qzSceneImport dynamic='yes'>";
        return PlayedBook::open(
            "<qzScenesCachingDepth>1</qzScenesCachingDepth>"
            "<qzTransactionNextTime>0.05</qzTransactionNextTime>"
            "<qzPlatformDialog qzType='exitApp'><qzObject qzType='lable' "
            "qzImage='Bye?'/></qzPlatformDialog>" +
                import + "fourth.xml</qzSceneImport>" + import + "fifth.xml</qzSceneImport>",
            life);
    }
    void thereAndBack() {         // 8 page turns, with dialogs that stay open when the page is left
        stage::Journal::clear();  // which keeps room for as much as it once held
        for (int turn = 0; turn < 8; ++turn) {
            turn < 4 ? book.goToNext() : book.goToPrevious();
            seconds(0.2);
            const float taps = book.getFloatVar("taps");
            tap(512, 384);
            frames(2);
            EXPECT_EQ(book.getFloatVar("taps"), taps + 1);
            EXPECT_EQ(book.loadLayer("question", 0, 0, -1, true, false) > 0, name() != "second");
            EXPECT_TRUE(CQZActionsInterfaces::ms_pPlatformDialogManager->loadDialog(
                valueOf(CPlatformDialogTypeEnumData, "exitApp")));
        }
    }
    // A script that wants too much makes all scripts give back what they don't need.
    static size_t memory() {
        CQZActionsInterfaces::ms_pScriptExecution->run("local s = 'x' while true do s = s .. s end");
        return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : 0;
    }

    static constexpr const char* life = R"(
        <qzLayer qzName='pond'><qzObject qzType='lable' qzImage='frog'><qzBehavior qzName='Frog'/>
            <qzActionsGroup qzTrigger='automatic' qzAutoActionRunEvery='0'>
                <qzAction qzType='rotateTo' qzActionRotateAngle='3' qzActionDuration='0.1'/>
            </qzActionsGroup></qzObject></qzLayer>
        <qzDialogLayer qzName='question' qzLoadAtInit='NO'><qzObject qzType='lable' qzImage='Really?'/>
            </qzDialogLayer>)";
};

TEST_F(LongRun, leavesNothingBehind) {
    ASSERT_TRUE(open());
    thereAndBack();
    const size_t before = memory();
    for (int round = 1; round < 25; ++round) thereAndBack();
    EXPECT_LT(memory(), before + 500);
    EXPECT_EQ(book.getFloatVar("frogs"), 1 + 25 * 6);
    EXPECT_EQ(QzDialogLayer::dialogLayers.size(), 2u);
}

}  // namespace
