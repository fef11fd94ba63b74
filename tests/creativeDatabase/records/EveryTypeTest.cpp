/*
 * Takes the types a factory can make and checks that no member gets lost in writing, reading or
 * copying. A record gets a value other than the default in all its members, is written and read
 * into a second record, and is then cloned. A member that a type forgets to declare properly shows
 * up here without a test of its own.
 */
#include <iostream>

#include "QzObject.h"
#include "RecordXml.h"
#include "Run.h"
#include "StructFactories.h"

// What holds for the records of all action types and all object types, whoever declares them.

namespace {

// Tries candidates until one is accepted and differs from the default. If the default is 7, for
// instance, 7 is passed over and 8 is taken. Members with named values also try their own names.
void giveOtherValue(CStrMemberContainer& record, const CStrMemberContainer& fresh, const MemberRow& member) {
    // Values made of several parts are read from these attributes.
    const Attributes parts{{"x", "1"}, {"y", "2"}, {"width", "3"}, {"height", "4"},
                           {"r", "5"}, {"g", "6"}, {"b", "7"},     {"a", "8"}};
    std::vector<std::string> values{"7", "8", "YES", "NO"};
    if (member.type->names)
        for (const NameRow& word : member.type->names->rows()) values.push_back(word.name);
    for (const std::string& value : values) {
        std::string error;
        if (member.value->parse(member.in(record), member, value, parts, error) &&
            !member.value->equal(member.in(record), member.in(fresh)))
            return;
    }
    ADD_FAILURE() << member.key << " takes no value but its default";
}

template <class Factory>
void everyMemberSurvivesWritingAndCopying(const Factory& factory, const CBaseEnumData& types) {
    for (const int type : factory.keys()) {
        SCOPED_TRACE(types.getString(type));
        // Three equal records: one to change, one that keeps the defaults for comparison, and one
        // to read into.
        const auto record = factory.create(type), fresh = factory.create(type), again = factory.create(type);
        for (const MemberRow& member : record->recordClass().members())
            giveOtherValue(*record, *fresh, member);

        EXPECT_EQ(fill(*again, written(*record)), "");
        for (const MemberRow& member : record->recordClass().members())
            EXPECT_TRUE(member.value->equal(member.in(*again), member.in(*record))) << member.key;

        const std::unique_ptr<CStrMemberContainer> copy(record->createCopy());
        // A clone made through a base class would lose the derived type and its members.
        EXPECT_EQ(typeid(*copy), typeid(*record));
        EXPECT_EQ(written(*copy), written(*record));
    }
    EXPECT_EQ(RecordClass::slips(), 0) << "see the log";

    // Only information: types that the factory can't make don't fail the test.
    std::cout << "without a record:";
    for (const NameRow& type : types.rows())
        if (!factory.get(type.value)) std::cout << " " << type.name;
    std::cout << std::endl;
}

struct EveryType : Run {};

TEST_F(EveryType, ofActionsKeepsItsMembersWhenWrittenAndCopied) {
    everyMemberSurvivesWritingAndCopying(CCreativeStructActionsFactory::instance(), CActionTypeEnumData);
}

TEST_F(EveryType, ofObjectsKeepsItsMembersWhenWrittenAndCopied) {
    everyMemberSurvivesWritingAndCopying(CCreativeStructObjectsFactory::instance(), CObjectsTypeEnumData);
}

}  // namespace
