/*
 * Builds the HTML reference of the content language from the records themselves. Default-made
 * records describe their keys and children, the factories supply the object and action types, and
 * fixed HTML covers what has no record here. Small helpers turn each record into tables, sections
 * and type lists, and `membersReport` joins them in page order. It then moves the long list of
 * fonts into one section at the end. The mail function sends the finished page as its body.
 */
#include "MembersReport.h"

#include "AuthorMessage.h"
#include "BoardStructs.h"
#include "IFuncCallInterface.h"
#include "MailComposerViewController.h"
#include "MusicStructs.h"
#include "PanelStructs.h"
#include "QzActivity.h"
#include "QzExternalLayer.h"
#include "QzScenes.h"
#include "ReminderStructs.h"
#include "StructFactories.h"

namespace {

// The links here work only while their targets keep the same ids: "Elements" and "Games" are
// written out in the fixed HTML below, the others come from the names passed to `section` and
// `types`.
constexpr const char* head = R"(<!DOCTYPE html>
<html lang="en"><head><meta charset="utf-8"><title>Mirovel Programming Language</title><style>
body { font: 16px/1.4 sans-serif; max-width: 75em; margin: 2em auto; padding: 0 1em; }
h2 { margin-top: 3em; border-bottom: 2px solid #D3D3D3; }
h3 { margin: 2em 0 0.3em; }
table { border-collapse: collapse; margin: 0.5em 0; }
th { background-color: #D3D3D3; }
th, td { border: 1px solid #D3D3D3; padding: 0.2em 0.6em; text-align: left; vertical-align: top; }
td { overflow-wrap: anywhere; }
td:first-child { font-weight: bold; }
td:first-child, td:nth-child(3) { overflow-wrap: normal; }
</style></head><body>
<h1>Mirovel Programming Language</h1>
<a href="#Scenes"> 1) Scenes.</a><br />
<a href="#Scene"> 2) Scene.</a><br />
<a href="#Layer"> 3) Layer.</a><br />
<a href="#Objects"> 4) Objects.</a><br />
<a href="#ActionGroup"> 5) ActionGroup.</a><br />
<a href="#Actions"> 6) Actions.</a><br />
<a href="#Particles"> 7) Particles.</a><br />
<a href="#Operator"> 8) Operator.</a><br />
<a href="#Elements"> 9) Elements.</a><br />
<a href="#Games"> 10) Games.</a><br />
)";

// Elements that are no records of their own.
constexpr const char* otherElements = R"(<h2 id="Elements">Elements</h2>
<table><tr><th>Element</th><th>Stands in</th><th>Description</th></tr>
<tr><td>qzSceneImport</td><td>qzScenes</td><td>The file with a scene. With dynamic="yes" it is read when the scene is
opened; other scenes know it by its path without ".xml", which the scene's "qzName" repeats.</td></tr>
<tr><td>qzImport</td><td>anywhere</td><td>A file whose elements are read as if they stood here.</td></tr>
<tr><td>qzMacro</td><td>anywhere</td><td>Content that can be used again: name="…", a "qzMacroParams" with a
"qzMacroParamDef" name="$…" for each parameter, and a "qzMacroBody". In the body $… stands for what the use gives.
</td></tr>
<tr><td>qzMacroInvoke</td><td>anywhere below the macro</td><td>The body of the macro that macro_name="…" names, with a
"qzMacroParam" name="$…" value="…" for each of its parameters. A "qzMacroSilent" value="YES" puts up with a macro that
there isn't.</td></tr>
<tr><td>qzFunction</td><td>anywhere</td><td>Like a macro, with "qzFunctionParams", "qzFunctionParamDef" and
"qzFunctionBody", which holds one "qzActionsGroup". It plays when the action "runqzFunction" names it, with a
"qzFunctionParams" that has an attribute for each parameter, without its "$"; or when a script calls an object's
runqzFunction.</td></tr>
<tr><td>qzCategoriesDeck</td><td>an object that is a dressUpPuzzle</td><td>The <a href="#CategoriesDeck">menu</a> for its
kinds of clothes.</td></tr>
<tr><td>qzActivity</td><td>qzScenes</td><td>Scenes that <a href="#Activity">count as one</a> in statistics.</td></tr>
</table>
<p>Some layers are known by their names:</p>
<table><tr><th>Layer</th><th>Description</th></tr>
<tr><td>readAlongLayer</td><td>Its texts are read aloud: the first "compoundReadAlong" with a "qzFile" names the sound, and
one after another is marked, each for the time from its "qzStartTime" to its "qzStopTime", in the colour of the layer's
"qzRedHighlight", "qzGreenHighlight" and "qzBlueHighlight" (black, unless they are given). If an object of the layer shows
the book's "qzReadAlongWhiteBox", the texts get a panel with buttons, where each is a line of its own. To mark single
words, leave that object out, and give each word its own place.</td></tr>
<tr><td>pageControlLayer</td><td>The arrows of the pages, in "MirovelPageControl.xml". A page with such a layer of its
own doesn't get them.</td></tr>
<tr><td>starsDialog</td><td>Shows the stars at the end of a game. All pages have it when there is a
"MirovelMenu.xml"; else a page with games needs an empty one with qzLoadAtInit="NO".</td></tr>
</table>
)";

