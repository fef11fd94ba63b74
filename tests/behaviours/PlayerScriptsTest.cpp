/*
 * Runs short Lua scripts against the helpers that LuaSetup installs and compares each result, as
 * text, with the expected answer. One LuaLuncher serves all the lines, so what a script sets can
 * be seen by those after it. A last script calls services with effects outside the player, which
 * are checked by their entries in the Journal.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "Journal.h"
#include "LuaLuncher.h"
#include "LuaSetup.h"
#include "TestFolders.h"

namespace {

// What scripts find in the player, each as a line of script and its answer.
TEST(PlayerScripts, haveTheirHelpers) {
    const TestFolders folders;
    // An integer, a boolean, a text with an entity and an empty dict: all four have to count in
    // the length, and the entity comes back as written.
    folders.write("content/packages/pond/pondConfig.plist",
                  "<plist version='1.0'><dict><key>frogs</key><array><integer>3</integer><true/>"
                  "<string>a &amp; b</string><dict/></array></dict></plist>");
    folders.write(
        "content/GameConfig.plist",
        "<plist version='1.0'><dict><key>frogs</key><array><string>green</string></array></dict></plist>");
    folders.write("content/packages/pond/tools.lua", "return { name = 'pond' }");
    // The same file name in two packages shows that require keeps their modules apart.
    folders.write("content/packages/sky/tools.lua", "return { name = 'sky' }");
    // The syntax error has to make require yield nil instead of ending the calling script.
    folders.write("content/packages/sky/broken.lua", "return (");
    WUX::LuaLuncher scripts;
    scripts.setVariables(&WUX::CVarsContainer::instance());
    LuaSetup::setup(scripts);
    const struct {
        const char *script, *answer;
    } cases[] = {
        {"local l = getPackageConfig('pond').frogs return l[1] + 1 .. tostring(l[2]) .. l[3] .. #l",
         "4truea &amp; b4"},
        {"return tostring(getPackageConfig('sky')) .. #plistParse('<plist><array/></plist>')", "nil0"},
        {"return require('tools', 'pond').name .. require('tools', 'sky').name", "pondsky"},
        {"return tostring(require('broken', 'sky'))", "nil"},
        {"return table.concat(('a,b,c'):split(','), ' ')", "a b c"},
        {"return jsonReaderObject:encode({ b = { 1, 2.5, 'it\\'s' }, a = true })",
         "{'a':true,'b':[1,2.5,'it\\u0027s']}"},
        {"local j = jsonReaderObject return j:encode(j:decode(\"{'a':[],'b':{'c':[-1e2,'x\\\\n',null]}}\"))",
         "{'a':[],'b':{'c':[-100,'x\\n']}}"},
        {"return tostring(pcall(jsonReaderObject.decode, jsonReaderObject, '{\"a\":1}'))", "false"},
        {"return select(2, Range.new(0, 10):force(12)) .. select(2, Range.new(0, 10):force(5))", "10"},
        {"vars:setVar('height', 4) return height + scores:get('none')", "4"},
        {"scores:set('flies', 2) scores:add('flies', 3) return scores:get('flies')", "5"},
        {"levelService:setLevel(3) local level = levelService:level() levelService:setLevel(0) return level",
         "3"},
        {"return config:get('frogs/1') .. tostring(config:get('frogs/2'))", "greennil"},
        {"persistency:put('a b', 1.5) return persistency:get('a b')", "1.5"},
        {"return gameData:getData('pond', 'frogs') .. tostring(rateUsService:showRateUsDialog('end'))",
         "false"},
    };
    for (const auto& [script, answer] : cases) {
        std::string result;
        // Zero means that the script ran; the comparison after it would say little about a script
        // that failed.
        EXPECT_EQ(scripts.evaluate(script, result), 0) << script;
        EXPECT_EQ(result, answer) << script;
    }

    // Entries from the scripts above would otherwise stand first in the list.
    stage::Journal::clear();
    EXPECT_EQ(scripts.run(R"(analytics:logEvent('Hop', { far = 'yes' }, true)
                             services:debugMessageBox('Frog', 'It is gone')
                             localNotifications:schedule('fly', 1800000000, 'Hungry!', '', { scene = 'pond' })
                             localNotifications:remove('fly')
                             socialService:post('Quak'))"),
              0);
    std::string done;
    for (const stage::Journal::Entry& entry : stage::Journal::entries()) done += entry.area + " ";
    // "reminder" appears twice because removing one is recorded as well as scheduling it.
    EXPECT_EQ(done, "analytics alert reminder reminder social ");
}

}  // namespace
