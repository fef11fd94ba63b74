#include "Behavior.h"

#include <gtest/gtest.h>

#include "BehaviorResource.h"
#include "IBehaviorTarget.h"
#include "Journal.h"
#include "LuaLuncher.h"
#include "ScriptState.h"
#include "TestFolders.h"
#include "UserDataService.h"

using namespace WUX;

namespace {

// The class helper, as the player brings it, cut down to what the host relies on.
const char* const helper = R"(
Behavior = { _sessionData = {}, _persistentData = {} }
Behavior.__index = function(self, key)
    local property = rawget(self, "_props")[key]
    if property then return property.value end
    return Behavior[key]
end
Behavior.__newindex = function(self, key, value)
    local property = self._props[key]
    if property then property.value = value else rawset(self, key, value) end
end
function Behavior.new(class, target)
    return setmetatable({ _props = {}, _className = class, _behaviorTarget = target, _types = { class } }, Behavior)
end
function Behavior.createBehavior(class, constructor)
    return function(target) return constructor(Behavior.new(class, target)) end
end
function Behavior:property(p)
    p.key = self._className .. "." .. self._behaviorTarget:getTargetId() .. "." .. p.name
    p.value = Behavior._sessionData[p.key] or p.initial
    self._props[p.name] = p
end
function Behavior:handleNonePeresistencyProperty(name, value)
    local p = self._props[name]
    if p and not p.persistency then p.initial = value end
end
function Behavior:savePersistentVars()
    for _, p in pairs(self._props) do
        if not p.persistency then p.value = p.initial else Behavior._sessionData[p.key] = p.value end
        if p.persistency == "persistent" then Behavior._persistentData[p.key] = p.value end
    end
end
seen = ""
function see(...) for i = 1, select("#", ...) do seen = seen .. tostring((select(i, ...))) .. " " end end
)";

// An object of a page that writes down what scripts do to it. Getters that return pointers made
// with new keep no copy, so whoever calls them owns the result. A null pointer reaches the script
// as nil.
struct Target : IBehaviorTarget, IAdsComponent {
    std::string id;
    std::string done;
    // Not owned, and returned for whatever class name is asked. A test has to set it before a
    // script looks for it.
    Behavior* behavior = nullptr;
    // Has to be set before a script calls setScale(), as calling an empty std::function throws.
    std::function<void()> scaled;
    std::unique_ptr<Target> child;
    // The behaviour dies with its target, which lets a script destroy the very object that it runs
    // for.
    std::unique_ptr<Behavior> own;

    explicit Target(std::string name) : id(std::move(name)) {}

    std::string getTargetId() const override { return id; }
    void setTargetId(const std::string& value) override { id = value; }
    bool hasDefaultId() const override { return false; }
    stage::Point* getPosition() const override { return new stage::Point{25, 75}; }
    bool setPosition(float x, float y) override {
        return done += stage::text(x) + "," + stage::text(y) + " ", true;
    }
    stage::Point* getPositionInMainLayer() const override { return nullptr; }
    stage::Rect* getBoundingBoxInMainLayer() const override { return new stage::Rect{1, 2, 3, 4}; }
    stage::Point* convertFromWorldSpace(float, float) const override { return nullptr; }
    stage::Point* convertToWorldSpace(float, float) const override { return nullptr; }
    float getScale() const override { return 0.5; }
    float getScaleX() const override { return 0; }
    float getScaleY() const override { return 0; }
    void setScale(float) override { scaled(); }
    void moveTo(float, float, float) override {}
    void bezierTo(float, float, float, float, float, float, float) override {}
    std::string getActiveImageName() const override { return ""; }
    int getActiveResource() const override { return -1; }
    void setActiveResource(int) override {}
    std::string getResourceByImageId(const std::string&) override { return ""; }
    std::vector<std::string>* getResources() const override {
        return new std::vector<std::string>{"a.png", "b.png"};
    }
    std::vector<std::string>* getResourcesId() const override { return nullptr; }
    bool activateActionsGroup(const std::string&) override { return true; }
    void createObjectAsChild(const DoubleMapWrapper& bag) override {
        // Plain values come first, then those of nested tables as key.name=value, so the text
        // shows how a Lua table was taken apart.
        for (const auto& [key, text] : bag.getMap()) done += key + "=" + text + " ";
        for (const auto& [key, map] : bag.getDoubleMap())
            for (const auto& [name, text] : map) done += key + "." + name + "=" + text + " ";
    }
    // Ignores the id and destroys the child at once, together with the behaviour that it owns.
    void removeChildObjectWithId(const std::string&) override { child = nullptr; }
    Behavior* getBehavior(const std::string&) const override { return behavior; }
    IBehaviorTarget* getTargetById(const std::string&) const override { return child.get(); }
    std::vector<IBehaviorTarget*>* getTargetsByTag(const std::string&) const override {
        // The list belongs to the caller, the target in it still to this object.
        return new std::vector<IBehaviorTarget*>{child.get()};
    }
    ComponentHandle* getComponent(const std::string& name) override {
        // The cast picks the base that the handle is for. Other names give null, so scripts see
        // nil for a component that isn't there.
        return name == "IAdsComponent" ? new ComponentHandle(static_cast<IAdsComponent*>(this)) : nullptr;
    }
    ComponentHandle* getComponent(const std::string&, const std::string&) override { return nullptr; }
    stage::Node* getEngineNode() const override { return nullptr; }
    void showBanners() override { done += "show "; }
    void hideBanners() override { done += "hide "; }
};