// Brings its own heading, because it is joined to the page as it stands, without `section`. Its
// rows are written by hand, so a change in a game's parameters or notifications has to be repeated
// here.
constexpr const char* arcadeGames = R"(<h2 id="Games">Games</h2>
A "qzExternalGameLayer" of a scene shows the game that its "qzType" names. Each "qzInitParam" name="…" valueScript="…"
gives it a parameter, which a script works out when the layer is loaded. A file of the book replaces the app's own file
of the same name, and its twin for upright pages: settings, scene files, pictures and sounds (installed in
share/mirovel/resources). At its end a game posts a notification, and the page says what follows: mostly it loads the
layer again, with another level.
<table><tr><th>Game</th><th>File with its settings</th><th>Parameters</th><th>Posts</th></tr>
<tr><td>balloonsHelper</td><td>PopTheBalloonsConfig.plist</td><td></td><td>BUBBLES LEVEL FINISHED, BUBBLES GAME
FINISHED; waits for BUBBLES CONTINUE TO NEXT LEVEL or BUBBLES PLAY LEVEL AGAIN</td></tr>
<tr><td>beltTapping</td><td>that of gameConfiguration</td><td>gameConfiguration, level (from 1)</td>
<td>wrappingGame-RESULT, with NumOfStars</td></tr>
<tr><td>catchingGame</td><td>miniGames/catching/catchingGameConfiguration.plist</td><td>initLevel (from 1)</td>
<td>catchingGame-RESULT, without stars</td></tr>
<tr><td>catchingGameV2</td><td>that of gameConfiguration</td><td>gameConfiguration, initLevel (from 1)</td>
<td>catchingGame-RESULT, without stars</td></tr>
<tr><td>convertBeltsTap</td><td>the layer's "qzConfigurationFile"</td><td>level (from 1)</td>
<td>convertBeltTapGame-success-numOfStars-2, convertBeltTapGame-fail-timeout, convertBeltTapGame-fail-bomb</td></tr>
<tr><td>hotDogEatingContest</td><td>miniGames/eating/eatingContestConfiguration.plist</td><td>initLevel (from 1)</td>
<td>eatingContest-RESULT</td></tr>
<tr><td>hotDogEatingContestV2</td><td>that of gameConfiguration</td><td>gameConfiguration, initLevel (from 1)</td>
<td>eatingContest-RESULT</td></tr>
<tr><td>hotDogServing</td><td>miniGames/serving/servingConfiguration.plist</td><td>initLevel (from 1)</td>
<td>vodiradOdov-RESULT, without stars</td></tr>
<tr><td>progressBarMiniGameLayer</td><td>that of progressBarMiniGameConfigPath</td><td>progressBarMiniGameConfigPath</td>
<td>progressBarMiniGame-RESULT, without stars</td></tr>
<tr><td>tinsora</td><td>miniGames/tinsora/config.plist</td><td></td><td></td></tr>
<tr><td>tossingGame</td><td>the layer's "qzConfigurationFile"</td><td>initLevel (from 0), numberOfItems,
extraNumberOfItems</td><td>tossingGame-failure-, else tossingGame-RESULT with numberOfStars</td></tr>
</table>
RESULT is "failure", "success-notLastLevel" or "success-lastLevel"; games with stars add theirs to a success, as in
"success-notLastLevel-numOfStars-2".
)";

