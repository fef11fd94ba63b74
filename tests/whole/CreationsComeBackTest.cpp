#include <map>

#include "Files.h"
#include "ObjectTypes.h"
#include "SmallBook.h"

namespace {

// A layer is saved, and brought back to its page by a tap on its picture.
struct Creations : SmallBook {
    void open(Text kept, Text others = "") {
        openBook(
            "<qzScenes><qzScene qzName='page'>" + layer("kept", kept) + others +
            layer("main", thing("opener",
                                on("save", act("saveLayer", "qzLayerName='kept' qzLoadIntoSceneId='0'")) +
                                    on("load", act("loadSavedLayer",
                                                   "qzImagesSelectionDialogImage='blue.png' "
                                                   "qzImagesSelectionCloseButtonImage='blue.png'")),
                                "qzType='lable' qzImage='-' qzVisible='NO'")) +
            "</qzScene><qzScene qzName='next'/></qzScenes>");
    }
    // The objects of a new creation, as its file has them.
    std::string save() {
        post("save");
        const std::string name = "save00000" + std::to_string(++m_saves),
                          text = *stage::readFile(folders / ("documents/Saves/" + name + "/save.xml"));
        EXPECT_EQ(text.find(folders / ""), text.npos) << "the documents may move";
        std::string objects = text.substr(text.find("</qzMeta>"));
        if (const size_t own = objects.find(name); own != objects.npos) objects.erase(own, name.size());
        return objects;
    }
    void bringBack() {  // the first one
        post("load");
        seconds(1.5);
        tap("thumbnail0");
        seconds(3);
        EXPECT_FALSE(book().checkIfLayerIsLoaded("loadSavedLayer"));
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
    const auto known = faults();
    const std::string first = save();
    for (int time = 0; time < 2; ++time) {
        forget();
        bringBack();
        EXPECT_THAT(faults(), testing::IsSubsetOf(known));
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
    const size_t objects = layerNamed("kept").m_childObjects.size();
    save();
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
        post("turn");
        bringBack();
        EXPECT_EQ(layerNamed("kept").m_childObjects.size(), objects);
        EXPECT_EQ(errors(), "");
    }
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
    EXPECT_EQ(var("one_stickersCounter") + var("two_stickersCounter"), "12");
}

}  // namespace
