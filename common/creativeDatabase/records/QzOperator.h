#pragma once

#include "CommonMembers.h"
#include "Members.h"
#include "OwnedRecords.h"

inline constexpr MemberClass CConst{"The constant value to be used by the operator"};

// One node of a condition or of a computed value. Which kind it is follows from what content set: a script,
// else a named operator over the operands, else a variable, else a constant. `ExecuteOperator` works it out.
class QzOperator : public Declared<QzOperator> {
public:
    CBaseString type{*this, "qzType", CType, "const"};
    CBaseString constant{*this, "qzConst", CConst};
    CBaseString variable{*this, "qzVariable", CVariable};
    CBaseString script{*this, "qzScript", CScript};

    static constexpr const char* writeOrder = "qzConst qzType qzVariable qzScript";
    static constexpr const char* rowOrder = "qzConst qzVariable qzType qzScript";

    std::string getChildren() const override;

    OwnedRecords<QzOperator> operands{*this, "qzOperator"};
};
