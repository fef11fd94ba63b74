/*
 * Listens to the logger, keeps the latest events and shows them in a label of the current scene,
 * or sends them by mail. Each event goes to the front of one list; the view is written anew from
 * it whenever a fitting event or a new filter comes. The mail takes the part of the list that no
 * mail has had, whatever the filter.
 */
#include "DebugLayerManager.h"

#include <algorithm>

#include "CVarsContainer.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "Label.h"
#include "MailComposerViewController.h"
#include "ReportTexts.h"
#include "ToolNodes.h"

namespace {
constexpr size_t keptLines = 1000, shownCharacters = 1500;

// Cuts off the date and the space. The full text needs at least 11 characters, or substr throws.
std::string timeOfDay() { return qzUtils::getTimeAsString().substr(11); }  // "07:08:09"
}  // namespace

// Made for one object at a time, as the destructor sets s_current to null without a look at who is
// in it.
DebugLayerManager::DebugLayerManager() {
    s_current = this;
    WUX::Logger::instance().registerObserver(this);
}

DebugLayerManager::~DebugLayerManager() {
    WUX::Logger::instance().unregisterObserver(this);
    s_current = nullptr;
}

void DebugLayerManager::OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string&) {
    if (module == WUX::logDev) return;
    const std::string name = WUX::Logger::moduleName(module);
    m_lines.push_front({timeOfDay(), name, text});
    if (m_lines.size() > keptLines) m_lines.pop_back();
    // Never more than the lines that are kept, as sendLogByMail() uses it to index them: with 1000
    // unsent lines, one more event leaves it at 1000.
    m_unsent = std::min(m_unsent + 1, m_lines.size());
    if (m_filter.empty() || m_filter == name) updateView();
}

void DebugLayerManager::setFilter(const std::string& module) {
    m_filter = module;
    updateView();
}

void DebugLayerManager::updateView() {
    if (WUX::variables().getStringVar("showAnalytics") != "1") return;
    const QzScene* scene = CCreativeStructHelper::getCurrentScene();
    const QzLayer* layer = CCreativeStructHelper::getLayer(scene, "analyticsLayer");
    auto* label = dynamic_cast<stage::Label*>(nodeOf(layer, "analyticsLabel"));
    if (!label) return;
    // Asked for each new node of the layer, but done once for it: arrange() moves the controls
    // from where they stand, so a second run would shift them twice.
    if (layer->getEngineNode() != m_arranged.get()) arrange(*scene, *layer->getEngineNode(), *label);

    std::string text;
    for (const LogLine& line : m_lines) {
        // The newest lines come first, so the old ones drop out. The last line may pass the limit
        // and is cut after the loop.
        if (text.size() >= shownCharacters) break;
        if (m_filter.empty())
            text += line.time + " [" + line.module + "] " + line.text + "\n";
        else if (m_filter == line.module)
            text += line.time + " " + line.text + "\n";
    }
    text.resize(std::min(text.size(), shownCharacters));
    label->setText(text);
    // The object gets the same text as its node, so that the two agree.
    auto& shown = CCreativeStructHelper::getObjectByQzId(layer, "analyticsLabel")->image;
    shown.clearStringList();
    shown.setStringList(text);
}

// The layer is drawn for broad screens. On upright ones its controls move closer together.
void DebugLayerManager::arrange(const QzScene& scene, stage::Node& layer, stage::Node& label) {
    // Noted before the test for broad screens, so that they too are done with after one call.
    m_arranged = &layer;
    if (WUX::ConfigurationService::instance().isLandscape()) return;
    label.setAnchor({0, label.anchor().y});
    label.setPosition(0, label.position().y);
    const struct {
        const char* id;
        float x, y;  // percent of the window
    } moves[] = {{"debugLogTitleBar", 0, -5},
                 {"debugLogCloseButton", 10, -5},
                 {"debugLogScrollTopButton", -10, -5},
                 {"debugLogCategoryButton", 0, -5}};
    const stage::Size window = stage::Director::get().winSize();
    const QzLayer* controls = CCreativeStructHelper::getLayer(&scene, "analyticsContainer");
    // In a window 800 wide, an x of 10 moves a control by 80 and −10 by −80.
    for (const auto& [id, x, y] : moves)
        moveInWindow(nodeOf(controls, id), stage::Point{x * window.width, y * window.height} / 100);
}

void DebugLayerManager::sendLogByMail() {
    std::string rows;
    for (size_t i = 0; i < m_unsent; ++i)
        rows += "<tr><td>" + m_lines[i].time + "</td><td>" + m_lines[i].module + "</td><td>" +
                qzUtils::escaped(m_lines[i].text) + "</td></tr>";
    MailComposerViewController composer;
    // If no mail can be written, m_unsent stays as it is and the same lines go into the next
    // attempt.
    if (!composer.Init()) return;
    m_unsent = 0;
    composer.subject = "Log Information";
    composer.body =
        "<table border=\"1\" width=\"100%\"><tr style=\"background-color: #D3D3D3; font-weight: "
        "bold;\"><td>Time</td><td>Type</td><td>Description</td></tr>" +
        rows + "</table>";
    composer.SendMail();
}
