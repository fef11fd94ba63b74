#pragma once

#include "QzObject.h"

// Calls `use` with each action of an object that is a T, in the order of the content.
template <class T, class Use>
void forEachAction(const QzObject& object, const Use& use) {
    for (const auto& group : object.m_actionGroups)
        for (const auto& sequence : group->sequences)
            for (const auto& action : sequence->actions)
                if (auto* found = dynamic_cast<T*>(action.get())) use(*found);
}
