/*
 * Turns descriptions of actions into stage actions, through a table with a maker for each action
 * type. setMaker fills the table and create looks the type up in it. The helper instant wraps a
 * plain function as an action, and eased adds easing and repeats to a finished one.
 */
#include "CActionsFactory.h"

#include "Actions.h"
#include "EaseDuration.h"
#include "Journal.h"

CActionsFactory& CActionsFactory::instance() {
    static CActionsFactory factory;
    return factory;
}

// Several names can share one maker; entering a name again replaces its earlier maker.
void CActionsFactory::setMaker(Types types, const Maker& maker) {
    forEachWord(types.names,
                [&](std::string_view name) { m_makers[CActionTypeEnumData.resolve(name)] = maker; });
}

stage::Action* CActionsFactory::create(const ActionInfo& info) const {
    const int type = info.pQzActionStruct->type.getEnum();
    const auto maker = m_makers.find(type);
    if (maker != m_makers.end()) return maker->second(info);
    stage::log(3, "QZ", "CActionsSequenceGenerator::generateFromActionStruct %s is not implemented !!!!!!",
               CActionTypeEnumData.getString(type));
    // An unknown type gives null, which callers must expect; eased passes it on.
    return nullptr;
}

stage::Action* CActionsFactory::instant(const ActionInfo& info, const std::function<void()>& act) {
    return stage::Call::create([=] {
        // Tested when the action runs, not when it is made.
        if (info.pQzActionStruct && info.pQzObject) act();
    });
}

stage::Action* CActionsFactory::eased(stage::Action* action, const QzActionStructEaseDuration& how) {
    if (!action) return nullptr;
    const int mode = how.actionEaseMode.getEnum();
    // The mode goes to Ease as a bare number, so both lists must agree; a shift stops the build.
    static_assert(valueOf(CEaseModeEnumData, "easeBackInOut") == stage::Ease::backInOut);
    // A negative mode leaves the action uneased. Modes up to inOut take a rate, later ones don't.
    if (mode >= 0)
        action = mode <= stage::Ease::inOut ? stage::Ease::create(action, mode, how.actionEaseRate.getFloat())
                                            : stage::Ease::create(action, mode);
    const int times = how.actionRepeat.getInt();  // −1 stands for practically for ever
    // Easing lies inside the repeat, so each round is eased by itself. The cast makes 4294967295
    // rounds of −1.
    return times == 1 ? action : stage::Repeat::create(action, static_cast<unsigned>(times));
}
