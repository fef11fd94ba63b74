/*
 * Writes pictures and sheets into test folders, reads them back and checks pixels, sizes and what
 * the caches keep. Files are named in full or by their short name within the content folder, and
 * both lead to the same texture. Saving over a file makes the next reading fresh, while sprites
 * already made keep their old texture. Textures and frames stay cached until removeUnused finds
 * that nobody holds them.
 */
#include "Director.h"
#include "FrameCache.h"
#include "Journal.h"
#include "Paths.h"
#include "Run.h"
#include "Sprite.h"
#include "TestFolders.h"
#include "TextureCache.h"

using namespace stage;

namespace {

struct PictureFiles : Run {
    TestFolders folders;
    std::string path = folders / "content/picture.png";
    TextureCache& textures = Director::get().textures();
    // Hides the frames(count) of Run, so tests of this struct cannot call that by its plain name.
    FrameCache& frames = Director::get().frames();

    static Image filled(int width, int height, Color4 color) {
        Image image(width, height);
        // Counts through the rows: in a picture 3 wide, i = 4 is x = 1, y = 1.
        for (int i = 0; i < width * height; ++i) image.setPixel(i % width, i / width, color);
        return image;
    }
};

TEST_F(PictureFiles, keepTheirPixels) {
    Image image = filled(3, 2, {10, 200, 30, 255});
    // A translucent pixel whose colour must survive exactly, not be rounded by its alpha of 40.
    image.setPixel(2, 0, {250, 100, 7, 40});
    ASSERT_TRUE(image.save(path));
    EXPECT_EQ(Image::fromFile(path).bytes(), image.bytes());

    EXPECT_EQ(Image::size(path), (Size{3, 2}));

    // With false the alpha is dropped: the pixel becomes opaque and its colour stays unchanged.
    ASSERT_TRUE(image.save(path, false));
    EXPECT_EQ(Image::fromFile(path).pixel(2, 0), (Color4{250, 100, 7, 255}));

    for (const char* name : {"photo.jpg", "photo.JPG", "photo.jpeg", "photo.Jpeg"}) {
        const std::string photo = folders / ("content/" + std::string(name));
        ASSERT_TRUE(filled(16, 16, {200, 100, 50, 255}).save(photo));
        // JPEG files begin with these two bytes, so the ending chose the format, whatever its
        // case.
        EXPECT_TRUE(readFile(photo)->starts_with("\xFF\xD8")) << name;
        std::filesystem::rename(photo, path);  // the content counts, not the name
    }
    const Color4 pixel = Image::fromFile(path).pixel(8, 8);
    // JPEG loses a little, so the colours may be off by 4.
    EXPECT_NEAR(pixel.r, 200, 4);
    EXPECT_NEAR(pixel.b, 50, 4);
    EXPECT_EQ(Image::size(path), (Size{16, 16}));
}

TEST_F(PictureFiles, haveTheirTrueColoursHoweverTheyAreStored) {
    const struct {
        const char* name;
        Color4 first;
        int secondAlpha;
    } cases[] = {{"grey.png", {100, 100, 100, 255}, 0},   {"grey16.png", {100, 100, 100, 255}, 0},
                 {"palette.png", {200, 100, 50, 255}, 0}, {"interlaced.png", {200, 100, 50, 255}, 255},
                 {"grey.jpg", {100, 100, 100, 255}, 255}, {"cmyk.jpg", {200, 100, 50, 255}, 255}};
    for (const auto& [name, first, secondAlpha] : cases) {
        const std::string file = *readFile(paths::tests + "/stage/pictureFiles/" + name);
        // Stored without an ending, so the format has to be recognised from the content.
        const Image image = Image::fromFile(folders.write("content/picture", file));
        const Color4 is = image.pixel(0, 0);
        // Adds up the errors of the three colours and the missing alpha; together they may reach
        // 4. For example, an alpha of 250 alone would already fail with 5.
        EXPECT_LE(abs(is.r - first.r) + abs(is.g - first.g) + abs(is.b - first.b) + 255 - is.a, 4) << name;
        EXPECT_EQ(image.pixel(1, 0).a, secondAlpha) << name;
    }
}

TEST_F(PictureFiles, giveNothingButOneLineWhenTheyAreBroken) {
    ASSERT_TRUE(filled(64, 64, {1, 2, 3, 255}).save(path));
    const std::string whole = *readFile(path);
    ASSERT_TRUE(filled(256, 256, {1, 2, 3, 255}).save(folders / "content/half.jpg"));
    // Cuts the file short, so that its beginning is valid and the pixels are incomplete.
    std::filesystem::resize_file(folders / "content/half.jpg", 900);
    const std::string cases[] = {"",
                                 "missing.png",
                                 "half.jpg",
                                 folders.write("content/half.png", whole.substr(0, 60)),
                                 folders.write("content/empty.png", ""),
                                 folders.write("content/text.png", "GIF89a")};
    for (const std::string& name : cases) {
        Journal::clear();
        EXPECT_EQ(Sprite::create(name), nullptr) << name;
        // The comparison gives 1 for a name and 0 for the empty one, which is the number of lines
        // expected. The journal is cleared in each round for this.
        EXPECT_EQ(journal("log").size(), !name.empty()) << name;  // no name, no picture: nothing is wrong
        // A file cut in half may still tell its size from its beginning, so those are left out.
        // The others must give an empty size.
        EXPECT_TRUE(name.find("half") != name.npos || Image::size(name) == Size{}) << name;
    }
    EXPECT_FALSE(Image(2, 2).save(folders / "content/no such folder/a.png"));
}

TEST_F(PictureFiles, areReadAnewOnceTheyAreWritten) {
    ASSERT_TRUE(filled(2, 2, {}).save(path));
    // Holds the sprite, and with it the old texture, across the second save.
    const Ptr<Sprite> before = Sprite::create(path);
    EXPECT_EQ(textures.add("picture.png"), before->texture());
    ASSERT_TRUE(filled(5, 4, {}).save(path));
    EXPECT_EQ(Sprite::create(path)->contentSize(), (Size{5, 4}));
    // The old texture is not changed in place: its sprite still shows the 2 by 2 picture.
    EXPECT_EQ(before->texture()->size(), (Size{2, 2}));
}

TEST_F(PictureFiles, areForgottenWhenNobodyHoldsThem) {
    ASSERT_TRUE(filled(8, 8, {}).save(path));
    // The entry for "dog" is no rectangle. It gives no frame, but the sheet and its other frame
    // remain usable.
    folders.write("content/sheet.plist", R"(<plist><dict>
        <key>textureFileName</key><string>picture.png</string>
        <key>frames</key><dict>
            <key>images/cat.png</key><string>1,2,3,4</string>
            <key>dog</key><string>wrong</string>
        </dict></dict></plist>)");
    const auto purge = [&] {
        // Must come first: objects just created are still held by the pool and would count as
        // used.
        Counted::drainPool();
        textures.removeUnused();
    };
    for (int i = 0; i < 2; ++i) {  // a sheet that is added again has its frames again
        EXPECT_TRUE(frames.addSheet("sheet.plist"));
        EXPECT_EQ(frames.frame("dog"), nullptr);
        Ptr<Sprite> cat = Sprite::createWithFrame("images/cat.png");
        ASSERT_TRUE(cat);
        EXPECT_EQ(cat->textureRect(), (Rect{1, 2, 3, 4}));
        // The four numbers are x, y, width and height, so the sprite takes its size of 3 by 4 from
        // the last two.
        EXPECT_EQ(cat->contentSize(), (Size{3, 4}));
        purge();
        // The sprite alone keeps the texture in the cache. Once it is gone, the next purge forgets
        // the texture and the frames with it.
        EXPECT_EQ(textures.get(path), cat->texture());
        cat = nullptr;
        purge();
        EXPECT_EQ(textures.get(path), nullptr);
        EXPECT_EQ(frames.frame("images/cat.png"), nullptr);
    }
}

// Two sheets with a frame of the same name.
TEST_F(PictureFiles, showTheFrameOfTheSheetAddedLast) {
    ASSERT_TRUE(filled(8, 8, {}).save(path));
    const auto write = [&](const std::string& sheet, const std::string& place) {
        folders.write("content/" + sheet,
                      "<plist><dict><key>textureFileName</key><string>picture.png</string>"
                      "<key>frames</key><dict><key>cat</key><string>" +
                          place + "</string></dict></dict></plist>");
    };
    const auto shown = [&](const std::string& sheet) {
        EXPECT_TRUE(frames.addSheet(sheet));
        return frames.frame("cat")->rect();
    };
    write("farm.plist", "0,0,1,1");
    write("town.plist", "0,0,2,2");
    EXPECT_EQ(shown("farm.plist"), (Rect{0, 0, 1, 1}));
    EXPECT_EQ(shown("town.plist"), (Rect{0, 0, 2, 2}));
    // Adding a sheet that is already known must still bring its frame to the front again.
    EXPECT_EQ(shown("farm.plist"), (Rect{0, 0, 1, 1}));
    // The same sheet with new content: it must be read again, not taken from what was kept.
    write("farm.plist", "0,0,3,3");
    EXPECT_EQ(shown("farm.plist"), (Rect{0, 0, 3, 3}));
    ASSERT_TRUE(filled(9, 9, {}).save(path));
    EXPECT_TRUE(frames.addSheet("town.plist"));
    // The sheet itself is unchanged, but its picture was written anew with a width of 9, and the
    // frame must use the new texture.
    EXPECT_EQ(frames.frame("cat")->texture()->width(), 9);
}

TEST_F(PictureFiles, changeOnASpriteInTwoWays) {
    const Ptr<Texture> small = Texture::create(Image(2, 3)), large = Texture::create(Image(8, 9));
    Sprite* sprite = Sprite::create();
    EXPECT_EQ(sprite->contentSize(), Size{});
    sprite->setTexture(small.get());
    EXPECT_EQ(sprite->contentSize(), small->size());
    sprite->setTextureRect({0, 0, 1, 1});
    // Changes the texture and shows all of it, 8 by 9, but keeps the sprite's size of 1 by 1.
    // setPicture below takes over the size as well.
    sprite->setTexture(large.get());
    EXPECT_EQ(sprite->contentSize(), (Size{1, 1}));
    EXPECT_EQ(sprite->textureRect().size(), large->size());
    sprite->setPicture(large.get());
    EXPECT_EQ(sprite->contentSize(), large->size());
    // A picture that cannot be read leaves the sprite with the one it had.
    EXPECT_FALSE(sprite->setPicture("missing.png"));
    EXPECT_EQ(sprite->texture(), large.get());
}

}  // namespace