// Each test gets a fresh Lua state with the helper loaded and an object named "door1". The folders
// are declared first and so removed last. The target goes before the luncher, so a behaviour owned
// by its child still finds its Lua state.
struct Behaviors : testing::Test {
    const TestFolders folders;
    std::unique_ptr<LuaLuncher> luncher = begin();
    Target target{"door1"};

    static std::unique_ptr<LuaLuncher> begin() {
        auto result = std::make_unique<LuaLuncher>();
        EXPECT_EQ(result->run(helper), 0);
        // Starts the count of log entries at zero, so that logged() tells only what the test
        // itself caused.
        stage::Journal::clear();
        return result;
    }
    std::unique_ptr<BehaviorResource> load(const std::string& file, const std::string& text) {
        folders.write("content/" + file, text);
        // Takes over the returned pointer, which is null if the file is missing or holds no class.
        return std::unique_ptr<BehaviorResource>(luncher->loadBehaviorResource(file));
    }
    // Makes a behaviour of a class with these methods.
    std::unique_ptr<Behavior> behavior(const std::string& body) {
        // The body ends up inside the constructor, so it can use self to declare properties and
        // add methods.
        const auto resource = load("Door.bvr", "return Behavior.createBehavior('Door', function(self) " +
                                                   body + " return self end)");
        // The resource is destroyed on return, so the behaviour has to live on without it.
        return std::unique_ptr<Behavior>(resource ? resource->createBehavior(&target) : nullptr);
    }
    std::string evaluate(const std::string& script) {
        std::string result;
        return luncher->evaluate(script, result) == 0 ? result : "failed";
    }
    // Empties the collected words as it reads them, so each check sees just what came since the
    // last one.
    std::string seen() { return evaluate("local all = seen; seen = '' return all"); }
    static size_t logged() { return stage::Journal::entries("log").size(); }
};

