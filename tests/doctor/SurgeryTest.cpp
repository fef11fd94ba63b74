/*
 * Plays a touch-driven game of treating a patient with one simulated finger and reads the outcome
 * from variables, posted notifications and the journal. The fixture keeps the finger's position:
 * take sets it and presses, goTo moves it a frame at a time and letGo lifts it there, so a gesture
 * needs that order. The tests chain these gestures with commas, which run from left to right, and
 * close with expectCured on the cures they have played.
 */
#include "QzObject.h"
#include "RealBook.h"

namespace {

// One finger treats the patient of the playground.
struct Surgery : RealBook {
    void take(const std::string& id) {
        finger = place(id);
        down(finger.x, finger.y);
        frames(2);
    }
    // The finger covers the remaining way divided by the steps left: over 100 units in 4 steps it
    // moves 100/4, 75/3, 50/2 and 25/1, which is 25 each time. The last step divides by 1 and so
    // makes up for rounding on the way. A frame runs after each move.
    void goTo(stage::Point to, int steps = 20) {
        for (int left = steps; left > 0; --left, frame()) {
            finger = finger + (to - finger) / float(left);
            move(finger.x, finger.y);
        }
    }
    void bringTo(const std::string& id) { goTo(place(id)); }
    void bringToTray() {
        seconds(0.7);
        bringTo("common.tray");
    }
    void letGo() {
        up(finger.x, finger.y);
        seconds(0.7);
    }
    // The target is looked up after the tool has been taken, so it is found where it stands at
    // that moment.
    void use(const std::string& tool, const std::string& target) { take(tool), bringTo(target), letGo(); }
    void rubUntil(const std::string& notification) {
        // Strokes swing around this fixed point, not around the moving finger, so rubbing doesn't
        // drift: first 40 to the right, then 80 back and forth at 10 a frame. After 60 strokes the
        // loop gives up and the check below fails instead of hanging. The finger must already be
        // down; it is lifted here.
        const stage::Point middle = finger;
        for (int stroke = 0; stroke < 60 && !posted(notification); ++stroke)
            goTo(middle + stage::Point{stroke % 2 ? -40.f : 40.f, 0}, 8);
        EXPECT_EQ(posted(notification), 1) << notification;
        letGo();
    }
    std::string temperature() {
        use("thermometer.tool", "thermometer.target.mouth");
        return var("feverMeasurement");
    }
    void expectCured(const std::vector<std::string>& controllers) {
        seconds(1);
        for (const std::string& name : controllers) EXPECT_EQ(var(name + "IsChecked"), "1") << name;
        EXPECT_EQ(var("ailments"), "0");
        EXPECT_EQ(posted("face.happy.show"), 1);
        // An empty journal passes too, and so do alerts about other things.
        EXPECT_THAT(journal("alert"), testing::Each(testing::Not(testing::HasSubstr("XML Error"))));
        EXPECT_EQ(errors(), "");
        forget();
    }

    void giveFirstAid() {
        // This thorn is dropped on the spot instead of on the tray, so it hurts and has to be
        // pulled again in the loop below.
        take("tweezers.tool"), bringTo("tweezers.target.thorn1"), letGo();
        EXPECT_EQ(posted("tweezers.targetdropped"), 1);
        EXPECT_EQ(posted("face.ouch.show"), 1);
        for (int thorns = 0; thorns < 2; ++thorns) {
            // Checked before each of the two thorns, so one thorn on the tray must not be enough.
            EXPECT_EQ(var("tweezersIsChecked"), "0");
            take("tweezers.tool"), bringTo(thorns ? "tweezers.target.thorn1" : "tweezers.target.thorn2");
            bringToTray(), letGo();
        }
        EXPECT_EQ(posted("leg.allvisited"), 1);
        for (int twice = 0; twice < 2; ++twice) take("wound.antiseptic"), letGo();  // too early
        // Each piece is first pulled 20 units along y from where it was taken, then carried to the
        // tray.
        for (const char* litter : {"leaves.target.head", "wound.bandage.arm", "plaster.patch.cheek"})
            take(litter), goTo(finger + stage::Point{0, 20}), bringToTray(), letGo();
        use("plaster.tool", "plaster.target.knee");
        take("swab.tool"), bringTo("swab.target.chest"), rubUntil("swab.allvisited");
        take("wound.antiseptic"), bringTo("wound.illness.belly"), rubUntil("wound.disinfected");
        use("xray.tool", "xray.target.arm");
        use("xray.patch", "xray.target.arm");
        expectCured({"tweezers", "plaster", "swab", "wound", "xray"});
    }

