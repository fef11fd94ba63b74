#pragma once

#include "ActionTypes.h"
#include "CommonMembers.h"
#include "Members.h"

class QzObject;

inline constexpr MemberClass CActionTypeEnum{"The type of the action", CActionTypeEnumData};
inline constexpr MemberClass CCall{"The function that the action calls: object id, point, function name"};

// What one action needs to know. Each action type has a record class of its own on top of this one; types
// that need nothing use it as it is. Records are data only: the runtime action of the type reads them.
class QzActionStructBase : public Declared<QzActionStructBase> {
public:
    CBaseEnum type{*this, "qzType", CActionTypeEnum, -1};
    CBaseString call{*this, "qzCall", CCall};

    std::string getType() const override { return type.getStringValue(); }
    // The files that it needs when it plays on this object.
    virtual void addFiles(const QzObject&, FileList& files) const { AddResourcesToList(files); }
};

// Makes T the record of an action.
template <class T, class Base = QzActionStructBase>
using ActionStruct = Declared<T, Base>;
