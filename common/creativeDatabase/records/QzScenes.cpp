/*
 * Does the book's work that goes beyond holding settings: it numbers and stores scenes, works out
 * the page size and writes to XML what belongs to no single scene. Scenes are numbered in the
 * order in which add() gets them.
 */
#include "QzScenes.h"

#include "CQZActionsInterfaces.h"
#include "ConfigurationService.h"
#include "IBehaviorManager.h"
#include "XmlText.h"

QzScenes::QzScenes() = default;
QzScenes::QzScenes(const QzScenes&) = default;
QzScenes& QzScenes::operator=(const QzScenes&) = default;

QzScenes::~QzScenes() {
    if (CQZActionsInterfaces::ms_pBehaviorManager)
        CQZActionsInterfaces::ms_pBehaviorManager->removeBehaviorsOfTarget(this);
}

QzScene& QzScenes::add(std::unique_ptr<QzScene> scene) {
    scene->m_sceneIndex = int(m_scenes.size());
    return *m_scenes.emplace_back(std::move(scene));
}

stage::Size QzScenes::pageSize() const {
    const stage::Size size{float(baseResulotionWidth.getInt()), float(baseResulotionHeight.getInt())};
    // Untouched defaults give 1024 x 768 in landscape and 768 x 1024 otherwise; a book that sets
    // only the width, to 800, gets 800 x 768 either way.
    const bool isTurned = baseResulotionWidth.atDefault() && baseResulotionHeight.atDefault() &&
                          !WUX::ConfigurationService::instance().isLandscape();
    return isTurned ? stage::Size{size.height, size.width} : size;
}

void QzScenes::AddMembersToXml(TiXmlElement& element) const {
    Declared::AddMembersToXml(element);
    addBehaviorsTo(element);
    ::addTo(element, m_functions);
}

std::string QzScenes::getChildren() const {
    return childRow("qzScene", "Scene", "The pages, in their order") +
           childRow("qzStarsDialog", "StarsDialog", "What is said at the end of a game") +
           childRow("qzHealthCompound", "HealthCompound", "The health panel");
}
