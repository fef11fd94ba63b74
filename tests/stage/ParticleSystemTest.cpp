/*
 * Runs particle systems for a given number of frames or seconds and checks where the particles
 * are, how many fly and what a settings file gives. Settings are plain fields that the tests fill
 * after create. Positions are compared as a picture, the numbers through flying(), and the
 * renderer's figures for the last frame show the cost of drawing.
 */
#include "ParticleSystem.h"

#include <filesystem>

#include "Director.h"
#include "Drawn.h"
#include "Files.h"
#include "Renderer.h"

using namespace stage;

namespace {

struct Particles : Drawn {
    Particles() : Drawn(96, 72) {}

    static Texture* dot() {
        Image image(4, 4);
        // All bytes at 255 make the dot white and opaque, so the colour seen is the particle's
        // own.
        for (uint8_t& byte : image.bytes()) byte = 255;
        return Texture::create(image);
    }
    // One particle that goes to the right by a point per frame.
    ParticleSystem* single(ParticleSettings::PositionType type) {
        ParticleSystem* system = ParticleSystem::create(1);
        system->texture = dot();
        system->positionType = type;
        system->startSize = system->endSize = {4};
        system->speed = {60};
        system->life = {100};
        // At 1000 per second the single particle leaves in the first frame, and with a life of 100
        // seconds it is not replaced during a test.
        system->emissionRate = 1000;
        return system;
    }
};

TEST_F(Particles, stayWhereTheirPositionTypeSays) {
    constexpr Color3 colors[] = {{255, 0, 0}, {0, 255, 0}, {0, 0, 255}};
    for (const auto type : {ParticleSettings::free, ParticleSettings::relative, ParticleSettings::grouped}) {
        Node* parent = add(Node::create());
        ParticleSystem* system = single(type);
        // The type is used as an index into the colours and, below, as the row, so its values must
        // stay within 0 to 2.
        const Color3 c = colors[type];
        system->setStartColor255({float(c.r), float(c.g), float(c.b), 255});
        system->setEndColor255({float(c.r), float(c.g), float(c.b), 255});
        system->setPosition(10, 10 + 20 * static_cast<float>(type));
        parent->addChild(system);
        frames(11);
        // Parent and system both move after the particle has left. The types differ in which of
        // these moves the particle follows, so each colour ends at its own place.
        parent->setPositionX(30);
        system->setPositionX(20);
    }
    frame();
    EXPECT_TRUE(looksLike("particles", picture()));
}

TEST_F(Particles, comeAsOftenAsTheyAreTold) {
    ParticleSystem* steady = add(ParticleSystem::create(40));
    steady->texture = dot();
    steady->life = {0.5};
    seconds(2);
    // The system has room for 40 particles living half a second, so after 2 seconds it is full,
    // give or take those just being replaced.
    EXPECT_NEAR(static_cast<double>(steady->flying()), 40, 2);
    frame();
    // All particles go out in one draw call, and a system already running allocates nothing in a
    // frame.
    EXPECT_EQ(Director::get().renderer().lastFrame().drawCalls, 1u);
    EXPECT_EQ(Director::get().renderer().lastFrame().allocations, 0u);
    steady->stop();
    // Longer than the life of 0.5 seconds, so the last particle is gone. The system itself stays
    // in the scene, as removeWhenFinished was not set.
    seconds(0.6);
    EXPECT_EQ(steady->flying(), 0u);
    EXPECT_EQ(steady->parent(), scene);

    ParticleSystem* burst = add(ParticleSystem::preset(0, 30, dot(), false));
    burst->life = {1};
    burst->removeWhenFinished = true;
    frame();
    EXPECT_EQ(burst->flying(), 0u);
    // The system leaves its parent when it has finished, and this reference keeps it valid for the
    // check of parent().
    const Ptr<ParticleSystem> alive = burst;
    burst->reset();
    seconds(0.2);
    EXPECT_EQ(burst->flying(), 30u);
    // All 30 came out within 0.2 seconds, which ends the emission while the particles still fly.
    // After their life of 1 second the system removes itself.
    EXPECT_FALSE(burst->isActive());
    seconds(1);
    EXPECT_EQ(burst->parent(), nullptr);

    // No room for particles and a life of 0 are both allowed and simply show nothing.
    ParticleSystem* none = add(ParticleSystem::create(0));
    ParticleSystem* shortLived = add(ParticleSystem::create(50));
    shortLived->life = {0};
    frames(3);
    EXPECT_EQ(none->flying() + shortLived->flying(), 0u);
    EXPECT_EQ(ParticleSystem::preset(11, 10, dot()), nullptr);
}

TEST_F(Particles, areReadFromFiles) {
    const std::string folder = std::filesystem::temp_directory_path() / "mirovel particles";
    std::filesystem::create_directory(folder);
    // The settings name the picture as "star.png" alone, so it has to be found beside the settings
    // file.
    Image(2, 2).save(folder + "/star.png");
    const auto write = [&](const std::string& entries) {
        const std::string path = folder + "/stars.plist";
        writeFile(path, "<plist><dict>" + entries + "</dict></plist>");
        return path;
    };
    // Gives some entries and leaves out others: speedVar without speed leaves the value at 0, and
    // the missing start size is 16. The unknown key "colour" costs a line in the log but does not
    // spoil the rest.
    const ParticleSystem* system = ParticleSystem::fromFile(
        write("<key>totalCount</key><integer>7</integer><key>speedVar</key><real>2.5</real>"
              "<key>startColor</key><string>1,0.5,0,0.25</string><key>gravity</key><string>3,-4</string>"
              "<key>positionType</key><integer>2</integer><key>blend</key><string>770,1</string>"
              "<key>textureFileName</key><string>star.png</string><key>colour</key><string>red</string>"),
        false);
    ASSERT_TRUE(system);
    EXPECT_EQ(system->totalCount, 7);
    EXPECT_EQ(system->speed.value, 0);
    EXPECT_EQ(system->speed.variance, 2.5f);
    EXPECT_EQ(system->startColor.value, (Color4F{1, 0.5f, 0, 0.25f}));
    EXPECT_EQ(system->endColor.value, Color4F());
    EXPECT_EQ(system->gravity, (Point{3, -4}));
    EXPECT_EQ(system->positionType, ParticleSettings::grouped);
    EXPECT_TRUE(system->additive());
    EXPECT_EQ(system->startSize.value, 16);
    EXPECT_FALSE(system->isActive());
    EXPECT_EQ(journal("log").size(), 1u);  // of "colour"

    // A missing picture makes the whole system fail, just as a missing settings file does.
    EXPECT_FALSE(ParticleSystem::fromFile(write("<key>textureFileName</key><string>moon.png</string>")));
    EXPECT_FALSE(ParticleSystem::fromFile(folder + "/none.plist"));
    std::filesystem::remove_all(folder);
}

}  // namespace
