#include "PlayedActions.h"

namespace {

struct DialogActions : PlayedActions {
    DialogActions() {
        for (const char* name : {"2101", "2102", "2103"}) listen(name);
    }
};

TEST_F(DialogActions, askWithButtons) {
    const std::string question =
        "<qzTitle>Sleep?</qzTitle><qzText>Pip is tired.</qzText><qzButtonText>Yes</qzButtonText>"
        "<qzButtonText>No</qzButtonText><qzButtonText>Later</qzButtonText><qzButtonText>4</qzButtonText>"
        "<qzNotificationIdentifyerList>2101</qzNotificationIdentifyerList>"
        "<qzNotificationIdentifyerList>2102</qzNotificationIdentifyerList>";
    const struct {
        float x, y;  // of the finger
        const char* posted;
    } cases[] = {{220, 310, "1 2101"}, {512, 310, "1 2102"}, {800, 310, ""}, {512, 420, ""}, {10, 10, ""}};
    for (const auto& row : cases) {
        play("showMessageBox", question);
        frame();
        play("showMessageBox", question);  // one is enough
        frame();
        const size_t shown = scene->children().size();
        notes();
        tap(row.x, row.y);
        frame();
        EXPECT_EQ(notes(), row.posted) << row.x;
        EXPECT_EQ(scene->children().size(), shown - 1);
    }
}

TEST_F(DialogActions, showAchievements) {
    const QzLayer& dialog = addLayer(getScene()->m_layers, "achievementsDialogLayer");
    play("showAchievementsDialog", "<qzAchievementsDialogId>stars</qzAchievementsDialogId>");
    frame();
    EXPECT_TRUE(dialog.getEngineNode());
}

}  // namespace
