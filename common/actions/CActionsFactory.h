#pragma once

#include <functional>
#include <map>

#include "ActionInfo.h"
#include "StructFactories.h"

namespace stage {
class Action;
}

// What the action types of content do. Each is one function, named in the `register…` function of its file:
//
//     stage::Action* CQZPlaceAction(const QzActionStructFinalPosition& data, const ActionInfo&) {
//         return stage::Place::create(Qz2Engine::point(data.finalPosition));
//     }
//     …
//     actions.add("place", CQZPlaceAction);
//
// Its first parameter is the record into which content's actions of this type are read. It is called when the
// action's group starts: it answers what the engine then plays, or null for nothing. One that answers nothing
// (void) is called when its turn comes, and does its work at once.
class CActionsFactory {
public:
    template <class Struct>
    using Make = stage::Action* (*)(const Struct&, const ActionInfo&);
    template <class Struct>
    using Act = void (*)(const Struct&, const ActionInfo&);
    using Types = CCreativeStructActionsFactory::Types;

    static CActionsFactory& instance();

    template <class Struct>
    void add(Types types, Make<Struct> make) {
        addMaker<Struct>(types, make);
    }
    template <class Struct>
    void add(Types types, Act<Struct> act) {
        addMaker<Struct>(types, [act](const Struct& data, const ActionInfo& info) {
            return instant(info, [=, &data] { act(data, info); });
        });
    }
    // With the ease and the repetitions that the record asks for.
    template <class Struct>
    void addEased(Types types, Make<Struct> make) {
        addMaker<Struct>(types, [make](const Struct& data, const ActionInfo& info) {
            return eased(make(data, info), data);
        });
    }

    stage::Action* create(const ActionInfo& info) const;  // pooled

private:
    using Maker = std::function<stage::Action*(const ActionInfo&)>;

    template <class Struct, class Make>
    void addMaker(Types types, Make make) {
        CCreativeStructActionsFactory::instance().add<Struct>(types);
        setMaker(types, [make](const ActionInfo& info) -> stage::Action* {
            // A call of a function may stand in content under any type.
            const auto* data = dynamic_cast<const Struct*>(info.pQzActionStruct.get());
            return data ? make(*data, info) : nullptr;
        });
    }
    void setMaker(Types types, const Maker& maker);
    // Unless what the action works on is gone by then.
    static stage::Action* instant(const ActionInfo& info, const std::function<void()>& act);
    static stage::Action* eased(stage::Action* action, const struct QzActionStructEaseDuration& how);

    std::map<int, Maker> m_makers;
};