// The script first gives a list of names the same reporting method and then replaces
// onExternalLayerNotify and onInit with its own.
TEST_F(Behaviors, hearOfTheirLife) {
    const auto door = behavior(R"(
        self:property { name = "speed", initial = 1 }
        for _, name in ipairs { "initOnce", "start", "reset", "destroy", "update", "open", "onExternalLayerNotify",
                                "onGestureStarted", "onInit" } do
            self[name] = function(self, ...) see(name, self._behaviorTarget:getTargetId(), self.speed, ...) end
        end
        function self:onTouchBegan(touch)
            see(touch.location.x, touch.previous.y, touch.start.x, touch.force, touch.maxForce)
            return touch.location.x > 10
        end
        function self:onSwipe(vx, vy, from, to) return vx == 1.5 and vy == 2 and from.x == 3 and to.y == 6 end
        function self:onExternalLayerNotify(results) see(results.score, results["a b"]) end
        function self:onInit(ads) ads:showBanners() end)");
    ASSERT_TRUE(door);
    door->setProperties({{"speed", "2.5"}}, true);
    door->initOnce();
    door->start();
    door->callMethod("update", std::vector<std::string>{}, false);
    // The last argument decides whether a missing method is reported. The empty string arrives as
    // an argument too, hence the two blanks between 1 and two.
    door->callMethod("open", {"1", "", "two"}, true);
    door->reset();
    door->onGestureStarted("pinch");
    EXPECT_EQ(seen(),
              "initOnce door1 2.5 start door1 2.5 update door1 2.5 open door1 2.5 1  two reset door1 2.5 "
              "onGestureStarted door1 2.5 pinch ");

    // The points are the location, the previous place and the start. The script asks for a
    // location beyond 10, so 11 is taken and 10 is not.
    EXPECT_TRUE(door->onTouchBegan({{11, 2}, {3, 4}, {5, 6}, 0.5, 1}));
    EXPECT_FALSE(door->onTouchBegan({{10, 2}, {3, 4}, {5, 6}, 0.5, 1}));
    EXPECT_EQ(seen(), "11 4 5 0.5 1 10 4 5 0.5 1 ");
    EXPECT_TRUE(door->onSwipe(1.5, 2, {3, 4}, {5, 6}));
    // The script has no method for these two, which counts as not handled.
    EXPECT_FALSE(door->onPinch(1, 2, 3, 4));
    EXPECT_FALSE(door->onBackButton());

    // Pairs arrive as one table, so a name with a blank in it can be looked up too.
    door->callMethod("onExternalLayerNotify", Behavior::Pairs{{"score", "7"}, {"a b", "c"}}, false);
    EXPECT_EQ(seen(), "7 c ");
    // The pointer is cast to the very interface that the name states, because Target has two bases
    // and the script gets the methods of the named one.
    door->callMethod("onInit", static_cast<IAdsComponent*>(&target), "IAdsComponent", true);
    EXPECT_EQ(target.done, "show ");

    EXPECT_EQ(logged(), 0u);
    door->callMethod("close", std::vector<std::string>{}, false);
    EXPECT_EQ(logged(), 0u);
    door->callMethod("close", std::vector<std::string>{}, true);
    EXPECT_EQ(logged(), 1u);
}

// The four properties cover what a value can outlive: "persistent" a new start of the program,
// "session" a new page, and none not even destroy(), which sets it back to its initial value.
TEST_F(Behaviors, keepPropertiesThatAreMarkedPersistent) {
    const char* const body = R"(
        self:property { name = "visits", initial = 0, persistency = "persistent" }
        self:property { name = "found", initial = "", persistency = "persistent" }
        self:property { name = "mood", initial = "calm", persistency = "session" }
        self:property { name = "tries", initial = 0 }
        function self:start()
            see(self.visits, self.found[1], self.mood, self.tries)
            self.visits, self.tries, self.mood = self.visits + 1, self.tries + 1, "glad"
            self.found = { "a \"key\"\n", [true] = { 0.1 } }
        end)";
    const Behavior::Properties content{{"visits", "5"}, {"mood", "shy"}, {"tries", "3"}};
    auto door = behavior(body);
    // Values from the page serve as a start. They count for tries each time, but for visits and
    // mood just until something was saved.
    door->setProperties(content, true);
    for (int visit = 0; visit < 2; ++visit) {
        door->start();
        // Saving happens here. After two rounds visits stands at 7, and tries is back at 3.
        door->destroy();
    }
    // The empty text in found has no first element, hence nil. In the second round it is the table
    // that the first one stored, with quotes and line break intact.
    EXPECT_EQ(seen(), "5 nil shy 3 6 a \"key\"\n glad 3 ");

    // The page is made anew, then the program starts again.
    door = behavior(body);
    // The saved 7 wins over the 5 of the page. As this door isn't destroyed with destroy(), its
    // own count of 8 is not saved.
    door->setProperties(content, true);
    door->start();
    EXPECT_EQ(seen(), "7 a \"key\"\n glad 3 ");
    UserDataService::instance().forget();
    // The behaviour must go before its Lua state is replaced in the next line.
    door = nullptr;
    luncher = begin();
    door = behavior(body);
    door->setProperties(content, true);
    door->start();
    // The mood is "shy" again, as values of the session ended with the old Lua state, while visits
    // and found came back from the store.
    EXPECT_EQ(seen(), "7 a \"key\"\n shy 3 ");
    // Nested tables, a key that is a boolean and a fraction survive the way through the store.
    EXPECT_EQ(evaluate("return Behavior._sessionData['Door.door1.found'][true][1]"), "0.1");
    EXPECT_EQ(logged(), 0u);

    // What can't be saved is reported, and keeps nothing else from it.
    EXPECT_EQ(luncher->run("Behavior._persistentData.wrong = print Behavior._persistentData.right = 1"), 0);
    // Saves the data of all behaviours. The function under "wrong" can't be stored and is reported
    // once, while "right" still gets through.
    door->destroy();
    EXPECT_EQ(logged(), 1u);
    EXPECT_EQ(UserDataService::instance().get("right", "behaviors"), "1");
}