// What authors can't guess from the description of an action.
constexpr std::pair<const char*, const char*> notes[]{
    {"disableTouch", " In an automatic group, put a delay of 0.2 seconds before it."},
    {"startAutomaticActions", " On an open page they have started already."},
};

// Without rows there is no table at all, so a type that adds nothing to its family shows no lone
// row of headings.
std::string table(const std::string& heads, const std::string& rows) {
    return rows.empty() ? "" : "<table><tr>" + heads + "</tr>" + rows + "</table>\n";
}

// Without what holds for all records of its family, which `common` stands for and which comes first.
std::string tables(const CStrMemberContainer& record, const CStrMemberContainer* common = nullptr) {
    // The keys are left out by class, but the children by length: if the common text has 300
    // characters and the record's has 420, the last 120 remain. This needs the record's text to
    // begin with exactly the common one. A record with a shorter text than the common one would
    // make `substr` throw.
    return table("<th>Proprty Name</th><th>Description</th><th>Type</th><th>Range</th><th>Defualt Value</th>",
                 record.toString(common ? &common->recordClass() : nullptr)) +
           table("<th>Child Name</th><th>Description</th>",
                 record.getChildren().substr(common ? common->getChildren().size() : 0));
}

// The name serves as both heading and anchor, so renaming a section also breaks the links to it,
// such as "#CategoriesDeck" in the table of elements.
std::string section(const std::string& name, const CStrMemberContainer& record,
                    const CStrMemberContainer* common = nullptr) {
    return "<h2 id=\"" + name + "\">" + name + "</h2>\n" + tables(record, common);
}

// Lets `types` make the same call for both families. The overload is chosen by the type of record
// that the factory makes, and actions add no text here.
std::string functionsOf(const QzActionStructBase&) { return ""; }

// Takes the object by non-const reference, so `types` has to pass the record it has just made and
// not a shared constant one.
std::string functionsOf(QzObject& object) {
    const IFuncCallInterface* offer = object.getFuncCallInterface();
    if (!offer) return "";
    std::string rows;
    // The names and descriptions go into the page as they are, so a description may contain HTML,
    // but a plain "<" in it has to be written as an entity.
    for (const auto& [name, function] : offer->functions())
        rows += "<tr><td>" + name + "</td><td>" + function.description + "</td></tr>";
    return "<h3>Function Call:</h3>" + table("<th>Function</th><th>Description</th>", rows);
}

