#include <map>
#include <set>
#include <sstream>

#include "ControllerStructs.h"
#include "CreativeStructAdapter.h"
#include "GestureRecognizer.h"
#include "Journal.h"
#include "OpenBook.h"

namespace {

// Stands in for the book: it knows what lies over what, and writes down what controllers do.
//
// A step is what content does, and all that must follow, in its order. Its commands stand between ";":
//     new TYPE NAME              a controller; it gets the commands that follow
//     began|moved|ended ID…      a touch of the first object, while it and the finger lie over the others
//     rub COUNT ID…              so many moves, to and fro
//     WORD ID PARAM…             a message; the id "-" is no object. "entered" and "exited" go to the tray.
//     use NAME, wait SECONDS, set VARIABLE VALUE, pinch SCALE X, disable ID, delete ID, leave
// What follows is written: notification, notification@target, variable=value, [usage event] and {alert}.
struct Doctor : OpenBook, CreativeStructAdapter {
    struct Step {
        std::string commands;
        const char* expected = nullptr;  // null: anything
    };
    void play(const std::string& ids, const std::vector<Step>& steps) {
        for (const std::string& id : split(ids, ' ')) addObject(layer, id);
        loadLayer(&layer, nullptr, 0, 0, -1, true, false);
        for (const auto& [commands, expected] : steps) {
            heard.clear();
            for (const std::string& command : split(commands, ';')) obey(split(command, ' '));
            hear("");
            EXPECT_TRUE(!expected || heard == expected)
                << commands << "\n  is: " << heard << "\n not: " << expected;
        }
    }
    ~Doctor() override { controllers.clean(); }

    void obey(std::vector<std::string> words) {
        const std::string verb = words[0];
        Controller* controller =
            controllers.getController(verb == "entered" || verb == "exited" ? "tray" : current);
        if (verb == "new") {
            controllers.createController(words[1], current = words[2], page, *this, init);
        } else if (verb == "use") {
            current = words[1];
        } else if (verb == "wait") {
            seconds(std::stod(words[1]));
        } else if (verb == "set") {
            variables[words[1]] = words[2];
        } else if (verb == "pinch") {
            auto& gestures = qzServices::GestureRecognizer::Instance();
            gestures.pinchStarted();
            gestures.pinched(std::stof(words[1]), {std::stof(words[2]), 0});
            gestures.gestureEnded(gestures.pinch);
        } else if (verb == "disable") {
            object(words[1])->enabled.setBool(false);
        } else if (verb == "delete") {
            erase(words[1]);
        } else if (verb == "leave") {
            controllers.clean();
        } else if (verb == "rub") {
            under = {words.begin() + 3, words.end()};
            for (int i = std::stoi(words[1]); i > 0; --i) {
                finger.x = 100 - finger.x;
                controller->handleTouchMoved(object(words[2]));
            }
        } else if (verb == "began" || verb == "moved" || verb == "ended") {
            under = {words.begin() + 2, words.end()};
            (controller->*(verb == "began"   ? &Controller::handleTouchBegan
                           : verb == "moved" ? &Controller::handleTouchMoved
                                             : &Controller::handleTouchEnded))(object(words[1]));
        } else {
            words.resize(std::max<size_t>(words.size(), 2));
            controller->handleMessage(object(words[1]), verb, {words.begin() + 2, words.end()});
        }
    }

    bool isObjectTouched(QzObject* area) override { return under.contains(area->getTargetId()); }
    bool checkCollision(QzObject*, QzObject* area, bool) override { return isObjectTouched(area); }
    stage::Point getTouchPoint(QzObject*) override { return finger; }
    void executeNotification(const std::string& name, QzObject*) override {
        hear(name);
        if (listener) listener(name);
    }
    void executeTargetedNotification(const std::string& name, QzObject* target) override {
        const std::string id = target->getTargetId();
        hear(name + "@" + id.substr(id.rfind('.') + 1));
    }
    void setVariable(const std::string& name, const std::string& value) override {
        hear(name + "=" + (variables[name] = value));
    }
    std::string getVariable(const std::string& name) override { return variables[name]; }

