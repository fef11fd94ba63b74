#pragma once

#include "CommonMembers.h"
#include "Members.h"

// A script behaviour of a book, scene, layer or object: which one, and the values it starts with.
class QzBehavior : public Declared<QzBehavior> {
public:
    CBaseString name{*this, "qzName", CName};
    CProperties properties{*this, "qzProperties", CBehaviorProperties};
};
