#pragma once

#include "OwnedRecords.h"
#include "QzActionStructBase.h"

// Actions that run together. The sequence groups of an action group run one after another.
class QzSequenceGroup : public Declared<QzSequenceGroup> {
public:
    std::string getChildren() const override;
    void AddMembersToXml(TiXmlElement& element) const override;

    OwnedRecords<QzActionStructBase> actions;
};