    void hear(const std::string& what) {
        const auto append = [&](const std::string& text) { heard += (heard.empty() ? "" : " ") + text; };
        for (const auto& entry : stage::Journal::entries()) {
            const std::string text = entry.value("text");
            if (entry.area == "alert") append("{" + text.substr(0, text.size() - 1) + "}");
            if (entry.line().find("QZ_QZ_ToolUsagesurgery") != std::string::npos)
                append("[" + entry.value("QZ_UsageParam") + "]");
        }
        stage::Journal::clear();
        if (!what.empty()) append(what);
    }
    static std::vector<std::string> split(const std::string& text, char between) {
        std::vector<std::string> parts;
        std::istringstream stream(text);
        for (std::string part; getline(stream, part, between);)
            if (!part.empty()) parts.push_back(part);
        return parts;
    }
    QzObject* object(const std::string& id) { return findObjectInScene(&page, id); }
    void erase(const std::string& id) { layer.remove(*object(id)); }

    QzScene& page = addScene("surgery");
    QzLayer& layer = addLayer(page.m_layers, "patient");
    ControllersContainer controllers;
    const QzInitController* init = nullptr;
    std::function<void(const std::string&)> listener;
    std::string current, heard;
    std::set<std::string> under;
    std::map<std::string, std::string> variables;
    stage::Point finger;
};

TEST_F(Doctor, theTrayCarriesOutTheLastRequestWhenItHasArrived) {
    play("common.tray r.target.a r",
         {
             {"new RemoveToTray r", "{Controller r requires tray controller, but it is not created yet}"},
             {"new Tray tray; new RemoveToTray r", ""},
             {"entered",
              "{DoctorGame::TrayStateMachineImpl received an unexpected event DoctorGame::EvEntered while in "
              "state DoctorGame::Hidden}"},
             {"began r.target.a; moved r.target.a common.tray",
              "r.target.toolpickedup r.target.toolpickedup.specific@a tray.enter"},
             {"ended r.target.a",
              "r.target.tooldropped r.target.a.tooldropped r.target.tooldropped.specific@a"},
             {"entered", "tray.exit"},
             {"began r"},
             {"exited", "tray.enter"},
             {"ended r; began r"},
             {"entered; moved r", ""},
             {"moved r common.tray; ended r",
              "r.target.ontray r.target.ontray.specific@r tray.exit r.target.exit r.target.r.exit "
              "r.target.exit.specific@r"},
             {"exited; began r; entered; disable common.tray"},
             {"moved r common.tray", ""},
         });
}

TEST_F(Doctor, tweezersCureThornsOnTheTray) {
    play("common.tray t.tool t.target.a t.target.b targetsgroup.leg",
         {
             {"new Tray tray; new Extraction t", "tIsChecked=1 t.tooldropped"},
             {"activate t.tool", "{Extraction Tool illegal activation (t.tool). Must start with: t.target.}"},
             {"activate t.target.b leg; activate t.target.a leg", "tIsChecked=0 tIsChecked=0"},
             {"began t.tool t.target.a",
              "t.toolpickedup t.b.toolpickedup t.toolpickedup.specific@b t.a.toolpickedup "
              "t.toolpickedup.specific@a"},
             {"moved t.tool t.target.a targetsgroup.leg",
              "leg.enter t.leg.enter tray.enter t.targetpickedup t.a.targetpickedup "
              "t.targetpickedup.specific@a"},
             {"moved t.tool common.tray; entered", ""},
             {"ended t.tool",
              "tray.exit t.targetdropped t.a.targetdropped t.targetdropped.specific@a t.tooldropped leg.exit "
              "t.leg.exit common.exit"},
             {"exited; began t.tool; moved t.tool t.target.a targetsgroup.leg; entered"},
             {"moved t.tool common.tray",
              "tray.exit t.cured t.a.cured t.cured.specific@a t.toolpickedup t.b.toolpickedup "
              "t.toolpickedup.specific@b"},
             {"exited; moved t.tool t.target.b; entered"},
             {"moved t.tool common.tray",
              "tray.exit t.cured t.b.cured t.cured.specific@b leg.allvisited t.leg.allvisited leg.exit "
              "t.leg.exit common.exit [t_QZ_Completed] t.allvisited tIsChecked=1 t.toolpickedup"},
             {"leave", ""},
         });
}

// One finger brings the thorn, another one holds a used plaster.
TEST_F(Doctor, aThornIsCuredAlsoWhileAnotherWaitsForTheTray) {
    play("common.tray t.tool t.target.a t.target.c b.tool b.patch.b",
         {
             {"new Tray tray; new Bruises b; new Extraction t; activate t.target.a; "
              "activate t.target.c"},
             {"began t.tool; moved t.tool t.target.a; use b; moved b.patch.b; entered"},
             {"use t; moved t.tool common.tray",
              "tray.exit t.cured t.a.cured t.cured.specific@a t.toolpickedup t.c.toolpickedup "
              "t.toolpickedup.specific@c"},
             {"exited", "tray.enter"},
             {"entered; moved t.tool t.target.c",
              "t.targetpickedup t.c.targetpickedup t.targetpickedup.specific@c"},
             {"ended t.tool",
              "tray.exit t.targetdropped t.c.targetdropped t.targetdropped.specific@c t.tooldropped"},
             {"exited; use b; ended b.patch.b",
              "b.patch.tooldropped b.patch.tooldropped.specific@b b.tooldropped"},
         });
}

TEST_F(Doctor, aBasicToolVisitsActivatedTargets) {
    play("b.tool b.target.a b.target.b b.target.c targetsgroup.leg",
         {
             {"new BasicTool b", "bIsChecked=1 bIsCheckedFirstTime=1"},
             {"activate b.target.b leg", "bIsCheckedFirstTime=0 bIsChecked=0"},
             {"activate b.target.c arm",
              "{Basic Tool group object (targetsgroup.arm) not found} bIsCheckedFirstTime=0 bIsChecked=0"},
             {"activate -; began -; hop", "{Unknown message sent to Basic Tool (hop)}"},
             {"touchesBegan b.tool"},
             {"moved b.tool b.target.a; moved b.tool b.target.a", "b.enter b.a.enter b.enter.specific@a"},
             {"moved b.tool b.target.a b.target.b",
              "b.exit b.toolpickedup b.b.toolpickedup b.toolpickedup.specific@b b.c.toolpickedup "
              "b.toolpickedup.specific@c"},
             {"moved b.tool b.target.a b.target.b",
              "b.enter b.b.enter b.enter.specific@b b.visit b.b.visit b.visit.specific@b leg.allvisited "
              "b.leg.allvisited leg.exit b.leg.exit common.exit"},
             {"ended b.tool", "b.exit b.b.exit b.exit.specific@b b.tooldropped"},
             {"activate b.target.b", "bIsChecked=0"},
             {"began b.tool"},
             {"moved b.tool b.target.c",
              "b.enter b.c.enter b.enter.specific@c b.visit b.c.visit b.visit.specific@c [b_QZ_Completed] "
              "b.allvisitedFirstTime bIsCheckedFirstTime=1"},
             {"moved b.tool"},
             {"moved b.tool b.target.b",
              "b.enter b.b.enter b.enter.specific@b b.visit b.b.visit b.visit.specific@b "
              "b.allvisitedFirstTime bIsCheckedFirstTime=1 leg.allvisited b.leg.allvisited leg.exit "
              "b.leg.exit common.exit b.allvisited bIsChecked=1"},
         });
}

TEST_F(Doctor, eachToolReportsItsUsageOnce) {
    play("a.tool a.target.x b.tool b.target.x b.target.y c.tool c.target.x d.tool d.target.x",
         {
             {"new BasicTool d; new Lamp a; leave; new BasicTool a; activate a.target.x; began a.tool"},
             {"new BasicTool b; activate b.target.x; activate b.target.y; began b.tool; moved b.tool "
              "b.target.x"},
             {"new BasicTool c; activate c.target.x; began c.tool; moved c.tool c.target.x"},
             {"new BasicTool d; new Moods m"},
             {"leave", "[a_QZ_Touched] [b_QZ_Partial] [d_QZ_Unused]"},
         });
}

TEST_F(Doctor, aManualToolLeavesItToContentWhenATargetIsDone) {
    play("m.tool m.target.a",
         {
             {"new BasicToolManual m; activate m.target.a; began m.tool"},
             {"moved m.tool m.target.a",
              "m.enter m.a.enter m.enter.specific@a m.visit m.a.visit m.visit.specific@a"},
             {"deactivate m.target.a", "[m_QZ_Completed] m.allvisited mIsChecked=1"},
         });
}

TEST_F(Doctor, measuringToolsReadBeforeTheyEnter) {
    for (const auto& [type, cured, reading] :
         std::vector<std::array<std::string, 3>>{{"FeverMeasure", "none", "feverMeasurement=4"},
                                                 {"FeverMeasure", "cough", "feverMeasurement=3"},
                                                 {"EKG", "wound", "ekgMeasurement=2"},
                                                 {"HeartRate", "fever", "heartrateMeasurement=1"}}) {
        variables = {{cured + "IsChecked", "1"}};
        play(object("m.tool") ? "" : "m.tool m.target.a",
             {{"leave; new " + type + " m; began m.tool"}, {"moved m.tool m.target.a"}});
        EXPECT_TRUE(heard.starts_with(reading + " m.enter ")) << heard;
    }
}

TEST_F(Doctor, aMultiStateToolIsCuredWhileAllStatesAreFixed) {
    play("m.tool m.target.a m.target.b",
         {
             {"new MultiStateController m; activate m.target.a red", "mIsChecked=1"},
             {"addFixedState - well", "m.isCheckedChanged mIsChecked=0"},
             {"setCurrentTargetState - red",
              "{setCurrentTargetState was sent while m.tool is over no target}"},
             {"began m.tool; moved m.tool m.target.a",
              "m.toolpickedup m.enter.red m.a.enter.red m.enter.red.specific@a"},
             {"setCurrentTargetState - well",
              "m.changeState.well m.changeState.well.specific@a m.isCheckedChanged mIsChecked=1"},
             {"moved m.tool; moved m.tool m.target.b", "m.exit m.toolpickedup {can't find the target state}"},
             {"setState m.target.a well",
              "m.changeState.well m.changeState.well.specific@a m.isCheckedChanged mIsChecked=0"},
         });
}

TEST_F(Doctor, theFaceShowsTheFirstMoodThatIsOn) {
    play("",
         {{"new Moods none", "{Controller none has no moods: it needs initMoodController with a qzMood}"}});
    QzInitMoodController moods;
    std::string error;
    for (const char* mood : {"Sad", "BigSmile", "Calm"}) moods.putVal("qzMood", mood, "qzAction", error, {});
    init = &moods;
    play("", {
                 {"new Moods m; setFaceSadOff", ""},
                 {"setFaceBigSmileOn", "face.calm.hide face.bigsmile.show"},
                 {"setFaceSadOn; setFaceBigSmileOff", "face.bigsmile.hide face.sad.show"},
                 {"setFaceSadOff", "face.sad.hide face.calm.show"},
                 {"setFaceCalmOff", "{invalid message sent to FaceExpressions(setFaceCalmOff)}"},
             });
}

TEST_F(Doctor, aCloseUpEndsWithItsLastMiniTarget) {
    play("p.tool p.target.a p.target.b p.miniTarget.x p.miniTarget.y p.popup",
         {
             {"new BasicToolWithPopup p; activate p.target.a; activate p.target.b"},
             {"began p.tool; moved p.tool p.target.a; ended p.tool",
              "p.toolpickedup p.a.toolpickedup p.b.toolpickedup p.enter p.enter.specific@a"},
             {"activate p.miniTarget.y; cancelPopup", "p.failed p.a.failed p.tooldropped"},
             {"began p.tool; moved p.tool p.target.b; activate p.miniTarget.x; activate p.miniTarget.y"},
             {"moved p.popup p.miniTarget.y", "p.visit.specific@y"},
             {"moved p.tool p.miniTarget.x",
              "p.visit.specific@x p.visit p.b.visit p.visit.specific@b p.tooldropped"},
             {"rub 3 p.tool p.target.a", "p.toolpickedup p.a.toolpickedup"},
             {"wait 1.1; moved p.tool p.target.a; activate p.miniTarget.x", "p.enter p.enter.specific@a"},
             {"moved p.tool p.miniTarget.x",
              "p.visit.specific@x p.visit p.a.visit p.visit.specific@a p.tooldropped p.allvisited "
              "pIsChecked=1"},
         });
}

TEST_F(Doctor, aRubbedCloseUpEndsWithTheVisitWhateverTheSensitivityWas) {
    play(
        "p.tool p.target.a p.target.b p.rubbing.target",
        {
            {"new RubbingWithPopup p; activate p.target.a; activate p.target.b; rubbingSensitivity - 1 2"},
            {"cancelRubbing",
             "{DoctorGame::RubbingWithPopupStateMachineImpl received an unexpected event DoctorGame::EvAbort "
             "while in state DoctorGame::WithPopupIdle}"},
            {"began p.tool; moved p.tool p.target.a; rubbingSensitivity - 2"},
            {"rub 3 p.tool p.rubbing.target", "p.cure1 p.cure1.specific@a"},
            {"rub 1 p.rubbing.target p.rubbing.target", "p.visit p.a.visit p.visit.specific@a p.tooldropped"},
            {"began p.tool; moved p.tool p.target.b; rubbingSensitivity - 0 5"},
            {"rub 1 p.tool p.rubbing.target",
             "p.visit p.b.visit p.visit.specific@b p.allvisited pIsChecked=1 p.tooldropped"},
        });
}

TEST_F(Doctor, strokesOfAnOintmentCountDown) {
    play("o.tool o.target.a targetsgroup.leg",
         {
             {"new RubbingDirect o; rubbingSensitivity - 3 1; activate o.target.a leg; began o.tool"},
             {"moved o.tool o.target.a targetsgroup.leg",
              "leg.enter o.leg.enter o.enter o.a.enter o.enter.specific@a o.cure2.specific@a o.cure2"},
             {"ended o.tool", "o.tooldropped leg.exit"},
             {"began o.tool"},
         });
    // Only a turn is a stroke, once the way since the last point that counted is 3% of the window.
    for (const auto& [x, isStroke] :
         {std::pair{60, false}, {120, false}, {100, false}, {80, true}, {0, false}}) {
        finger.x = float(x);
        play("", {{"moved o.tool o.target.a"}});
        EXPECT_EQ(!heard.empty(), isStroke) << x;
    }
    play("", {{"rub 1 o.tool o.target.a",
               "o.enter o.a.enter o.enter.specific@a o.visit o.visit.specific@a o.a.visit [o_QZ_Completed] "
               "o.allvisited oIsChecked=1 o.tooldropped"}});
}

TEST_F(Doctor, aRashNeeds200RubsInOneGo) {
    play("s.tool s.target.a s.zoomedin.target",
         {
             {"new SkinRash s; activate s.target.a"},
             {"began s.tool; moved s.tool s.target.a", "s.toolpickedup s.a.toolpickedup s.enter"},
             {"ended s.tool",
              "{DoctorGame::SkinRashStateMachineImpl received an unexpected event DoctorGame::EvRelease "
              "while in state DoctorGame::RubbingOintment}"},
             {"rub 60 s.zoomedin.target s.zoomedin.target; dismissPopup",
              "s.cure1 s.failed s.a.failed s.tooldropped"},
             {"began s.tool; moved s.tool s.target.a; rub 9 s.zoomedin.target"},
             {"rub 199 s.zoomedin.target s.zoomedin.target", "s.cure1 s.cure2 s.cure3"},
             {"zoomedInTouchBegan s.zoomedin.target",
              "s.startrub s.cured s.a.cured s.allcured sIsChecked=1 s.tooldropped"},
         });
}

TEST_F(Doctor, woundsAreDisinfectedAndBandagesGoToTheTray) {
    play(
        "common.tray wound.antiseptic wound.zoomedin.illness wound.illness.a wound.bandage.b",
        {
            {"new Tray tray; new Wounds w; activate wound.illness.a; activate wound.bandage.b",
             "wIsChecked=1 wound.restart wIsChecked=0"},
            {"began wound.antiseptic; moved wound.antiseptic wound.illness.a",
             "wound.toolpickedup wound.toolpickedup.specific@a wound.entered"},
            {"rub 25 wound.zoomedin.illness wound.zoomedin.illness; dismissPopup",
             "wound.disinfected1 wound.failed wound.failed.specific wound.restart"},
            {"began wound.bandage.b", ""},
            {"moved wound.bandage.b; entered; ended wound.bandage.b; exited",
             "tray.enter wound.bandagepickedup tray.exit wound.bandagedropped "
             "wound.bandagedropped.specific@b wound.restart"},
            {"moved wound.bandage.b; entered"},
            {"moved wound.bandage.b common.tray",
             "wound.bandageremoving wound.bandageremoving.specific@b tray.exit wound.bandageremoved "
             "wound.bandageremoved.specific@b [w_QZ_Completed] wound.wound.allbandagesremoved wound.restart"},
            {"began wound.antiseptic; moved wound.antiseptic wound.illness.a; rub 99 wound.zoomedin.illness "
             "wound.zoomedin.illness"},
            {"began wound.zoomedin.illness wound.zoomedin.illness",
             "wound.startdisinfect wound.disinfected wound.disinfected.specific@a wIsChecked=1 "
             "wound.wound.alldisinfected wound.restart"},
        });
}

TEST_F(Doctor, directWoundsTellTheirStagesToTheWoundAlone) {
    play("common.tray w.tool w.target.a w.patch.b",
         {
             {"new Tray tray; new WoundsDirect w; rubbingSensitivity - 2 1; activate w.target.a; activate "
              "w.patch.b"},
             {"began w.patch.b; entered", "tray.enter w.patch.toolpickedup w.patch.toolpickedup.specific@b"},
             {"began w.tool",
              "{DoctorGame::WoundsDirectStateMachineImpl received an unexpected event "
              "DoctorGame::EvAntisepticDrag while in state DoctorGame::DirectHoldingBandage}"},
             {"moved w.patch.b common.tray",
              "w.patch.removing w.patch.removing.specific@b tray.exit w.patch.removed "
              "w.patch.removed.specific@b w.patch.allremoved w.tooldropped"},
             {"began w.tool"},
             {"rub 1 w.tool w.target.a", "w.enter w.a.enter w.enter.specific@a w.cure1.specific@a"},
             {"rub 1 w.tool w.target.a",
              "w.enter w.a.enter w.enter.specific@a w.visit w.visit.specific@a w.a.visit [w_QZ_Completed] "
              "w.allvisited wIsChecked=1 w.tooldropped"},
         });
}

TEST_F(Doctor, plastersStickToBruises) {
    play("common.tray b.tool b.target.a b.patch.b f.tool f.patch",
         {
             {"new Tray tray; new Bruises b; began b.tool"},
             {"leave", "[b_QZ_Unused]"},
             {"new Tray tray; new Fractures f; new Bruises b; activate b.target.a; activate b.patch.b"},
             {"began b.tool; moved b.tool b.target.a",
              "b.toolpickedup b.toolpickedup.specific@a b.visit b.visit.specific@a [b_QZ_Completed] "
              "b.allvisited bIsChecked=1 b.tooldropped"},
             {"moved b.patch.b; entered; disable common.tray"},
             {"moved b.patch.b common.tray; ended b.patch.b",
              "tray.exit b.patch.tooldropped b.patch.tooldropped.specific@b b.tooldropped"},
         });
}

TEST_F(Doctor, theTrayBringsTheCastForAFractureThatIsFound) {
    play("common.tray f.tool f.patch f.target.a f.patch.a f.target.b",
         {
             {"new Tray tray; new Fractures f; activate f.target.a"},
             {"activate f.target.b", "{fracture has no cast ! (f.patch.b).}"},
             {"began f.tool; moved f.tool f.target.a; entered",
              "f.toolpickedup f.toolpickedup.specific@a tray.enter f.patch.trayenter.a f.patch.trayenter "
              "f.enter.specific@a f.enter"},
             {"moved f.tool; exited",
              "tray.exit f.patch.trayexit f.patch.tooldropped.specific@a f.removed f.toolpickedup "
              "f.toolpickedup.specific@a"},
             {"moved f.tool f.target.a; entered; began f.patch; cancel; exited"},
             {"moved f.patch f.target.a; ended f.patch", "f.enter f.patch.tooldropped"},
             {"cancel; began f.tool; moved f.tool f.target.a; entered"},
             {"began f.patch",
              "f.patch.toolpickedup.specific@a f.patch.toolpickedup f.patch.toolpickedup.specific@a"},
             {"moved f.patch f.target.a",
              "tray.exit f.patch.enter.specific@a f.patch.enter.specific@a f.patch.enter [f_QZ_Completed] "
              "f.allvisited fIsChecked=1"},
             {"ended f.patch",
              "{DoctorGame::FractureStateMachineImpl received an unexpected event DoctorGame::EvCastDropped "
              "while in state DoctorGame::Idle} f.patch.tooldropped"},
         });
}

TEST_F(Doctor, theLampVisitsWhatStaysLitForFiveSeconds) {
    play("l.tool a b",
         {
             {"new Lamp l; activate a; activate b; moved l.tool a", ""},
             {"turnOn l.tool; wait 3; moved l.tool", "l.enter l.enter.specific@a l.exit l.exit.specific@a"},
             {"moved l.tool a; wait 3; moved l.tool a; wait 1.9", "l.enter l.enter.specific@a"},
             {"wait 0.2; moved l.tool a; moved l.tool", "l.visit l.visit.specific@a"},
             {"moved l.tool b; turnOff; wait 6", "l.enter l.enter.specific@b l.exit l.exit.specific@b"},
             {"turnOn; leave; wait 6", "l.enter l.enter.specific@b"},
         });
}

TEST_F(Doctor, aPinchVisitsOneNearTargetAtATime) {
    play("a b", {
                    {"new Pinch p; activate a; pinch 0.95 0; pinch 0.5 512", ""},
                    {"activate b 10 0.8; activate b 20; pinch 0.85 0; pinch 0.5 210", ""},
                    {"pinch 0.75 200", "p.visit p.visit.specific@a p.avisit"},
                    {"pinch 0.75 200; pinch 0.75 200", "p.visit p.visit.specific@b p.bvisit p.enableZoomIn"},
                    {"activate a; leave; pinch 0.5 0", ""},
                });
}

TEST_F(Doctor, aRecipeEndsWithWhateverGoesInLast) {
    play("m.container m.finalizer m.ingredient.a m.instruction.one m.instruction.three",
         {
             {"new MixingMiniGame m; activate m.instruction.one 1; start",
              "{MixingMiniGame m has no free ingredient for step 1} m.stagestart.0"},
             {"activate m.ingredient.a 1; activate m.instruction.three 3; start"},
             {"start",
              "{MixingMiniGame m has no instruction for step 2} {MixingMiniGame m has no free ingredient for "
              "step 3} m.stagestart.0"},
             {"began m.ingredient.a; rub 2 m.ingredient.a m.container",
              "m.rightingredient.specific@a m.stagestart.1 m.ingredientused.specific@one "
              "m.wrongingredient.specific@a"},
             {"began m.finalizer; moved m.finalizer m.container",
              "m.rightingredient.specific@finalizer m.finished"},
             {"start"},
             {"moved m.finalizer m.container", "m.rightingredient.specific@finalizer m.stagestart.1"},
             {"delete m.finalizer; restart", "{MixingMiniGame m.finalizer not found}"},
             {"activate m.ingredient.a 1; activate m.instruction.one 1; start; began m.ingredient.a; moved "
              "m.ingredient.a m.container",
              "m.stagestart.0 m.rightingredient.specific@a m.finished"},
         });
}

TEST_F(Doctor, controllersOutliveWhatAListenerDoes) {
    listener = [&](const std::string& name) {
        if (name == "b.enter" && object("b.target.a")) erase("b.target.a");
        if (name == "b.visit") controllers.clean();
    };
    play("b.tool b.target.a b.target.b",
         {
             {"new BasicTool b; activate b.target.a; activate b.target.b; began b.tool"},
             {"moved b.tool b.target.a", "b.enter"},
             {"rub 1 b.tool b.target.b; wait 0.1"},
         });
}

TEST_F(Doctor, everyTypeBearsAPageWithoutItsObjects) {
    play("x", {{"new Tray tray"}});
    for (const std::string& type :
         split("BasicTool MultiStateController BasicToolManual BasicToolWithPopup RubbingDirect "
               "RubbingWithPopup SkinRash FeverMeasure EKG HeartRate Lamp MixingMiniGame Pinch Fractures "
               "Extraction Wounds WoundsDirect Bruises RemoveToTray Moods",
               ' ')) {
        play("", {{"new " + type + " " + type}});
        ASSERT_TRUE(controllers.getController(type)) << type;
        play("", {{"activate x; activate -; start; turnOn; began x; rub 3 x x; ended x; began -; moved -; "
                   "ended -"},
                  {"hop x"}});
        EXPECT_NE(heard.find("hop"), std::string::npos) << type << " tells of an unknown message";
    }
}

}  // namespace
