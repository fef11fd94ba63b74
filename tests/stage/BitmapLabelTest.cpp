/*
 * Writes a tiny three-letter picture font to a temporary folder, builds a label from it and checks
 * the label's size and drawn picture, then how it takes an empty text and a file that is no font.
 */
#include "BitmapLabel.h"

#include <filesystem>

#include "Drawn.h"
#include "Files.h"

using namespace stage;

namespace {

TEST_F(Drawn, bitmapLabelsShowPartsOfTheirPicture) {
    const std::string folder = std::filesystem::temp_directory_path() / "mirovel font";
    std::filesystem::create_directory(folder);
    Image letters(12, 6);  // a red, a green and a blue letter, 4 x 6 each
    // The index runs row by row: i = 17 is column 17 % 12 = 5 of row 17 / 12 = 1, so it turns
    // green.
    for (int i = 0; i < 72; ++i)
        letters.setPixel(i % 12, i / 12,
                         i % 12 < 4   ? Color4{255, 0, 0, 255}
                         : i % 12 < 8 ? Color4{0, 255, 0, 255}
                                      : Color4{0, 0, 255, 255});
    letters.save(folder + "/letters.png");
    const std::string path = folder + "/font.plist";
    writeFile(path,
              "<plist><dict><key>textureFileName</key><string>letters.png</string>"
              "<key>lineHeight</key><real>10</real><key>glyphs</key><dict>"
              "<key>a</key><string>0,0,4,6,0,2,6</string><key>é</key><string>4,0,4,6,1,4,8</string>"
              "<key></key><string>8,0,4,3,0,0,5</string></dict></dict></plist>");

    BitmapLabel* label = add(BitmapLabel::create(path, "aéa?\na", HorizontalAlign::right));
    ASSERT_TRUE(label);
    // The longer line is 6 + 8 + 6 + 5 = 25 wide by the last numbers of the glyph entries, and two
    // lines of height 10 make 20.
    EXPECT_EQ(label->contentSize(), (Size{25, 20}));
    label->setAnchor({0, 0});
    label->setPosition(4, 4);
    frame();
    EXPECT_TRUE(looksLike("bitmap label", picture()));
    label->setText("");
    EXPECT_EQ(label->contentSize(), Size{});
    EXPECT_EQ(BitmapLabel::create(folder + "/letters.png", "a"), nullptr);
    std::filesystem::remove_all(folder);
}

}  // namespace
