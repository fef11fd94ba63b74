/*
 * Gives access to the one shared instance of each record factory and makes records whose type is
 * already filled in, while an unknown key comes out as null.
 */
#include "StructFactories.h"

#include "QzObject.h"

// A local static is built at the first call, so registrations at start-up can come from other
// files in whatever order.
CCreativeStructActionsFactory& CCreativeStructActionsFactory::instance() {
    static CCreativeStructActionsFactory factory;
    return factory;
}

CCreativeStructObjectsFactory& CCreativeStructObjectsFactory::instance() {
    static CCreativeStructObjectsFactory factory;
    return factory;
}

CDynamicSturctFactory& CDynamicSturctFactory::instance() {
    static CDynamicSturctFactory factory;
    return factory;
}

// The type counts as set, so that it is written back, except for the one that objects have anyway.

std::unique_ptr<QzActionStructBase> CCreativeStructActionsFactory::create(int type) const {
    auto action = get(type);
    if (action) action->type.setEnum(type);
    return action;
}

std::unique_ptr<QzObject> CCreativeStructObjectsFactory::create(int type) const {
    auto object = get(type);
    if (object && type != valueOf(CObjectsTypeEnumData, "regularSprite")) object->type.setEnum(type);
    return object;
}

std::unique_ptr<QzActionStructBase> CDynamicSturctFactory::create(const std::string& function) const {
    auto action = get(function);
    // A function name that the table lacks resolves to -1.
    if (action) action->type.setEnum(CActionTypeEnumData.resolve(function));
    return action;
}