    // Where the finger was last pressed or moved to; goTo starts from here, so take has to come
    // first.
    stage::Point finger;
};

TEST_F(Surgery, firstAidWorksAgainAfterItWasLeftHalfDone) {
    openPlayground("surgery");
    seconds(0.5);
    // The tool is still held during the next check, and the page is then played again from the
    // start.
    take("tweezers.tool"), bringTo("tweezers.target.thorn1");
    EXPECT_TRUE(leavesNothingBehind());
    letGo();
    EXPECT_THAT(journal("analytics"), testing::Contains(testing::HasSubstr("tweezers_QZ_Touched")));
    forget();
    turnTo("playground/surgery");
    seconds(0.5);
    giveFirstAid();
    for (int pages = 0; pages < 2; ++pages) tap(stage::Point{962, 61}), seconds(2);  // the arrow
    // One less than the 4 that theFeverFallsWithEachCure measures before its first cure.
    EXPECT_EQ(temperature(), "3") << "the wound stays cured";
    EXPECT_EQ(errors(), "");
}

TEST_F(Surgery, itchesAreRubbedAndPinchedAway) {
    openPlayground("surgery/itches");
    seconds(0.5);
    take("cream.tool"), bringTo("cream.target.belly"), rubUntil("cream.allvisited");
    take("net.tool"), bringTo("net.target.arm"), seconds(0.3);
    // The finger stays down for all three, so one sweep of the net has to catch them.
    for (const char* gnat : {"net.miniTarget.a", "net.miniTarget.b", "net.miniTarget.c"}) bringTo(gnat);
    letGo();
    take("sponge.tool"), bringTo("sponge.target.knee"), bringTo("sponge.rubbing.target");
    rubUntil("sponge.allvisited");
    use("ointment.tool", "ointment.target.arm");
    // Only the first cure is rubbed before the lens is closed, which has to count as one failure;
    // the ointment is then brought again for the rest.
    take("ointment.tool"), bringTo("ointment.zoomedin.target"), rubUntil("ointment.cure1");
    tap(stage::Point{676, 576});  // the button that closes the lens
    seconds(0.5);
    EXPECT_EQ(posted("ointment.failed"), 1);
    use("ointment.tool", "ointment.target.arm");
    take("ointment.zoomedin.target"), rubUntil("ointment.allcured");  // a bare finger heals, too
    input("pinch 200 600 0.5"), seconds(1);
    EXPECT_EQ(posted("pinch.visit"), 0) << "too far away";
    input("pinch 500 130 0.91"), seconds(1);  // a notch of the mouse's wheel
    expectCured({"cream", "net", "sponge", "ointment"});
    EXPECT_TRUE(leavesNothingBehind());
}

TEST_F(Surgery, theFeverFallsWithEachCure) {
    openPlayground("surgery/checkup");
    seconds(0.5);
    EXPECT_EQ(temperature(), "4");
    use("stethoscope.tool", "stethoscope.target.chest");
    EXPECT_EQ(var("heartrateMeasurement"), "2");
    for (int twice = 0; twice < 2; ++twice) {
        // Both values are joined as text, so "00" means neither is done. The second round checks
        // this again: one dose of each must not be enough.
        EXPECT_EQ(var("coughIsChecked") + var("dropsIsChecked"), "00");
        use("cough.tool", "cough.target.nose");
        use("drops.tool", "drops.target.eye");
    }
    EXPECT_EQ(temperature(), "3");

    const char* ingredients[]{"mix.ingredient.berry", "mix.ingredient.lemon", "mix.ingredient.mint"};
    // The picture that an instruction shows is the index of its ingredient, so 1 asks for the
    // lemon. The array must keep the order of those pictures.
    for (const char* step : {"mix.instruction.1", "mix.instruction.2"})
        use(ingredients[object(step)->getActiveResource()], "mix.container");
    use("mix.finalizer", "mix.container");
    use("fever.tool", "fever.target.mouth");
    EXPECT_EQ(temperature(), "2");
    use("ekg.tool", "ekg.target.belly");
    EXPECT_EQ(var("ekgMeasurement"), "1");

    take("torch.tool"), bringTo("torch.throat"), seconds(3), letGo();
    // Holds of 3 and 4.5 seconds don't add up to a visit, so the time has to start afresh once the
    // finger is lifted.
    take("torch.tool"), bringTo("torch.throat"), seconds(4.5);
    EXPECT_EQ(posted("torch.visit"), 0);
    seconds(0.6), letGo();
    expectCured({"cough", "drops", "fever"});
}

}  // namespace
