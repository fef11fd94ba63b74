#include "BookReader.h"
#include "TestFolders.h"

#include <gtest/gtest.h>

namespace {

TEST(Smoke, reads) {
    TestFolders folders;
    folders.write("content/Mirovel.xml",
                  "<qzScenes qzAppName='Sun'><qzScene qzName='one'><qzLayer qzName='sky'>"
                  "<qzObject qzType='regularSprite' qzImage='sun.png'><qzActionsGroup><qzAction "
                  "qzType='fadeIn'/></qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>");
    BookRoots roots;
    ASSERT_TRUE(readBook(BookPaths::find(), roots));
    EXPECT_EQ(roots.book.m_scenes.at(0)->m_layers.at(0)->m_childObjects.at(0)->m_actionGroups.size(), 1u);
}

}  // namespace
