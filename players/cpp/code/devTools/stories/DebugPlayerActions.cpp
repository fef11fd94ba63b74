#include "Actions.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "DebugPlayer.h"
#include "FeatureState.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "StoryStatus.h"
#include "TextField.h"
#include "qzLog.h"

using WUX::CMService;
using WUX::ConfigurationService;

// The menu with which authors try stories that they have downloaded.

namespace {
constexpr const char* serverField = "10000";

// What stands in the text fields with this id.
std::vector<std::string> typed(const ActionInfo& info, const std::string& id) {
    std::vector<std::string> texts;
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects) {
            if (object->id.getString() != id) continue;
            if (const auto* field = dynamic_cast<const stage::TextField*>(object->getEngineNode()))
                texts.push_back(field->string());
        }
    });
    return texts;
}

std::string lastTyped(const ActionInfo& info, const std::string& id) {
    const std::vector<std::string> texts = typed(info, id);
    return texts.empty() ? "" : texts.back();
}

// --- Stories. Each is a folder of the documents; its name was typed.

struct Download : WUX::FeatureState {
    std::optional<Player::DebugPlayer> player;
};

void download(const std::string& server, const std::string& story) {
    WUX::bookState<Download>().player.emplace(server, story).downloadXMLs();
}

void play(const std::string&, const std::string&) {}  // on a device the app is started with its story

void remove(const std::string& server, const std::string& story) {
    const Player::DebugPlayer player(server, story);
    // The files that are still to come would make half a folder again.
    auto& running = WUX::bookState<Download>().player;
    if (running && running->story() == player.story()) running.reset();
    player.deleteContent();
}

void clear(const std::string&, const std::string&) {
    storyStatus::say("");
    storyStatus::removeProgress();
}

// The page is read when the group starts: what the actions before this one change on it doesn't count.
template <void (*handle)(const std::string& server, const std::string& story)>
stage::Action* withStory(const QzActionStructData& data, const ActionInfo& info) {
    return stage::Call::create(
        [server = lastTyped(info, serverField), story = lastTyped(info, data.data.getString())] {
            const std::string withoutLogin = server.substr(server.rfind('@') + 1);
            qzPrint("URL is: %s Story is: %s", withoutLogin.c_str(), story.c_str());
            handle(server, story);
        });
}

void CQZDownloadServerOptions(const QzActionStructBase&, const ActionInfo& info) {
    const std::vector<std::string> servers = typed(info, serverField);
    if (IContentController* book = CQZActionsInterfaces::ms_pContentController)
        book->downloadServerOptions(servers.empty() ? "" : servers.front());
}

void CQZShutSV(const QzActionStructData&, const ActionInfo&) {
    if (ConfigurationService::instance().getValue("testbuildmode") == "yes") CMService::exitApp();
}

}  // namespace

void registerDebugPlayerActions(CActionsFactory& actions) {
    actions.add("downloadBook", withStory<download>);
    actions.add("playBook", withStory<play>);
    actions.add("deleteBook", withStory<remove>);
    actions.add("clearDynamicContent", withStory<clear>);
    actions.add("downloadS3Options", CQZDownloadServerOptions);
    actions.add("shutSV", CQZShutSV);
}
