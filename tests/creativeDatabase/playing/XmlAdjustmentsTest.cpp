/*
 * Checks how the chosen reading mode rewrites the action groups of a book. Each row builds a scene
 * with a plain layer, an empty read-along layer, a panel with a text and a button, and a further
 * layer inside the panel. The modes are then applied in turn, and the groups of each object are
 * compared as text.
 */
#include "CXmlAdjustments.h"

#include <gtest/gtest.h>

#include "GroupBuilder.h"
#include "GroupText.h"
#include "NewActions.h"
#include "QzScenes.h"

namespace {

TEST(XmlAdjustments, writeHowABookIsRead) {
    // The columns are the groups expected on the panel's text, its button and the text of the
    // inner layer. Reading automatically starts both texts and adds nextScene to the inner one and
    // to the button's second group. With readItToMe the inner text gets no group. With readMyself
    // the panel's text waits for a touch.
    const struct {
        const char *mode, *text, *button, *onTop;
    } cases[] = {
        {"readAuto", "automatic: sendNotification 2001\n",
         "onTap: makeInvisible\nonTap: makeVisible, nextScene\n",
         "automatic: sendNotification 2001, nextScene\n"},
        {"readItToMe", "automatic: sendNotification 2001\n", "onTap: makeInvisible\nonTap: makeVisible\n",
         ""},
        {"readMyself", "onTouchesBegan: sendNotification 2001\n",
         "onTap: makeInvisible\nonTap: makeVisible\n", ""},
    };
    for (const auto& row : cases) {
        QzScenes book;
        QzScene& scene = book.add(std::make_unique<QzScene>());
        // The returned address stays good when the vector grows, since the layers are held by
        // shared pointers.
        const auto add = [](Layers& layers, const char* name, int objects) {
            QzLayer& layer = *layers.emplace_back(std::make_shared<QzLayer>());
            layer.name.setString(name);
            for (int i = 0; i < objects; ++i) layer.add(std::make_unique<QzObject>());
            return &layer;
        };
        const QzLayer& meadow = *add(scene.m_layers, "meadow", 1);
        add(scene.m_layers, "readAlongLayer", 0);
        QzLayer& panel = *add(scene.m_layers, "readAlongLayer2", 2);
        const QzLayer& onTop = *add(panel.m_subLayers, "readAlongLayer3", 1);
        QzObject& button = *panel.m_childObjects[1];
        // The two groups have the same trigger, which shows that only the one that makes visible
        // is extended, in readAuto alone.
        group(button, "onTap").then(hide());
        group(button, "onTap").then(show());

        // Starting with readAuto leaves behind the most additions. Another mode has to take them
        // back, and applying it twice must not add anything twice.
        for (const char* mode : {"readAuto", row.mode, row.mode})  // only the last choice counts
            CXmlAdjustments::adjustReadAlongMode(book, CActionTypeEnumData.resolve(mode));
        // An object outside the read-along layers must stay without groups.
        EXPECT_EQ(groupsText(*meadow.m_childObjects[0]), "") << row.mode;
        EXPECT_EQ(groupsText(*panel.m_childObjects[0]), row.text) << row.mode;
        EXPECT_EQ(groupsText(button), row.button) << row.mode;
        EXPECT_EQ(groupsText(*onTop.m_childObjects[0]), row.onTop) << row.mode;
    }
}

}  // namespace
