#include "Actions.h"
#include "CActionsFactory.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "DataStructs.h"
#include "Director.h"
#include "ForEachLayer.h"
#include "IContentController.h"
#include "IGraphicInteface.h"
#include "TextField.h"
#include "UserDataService.h"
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

// In place of the message before.
void showMessage(const std::string& text, stage::Color3 color = {0, 255, 0}) {
    constexpr int tag = 10001, inFront = 1000;
    const IGraphicInteface* engine = CQZActionsInterfaces::ms_pGraphicInteface;
    stage::Node* page = engine ? engine->getMainLayer() : nullptr;
    if (!page) return;
    page->removeChildByTag(tag);
    if (text.empty()) return;
    const stage::Size window = stage::Director::get().winSize();
    stage::Label* label =
        stage::Label::create(text, "TimesNewRomanPSMT", 35, {0.8f * window.width, 0.2f * window.height},
                             stage::HorizontalAlign::left);
    label->setPosition(0.5f * window.width, 0.17f * window.height);
    label->setColor(color);
    page->addChild(label, inFront, tag);
}

// --- Stories. Each is a folder of the documents; its name was typed.

void download(const std::string& story) {  // no server can be reached from here
    showMessage("Error downloading file: " + story, {255, 0, 0});
}

void play(const std::string&) {}  // on a device the app is started with the story that it plays

void remove(const std::string& story) {
    if (story.empty()) return showMessage("No story specified...");
    const bool isThere = story[0] != '.' && story.find('/') == story.npos &&
                         CMService::checkFileExistence(CMService::getDocumentsDir() + "/" + story);
    if (!isThere || !CMService::instance().deleteDirectoryInDocumentsDir(story))
        return showMessage("Story " + story + " can't be deleted", {255, 0, 0});
    auto& data = WUX::UserDataService::instance();
    if (data.get(story) == "yes") data.remove(story);
    data.remove("storyName");
    data.save();
    showMessage("Story " + story + " has been deleted");
}

void clear(const std::string&) { showMessage(""); }

// The page is read when the group starts: what the actions before this one change on it doesn't count.
template <void (*handle)(const std::string& story)>
stage::Action* withStory(const QzActionStructData& data, const ActionInfo& info) {
    std::string server = lastTyped(info, serverField);
    server.erase(0, server.rfind('@') + 1);  // name and password are nothing for a log
    std::string story = lastTyped(info, data.data.getString());
    return stage::Call::create([server, story]() mutable {
        qzPrint("URL is: %s Story is: %s", server.c_str(), story.c_str());
        if (story.ends_with(".zip")) story.resize(story.size() - 4);
        handle(story);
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
