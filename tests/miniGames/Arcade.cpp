/*
 * Builds a book page around one hosted game and gives tests the means to alter its files, look at
 * the stage and tap. The changed copies go to the test's own folder under "content/", and the
 * tests write them before they open the page. What is shown is looked up anew in the running scene
 * at each call, so nothing found is kept between steps.
 */
#include "Arcade.h"

#include "Director.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "ProgressTimer.h"
#include "QzLayer.h"
#include "QzScenes.h"
#include "TextNode.h"
#include "Texts.h"

void Arcade::openGame(const std::string& type, const Values& parameters, const std::string& inLayer,
                      const std::string& configurationFile) {
    std::string xml = "<qzExternalGameLayer qzName='game' qzType='" + type + "' qzConfigurationFile='" +
                      configurationFile + "'>" + inLayer;
    // The value stands in a script's single quotes inside a double-quoted attribute and is not
    // escaped, so it must hold neither quote: 3 becomes "return '3'".
    for (const auto& [name, value] : parameters)
        xml += "<qzInitParam name='" + name + "' valueScript=\"return '" + value + "'\"/>";
    openPage(xml + "</qzExternalGameLayer>", ofBook);
}

void Arcade::changeKeys(const std::string& file, const Values& values) {
    std::string list = WUX::CMService::getFileContent(file);
    for (const auto& [name, value] : values) {
        const std::string key = "<key>" + name + "</key>";
        // A key that isn't there fails the test but doesn't stop it; the list then stays as it was
        // for that key.
        EXPECT_THAT(list, testing::HasSubstr(key));
        for (size_t at = 0; (at = list.find(key, at)) != list.npos;) {
            at += key.size();
            const size_t tagEnd = list.find('>', at);
            // A value such as <true/> ends with its own tag, while <integer>6</integer> ends at
            // the second '>'. A nested dict or array would be cut at its first inner tag, so only
            // plain values can be replaced.
            const size_t end = list[tagEnd - 1] == '/' ? tagEnd : list.find('>', tagEnd + 1);
            list.replace(at, end + 1 - at, "<string>" + value + "</string>");
        }
    }
    folders.write("content/" + file, list);
}

void Arcade::changeText(const std::string& file, const std::string& from, const std::string& to) {
    const std::string text = WUX::CMService::getFileContent(file);
    EXPECT_THAT(text, testing::HasSubstr(from));
    folders.write("content/" + file, qzUtils::findReplace(text, from, to));
}

// The pointers keep nothing alive: use them before the scene can drop its nodes.
std::vector<stage::Node*> Arcade::nodes(const std::string& name) {
    std::vector<stage::Node*> found;
    for (const auto& each : getAllChildrenOfNode(*stage::Director::get().runningScene()))
        if (each->name() == name && each->shown()) found.push_back(each.get());
    return found;
}

std::string Arcade::textOf(const std::string& label) {
    const auto* found = dynamic_cast<const stage::TextNode*>(node(label));
    return found ? found->text() : "(not shown)";
}

// -1 means that no such bar was found, which an empty bar's 0 does not.
float Arcade::barPercent() {
    const auto* bar = dynamic_cast<const stage::ProgressTimer*>(node("goalBar"));
    return bar ? bar->percentage() : -1;
}

// Text in front of the match is cut off, and a line counts once however often it matches.
std::string Arcade::events(const std::string& beginning) {
    std::string lines;
    for (const std::string& line : journal("analytics"))
        if (const size_t at = line.find(beginning); at != line.npos) lines += line.substr(at) + "\n";
    return lines;
}

void Arcade::tapCard(const std::string& name) {
    const QzLayer* card = CCreativeStructHelper::getLayer(CCreativeStructHelper::getCurrentScene(), name);
    // A failed wait leaves only this method; the calling test goes on.
    ASSERT_TRUE(waitUntil([&] { return card->getEngineNode(); }, 2)) << name;
    seconds(0.2);
    // The name decides only what is waited for. The tap lands at the same place for every card.
    tap(percentageToLocation({60, 46}));
    seconds(0.2);
}

void Arcade::fadeToAnotherPage() {
    book().goTo(0, valueOf(CPageTransitionEnumData, "fade"), 2, true);
    seconds(3);
}
