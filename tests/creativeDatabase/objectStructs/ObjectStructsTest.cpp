/*
 * Checks what three records do beyond holding values: a copy that freezes expressions, a variant
 * that picks its image, and a mixing bowl that lists the sounds given as attributes.
 */
#include <gtest/gtest.h>

#include "CVarsContainer.h"
#include "CompoundStructs.h"
#include "CookingStructs.h"
#include "PictureStructs.h"
#include "XmlExpressionEvaluator.h"

namespace {

TEST(CompoundRecord, aCopyKeepsWhatExpressionsGaveWhenItWasMade) {
    WUX::CVarsContainer variables;
    XmlExpressionEvaluator::setContext({&variables, nullptr, nullptr});
    variables.setVar("speed", 2.f);
    QzObjectStructCompound tip;
    tip.duration.setFloat("#speed");
    // The copy takes the 2 that the expression gives now, while the original keeps the expression
    // and follows the variable to 5.
    const QzObjectStructCompound copy = tip;
    variables.setVar("speed", 5.f);
    EXPECT_EQ(copy.duration.getFloat(), 2);
    EXPECT_EQ(tip.duration.getFloat(), 5);
    // The variables are local to this test, so the evaluator must let go of them before they
    // vanish.
    XmlExpressionEvaluator::setContext({});
}

TEST(VariantRecord, showsTheImageThatContentWorkedOutOrTheFirstOne) {
    // A variable above 0 wins and is cut to a whole number, 2.7 to 2. At 0 the initial index is
    // used. If both are negative the first image, 0, is shown.
    const struct {
        float variable;
        int initial, image;
    } cases[] = {{2.7f, 5, 2}, {0, 5, 5}, {-3, -1, 0}};
    for (const auto& [variable, initial, image] : cases) {
        QzObjectStructVariant variant;
        variant.indexVariable.setFloat(variable);
        variant.initialIndex.setInt(initial);
        EXPECT_EQ(variant.getVariantImageIndex(), image);
    }
}

TEST(MixingRecord, listsTheSoundsOfItsImages) {
    QzObjectStructIngredientMixing mixing;
    std::string error;
    // Sounds follow the image they belong to, and stir.mp3 is listed before up.mp3 although it is
    // given after it. The second image names stir.mp3 again, which adds nothing.
    mixing.putVal("qzMixingImage", "dough.png", "", error, {{"upSound", "up.mp3"}, {"sound", "stir.mp3"}});
    mixing.putVal("qzMixingImage", "cake.png", "", error, {{"sound", "stir.mp3"}});
    FileList files;
    mixing.AddResourcesToList(files);
    EXPECT_EQ(files.names(), (std::vector<std::string>{"dough.png", "stir.mp3", "up.mp3", "cake.png"}));
}

}  // namespace
