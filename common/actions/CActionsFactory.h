#pragma once

#include <functional>
#include <map>

#include "ActionInfo.h"
#include "StructFactories.h"

namespace stage {
class Action;
}

// What the action types of content do. Each is one function, named in the folder's `register…` function:
//
//     stage::Action* CQZPlaceAction(const QzActionStructFinalPosition& place, const ActionInfo&) {
//         return stage::Place::create(percentageToLocation(place.finalPosition));
//     }
//     …
//     actions.add("place", CQZPlaceAction);
//
// It is called when the action's group starts: it reads the record and answers what the engine then plays, or
// null for nothing. One that answers nothing (void) is called when its turn comes, and does its work at once.
// A type without a function is logged as "not implemented", and skipped.
class CActionsFactory {
public:
    template <class Struct>
    using Make = stage::Action* (*)(const Struct&, const ActionInfo&);
    template <class Struct>
    using Act = void (*)(const Struct&, const ActionInfo&);
    using Types = CCreativeStructActionsFactory::Types;
    using Maker = std::function<stage::Action*(const ActionInfo&)>;

    static CActionsFactory& instance();

    template <class Struct>
    void add(Types types, Make<Struct> make) {
        add(types, [make](const ActionInfo& info) {
            // A call of a function may stand in content under any type.
            const auto* data = dynamic_cast<const Struct*>(info.pQzActionStruct.get());
            return data ? make(*data, info) : nullptr;
        });
    }
    template <class Struct>
    void add(Types types, Act<Struct> act) {
        add(types, [act](const ActionInfo& info) {
            const auto* data = dynamic_cast<const Struct*>(info.pQzActionStruct.get());
            return data ? instant(info, [=] { act(*data, info); }) : nullptr;
        });
    }
    // With the ease and the repetitions that the record asks for.
    template <class Struct>
    void addEased(Types types, Make<Struct> make) {
        add(types, [make](const ActionInfo& info) {
            const auto* data = dynamic_cast<const Struct*>(info.pQzActionStruct.get());
            return data ? eased(make(*data, info), *data) : nullptr;
        });
    }

    stage::Action* create(const ActionInfo& info) const;  // pooled

private:
    void add(Types types, const Maker& maker);
    // Unless what the action works on is gone by then.
    static stage::Action* instant(const ActionInfo& info, const std::function<void()>& act);
    static stage::Action* eased(stage::Action* action, const struct QzActionStructEaseDuration& how);

    std::map<int, Maker> m_makers;
};
