#pragma once

#include "LabelStructs.h"

inline constexpr MemberClass CDataTypeEnum{"The data type", CDataTypeEnumData};
inline constexpr MemberClass CFieldNameEnum{"The feild name", CFieldNameEnumData};

// Shows the score that is named like its id, and follows it. The other kinds of data show no text.
class QzObjectStructDataBoundLabel : public Declared<QzObjectStructDataBoundLabel, QzObjectStructLabel> {
public:
    CBaseEnum dataType{*this, "qzDataType", CDataTypeEnum, valueOf(CDataTypeEnumData, "score")};
    CBaseEnum fieldName{*this, "qzFieldName", CFieldNameEnum, valueOf(CFieldNameEnumData, "name")};

    Appearance appearance() const override { return {.needsImage = false}; }
    stage::Node* createEngineNode(QzLayer* layer) override;

private:
    bool showsScore() const { return dataType.getEnum() == valueOf(CDataTypeEnumData, "score"); }
    std::string getLabelString() const;
};
