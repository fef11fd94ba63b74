/*
 * Builds one action from its type name and content XML. It throws std::invalid_argument, led by
 * the type name, when the factory makes nothing or fill() reports an error.
 */
#pragma once

#include <stdexcept>

#include "QzActionStructBase.h"
#include "RecordXml.h"
#include "StructFactories.h"

// An action as content writes it: actionFrom("scaleBy", "<qzScaleXBy>3</qzScaleXBy>").
inline std::unique_ptr<QzActionStructBase> actionFrom(const std::string& type, const std::string& xml = "") {
    auto made = CCreativeStructActionsFactory::instance().create(CActionTypeEnumData.resolve(type));
    const std::string error = made ? fill(*made, xml) : "there is no such action";
    if (!error.empty()) throw std::invalid_argument(type + ": " + error);
    return made;
}
