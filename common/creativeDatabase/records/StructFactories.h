#pragma once

#include "ActionTypes.h"
#include "ObjectTypes.h"
#include "TFactory.h"

class QzActionStructBase;
class QzObject;

// The record classes of content's action types, object types and function calls. At start-up each folder adds
// its objects, one line per class:
//
//     objects.add<QzTimer>("timer");
//
// An action has its record from the function that plays it (`CActionsFactory`). Unknown types answer null.

class CCreativeStructActionsFactory : public TypeFactory<QzActionStructBase, CActionTypeEnumData> {
public:
    static CCreativeStructActionsFactory& instance();
    std::unique_ptr<QzActionStructBase> create(int type) const;
};

class CCreativeStructObjectsFactory : public TypeFactory<QzObject, CObjectsTypeEnumData> {
public:
    static CCreativeStructObjectsFactory& instance();
    std::unique_ptr<QzObject> create(int type) const;
};

// The parameters of functions that objects offer to content, by ".name".
class CDynamicSturctFactory : public TFactory<std::string, QzActionStructBase> {
public:
    template <class T>
    void add(std::string_view functions) {  // separated by blanks
        forEachWord(functions, [this](std::string_view name) { TFactory::add<T>(std::string(name)); });
    }
    static CDynamicSturctFactory& instance();
    std::unique_ptr<QzActionStructBase> create(const std::string& function) const;
};
