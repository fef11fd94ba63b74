#include "AppStarter.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "Journal.h"
#include "NotificationCenter.h"
#include "RegistrationManager.h"
#include "Run.h"
#include "Switches.h"
#include "TestFolders.h"
#include "UserDataService.h"

namespace {

// A book with dialogs, and a behaviour that writes down what it hears. Scripts know the book as `app`.
struct ScriptServices : Run {
    ScriptServices() {
        folders.write("content/config.json", R"({"orientation": "landscape"})");
        folders.write("content/packages/pond/pond.manifest", "<Dependencies/>");
        folders.write("content/packages/pond/Keeper.bvr", R"(
            return Behavior.createBehavior("Keeper", function(self)
                heard = ""
                for _, event in ipairs { "Play", "Pause", "Resume", "Stop", "StopAnimation", "RewardedAdSuccess",
                        "RewardedAdFail", "RewardedAdReady", "RewardedAdNotReady", "RewardedAdWillShow",
                        "RewardedAdDidClose" } do
                    self["on" .. event] = function(self, ...)
                        heard = heard .. event .. "(" .. table.concat({ ... }, ",") .. ") "
                    end
                end
                function self:initOnce() app = self._behaviorTarget end
                return self
            end))");
        folders.write("content/Mirovel.xml", R"(<qzScenes><qzBehavior qzName="Keeper"/>
            <qzScene qzName="pond"><qzLayer qzName="water"/></qzScene>
            <qzPlatformDialog qzType="exitApp"/><qzPlatformDialog qzType="rateUs"/></qzScenes>)");
        WUX::UserDataService::instance().forget();
        EXPECT_TRUE(player.startContent());
        seconds(0.3);
    }
    ~ScriptServices() override { stage::Director::get().reset(); }

    static std::string answer(const std::string& script) {
        std::string result;
        const int failed = CQZActionsInterfaces::ms_pScriptExecution->evaluate(script, result);
        return failed ? "failed" : result;
    }
    static std::string heard() { return answer("local all = heard heard = '' return all"); }

    TestFolders folders;
    Player::AppStarter player;
};

TEST_F(ScriptServices, openAndCloseTheDialogsOfTheBook) {
    const auto isFalse = [](const std::string& call) {
        return answer("return app:getComponent('IPlatformDialogComponent'):" + call) == "0";
    };
    const auto isTrue = [](const std::string& call) {
        return answer("return app:getComponent('IPlatformDialogComponent'):" + call) == "1";
    };
    EXPECT_TRUE(isTrue("loadDialog('exitApp')"));
    EXPECT_TRUE(isTrue("isDialogLoaded('exitApp')"));
    EXPECT_TRUE(isFalse("loadDialog('exitApp')"));  // it is open
    EXPECT_TRUE(isTrue("unloadDialog('exitApp')"));
    EXPECT_TRUE(isFalse("isDialogLoaded('exitApp')"));
    EXPECT_TRUE(isFalse("loadDialog('ageGate')"));  // the book has none
    for (const char* name : {"''", "'EXITAPP'"})
        for (const char* call : {"loadDialog", "unloadDialog", "isDialogLoaded"})
            EXPECT_TRUE(isFalse(call + ("(" + std::string(name) + ")"))) << call << name;

    EXPECT_TRUE(isFalse("loadDialog('rateUs')"));  // nobody wants ratings
    stage::Switches::set("rateUs", "on");
    EXPECT_TRUE(isTrue("loadDialog('rateUs')"));
    tap(900, 700);  // anywhere
    frames(2);
    EXPECT_TRUE(isFalse("isDialogLoaded('rateUs')"));
    EXPECT_TRUE(isTrue("loadDialog('rateUs')"));
    answer("app:getComponent('IPlatformDialogComponent'):unloadAllDialogs()");
    EXPECT_TRUE(isFalse("isDialogLoaded('rateUs')"));
    auto& configuration = WUX::ConfigurationService::instance();
    configuration.setBookConfigFilePath(folders.write("content/book.json", R"({"applicationVersion": "2"})"));
    WUX::UserDataService::instance().put("rateUsWasUsedVersion", "2");
    EXPECT_TRUE(isFalse("loadDialog('rateUs')"));  // asked in this version
    configuration.setBookConfigFilePath("");
    stage::Switches::set("rateUs", "off");
}

TEST_F(ScriptServices, tellBehavioursWhatTheyRegisteredFor) {
    const auto change = [](const std::string& call, const std::string& behavior, const std::string& service) {
        answer("registrationManager:" + call + "('ApplicationObject', '" + behavior + "', '" + service +
               "')");
    };
    const auto happens = [&] {
        SoundManager::getInstance().onPlay("ball", folders / "content/sounds/a.mp3");
        SoundManager::getInstance().onStop("7", "/apps/pond.app/bundle/b.mp3");
        AnimationManager::getInstance().onStopAnimation("2100");
        for (const char* event :
             {"ShowSuccess", "ShowFail", "DidShowNew", "WillShowNew", "NotReady", "Ready"})
            WUX::NotificationCenter::sharedNotificationCenter().post(std::string("rewardedAd") + event);
    };
    happens();
    EXPECT_EQ(heard(), "");
    for (const char* service : {"soundManager", "soundManager", "animationManager", "rewardedVideos"})
        change("registerToService", "Keeper", service);
    happens();
    EXPECT_EQ(heard(),
              "Play(ball,sounds/a.mp3) Stop(7,bundle/b.mp3) StopAnimation(2100) RewardedAdSuccess() "
              "RewardedAdFail() RewardedAdDidClose() RewardedAdWillShow() RewardedAdNotReady() "
              "RewardedAdReady() ");

    change("unRegisterToService", "Keeper", "animationManager");
    change("unRegisterToService", "Keeper", "rewardedVideos");
    stage::Journal::clear();
    change("unRegisterToService", "Keeper", "SoundManager");
    change("registerToService", "Gardener", "soundManager");
    EXPECT_EQ(journal("log"),
              (std::vector<std::string>{
                  "QZ text=service not found! service: SoundManager",
                  "QZ text=behavior not found! objId: ApplicationObject behaviorName:Gardener"}));
    happens();
    EXPECT_EQ(heard(), "Play(ball,sounds/a.mp3) Stop(7,bundle/b.mp3) ");
    stage::Director::get().replaceScene(scene = stage::Scene::create());
    frame();
    player.book().deleteBook();  // and the behaviour with it
    happens();
    EXPECT_EQ(heard(), "");
}

}  // namespace
