#pragma once

#include "ActionInfo.h"
#include "IPage.h"

class IActionInjector;
class IEventObserver;
class IGraphicInteface;

// Plays action groups on the engine nodes of the page, without asking whether they may: the actions manager
// has decided that.
//
// A group counts as running from its start, its delay included, until its last action has ended. What ends it
// early (its node goes, the page turns, an action stops all others) also ends that, and nobody hears of it.
class GroupPlayer : public stage::Watched {
public:
    explicit GroupPlayer(const IGraphicInteface& engine) : m_engine(engine) {}

    void setPage(const IPage* page) {
        m_page = page;
        m_toldOfCrowd = false;
    }
    void setObserver(IEventObserver* observer) { m_observer = observer; }   // hears when a group has ended
    void setInjector(IActionInjector* injector) { m_injector = injector; }  // null = nobody takes over

    // As told in IGraphicInteface.
    void playActionGroup(QzLayer* layer, QzObject* object, QzActionsGroup* group, float delay = 0,
                         bool fromPreviousStart = false, stage::Action* extra = nullptr);
    void playAction(QzLayer* layer, QzObject* object, QzActionStructBase* action) const;

private:
    bool isCrowded(const ActionInfo& info);
    ActionInfo info(QzLayer* layer, QzObject* object) const;
    stage::Node* nodeFor(const ActionInfo& info) const;

    const IGraphicInteface& m_engine;
    stage::Weak<const IPage> m_page;
    IEventObserver* m_observer = nullptr;
    IActionInjector* m_injector = nullptr;
    bool m_toldOfCrowd = false;  // on this page
};