// First what holds for all types, then each type with its own.
template <class Factory>
std::string types(const std::string& name, const Factory& factory, const CBaseEnumData& names,
                  const CStrMemberContainer& common) {
    // Both texts grow in the same loop from the same anchor, so each link in the index has its
    // heading further down. The order is that of the factory's keys.
    std::string index, text;
    for (const int type : factory.keys()) {
        // The family's name comes first, as in "Actions.disableTouch", so that an object and an
        // action with the same type name get different anchors.
        const std::string typeName = names.getString(type), anchor = name + "." + typeName;
        // A type that the factory can make but that has no name is left out of the page, as
        // authors would have nothing to write in "qzType".
        if (typeName.empty()) continue;
        // Each type is made once just to be described, and the record is dropped at the end of the
        // round.
        const auto record = factory.create(type);
        index += "<a href=\"#" + anchor + "\">" + typeName + "</a>\n";
        text += "<h3 id=\"" + anchor + "\">" + typeName + "</h3>" + names.getDescription(type);
        // The notes are found by type name alone, in whichever family is being written. An object
        // type that had the name of one of these actions would get the note, too.
        for (const auto& [action, note] : notes)
            if (typeName == action) text += note;
        // Passing `common` leaves only what this type adds, since the family's shared keys stand
        // once at the top of the section.
        text += "\n" + tables(*record, &common) + functionsOf(*record);
    }
    // Here the shared record is passed without a `common` of its own, so its keys and children
    // appear in full before the index.
    return section(name, common) + "<p>" + index + "</p>\n" + text;
}

}  // namespace

std::string CCreativeStructHelper::membersReport() {
    // Switched off before the first record is made and on again after the last use. It is set to
    // true whatever it was before, and a new early return between the two would have to set it as
    // well.
    ShowOnce::s_isActive = false;
    // These two are named because they are used several times, once as sections or shared parts
    // and again to shorten the records built on them. The other records are temporaries that last
    // until the whole sum below is done.
    const QzObject object;
    const QzLayer layer;
    // The order of the terms is the order on the page. A fixed text can only be added next to a
    // std::string, because two plain character pointers can't be added.
    std::string report =
        head + section("Scenes", QzScenes()) + section("Scene", QzScene()) + section("Layer", layer) +
        types("Objects", CCreativeStructObjectsFactory::instance(), CObjectsTypeEnumData, object) +
        section("Octave", QzOctave()) + section("SoundList", QzSoundList()) +
        section("StarsDialog", QzObjectStructStarsDialog(), &object) +
        section("HealthCompound", QzObjectStructHealthCompound(), &object) +
        section("ActionGroup", QzActionsGroup()) + section("SequenceGroup", QzSequenceGroup()) +
        types("Actions", CCreativeStructActionsFactory::instance(), CActionTypeEnumData,
              QzActionStructBase()) +
        section("Particles", QzParticles()) + section("Operator", QzOperator()) + otherElements +
        section("BackBehaviour", QzBackBehaviour()) + section("Behavior", QzBehavior()) +
        section("Collision", QzCollision()) + section("CategoriesDeck", QzCategoriesDeck()) +
        section("Activity", QzActivity()) +
        section("WakeUpNotification", QzObjectStructWakeUpNotification(), &object) +
        section("HasntPlayed", QzHasntPlayed()) + arcadeGames +
        section("ExternalGameLayer", QzExternalLayer(), &layer);
    // Has to be the same text that the tables contain, character by character, or the search below
    // finds nothing and the long lists stay in the tables.
    const std::string fonts = CFontTypeEnumData.toString();
    // Each round searches from the start and takes out one copy. It ends because the link doesn't
    // contain the list; an empty list would be found at 0 again and again.
    for (size_t at; (at = report.find(fonts)) != report.npos;)  // a hundred names, in dozens of tables
        report.replace(at, fonts.size(), "<a href=\"#Fonts\">Fonts</a>");
    // Appended after the replacement, or this last copy would become a link to itself. It also
    // closes the body and the page that `head` opened.
    report += "<h2 id=\"Fonts\">Fonts</h2>\n" + fonts + "</body></html>\n";
    ShowOnce::s_isActive = true;
    return report;
}

void CCreativeStructHelper::getMirovelMembersReport() {
    WUX::MailComposerViewController mail;
    // Asked first, so that the long report isn't built when no mail can be composed.
    if (!mail.Init()) return;
    mail.subject = "Mirovel Programming Language";
    mail.body = membersReport();
    mail.SendMail();
}
