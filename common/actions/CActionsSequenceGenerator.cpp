/*
 * Builds a playable action from a group of content's records. The group function walks the
 * sequences, makes one action for each record and joins them: side by side within a sequence, one
 * after another between sequences. A record goes one of three ways: to its own handler, to a
 * function that an object offers, or to the maker that CActionsFactory keeps for its type. Records
 * that give null leave no gap, and a group of such records gives null.
 */
#include "CActionsSequenceGenerator.h"

#include "Actions.h"
#include "CActionsFactory.h"
#include "CurrentPage.h"
#include "IActionInjector.h"
#include "IFuncCallInterface.h"
#include "Journal.h"
#include "LogicStructs.h"

namespace CActionsSequenceGenerator {

namespace {
// A function that an object offers, called with the parameters of the action that names it.
stage::Action* functionCall(const ActionInfo& info) {
    // "door.open" gives the id "door" and the name "open". Without a point the whole text is the
    // id, and min keeps substr within the text, so the name is empty.
    const std::string call = info.pQzActionStruct->call.getString();
    const std::string id = call.substr(0, call.find('.'));
    QzObject* object = id.empty() ? nullptr : CCreativeStructHelper::getObjectByQzId(id);
    const IFuncCallInterface* offer = object ? object->getFuncCallInterface() : nullptr;
    const std::string name = call.substr(std::min(id.size() + 1, call.size()));
    if (!offer || !offer->functions().contains(name)) {
        stage::log(5, "QZ", "there is no function %s", call.c_str());
        return nullptr;
    }
    // The handler is held by reference and belongs to what the object offers, so the weak owner
    // must be checked before it is called.
    const auto& handler = offer->functions().at(name).handler;
    return stage::Call::create([info, &handler, owner = stage::Weak<QzObject>(object)] {
        if (owner) handler(*owner.get(), info);
    });
}
}  // namespace

stage::Action* generateFromActionStruct(const ActionInfo& info) {
    const auto* own = dynamic_cast<const QzActionStructFunctionCall*>(info.pQzActionStruct.get());
    if (own && own->handler)
        return stage::Call::create([info, handler = own->handler] {
            // The handler may change its context; a fresh copy for each run keeps that from the
            // next one.
            ActionInfo context = info;
            handler(context);
        });
    return info.pQzActionStruct->call.atDefault() ? CActionsFactory::instance().create(info)
                                                  : functionCall(info);
}

stage::Action* generateFromActionGroupStruct(ActionInfo info, IActionInjector* injector) {
    bool takenOver = false;
    std::vector<stage::Action*> steps;
    for (const auto& sequence : info.pQzActionsGroup->sequences) {
        std::vector<stage::Action*> together;
        for (const auto& data : sequence->actions) {
            info.pQzActionStruct = data.get();
            // One record that the injector takes over is enough to hand it the whole group, even
            // if the whole is null. After the first one it isn't asked again.
            takenOver = takenOver || (injector && injector->takesOver(*data));
            if (stage::Action* action = generateFromActionStruct(info)) together.push_back(action);
        }
        if (together.size() == 1) steps.push_back(together[0]);
        if (together.size() > 1) steps.push_back(stage::Together::create(together));
    }
    stage::Action* whole = steps.empty()       ? nullptr
                           : steps.size() == 1 ? steps[0]
                                               : stage::Sequence::create(steps);
    return takenOver ? injector->getInjectedAction(whole) : whole;
}

}  // namespace CActionsSequenceGenerator
