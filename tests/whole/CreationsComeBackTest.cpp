/*
 * Saves a layer of a small book into the documents folder, brings it back through the selection
 * dialog, and checks that dress, paintings, stickers, sounds and photos return with it. Each test
 * opens a book made from markup and posts notifications to an unseen shelf object that saves and
 * loads. In between, many tests change the book, the saved files or the documents, to show which
 * of them the result depends on. The fixture counts the saves itself and reads their files from
 * disk, so its count has to keep step with the folders that the book makes.
 */
#include <filesystem>
#include <map>

#include "Director.h"
#include "Files.h"
#include "ImagePickerController.h"
#include "Layer.h"
#include "ObjectTypes.h"
#include "Scene.h"
#include "SmallBook.h"

namespace {

// A layer is saved, and brought back to its page by a tap on its picture.
struct Creations : SmallBook {
    void open(Text kept, Text others = "") {
        // The shelf names this picture for its delete button, so it has to be there before the
        // book opens.
        writePicture("cross.png", 20, 20);
        openBook(withShelf(kept, others));
    }
    // The page is scene 0 and begins with the layer that is saved. The empty page after it gives
    // tests somewhere to turn to, so that the first page is left and entered anew.
    static std::string withShelf(Text kept, Text others) {
        return "<qzScenes><qzScene qzName='page'>" + layer("kept", kept) + others + shelf("opener") +
               "</qzScene><qzScene qzName='next'/></qzScenes>";
    }
    static std::string shelf(Text id) {
        const auto choose = [](Text type) {
            return act(type,
                       "qzImagesSelectionDialogImage='blue.png' qzImagesSelectionCloseButtonImage='blue.png' "
                       "qzImagesSelectionDeleteButtonImage='cross.png'",
                       "<qzImagesSelectionDeleteButtonPosition x='95' y='95'/>");
        };
        return layer("main",
                     thing(id,
                           on("save", act("saveLayer", "qzLayerName='kept'")) +
                               on("load", choose("loadSavedLayer")) + on("album", choose("pictureGallery")),
                           "qzType='lable' qzImage='-' qzVisible='NO'"));
    }
    // The book begins with another page, which has a shelf, too.
    static std::string withGallery(Text kept, Text initScript = "") {
        // Cuts the opening tags from the other markup and writes them again with a script added.
        // It works only while that markup begins with exactly these characters.
        return "<qzScenes><qzScene qzName='gallery'>" + shelf("gallery") +
               "</qzScene><qzScene qzInitScript='" + initScript + "' " +
               withShelf(kept, "").substr(strlen("<qzScenes><qzScene "));
    }
    static std::string call(Text function, Text data = "") {
        return "<qzSequenceGroup><qzFunctionCall qzCall='" + function + "' " + data + "/></qzSequenceGroup>";
    }
    static std::string drawing(Text type, Text fill) {
        return "<qzObject qzType='" + type + "' qzId='canvas' qzImage='' qzOpacity='0'>" + on("fill", fill) +
               "</qzObject>";
    }
    static inline const std::string deckOfHats = layer(
        "deck",
        "<qzObject qzType='dressUpPuzzle' qzImage='-' qzGameStartButton='red.png' qzMenuPosition='right' "
        "qzMenuWidth='20' qzMenuBackgroundImage='blue.png'><qzBasePosition x='92' y='88'/>"
        "<qzObjectsIdList category='1'>hat</qzObjectsIdList></qzObject>");
    void openDeck() {
        // The deck's button stands at 92 by 88 percent of a 1024 by 768 page, which is (942, 676).
        tap(stage::Point{942, 676});
        seconds(2.5);
    }
    // The objects of a new creation, as its file has them.
    std::string save() {
        post("save");
        // The count grows with each call and follows five zeros, so the first save is looked for
        // in save000001 and the ninth in save000009. A test that posts "save" directly leaves the
        // count behind and must not ask for the last file afterwards.
        const std::string name = "save00000" + std::to_string(++m_saves),
                          text = *stage::readFile(folders / ("documents/Saves/" + name + "/save.xml"));
        EXPECT_EQ(text.find(folders / ""), text.npos) << "the documents may move";
        // Drops all that stands before the end of the meta data and then the save's own folder
        // name, which differs from save to save. What remains of two equal creations compares
        // equal. Without that end tag substr would throw.
        std::string objects = text.substr(text.find("</qzMeta>"));
        for (size_t own; (own = objects.find(name)) != objects.npos;) objects.erase(own, name.size());
        return objects;
    }
    // Opens the dialog and takes the first thumbnail, which is the oldest save still on disk;
    // tests remove save000001 to reach the next one. The result is true when the dialog's layer
    // has gone, so a creation that can't be opened gives false because the dialog stays.
    bool opensFirst() {
        post("load");
        seconds(1.5);
        tap("thumbnail0");
        seconds(0.5);
        tap(stage::Point{20, 750});  // while the page turns
        seconds(2.5);
        return !book().checkIfLayerIsLoaded("loadSavedLayer");
    }
    void bringBack() { EXPECT_TRUE(opensFirst()); }
    std::string lastFile(Text name) const {
        return folders / ("documents/Saves/save00000" + std::to_string(m_saves) + "/" + name);
    }
    // Stays with the first save, however many have followed, whereas lastFile moves on with the
    // count.
    std::string file(Text name) const { return folders / ("documents/Saves/save000001/" + name); }
    // Changes the first match only. If the text is missing, the assertion fails the test but
    // leaves just this function, so the caller goes on with the unchanged file.
    static void replace(Text file, Text text, Text by) {
        std::string all = *stage::readFile(file);
        const size_t place = all.find(text);
        ASSERT_NE(place, all.npos) << text;
        stage::writeFile(file, all.replace(place, text.size(), by));
    }

private:
    int m_saves = 0;
};

TEST_F(Creations, ofEveryTypeComeBackAsTheyWere) {
    std::string all, last;
    for (const NameRow& type : CObjectsTypeEnumData.rows())  // a sticker that was there before makes room
        (type.name == std::string_view("transformable") ? last : all) +=
            thing("a " + std::string(type.name), "",
                  "qzType='" + std::string(type.name) + "' qzImage='red.png' qzHealth='3'");
    open(all + last);
    const auto faults = [] {  // some types lack what they need, which is told whenever they are read
        std::vector<std::string> lines = journal("log");
        std::ranges::move(journal("message"), std::back_inserter(lines));
        return lines;
    };
    // The complaints of the first reading are the measure: after a return there may be fewer, but
    // no new ones.
    const auto known = faults();
    const std::string first = save();
    for (int time = 0; time < 2; ++time) {
        forget();
        bringBack();
        EXPECT_THAT(faults(), testing::IsSubsetOf(known));
        // The creation is saved again after each return and compared with the first save, so a
        // loss that adds up over several rounds would show as well.
        EXPECT_EQ(save(), first);
    }
}

TEST_F(Creations, arePlayedAsBefore) {
    const auto at = [](Text id, int x, int y) {
        return "<qzObject qzType='regularSprite' qzImage='red.png' qzId='" + id + "'><qzBasePosition x='" +
               std::to_string(x) + "' y='" + std::to_string(y) + "'/></qzObject>";
    };
    const auto instrument = [](Text key) {
        return "<qzObject qzType='compoundMusicalInstruments' qzImage='-'><qzOctaveList "
               "qzButonId='71'><qzSoundList qzKeyObjectId='" +
               key + "' qzSoundFile='" + key + ".wav'/></qzOctaveList></qzObject>";
    };
    for (const char* key : {"low", "high"}) folders.writeSound(std::string("content/") + key + ".wav");
    // The parts find each other by id: the instruments name their button and key, and the
    // indicator names the food and the door it is dragged to. When the objects are replaced by
    // those of the creation, these links have to lead to the new ones.
    open(at("low", 10, 20) + at("high", 30, 20) + at("71", 10, 90) + at("food", 50, 20) +
             at("58888", 70, 20) + instrument("low") +
             "<qzObject qzType='compoundBakingIndicator' qzImage='-' qzBakedObjectId='food' "
             "qzOvenDoorId='58888' "
             "qzSuccessRange='30-90' qzBakingDuration='1' qzIndicatorImages='blue.png'>"
             "<qzStartPosition x='90' y='20'/><qzEndPosition x='90' y='80'/></qzObject>"
             "<qzObject qzType='regularSprite'><qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" +
             on("turn", act("replaceSpriteWithNextImage") + act("bringToFront")) +
             "</qzObject><qzObject qzType='compoundMainMenu' qzImage='-' qzReadMySelfImage='blue.png'>"
             "<qzReadMySelfPosition x='50' y='70'/></qzObject>",
         layer("other", instrument("high")));
    // Taken before the first save, so objects that come back twice or not at all show as another
    // count.
    const size_t objects = layerNamed("kept").m_childObjects.size();
    save();
    // The first round plays the page as it was opened, the other two play what was brought back.
    // All three must sound and react alike.
    for (int time = 0; time < 3; ++time) {
        forget();
        tap("low"), tap("high");
        EXPECT_EQ(played("low.wav"), 1);
        EXPECT_EQ(played("high.wav"), 1) << "its instrument stands on another layer";
        drag("food", "58888");
        EXPECT_TRUE(waitFor("foodIndicatorChangedToReady", 5));
        tap(stage::Point{512, 0.7f * 768});
        EXPECT_TRUE(waitUntil([&] { return page() == "next"; }, 5)) << "the menu's button";
        turnTo("page");
        // Changes the picture and the order on the stage just before the return, so the creation
        // has something to undo.
        post("turn");
        bringBack();
        EXPECT_EQ(layerNamed("kept").m_childObjects.size(), objects);
        EXPECT_EQ(errors(), "");
    }
}

TEST_F(Creations, areAnnouncedOnTheirPage) {
    open(thing("duck"),
         layer("pond",
               thing("frog", on("back", set("returned", "qzScript='return (returned or 0) + 1'")) +
                                 on("keep", act("setPersistentNotification", "qzNotificationId='back'")))));
    save();
    bringBack();
    // Nothing has been set to be announced at this point, so the first return must be silent.
    // After "keep", each return posts "back" once, and the script counts 1, then 2.
    EXPECT_EQ(posted("back"), 0);
    post("keep");
    for (const char* times : {"1", "2"}) {
        bringBack();
        EXPECT_EQ(var("returned"), times);
    }
    EXPECT_EQ(posted("back"), 2);
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, wearWhatTheyWore) {
    const std::string next = act("replaceSpriteWithNextImage"), show = act("makeVisible"),
                      hide = act("makeInvisible"), wait = act("delay", "qzActionDuration='0.4'"),
                      fade = "qzActionDuration='0.1'", none;
    // Each row gives the attributes an object begins with, what happens to it on "dress", and the
    // picture it must wear after the return. Example: one that begins unseen and gets next and
    // show is expected in red.png, its first picture, while next alone leads a visible one on to
    // blue.png.
    const struct {
        std::string begins, dress;
        const char* worn;  // "" = off
    } clothes[]{{none, none, "red.png"},
                {none, next, "blue.png"},
                {"qzActiveImageIndex='1'", none, "blue.png"},
                {"qzVisible='NO'", next + show, "red.png"},
                {"qzVisible='NO'", show, "red.png"},
                {"qzVisible='NO'", none, ""},
                {none, hide, ""},
                {none, next + hide, ""},
                {none, act("fadeOut", fade), ""},
                {none, hide + wait + show, "red.png"},  // the doll blinks
                {none, act("fadeOut", fade) + wait + act("fadeIn", fade), "red.png"},
                {none, show + hide + wait, ""}};
    std::string doll;
    int group = 0;
    for (const auto& [begins, dress, worn] : clothes) {
        // The row's number is also the image group, so no garment shares a group with another and
        // changes along with it.
        const std::string number = std::to_string(++group);
        doll +=
            thing("c" + number, "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" + on("dress", dress),
                  "qzType='regularSprite' qzImageGroupIndex='" + number + "' " + begins);
    }
    open(doll);
    post("dress");
    // After 0.2 s the fades of 0.1 s are over but the delays of 0.4 s are not. The blinking doll
    // is therefore saved while it is off, and must still come back in red.png.
    seconds(0.2);
    save();
    // The second round starts the book anew, so the clothes can then come only from the saved
    // files.
    for (const bool restarts : {false, true}) {
        if (restarts) restart();
        bringBack();
        group = 0;
        for (const auto& [begins, dress, worn] : clothes) {
            const std::string id = "c" + std::to_string(++group);
            const stage::Node* shown = node(id);
            // An object without a node and one with opacity 0 both count as off.
            EXPECT_EQ(shown && shown->opacity() ? object(id)->getActiveImageName() : "", worn)
                << begins << dress;
        }
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, wearWhatWasPutOnOnceTheyWereBack) {
    const auto garment = [](Text id, Text group, Text doings, Text begins = "") {
        return thing(id, "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" + doings,
                     "qzType='regularSprite' qzImageGroupIndex='" + group + "' " + begins);
    };
    const std::string soon = "qzActionDuration='0.1'", second = "qzActiveImageIndex='1'";
    // The garments in the mirror share a group with those on the doll and have no actions of their
    // own, so they can change only through the group.
    open(garment("hat", "1", on("off", act("makeInvisible")) + on("dress", act("makeVisible"))) +
         garment("tie", "2", on("off", act("fadeOut", soon)) + on("dress", act("fadeIn", soon))) +
         garment("shirt", "3", on("dress", act("replaceSpriteWithNextImage")), second) +
         garment("shirtInTheMirror", "3", "", second) +
         garment("scarf", "4",
                 on("off", act("makeInvisible") +
                               act("setImageGroupIndex", "qzImageGroupIndex='4' qzImageIndex='-2'"))) +
         garment("scarfInTheMirror", "4", ""));
    // Two creations are made: one with the garments taken off, and one from that creation after it
    // was dressed again. The first is then deleted, so the second becomes the one that the dialog
    // offers first.
    for (const char* change : {"off", "dress"}) {
        post(change);
        seconds(0.2);
        save();
        if (change == std::string("dress"))
            std::filesystem::remove_all(folders / "documents/Saves/save000001");
        bringBack();
    }
    // Both shirts begin with their second picture, blue.png. One step on from the last picture
    // leads round to red.png, and the one in the mirror has to follow.
    for (const char* id : {"hat", "tie", "shirt", "shirtInTheMirror"}) {
        EXPECT_TRUE(node(id) && node(id)->opacity()) << id;
        EXPECT_EQ(object(id)->getActiveImageName(), "red.png") << id;
    }
    // The scarf was taken off in the first round and not put on again, so both copies stay off
    // through the second save.
    for (const char* id : {"scarf", "scarfInTheMirror"}) EXPECT_FALSE(node(id)) << id;
}

TEST_F(Creations, areDressedInTheOrderOfTheirPage) {
    const auto garment = [](Text id, Text group) {
        return thing(
            id, on("dress", act("makeVisible")),
            "qzType='regularSprite' qzImage='red.png' qzVisible='NO' qzImageGroupIndex='" + group + "'");
    };
    const std::string doll = thing("body") + thing("collar", "<qzZOrder>7</qzZOrder>") +
                             garment("shirt", "1") + thing("head") + garment("hat", "2") + hook;
    writePicture("cross.png", 20, 20);
    // The page must not be the first one here, so that the restarted book begins in the gallery
    // and the creation is opened from another page.
    openBook(withGallery(doll));
    turnTo("page");
    save();
    // Now the page puts a lamp on top each time it opens.
    folders.write("content/Mirovel.xml",
                  withGallery(doll,
                              "hooks.targets.kept:createObjectAsChild { qzType = \"regularSprite\", "
                              "qzId = \"lamp\", qzImage = \"red.png\" }"));
    restart();
    bringBack();
    post("dress");
    // Lists each object with its order on the stage, or -1 if it has no node. The shirt and the
    // hat are unseen when saved, but must keep their places 1 and 3 for when they are put on. The
    // lamp that the page adds goes after them, and the collar keeps the order 7 that it asks for.
    std::string order;
    for (const char* id : {"body", "shirt", "head", "hat", "lamp", "collar"})
        order += id + std::to_string(node(id) ? node(id)->zOrder() : -1) + " ";
    EXPECT_EQ(order, "body0 shirt1 head2 hat3 lamp4 collar7 ");
    EXPECT_EQ(errors(), "");
}

// The next edition of the book has other hats, and new pictures of them for its slider, which needs one of each.
TEST_F(Creations, mayPutOnWhatTheBookHasAddedSince) {
    // The images are names parted by spaces, each of which becomes a picture followed by the given
    // thumbnail.
    const auto hat = [](Text images, Text thumbnail) {
        std::string list;
        std::istringstream names(images);
        for (std::string name; names >> name;) list += "<qzImage>" + name + ".png</qzImage>" + thumbnail;
        return thing("hat", list + on("next", act("replaceSpriteWithNextImage")),
                     "qzType='regularSprite' qzImageGroupIndex='1'");
    };
    // The first two fields are the hat's pictures when it is saved and in the next edition; the
    // last lists what is seen in four steps. In the first row the added cross comes third and the
    // fourth step leads back to red. In the last row the book has dropped blue, but the creation
    // keeps it.
    const struct {
        const char *before, *now, *worn;
    } editions[]{
        {"red blue", "red blue cross", "red blue cross red "},
        {"DesignerItem_0_1_hat red", "red blue", "DesignerItem_0_1_hat red blue DesignerItem_0_1_hat "},
        {"red blue", "blue red cross", "red blue red blue "},
        {"red blue", "red", "red blue red blue "}};
    writePicture("cross.png", 20, 20);
    writePicture("DesignerItem_0_1_hat.png", 100, 100);
    open(hat("red", ""));
    for (const auto& [before, now, worn] : editions) {
        folders.write("content/Mirovel.xml",
                      withShelf(hat(before, "<qzThumbnails>red.png</qzThumbnails>"), ""));
        restart();
        // The save of the round before has to go, or it would be the first one that the dialog
        // offers.
        std::filesystem::remove_all(folders / "documents/Saves");
        stage::fileChanged("");
        post("save");
        folders.write("content/Mirovel.xml",
                      withShelf(hat(now, "<qzThumbnails>cross.png</qzThumbnails>"), ""));
        restart();
        bringBack();
        std::string seen;
        // Each picture is read before the next step is posted, so the list begins with what the
        // creation wore when it came back.
        for (int i = 0; i < 4; ++i, post("next"), seconds(0.1))
            seen += std::filesystem::path(object("hat")->getActiveImageName()).stem().string() + " ";
        EXPECT_EQ(seen, worn) << now;
        EXPECT_EQ(object("hat")->thumbnails.getStringListSize(), object("hat")->image.getStringListSize());
    }
}

// The creation is from before the first photo, also when it is saved again. The child's latest one isn't lost.
TEST_F(Creations, keepThePictureThatWasBehindThem) {
    constexpr stage::Color4 white{255, 255, 255, 255}, red{255, 0, 0, 255}, orange{255, 136, 0, 255};
    const std::string none,
        shows = "<qzActionsGroup qzTrigger='automatic'>" + act("changeTexture", "qzFile='camera.jpg'") +
                "</qzActionsGroup>",
        takes = on("take", act("pickImage", "qzSavedImageName='camera.jpg'")) +
                on("take here", act("pickImage", "qzSavedImageName='./camera.jpg'"));
    // Each row is the wall of a later edition. The last field tells whether it shows camera.jpg,
    // as its own picture or through an action, and so has a place for the picture behind the
    // creation. A file of that name in another folder doesn't count.
    const struct {
        std::string picture, doings;
        bool hasPlace;
    } walls[]{{"red.png", takes, false},
              {"things/camera.jpg", none, false},
              {"red.png", shows, true},
              {"camera.jpg", takes, true}};
    const auto wall = [](Text picture, Text doings) {
        return layer("wall", "<qzObject qzType='regularSprite' qzImage='" + picture +
                                 "'><qzBasePosition x='20' y='50'/>" + doings + "</qzObject>");
    };
    // The wall stands at 20 by 50 percent of a 1024 by 768 page, which is (205, 384).
    const auto onWall = [this] { return colorAt(205, 384); };
    const auto latest = [this] { return stage::readFile(folders / "documents/camera.jpg"); };
    writePicture("camera.jpg", 100, 100, white);
    writePicture("things/camera.jpg", 100, 100);
    open(thing("doll"), wall("camera.jpg", ""));
    save();
    // The photo comes after the save. The creation must therefore bring back the book's white
    // picture, while the orange photo stays in the documents.
    writePicture("../documents/camera.jpg", 100, 100, orange);
    const auto photo = latest();
    for (const auto& [picture, doings, hasPlace] : walls) {
        folders.write("content/Mirovel.xml", withShelf(thing("doll"), wall(picture, doings)));
        restart();
        bringBack();
        // The green channel tells the three apart: white has 255, orange 136 and red 0.
        EXPECT_EQ(onWall().g, (hasPlace ? white : red).g) << picture;
        EXPECT_EQ(latest(), photo) << "it isn't lost";
        save();
        // A camera.jpg in the new save would be the orange photo, which would then come back as if
        // it had been behind the creation.
        EXPECT_FALSE(std::filesystem::exists(lastFile("camera.jpg"))) << picture;
    }
    // A photo that the child takes now must replace the old picture, even after the page was left.
    // White, orange and red all have full red, so a value below 50 can come only from the picked
    // pixel.
    for (const char* take : {"take", "take here"}) {
        bringBack();
        post(take);
        ASSERT_TRUE(waitUntil([] { return stage::Director::get().runningScene()->childByTag(83666); }, 1));
        ImagePickerController::notifySuccessfulPick({int(0xff0000ff)}, 1, 1, false, 1, 0, 0, 0);
        seconds(0.5);
        turnTo("next"), turnTo("page");
        EXPECT_LT(onWall().r, 50) << take;
    }
}

// They are opened in a gallery that stays open, and whose wall shows the photo, too. So does a menu on all pages.
TEST_F(Creations, showWhatWasBehindThemOnNoOtherPage) {
    constexpr stage::Color4 white{255, 255, 255, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255};
    // The page names the photo in three ways: directly, through a variable, and in a function that
    // an automatic action runs. The last field tells whether the photo of an opened creation also
    // becomes the latest one for the gallery and the menu.
    const struct {
        const char *picture, *doings;
        bool replacesLatest;
    } walls[]{{"camera.jpg", "", true},
              {"#photo", "", false},
              {"red.png",
               "<qzActionsGroup qzTrigger='automatic'><qzAction qzType='runqzFunction' qzName='hang'/>"
               "</qzActionsGroup>",
               false}};
    const auto wall = [](Text picture, Text doings) {
        return layer("wall", "<qzObject qzType='regularSprite' qzImage='" + picture +
                                 "'><qzBasePosition x='20' y='50'/>" + doings + "</qzObject>");
    };
    std::string gallery =
        "<qzScene qzName='gallery'>" + wall("camera.jpg", "") + shelf("gallery") + "</qzScene>";
    gallery.insert(gallery.find("qzImagesSelectionDialogImage"), "qzAfterLoadNotification='came' ");
    const auto withWall = [&](Text picture, Text doings) {
        return "<qzScenes><qzFunction name='hang'><qzFunctionBody><qzActionsGroup>" +
               act("changeTexture", "qzFile='camera.jpg'") +
               "</qzActionsGroup></qzFunctionBody></qzFunction>" + gallery + "<qzScene qzName='page'>" +
               layer("kept", thing("doll")) + wall(picture, doings) + shelf("opener") +
               "</qzScene></qzScenes>";
    };
    const auto seenAt = [this](int x) {
        const stage::Color4 seen = colorAt(x, 384);  // photos aren't exact
        // The integer division brings each channel to one of its ends: 250 / 128 * 255 is 255, and
        // 20 / 128 * 255 is 0.
        return stage::Color4{uint8_t(seen.r / 128 * 255), uint8_t(seen.g / 128 * 255),
                             uint8_t(seen.b / 128 * 255), 255};
    };
    const auto expect = [&](stage::Color4 onWall, stage::Color4 inMenu) {
        EXPECT_EQ(seenAt(205), onWall);
        // These are the two objects of the menu, at 70 and 90 percent of the width. One has the
        // photo as its picture, the other gets it by an action.
        for (const int x : {717, 922}) EXPECT_EQ(seenAt(x), inMenu) << x;
    };
    const auto take = [this](stage::Color4 photo) {
        writePicture("../documents/camera.jpg", 100, 100, photo);
    };
    writePicture("cross.png", 20, 20);
    writePicture("camera.jpg", 100, 100, white);
    folders.write(
        "content/MirovelMenu.xml",
        "<qzScenes><qzScene><qzLayer qzName='menu'>"
        "<qzObject qzType='regularSprite' qzImage='camera.jpg'><qzBasePosition x='70' y='50'/></qzObject>"
        "<qzObject qzType='regularSprite' qzImage='red.png'><qzBasePosition x='90' y='50'/>"
        "<qzActionsGroup qzTrigger='automatic'>" +
            act("changeTexture", "qzFile='camera.jpg'") +
            "</qzActionsGroup></qzObject></qzLayer></qzScene></qzScenes>");
    openBook(withWall("red.png", ""));
    for (const auto& [picture, doings, replacesLatest] : walls) {
        SCOPED_TRACE(picture);
        for (const char* made : {"documents/Saves", "documents/camera.jpg"})
            std::filesystem::remove_all(folders / made);
        folders.write("content/Mirovel.xml", withWall(picture, doings));
        restart();
        // Has to be set before the page is opened, since the second wall takes its picture from
        // this variable.
        WUX::CVarsContainer::instance().setVar("photo", "camera.jpg", false);
        turnTo("page");
        // The order matters: the first creation is saved with only the book's white picture there,
        // the second with the green photo. The blue one is taken last and belongs to neither.
        post("save"), take(green), post("save"), take(blue);
        for (const stage::Color4 behind : {white, green}) {
            const stage::Color4 latest = behind == green && replacesLatest ? green : blue;
            turnTo("gallery");
            bringBack();
            // The second visit shows that the page keeps the picture behind its creation after it
            // was left, while the gallery in between shows the latest.
            for (int visit = 0; visit < 2; ++visit) {
                turnTo("page");
                expect(behind, latest);
                turnTo("gallery");
                expect(latest, latest);
            }
            // With the first save gone, the dialog offers the green creation first.
            std::filesystem::remove_all(folders / "documents/Saves/save000001");
            stage::fileChanged("");
        }
    }
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, inMenusKeepThePictureThatWasBehindThemThere) {
    const auto take = [this](stage::Color4 photo) {
        writePicture("../documents/camera.jpg", 100, 100, photo);
        // The menu is already on the stage when later photos come, so the change has to be
        // announced.
        stage::fileChanged(folders / "documents/camera.jpg");
    };
    const auto blueInMenu = [this] { return colorAt(717, 384).b; };
    folders.write("content/MirovelMenu.xml",
                  "<qzScenes><qzScene>" +
                      layer("menu",
                            "<qzObject qzType='regularSprite' qzImage='camera.jpg'>"
                            "<qzBasePosition x='70' y='50'/></qzObject>") +
                      layer("pet", thing("cat", on("keep", act("saveLayer", "qzLayerName='pet'")))) +
                      "</qzScene></qzScenes>");
    take({0, 255, 0, 255});
    open(thing("doll"));
    save();
    take({0, 0, 255, 255});
    bringBack();
    // The creation was saved when the photo was green, but its layer belongs to the page, so the
    // menu must go on showing the blue one.
    EXPECT_GT(blueInMenu(), 200);
    // Saves a layer of the menu itself while blue is shown. When that creation returns after a red
    // photo was taken, the menu has to go back to blue.
    post("keep");
    std::filesystem::remove_all(folders / "documents/Saves/save000001");
    take({255, 0, 0, 255});
    bringBack();
    EXPECT_GT(blueInMenu(), 200);
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, doNotStandInForThePicturesThatAnAlbumDeletes) {
    constexpr stage::Color4 green{0, 255, 0, 255}, red{255, 0, 0, 255};
    const std::string photo = "../documents/camera.jpg";
    open(thing("doll"));
    writePicture(photo, 100, 100, green);
    save();
    writePicture(photo, 100, 100, red);
    bringBack();
    post("album");
    seconds(1.5);
    const stage::Point shown = place("thumbnail0");
    // The open creation has the green photo, but the documents hold the red one. The album must
    // show the red file, because that is the one its delete button removes.
    EXPECT_GT(colorAt(int(shown.x), int(shown.y)).r, 200);
    tap("delete0");
    EXPECT_FALSE(std::filesystem::exists(folders / "documents/camera.jpg"));
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, areResetToWhatTheirPageBeginsWith) {
    open(thing("hat",
               "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" +
                   on("dress", act("replaceSpriteWithNextImage")),
               "qzType='regularSprite' qzImageGroupIndex='1'"),
         deckOfHats);
    post("dress");
    save();
    // After the restart the deck has not been opened yet, so it meets the hat when it already
    // wears the creation's blue.png. The reset must still lead to red.png, with which the page
    // begins, and not to what the deck found.
    restart();
    bringBack();
    EXPECT_EQ(object("hat")->getActiveImageName(), "blue.png");
    openDeck();  // which offers it now for the first time
    post("resetDressUp");
    EXPECT_EQ(object("hat")->getActiveImageName(), "red.png");
}

TEST_F(Creations, wearWhatStillFliesToThem) {
    open(thing("hat", "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>",
               "qzType='regularSprite' qzImageGroupIndex='1' qzVisible='NO'"),
         deckOfHats);
    openDeck();
    // The menu takes the right 20 percent of the page, from 819 to 1024, so 922 is its middle.
    // After 0.2 s the hat chosen there is still on its way and has no node, yet the save must
    // count it as worn.
    tap(stage::Point{922, 680});
    seconds(0.2);
    EXPECT_FALSE(node("hat"));
    save();
    bringBack();
    EXPECT_TRUE(node("hat"));
}

// All paintings of a shirt have one name.
TEST_F(Creations, keepTheShirtThatWasPaintedForThem) {
    constexpr stage::Color4 red{255, 0, 0, 255}, yellow{255, 255, 0, 255}, orange{255, 102, 7, 255};
    constexpr stage::Point board{652, 413}, trash{77, 238}, done{973, 722};
    const auto shirt = [](Text doings) {
        return thing("shirt", "<qzImage>red.png</qzImage><qzImage>blue.png</qzImage>" + doings,
                     "qzType='regularSprite' qzImageGroupIndex='1'");
    };
    const auto button = [](Text name) {
        return "<" + name + ">cross.png</" + name + "><" + name + ">cross.png</" + name + ">";
    };
    writePicture("cross.png", 20, 20);
    std::string xml = withShelf(
        shirt(
            "<qzActionsGroup>" +
            act("openDesigner", "qzGroupOfObjectsIdList='shirt' qzInitialIndex='0' qzAlphaPercentage='100'") +
            "</qzActionsGroup>" + on("blue", act("replaceSpriteWithNextImage", "qzIntValue='2'"))),
        layer("designer",
              "<qzObject qzType='paintDesigner' qzImage='cross.png' qzGameBackgroundImage='cross.png' "
              "qzFillBrush='cross.png' qzInitialColorIndex='#pencil'>" +
                  button("qzSaveDesignButtonImage") + button("qzTrashButtonImage") + "</qzObject>"));
    // The second page gets a shirt with the same id and group, which works as a mirror of the
    // first.
    const std::string next = "<qzScene qzName='next'/>";
    openBook(xml.replace(xml.find(next), next.size(),
                         "<qzScene qzName='next'>" + layer("mirror", shirt("")) + "</qzScene>"));

    const auto openDesigner = [this](int pencil) {
        // The designer takes its first colour from this variable, so it has to be set before the
        // tap that opens it.
        book().setVar("pencil", float(pencil));
        forget();
        tap("shirt");
        ASSERT_TRUE(waitFor("showDesigner"));
        seconds(1.7);
    };
    const auto paint = [&](int pencil) {
        openDesigner(pencil);
        tap(board), seconds(0.5);
        tap(done), seconds(1.5);
    };
    const auto worn = [this] { return colorAt(512, 384); };
    // The yellow painting is saved with the creation. The orange one then replaces it in the
    // documents under the same name, so yellow is left only in the save.
    paint(5);
    save();
    post("blue");
    paint(1);
    EXPECT_EQ(worn(), orange);
    for (const bool restarts : {false, true}) {
        if (restarts) restart();
        bringBack();
        EXPECT_EQ(worn(), yellow);
        // The save is deleted while its shirt is worn. The mirror on the next page must still show
        // yellow, and the new save made after it has to carry the painting into the round with the
        // restart.
        std::filesystem::remove_all(folders / "documents/Saves");
        stage::fileChanged("");
        turnTo("next");
        EXPECT_EQ(worn(), yellow) << "in the mirror";
        turnTo("page");
        post("save");
    }
    // Emptying the board has to uncover the red picture beneath, and the orange painting in the
    // documents must have survived the return of the yellow one.
    openDesigner(1);
    tap(trash), seconds(1);
    EXPECT_EQ(colorAt(int(board.x), int(board.y)), red) << "which was painted on";
    EXPECT_EQ(stage::Image::fromFile(folders / "documents/DesignerItem_0_0_shirt.png").pixel(50, 50), orange)
        << "the last painting";
}

TEST_F(Creations, keepWhatWasPaintedInThePlaceOfAPicture) {
    constexpr stage::Color4 blue{0, 0, 255, 255}, green{0, 255, 0, 255};
    const auto paint = [this](stage::Color4 colour) {
        writePicture("../documents/dolls/hat_Designed.png", 100, 100, colour);
    };
    paint(blue);
    open(thing("hat", "", "qzType='designableObject' qzImage='dolls/hat.png'"));
    save();
    paint(green);
    bringBack();
    EXPECT_EQ(colorAt(512, 384), blue);
    // Without opening the creation, the page shows the green painting from the documents again, so
    // the return didn't overwrite it.
    restart();
    EXPECT_EQ(colorAt(512, 384), green) << "the last painting";
}

TEST_F(Creations, findDesignsAfterTheDocumentsHaveMoved) {
    open(
        "<qzObject qzType='regularSprite' qzId='shirt' qzImageGroupIndex='1'><qzImage "
        "qzImageId='plain'>red.png</qzImage><qzImage qzImageId='dots'>blue.png</qzImage></qzObject>");
    writePicture("../documents/DesignerItem_0_1_shirt.png", 50, 50);
    save();
    // Makes the save look as if it had been written with the full path of a documents folder that
    // is gone. The shirt must still find the painting by its file name; 50 by 50 is the size of
    // the one written above.
    replace(file("save.xml"), ">red.png<", ">/old/home/DesignerItem_0_1_shirt.png<");
    bringBack();
    EXPECT_EQ(node("shirt")->contentSize(), (stage::Size{50, 50}));
    EXPECT_EQ(object("shirt")->getResourceByImageId("dots"), "blue.png");
    // A name of 40,000 letters is longer than file systems allow. It must leave the shirt without
    // a node, not break the loading.
    replace(file("save.xml"), "/old/home/DesignerItem_0_1_", "DesignerItem_0_1_" + std::string(40'000, 'x'));
    bringBack();
    EXPECT_FALSE(node("shirt")) << "a damaged name";
}

TEST_F(Creations, haveSeveralStickerBooks) {
    const auto album = [](Text id, Text stickers) {
        return thing(id, on("fill", stickers), "qzType='stickerBook' qzImage=''");
    };
    const auto sticker = [](Text id) {
        return "<qzSequenceGroup><qzFunctionCall qzCall='" + id +
               ".addSticker'><qzDataList>red.png</qzDataList></qzFunctionCall></qzSequenceGroup>";
    };
    open(album("one", sticker("one")) + album("two", sticker("two") + sticker("two")));
    post("fill");
    seconds(1);
    save();
    turnTo("next");
    turnTo("page");
    EXPECT_EQ(var("one_stickersCounter") + var("two_stickersCounter"), "00");
    bringBack();
    // The two counters are joined as text: 1 for the first album and 2 for the second, so neither
    // gets the other's stickers.
    EXPECT_EQ(var("one_stickersCounter") + var("two_stickersCounter"), "12");
}

// Each canvas begins with small outlines, and the child has taken wide ones.
TEST_F(Creations, bringPaintingsBackInTheirOutlines) {
    // The white ground makes bare places bright, so a low green value means that paint or an
    // outline lies there.
    writePicture("sky.png", 1024, 768, {255, 255, 255, 255});
    writePicture("wide.png", 400, 100);
    // The left edge is in percent, and each canvas is 50 wide, so the two share the page side by
    // side. The first actions run after the reset and the brush, whenever the page opens.
    const auto canvas = [&](Text type, Text id, int left, Text first) {
        const std::string from = std::to_string(left), to = std::to_string(left + 50);
        return "<qzObject qzType='" + type + "' qzId='" + id + "' qzImage='' qzOpacity='0' qzTopLeftX='" +
               from + "' qzBottomLeftX='" + from + "' qzTopRightX='" + to + "' qzBottomRightX='" + to +
               "' qzTopLeftY='100' qzTopRightY='100'><qzActionsGroup qzTrigger='automatic'>" +
               call(id + ".reset", "") + call(id + ".setBrushImage", "qzData='cross.png'") + first +
               "</qzActionsGroup>" + on("small", call(id + ".setColoringImage", "qzData='red.png'")) +
               on("wide", call(id + ".setColoringImage", "qzData='wide.png'")) + "</qzObject>";
    };
    open(thing("sky", "", "qzType='regularSprite' qzImage='sky.png'") +
         canvas("paint", "one", 0, call("one.setColoringImage", "qzData='red.png'")) +
         canvas("stickerBook", "two", 50,
                call("two.setStickerBookMode", "qzIntValue='1'") +
                    act("sendNotification", "qzNotificationIdentifyer='small'")));
    const auto expect = [this](bool painted, Text outlines, Text when) {
        SCOPED_TRACE(when);
        const stage::Image all = picture();
        // The strokes are drawn at height 600, which is row 768 - 600 = 168 of the picture, as its
        // rows count from the other end. Column 350 is dark only with wide outlines, column 512
        // with either kind.
        for (const int x : {150, 850}) EXPECT_EQ(all.pixel(x, 768 - 600).g < 50, painted) << x;
        EXPECT_EQ(all.pixel(350, 384).g < 50, outlines == "wide");
        EXPECT_EQ(all.pixel(512, 384).g < 50, outlines != "no");
    };
    post("wide");
    seconds(1);
    drag(stage::Point{100, 600}, stage::Point{200, 600});
    drag(stage::Point{800, 600}, stage::Point{900, 600});
    expect(true, "wide", "painted");
    save();
    turnTo("next"), turnTo("page");
    expect(false, "small", "a new visit");
    bringBack();
    // Comes from no touch, so it counts as the page's own doing and must not replace the
    // creation's outlines. After the tap below, the same notification is taken as the child's wish
    // and clears the painting.
    post("small");
    seconds(1);
    expect(true, "wide", "brought back, also if the page takes its time");
    tap(stage::Point{900, 100});
    post("small");
    seconds(1);
    expect(false, "small", "other outlines");

    // Changes the files of both canvases in the first save and opens it again. An empty tag means
    // that there were no outlines; a save without the tag, as older ones are, leaves those that
    // the page begins with.
    const auto tell = [this](Text before, Text now) {
        for (const char* name : {"stickerbook.xml", "stickerbook1.xml"}) replace(file(name), before, now);
        bringBack();
    };
    tell("<outlines>wide.png</outlines>", "<outlines/>");
    expect(true, "no", "without outlines");
    tell("<outlines/>", "");
    expect(true, "small", "an older one");
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, changeOnlyWhenAChildWantsIt) {
    // What a page may do to its canvas, from a reset to another background. The delay in the
    // middle puts half of it at a later time, when the creation has long been back.
    const std::string pages = call("canvas.reset") + call("canvas.setColoringImage", "qzData='red.png'") +
                              act("delay", "qzActionDuration='0.5'") +
                              call("canvas.setMask", "qzData='red.png'") +
                              call("canvas.stampImageOnCanvas", "qzData='red.png'") +
                              call("canvas.addSticker", "qzDataList='blue.png'") +
                              call("canvas.setFrameImage", "qzData='blue.png'") +
                              call("canvas.setBackgroundImage", "qzData='blue.png'") +
                              call("canvas.setActiveBackGroundLayer", "qzDataList='night'");
    const std::string childs = call("canvas.setColoringImage", "qzData='blue.png'") +
                               call("canvas.setFrameImage", "qzData='red.png'") +
                               call("canvas.addSticker", "qzDataList='red.png'") +
                               call("canvas.setActiveBackGroundLayer", "qzDataList='day'");
    const std::string backgrounds =
        layer("day", thing("sun"), "qzLoadAtInit='NO'") + layer("night", thing("moon"), "qzLoadAtInit='NO'");
    // Saves once more and joins the sticker book's file with the bytes of the painting, so one
    // comparison covers both. The folder name is cut out, as it differs each time: a slash, "save"
    // and six digits are 11 characters.
    const auto all = [this] {
        save();
        std::string text = *stage::readFile(lastFile("stickerbook.xml"));
        for (size_t number; (number = text.find("/save0")) != text.npos;) text.erase(number, 11);
        return text + *stage::readFile(lastFile("canvas.png"));
    };
    const auto finger = [this] { tap(stage::Point{20, 750}); };

    open(drawing("stickerBook", childs), backgrounds);
    post("fill");
    seconds(1);
    const std::string creation = all();
    // The last field tells whether the creation must stay as it was. What the page starts on its
    // own leaves it alone, even if a touch comes meanwhile. What is called, repeated or loaded
    // anew after a touch may change it.
    const struct {
        const char *when, *trigger;
        std::function<void()> play;
        bool stays;
    } cases[]{{"with the page", "qzTrigger='automatic'", [] {}, true},
              {"late", "qzTrigger='automatic' qzTriggerDelay='4'", finger, true},
              {"called by the page", "qzTrigger='notification'", [this] { post("change"); }, true},
              {"called by a child", "qzTrigger='notification'", [&] { finger(), post("change"); }, false},
              {"both", "qzTrigger='automatic+notification'", [&] { finger(), post("change"); }, false},
              {"again and again", "qzTrigger='automatic' qzAutoActionRunEvery='4'", finger, false},
              {"with a layer that a child loads anew", "qzTrigger='automatic'",
               [&] { finger(), book().unloadLayer("table"), book().loadLayer("table"); }, false},
              {"while the canvas hears no touches", "qzTrigger='notification'",
               [&] {
                   // With touches switched off for the layer, the finger must still count as the
                   // child's.
                   dynamic_cast<stage::Layer&>(*layerNamed("kept").getEngineNode()).setTouchEnabled(false);
                   finger(), post("change");
               },
               false}};
    for (const auto& [when, trigger, play, stays] : cases) {
        const std::string change = "<qzActionsGroup qzNotificationIdentifyer='change' " +
                                   std::string(trigger) + ">" + pages + "</qzActionsGroup>";
        // The creation returns to a book whose canvas has no actions of its own; the group that
        // tries to change it sits on another layer.
        folders.write("content/Mirovel.xml", withShelf(drawing("stickerBook", ""),
                                                       backgrounds + layer("table", thing("cloth", change))));
        restart();
        bringBack();
        play();
        seconds(4);
        EXPECT_EQ(all() == creation, stays) << when;
        EXPECT_EQ(errors(), "") << when;
    }
}

TEST_F(Creations, stayWhenTwoFingersBringTheirLayer) {
    // The sponge wipes the canvas whenever its layer is loaded, which the returned painting has to
    // outlast.
    open(drawing("paint", call("canvas.stampImageOnCanvas", "qzData='blue.png'")) +
         thing("sponge", "<qzBasePosition x='10' y='10'/><qzActionsGroup qzTrigger='automatic'>" +
                             act("sendNotification", "qzNotificationIdentifyer='clean'") +
                             "</qzActionsGroup>" + on("clean", call("canvas.reset"))));
    seconds(1), post("fill"), seconds(1);
    save();
    // The layer no longer loads with its page, so the creation comes back unseen until the layer
    // is loaded by hand. One frame later another touch falls, and even so the sponge's reset must
    // not count as the child's wish.
    layerNamed("kept").loadAtInit.setBool(false);
    bringBack();
    book().loadLayer("kept");
    frames(1);
    tap(stage::Point{20, 750});
    seconds(1);
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{0, 0, 255, 255}));
}

TEST_F(Creations, thatAreSavedUnseenHaveFilesOfTheirOwn) {
    open(drawing("paint", call("canvas.stampImageOnCanvas", "qzData='blue.png'")));
    post("fill"), frames(3);
    save();
    // Now the creation returns while its layer stays unloaded, and is saved in that state. With
    // the first save deleted, the painting can come only from a copy that the second save made for
    // itself.
    layerNamed("kept").loadAtInit.setBool(false);
    bringBack();
    save();
    std::filesystem::remove_all(folders / "documents/Saves/save000001");
    stage::fileChanged("");
    bringBack();
    book().loadLayer("kept");
    EXPECT_EQ(colorAt(512, 384), (stage::Color4{0, 0, 255, 255}));
    EXPECT_EQ(errors(), "");
}

TEST_F(Creations, keepTheirStickersOnThePaintingInOtherWindows) {
    writePicture("dot.png", 20, 20, {0, 0, 255, 255});
    open(drawing("stickerBook", call("canvas.stampImageOnCanvas", "qzData='red.png'") +
                                    call("canvas.addSticker", "qzDataList='dot.png'")));
    post("fill"), seconds(1);
    save();
    restart(shapes::wide);
    bringBack();
    // The window is 844 by 390 here, while the creation was made in another shape. Blue in the
    // middle shows that the dot still lies on top of the red painting.
    EXPECT_EQ(colorAt(844 / 2, 390 / 2), (stage::Color4{0, 0, 255, 255}));
}

// Painted in a wide window, opened and saved in two narrower ones, and seen in the wide one again.
TEST_F(Creations, keepWhatANarrowWindowDoesNotShow) {
    // All three windows are 390 high and differ only in width: 844, 450 and 301.
    constexpr PageShape narrow{"narrow", true, {450, 390}, shapes::wide.settings},
        narrower{"narrower", true, {301, 390}, shapes::wide.settings};
    constexpr stage::Color4 red{255, 0, 0, 255}, blue{0, 0, 255, 255}, green{0, 255, 0, 255},
        none{0, 0, 0, 255};
    // At a height of 768 the wide window would be 844 / 390 * 768, about 1662 wide, so this
    // picture fills it from side to side.
    writePicture("sea.png", 1663, 768, blue);
    writePicture("buoy.png", 100, 100, green);
    open(
        "<qzObject qzType='stickerBook' qzId='canvas' qzImage='' qzOpacity='0'>"
        "<qzStickerFinalPosition x='90' y='50'/>" +
        on("fill", call("canvas.stampImageOnCanvas", "qzData='sea.png'") +
                       call("canvas.addSticker", "qzDataList='buoy.png'")) +
        on("paint", call("canvas.stampImageOnCanvas", "qzData='red.png'")) +
        on("clean", call("canvas.reset")) +
        on("outline", call("canvas.setColoringImage", "qzData='cross.png'")) + "</qzObject>");
    const struct {
        const char* inNarrowWindow;
        stage::Color4 side, middle, sticker;
    } cases[]{{"paint", blue, red, green}, {"clean", none, none, none}, {"outline", none, none, green}};
    for (const auto& [wish, side, middle, sticker] : cases) {
        restart(shapes::wide);
        post("fill"), seconds(1);
        // Each step saves in the present window, starts the next one and opens the save there. The
        // wish is played in the 450 wide window only, so its result goes through two more saves
        // before the wide window shows it.
        for (const PageShape& window : {narrow, narrower, shapes::wide}) {
            std::filesystem::remove_all(folders / "documents/Saves");
            stage::fileChanged("");
            post("save");
            restart(window);
            bringBack();
            // Without a touch, the wish would count as the page's doing and leave the creation
            // alone.
            tap(stage::Point{20, 750});
            if (window.name == narrow.name) post(wish), seconds(1);
        }
        // The place at x 20 is out of sight in the narrow windows. "paint" must leave it blue and
        // change the middle alone, while "clean" has to empty it, too. The sticker stands at 90
        // percent of 844, about 760, and outlives new outlines but not the cleaning.
        EXPECT_EQ(colorAt(20, 100), side) << wish;
        EXPECT_EQ(colorAt(410, 195), middle) << wish;
        EXPECT_EQ(colorAt(760, 195), sticker) << wish;
        EXPECT_EQ(errors(), "") << wish;
    }
}

TEST_F(Creations, openAsFarAsTheirFilesGo) {
    open(thing("canvas", "", "qzType='paint' qzImage=''"));
    save();
    stage::Image(10, 10).save(file("thumbnail.jpg"));
    EXPECT_TRUE(opensFirst()) << "its delete button leaves room";
    // The cases build on each other, as no file is put back. By the last one the thumbnail, the
    // painting and the stickers are gone, and the creation has opened all the same; only a blank
    // save.xml keeps the dialog open.
    const struct {
        const char *file, *text;  // "" = none
        bool opens;
    } cases[]{{"thumbnail.jpg", "torn", true},  // a tap in the middle of its place doesn't delete it
              {"thumbnail.jpg", "", true},
              {"canvas.png", "", true},
              {"stickerbook.xml", "", true},
              {"save.xml", " ", false}};
    for (const auto& [name, text, opens] : cases) {
        forget();
        std::filesystem::remove(file(name));
        stage::fileChanged("");
        if (*text) stage::writeFile(file(name), text);
        EXPECT_EQ(opensFirst(), opens) << name;
        // Each failure must be told with the path of the file that caused it, also when the
        // creation opens.
        EXPECT_THAT(errors(), testing::HasSubstr(std::string("save000001/") + name));
    }
}

TEST_F(Creations, whosePageHasMovedOpenOnThatOfTheShelf) {
    folders.write("content/torn.xml", "<qzScene>");
    writePicture("cross.png", 20, 20);
    std::string xml = withShelf(thing("duck"), "");
    // Puts two scenes behind page (0) and next (1): the torn import is 2 and the other page 3, so
    // 4 lies past the end.
    xml.insert(xml.find("</qzScenes>"),
               "<qzSceneImport dynamic='yes'>torn.xml</qzSceneImport>"
               "<qzScene qzName='other'>" +
                   layer("kept", "") + "</qzScene>");
    openBook(xml);
    save();
    const std::string saved = *stage::readFile(file("save.xml"));
    const auto tell = [&](Text number, Text name) {
        // Starts from the untouched save each time, since the replacements look for scene 0 and
        // the layer's first name.
        stage::writeFile(file("save.xml"), saved);
        replace(file("save.xml"), "<qzSceneIndex>0<", "<qzSceneIndex>" + number + "<");
        replace(file("save.xml"), "<qzLayerName>kept<", "<qzLayerName>" + name + "<");
        forget();
    };
    const struct {
        const char *number, *opensOn;
    } cases[]{{"-1", "page"},  // some older ones don't know it
              {"1", "page"},   // it has no such layer
              {"2", "page"},   // it can't be read
              {"4", "page"},
              {"3", "other"}};
    // Scene 3 has to come last, because it leaves the book on a page that has no shelf to load
    // from.
    for (const auto& [number, opensOn] : cases) {
        tell(number, "kept");
        // The duck is taken away first, so finding it afterwards proves that the creation has
        // really come back.
        layerNamed("kept").remove(*object("duck"));
        bringBack();
        EXPECT_EQ(page(), opensOn) << number;
        EXPECT_EQ(idsIn("kept"), "duck ") << number;
        EXPECT_THAT(complaints(), testing::Not(testing::HasSubstr("Load failed"))) << number;
    }
    turnTo("page");
    for (const auto& [number, complaint] :
         {std::pair("-1", "Cannot load into scene -1."), std::pair("4", "Cannot load into scene 4."),
          std::pair("1", "There is no layer named gone in scene 1.")}) {
        // No page has a layer of this name, so falling back to the shelf's page can't help. The
        // dialog stays, and the complaint names the scene that the save asked for.
        tell(number, "gone");
        EXPECT_FALSE(opensFirst());
        EXPECT_THAT(complaints(), testing::HasSubstr(complaint));
    }
}

}  // namespace
