/*
 * Checks records whose fields declare themselves: reading them from XML, following variables,
 * saving, copying, documenting and validating. Two small records stand in for real ones, the
 * second adding fields to the first. The fixture hands its variables to the expression evaluator,
 * so a field that holds an expression gives a new value as soon as a variable changes. Most tests
 * fill a record from a text, look at the typed values and compare what is written back.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "Members.h"
#include "RecordXml.h"
#include "XmlExpressionEvaluator.h"

namespace {

// The spelling "lable" matters: the tests read it as 0 and expect "label" to be refused.
constexpr Names CSampleShapeEnumData{{{"lable", 0}, {"regularSprite", 3}}};
constexpr FlagNames CSampleTriggerFlagsData{{{"automatic", 1}, {"notification", 2}, {"onTap", 64}}};

// The text becomes the description in the documentation rows, and the two numbers are the lowest
// and highest value allowed.
constexpr MemberClass CMass{"How heavy it is", 0, 1e9};
constexpr MemberClass CDamping{"How soon it rests"};
constexpr MemberClass CLevel{"The level", 1, 10};
constexpr MemberClass CActive{"Whether it counts"};
constexpr MemberClass CTitle{"What it is called"};
constexpr MemberClass CSounds{"What it plays"};
constexpr MemberClass CPlace{"Where it stands"};
constexpr MemberClass CArea{"What it covers"};
constexpr MemberClass CTint{"How it is coloured"};
constexpr MemberClass CShape{"What it is", CSampleShapeEnumData};
constexpr MemberClass CTrigger{"What starts it", CSampleTriggerFlagsData};
constexpr MemberClass CLink{"Where it leads"};

// Each field gets the record itself, its tag and its description, and then, where it has them, a
// default and options. The defaults matter to the tests: mass and level start at 1, shape at 3 and
// trigger at 1, which is automatic.
struct Sample : Declared<Sample> {
    CBaseFloat mass{*this, "qzMass", CMass, 1, Check};
    CBaseFloat damping{*this, "qzDamping", CDamping};
    CBaseInt level{*this, "qzLevel", CLevel, 1, Check};
    CBaseBool active{*this, "qzActive", CActive, true};
    CBaseString title{*this, "qzTitle", CTitle, "none"};
    CBaseStringList sounds{*this, "qzSounds", CSounds, File};
    CBaseXYPos place{*this, "qzPlace", CPlace};
    CBaseRect area{*this, "qzArea", CArea};
    CBaseColor tint{*this, "qzTint", CTint};
    CBaseEnum shape{*this, "qzShape", CShape, 3};
    CBaseFlags trigger{*this, "qzTrigger", CTrigger, 1};

    // Tags named here are written first, in this order; the other fields follow.
    static constexpr const char* writeOrder = "qzTitle qzLevel";
};

struct Extended : Declared<Extended, Sample> {
    CUrl link{*this, "qzLink", CLink};
    CMultipleItem images{*this, "qzImage", CSounds};

    // The dots stand for the order of the base. Images come first, then title, level and the rest
    // of the base, then the tint, which is taken out of its place there. The link is named nowhere
    // and comes last.
    static constexpr const char* writeOrder = "qzImage ... qzTint";
};

class Record : public testing::Test {
protected:
    Record() { XmlExpressionEvaluator::setContext({&variables, nullptr, nullptr}); }
    // The evaluator keeps a pointer to the variables, which die with the fixture, so the context
    // has to be emptied before they do.
    ~Record() override { XmlExpressionEvaluator::setContext({}); }
    WUX::CVarsContainer variables;
};

TEST_F(Record, valuesFollowTheirVariablesAndSurviveSaving) {
    const std::string xml =
        "<qzTitle>#name</qzTitle><qzLevel>#level+1</qzLevel><qzMass>1234567</qzMass><qzDamping>0.00005</"
        "qzDamping>"
        "<qzActive>#on</qzActive><qzSounds lang=\"en\">a.mp3</qzSounds><qzSounds>#name</qzSounds>"
        "<qzPlace x=\"#level*10\" y=\"20\" /><qzArea x=\"1\" y=\"2\" width=\"30.5\" height=\"4\" />"
        "<qzTint r=\"0.42\" g=\"0\" b=\"100\" a=\"50\" "
        "/><qzShape>lable</qzShape><qzTrigger>onTap+automatic+onTap</qzTrigger>";
    // Level is 2.9 + 1 = 3.9, which getInt cuts to 3. The variable itself is not cut: x of the
    // place is 2.9 * 10 = 29.
    variables.setVar("level", 2.9f);
    variables.setVar("name", "Ada", true);
    variables.setVar("on", "YES", true);
    Sample sample;
    EXPECT_EQ(fill(sample, xml), "");
    EXPECT_EQ(sample.title.getString(), "Ada");
    EXPECT_EQ(sample.level.getInt(), 3);
    EXPECT_TRUE(sample.active.getBool());
    EXPECT_EQ(sample.place.getPos(), (stage::Point{29, 20}));
    EXPECT_EQ(sample.sounds.getStringList(), (std::vector<std::string>{"a.mp3", "Ada"}));
    // onTap is named twice but counts once: 64 and 1 make 65.
    EXPECT_EQ(sample.trigger.getFlags(), 65);

    variables.setVar("level", 7.f);
    variables.setVar("on", "1", true);  // only YES counts
    EXPECT_EQ(sample.level.getInt(), 8);
    EXPECT_FALSE(sample.active.getBool());
    variables.setVar("on", "YES", true);

    // Written twice over: nothing is rounded, expressions stay, texts hold their value of the moment.
    std::string text = written(sample);
    EXPECT_NE(text.find("<qzLevel>#level+1</qzLevel>"), std::string::npos) << text;
    EXPECT_NE(text.find("<qzTitle>Ada</qzTitle>"), std::string::npos) << text;
    // The first round shows that the saved text can be read, the second that saving what was read
    // loses nothing more. The numbers are chosen to expose short formats: with six significant
    // digits 1234567 would come back as 1234570.
    for (int i = 0; i < 2; ++i) {
        Sample again;
        EXPECT_EQ(fill(again, text), "");
        EXPECT_EQ(again.mass.getFloat(), 1234567.f);
        EXPECT_EQ(again.damping.getFloat(), 0.00005f);
        EXPECT_EQ(again.tint.getColor().r, 0.42f);
        EXPECT_EQ(again.sounds.getAttribute(0, "lang"), "en");
        EXPECT_EQ(again.area.getRect(), sample.area.getRect());
        text = written(again);
    }
    EXPECT_EQ(text, written(sample));
}

TEST_F(Record, contentErrorsSayWhatIsWrongAndChangeNothing) {
    // The messages are compared word for word, line breaks included. Tags are case-sensitive, so
    // qzshape is unknown. 99999999999 does not fit an int and is refused, not clipped. "info" is
    // there because strtof would take its first three letters for infinity. A place without x and
    // a rect given as text fail too.
    const struct {
        const char *xml, *error;
    } cases[] = {
        {"<qzshape>lable</qzshape>",
         "Property <qzshape> under <qzSample>\nis not part of XML struct.\n The Value of this node is lable"},
        {"<qzShape>label</qzShape>", "Wrong value in property: qzShape value: label"},
        {"<qzTrigger>onTapp</qzTrigger>", "Wrong value in property: qzTrigger value: onTapp\n"},
        {"<qzActive/>", "Wrong value in property: qzActive value: \n Posible values \"YES\" \"NO\""},
        {"<qzLevel>abc</qzLevel>",
         "Wrong value in property: qzLevel value: abc\nthe value should be integer"},
        {"<qzLevel>99999999999</qzLevel>",
         "Wrong value in property: qzLevel value: 99999999999\nthe value should be integer"},
        {"<qzMass>info</qzMass>",
         "Wrong value in property: qzMass value: info\nthe value should be float (xx.xxx)"},
        {"<qzPlace y=\"5\"/>", "Failed validation for key: qzPlace attribute x: "},
        {"<qzArea x=\"1\" y=\"1\" width=\"1\">here</qzArea>",
         "Wrong value in key: qzArea value: here\nthe value should be rect (x=\"xx.xx\" y=\"yy.yy\" "
         "width=\"xx.xx\" "
         "height=\"yy.yy\")"},
    };
    for (const auto& [xml, error] : cases) {
        // A new record for each row keeps one error from hiding another; level and mass must still
        // hold their default of 1.
        Sample sample;
        EXPECT_EQ(fill(sample, xml), error);
        EXPECT_EQ(sample.level.getInt(), 1);
        EXPECT_EQ(sample.mass.getFloat(), 1);
    }
    Sample sample;
    EXPECT_EQ(fill(sample, "<qzTrigger>onTapp</qzTrigger>").empty(), false);
    // The trigger does not fall back on its default, automatic. Nor does it keep the -1 that flag
    // tables give for unknown names, since that number has every bit set.
    EXPECT_EQ(sample.trigger.getFlags(), 0) << "a misspelt trigger must not run the group on everything";

    std::string error;
    // A place consists of several numbers, so it cannot be given as a single attribute value.
    EXPECT_FALSE(sample.putAttributeVal("qzPlace", "1", "qzSample", error));
    EXPECT_EQ(error, "qzPlace is not supported as attribute value");
    // Once closed, the record refuses even a field it declares, with the same message as for an
    // unknown one; attributes have to be put before that.
    sample.close();
    EXPECT_FALSE(sample.putAttributeVal("qzLevel", "1", "qzSample", error));
    EXPECT_EQ(
        error,
        "Attribute: qzLevel under <qzSample>\nis not part of XML struct.\n The Value of this node is 1");
}

TEST_F(Record, whatContentReliesOnIsKept) {
    Sample sample;
    // Numbers are read as far as they go, so 12px is 12 and 3abc is 3. An empty number tag means 0
    // and not the default, which is 1 for the mass, whereas an empty qzActive is an error.
    EXPECT_EQ(fill(sample, "<qzLevel>12px</qzLevel><qzMass/><qzDamping>3abc</qzDamping>"), "");
    EXPECT_EQ(sample.level.getInt(), 12);
    EXPECT_EQ(sample.mass.getFloat(), 0);
    EXPECT_EQ(sample.damping.getFloat(), 3);
    // Writing therefore cannot decide by comparing a value with its default; this tag would be
    // lost.
    sample.level.setInt(1);
    EXPECT_NE(written(sample).find("<qzLevel>1</qzLevel>"), std::string::npos)
        << "set, though to its default";
}

TEST_F(Record, aDerivedRecordAddsToItsBaseAndStatesItsOwnOrder) {
    Extended record;
    // The tags come in another order than they are written in, so the comparison below proves the
    // sorting and not just an echo of the input.
    EXPECT_EQ(
        fill(record,
             "<qzTint r=\"1\" g=\"1\" b=\"1\" a=\"1\"/><qzMass>5</qzMass><qzLevel>2</qzLevel>"
             "<qzTitle>t</qzTitle><qzImage>a.png</qzImage><qzImage qzLockImage=\"lock.png\">b.png</qzImage>"
             "<qzLink>http://book</qzLink>"),
        "");
    // The scheme has changed from http to https, and the changed link is also what gets saved.
    EXPECT_EQ(record.link.getString(), "https://book");
    // Attributes belong to their own image: the first has none and gives an empty text, without
    // taking that of the second.
    EXPECT_EQ(record.images.getAttributeLockImage(0), "");
    EXPECT_EQ(record.images.getAttributeLockImage(1), "lock.png");
    EXPECT_EQ(written(record),
              "<qzImage>a.png</qzImage><qzImage qzLockImage=\"lock.png\">b.png</qzImage><qzTitle>t</qzTitle>"
              "<qzLevel>2</qzLevel><qzMass>5</qzMass><qzTint r=\"1\" g=\"1\" b=\"1\" a=\"1\" "
              "/><qzLink>https://book</qzLink>");

    // The caller owns the copy. Though held as the base type, it must still write the fields that
    // only the derived record has.
    const std::unique_ptr<CStrMemberContainer> copy(record.createCopy());
    EXPECT_EQ(written(*copy), written(record));
    Sample shared;
    // A base record can take over from a derived one; the fields they share are copied.
    shared.assign(record);
    EXPECT_EQ(shared.title.getString(), "t");
    EXPECT_EQ(shared.mass.getFloat(), 5);
}

TEST_F(Record, itDocumentsChecksAndListsItself) {
    Sample sample;
    // The rows are HTML with tag, description, type, allowed values and default. The default of a
    // flag field is shown by name, so 1 appears as automatic.
    const std::string rows = sample.toString();
    EXPECT_NE(rows.find("<tr><td>qzLevel</td><td>The level</td><td>INT</td><td>1 - 10</td><td>1</td></tr>"),
              std::string::npos)
        << rows;
    EXPECT_NE(
        rows.find("<tr><td>qzTrigger</td><td>What starts it</td><td>ENUM</td><td>automatic, notification, "
                  "onTap</td><td>automatic</td></tr>"),
        std::string::npos)
        << rows;
    EXPECT_TRUE(sample.validate());
    // The setter takes 11 although the range ends at 10; it is validate that reports it.
    sample.level.setInt(11);
    EXPECT_FALSE(sample.validate());

    // The sounds are declared with File, which brings them into the list. A file named twice is
    // listed once, at its first place.
    fill(sample, "<qzSounds>a.mp3</qzSounds><qzSounds>b.mp3</qzSounds><qzSounds>a.mp3</qzSounds>");
    FileList files;
    sample.AddResourcesToList(files);
    EXPECT_EQ(files.names(), (std::vector<std::string>{"a.mp3", "b.mp3"}));
}

}  // namespace