TEST_F(Behaviors, workOnTheirTarget) {
    target.child = std::make_unique<Target>("knob");
    const auto door = behavior(R"(
        function self:start()
            local target = self._behaviorTarget
            local place, box = target:getPosition(), target:getBoundingBoxInMainLayer()
            see(place.x, place.y, box.width, target:getScale(), target:getPositionInMainLayer(), #target:getResources())
            see(target:getTargetsByTag("all")[1] == target:getTargetById("knob"), target:getBehavior("Door") == self)
            target:setPosition(1, 2.5)
            target:createObjectAsChild { qzId = 7, qzVisible = false, qzBasePosition = { x = 50, y = "a" } }
            target:getComponent("IAdsComponent"):hideBanners()
            see(target:getComponent("IPaintLayerComponent"), target:getComponent("IAdsComponent", "x"))
        end)");
    // The script compares what getBehavior() gives with self, so the host has to hand back the
    // same Lua object and not a new wrapper.
    target.behavior = door.get();
    door->start();
    // Equal targets found in two ways are equal in Lua as well. The missing main layer position is
    // nil, and it doesn't shift the values behind it.
    EXPECT_EQ(seen(), "25 75 3 0.5 nil 2 true true nil nil ");
    // In the bag numbers become text and false becomes 0.
    EXPECT_EQ(target.done, "1,2.5 qzId=7 qzVisible=0 qzBasePosition.x=50 qzBasePosition.y=a hide ");
    EXPECT_EQ(logged(), 0u);
}

// The script holds on to a target and its component while the target is destroyed. Later calls on
// either must give nil instead of reaching freed memory.
TEST_F(Behaviors, whatHasDiedAnswersNil) {
    target.child = std::make_unique<Target>("knob");
    const auto door = behavior(R"(
        function self:start()
            local target = self._behaviorTarget
            local knob = target:getTargetById("knob")
            local ads = knob:getComponent("IAdsComponent")
            see(knob:getTargetId())
            target:removeChildObjectWithId("knob")
            see(knob:getTargetId(), ads:showBanners(), target:getTargetById("knob"))
        end)");
    door->start();
    EXPECT_EQ(seen(), "knob nil nil nil ");
}

// The behaviour is owned by the child that its own method removes. So callMethod() is still
// running when its object is gone, and then the script raises an error on top. Nothing on the way
// back may touch the behaviour again, not even to report the error.
TEST_F(Behaviors, mayLoseTheirObjectWhileTheyRun) {
    target.child = std::make_unique<Target>("knob");
    const auto resource = load("Knob.bvr", R"(return Behavior.createBehavior("Knob", function(self)
        function self:onPressed(parent)
            parent:removeChildObjectWithId("knob")
            see(self._behaviorTarget:getTargetId())
            error("late")
        end
        return self
    end))");
    target.child->own.reset(resource->createBehavior(target.child.get()));
    // Turns empty when the behaviour is destroyed, so the test can ask about it without touching
    // freed memory.
    const stage::Weak<Behavior> knob = target.child->own.get();
    knob->callMethod("onPressed", static_cast<IBehaviorTarget*>(&target), "IBehaviorTarget", true);
    EXPECT_FALSE(knob);
    EXPECT_EQ(seen(), "nil ");
}

