/*
 * Checks the order in which the renderer draws, how custom commands fit between nodes, and what a
 * frame costs. Coloured squares overlap so that a wrong order or clipping changes the picture.
 * Custom wraps a function in a node, which lets a test change drawing state at a chosen place in
 * the tree. One test needs no scene and checks how overlapping rectangles are cut apart.
 */
#include "Renderer.h"

#include "ColorLayer.h"
#include "Director.h"
#include "Drawing.h"
#include "Drawn.h"
#include "GridMesh.h"
#include "Primitives.h"
#include "Sprite.h"

using namespace stage;

namespace {

struct Drawing : Drawn {
    ColorLayer* field(Color4 color, float x, float y, float size = 24) {
        ColorLayer* field = ColorLayer::create(color, size, size);
        field->setPosition(x, y);
        return add(field);
    }
};

// Runs a function where it stands among the nodes.
struct Custom : Node {
    std::function<void()> function;
    explicit Custom(std::function<void()> f) : function(std::move(f)) {}
    // The function goes to the renderer with the node's own global Z, so it takes its place among
    // the other drawing by the same rule.
    void draw(Renderer& renderer, const Affine&, unsigned) override { renderer.custom(globalZ(), function); }
};

TEST_F(Drawing, goesByGlobalZThenByTheTree) {
    // Yellow comes first with -1, then green and blue in tree order, then red and cyan with 1. Red
    // therefore covers green although it was added before it.
    field({255, 0, 0, 255}, 0, 0)->setGlobalZ(1);
    field({0, 255, 0, 255}, 8, 8);
    field({0, 0, 255, 255}, 16, 16);
    field({255, 255, 0, 255}, 24, 24)->setGlobalZ(-1);
    field({0, 255, 255, 255}, 10, 0, 12)->setGlobalZ(1);
    frame();
    EXPECT_TRUE(looksLike("global z", picture()));
}

TEST_F(Drawing, clipsWhatIsDrawnBetweenCustomCommands) {
    // Each call adds a node, so a clipping change applies to the fields added after it and not to
    // those before.
    const auto run = [&](std::function<void()> function) { add(make<Custom>(std::move(function)).get()); };
    field({80, 0, 0, 255}, 0, 0, 99);
    run([] { gl::scissor({4, 4, 40, 40}); });
    field({0, 80, 0, 255}, 0, 0, 99);
    run([] { gl::scissor({24, 0, 99, 99}); });
    field({0, 0, 200, 255}, 0, 0, 99);
    run([] { gl::noScissor(); });
    field({255, 255, 255, 255}, 0, 0, 8);
    run([] { gl::noScissor(); });
    field({255, 255, 0, 255}, 44, 0, 8);
    frame();
    EXPECT_TRUE(looksLike("scissor", picture()));
}

TEST_F(Drawing, hasLinesAndDepthForCustomCommands) {
    const auto turned = make<Custom>([] {
        Director::get().pushMatrix();
        // Moves the origin to 8, 8: the triangle's corner at 16, 0 lands at 24, 8. The matrix is
        // popped again once the lines are drawn.
        Director::get().loadMatrix(Mat4(Affine{1, 0, 0, 1, 8, 8}));
        primitives::lineWidth(3);
        primitives::drawColor({255, 128, 0, 255});
        primitives::polygon({{0, 0}, {16, 0}, {0, 16}}, true);
        primitives::drawColor({});
        primitives::lineWidth(0.01f);
        primitives::circle({16, 16}, 12, 0, 24, true);
        Director::get().popMatrix();

        gl::perspective(true);
        gl::depthTest(true);
        for (const float slope : {-1.f, 1.f}) {  // two planes that cut each other
            GridMesh mesh;
            mesh.init(1, 1, {24, 24});
            mesh.move(36, 16);
            // With slope 1 the left edge is at 12 and the right edge at -12; with slope -1 it is
            // the other way round. The planes meet in the middle at 0, so the depth test must let
            // each cover the other on one half.
            mesh.vertex(0, 0).z = mesh.vertex(0, 1).z = 12 * slope;
            mesh.vertex(1, 0).z = mesh.vertex(1, 1).z = -12 * slope;
            mesh.draw(Director::get().renderer(), nullptr, slope > 0 ? 255 : 60);
        }
    });
    add(turned.get());
    frame();
    EXPECT_TRUE(looksLike("custom drawing", picture()));
}

TEST_F(Drawing, asksForNoMemoryInASteadyFrame) {
    Node* parent = add(Node::create());
    const Ptr<Texture> texture = Texture::create(Image(4, 4));
    for (int i = 0; i < 100; ++i) parent->addChild(Sprite::create(texture.get()));
    // The first frame may still reserve memory; the figures read are those of the second. One
    // shared texture lets a hundred sprites go out in a single draw call.
    frames(2);
    const Renderer::Statistics& statistics = Director::get().renderer().lastFrame();
    EXPECT_EQ(statistics.drawCalls, 1);
    EXPECT_EQ(statistics.quads, 100);
    EXPECT_EQ(statistics.allocations, 0);
}

TEST(Rects, areCutIntoSeparateOnes) {
    const std::vector<Rect> rects{{0, 0, 6, 6},   {2, 2, 2, 2},  {4, 4, 6, 3},
                                  {3, -1, 2, 12}, {20, 0, 0, 5}, {6, 0, 2, 2}};
    const auto covered = [](const std::vector<Rect>& all, Point point) {
        // Counts rectangles over a point. The point 3.5, 2.5 lies in three of the originals but
        // must lie in exactly one of the separate ones, since an overlap would count twice.
        return std::count_if(all.begin(), all.end(), [&](const Rect& rect) { return rect.contains(point); });
    };
    const std::vector<Rect> separate = disjoint(rects);
    // All edges are at whole numbers, so samples at halves never fall on one.
    for (float x = -0.5f; x < 12; ++x)
        for (float y = -1.5f; y < 12; ++y)
            EXPECT_EQ(covered(separate, {x, y}), covered(rects, {x, y}) > 0) << x << " " << y;
}

TEST_F(Drawing, figuresLieAbovePagesWhileTheyAreWanted) {
    const auto corner = [&] { return picture().pixel(0, 47); };
    // A global Z of 1 makes the check stricter: the statistics must cover even a page raised above
    // the ordinary level.
    add(ColorLayer::create({255, 0, 0, 255}))->setGlobalZ(1);
    frame();
    const Color4 page = corner();
    Director::get().setStatistics(true);
    seconds(1);
    EXPECT_NE(corner(), page);
    Director::get().setStatistics(false);
    frame();
    EXPECT_EQ(corner(), page);
}

}  // namespace