// The first two calls raise an error and may be followed by others. The third never ends by
// itself, is cut off, and ends the calls for good.
TEST_F(Behaviors, failOnceAndStopWhenTheyTakeTooLong) {
    const auto door = behavior(
        "self.calls = 0 function self:update() self.calls = self.calls + 1 see(self.calls) "
        "if self.calls == 3 then while true do end end error('no') end");
    for (int frame = 0; frame < 5; ++frame) door->callMethod("update", std::vector<std::string>{}, false);
    EXPECT_EQ(seen(), "1 2 3 ");
    // Three calls failed in a row, but the journal gets one entry, so a method called in each
    // frame can't flood it.
    EXPECT_EQ(logged(), 1u);
}

// A script calls the program, which starts another script in the same Lua state, and that even
// from inside a coroutine. Both have to find their own state again afterwards.
TEST_F(Behaviors, callTheProgramWhichRunsOtherScripts) {
    const std::string condition = "return (function() return true end)()";
    bool result = false;
    int runs = 0;
    // Runs for each setScale() and evaluates a condition while the calling script waits in the
    // middle of its work.
    target.scaled = [&] {
        ++runs;
        luncher->evaluateCondition(condition, result);
    };
    const auto door = behavior(R"(
        function self:open()
            local steps = coroutine.wrap(function()
                for i = 1, 3 do self._behaviorTarget:setScale(i) coroutine.yield(i) end
            end)
            see(steps() + steps() + steps())
        end
        function self:hang() while true do self._behaviorTarget:setScale(1) end end)");
    door->callMethod("open", std::vector<std::string>{}, true);
    // The coroutine yields 1, 2 and 3, one for each call of setScale(), which makes 6.
    EXPECT_EQ(seen(), "6 ");
    EXPECT_EQ(runs, 3);
    EXPECT_TRUE(result);

    // The one that is to blame is stopped for good, not those that ran when time was up.
    const size_t work = std::exchange(ScriptState::maxWork, 100'000);
    door->callMethod("hang", std::vector<std::string>{}, true);
    ScriptState::maxWork = work;
    // The limit may well be reached inside the condition that the loop keeps calling. It still has
    // to work afterwards.
    EXPECT_EQ(luncher->evaluateCondition(condition, result), 0);
    EXPECT_TRUE(result);
    door->callMethod("open", std::vector<std::string>{}, true);
    // The method open() worked before, but the whole behaviour is stopped now, not just hang().
    EXPECT_EQ(seen(), "");
}

// A file has to return something that can make behaviours. A missing file, a number and a syntax
// error each give null and one entry in the journal.
TEST_F(Behaviors, filesWithoutClassAreRefused) {
    EXPECT_FALSE(luncher->loadBehaviorResource("missing.bvr"));
    EXPECT_FALSE(load("Empty.bvr", "return 5"));
    EXPECT_FALSE(load("Broken.bvr", "return ("));
    EXPECT_EQ(logged(), 3u);

    // The name is that of the global, which others inherit from, else that of the file.
    const auto named = load(
        "base.bvr", "Base = { new = function(target) return Behavior.new('Base', target) end } return Base");
    // The name comes from the global that holds the returned table, not from "base.bvr".
    EXPECT_EQ(named->getClassName(), "Base");
    EXPECT_EQ(named->getFileName(), "base.bvr");
    const auto byFile = load("scripts/Window.bvr", "return function(target) return Base.new(target) end");
    // A bare function has no global of its own, so the name is that of the file without folder and
    // ending.
    EXPECT_EQ(byFile->getClassName(), "Window");
    // The class is also made a global with a function new, so that other files can build on it as
    // this one does on Base.
    EXPECT_EQ(evaluate("return type(Window.new)"), "function");
}

}  // namespace
