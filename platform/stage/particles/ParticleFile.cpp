/*
 * Builds a particle system from a property list. A table ties key names to the memory of the
 * settings, so one loop can fill plain numbers, points, ranges and colours alike; keys that need
 * more than a copy of floats are read by hand afterwards. A bad number or an unknown key costs a
 * log line and the rest still counts, while an unreadable list or picture gives null.
 */
#include <algorithm>
#include <filesystem>
#include <iterator>
#include <span>

#include "Director.h"
#include "Journal.h"
#include "KeptForScene.h"
#include "Numbers.h"
#include "ParticleSystem.h"
#include "Post.h"
#include "PropertyList.h"
#include "TextureCache.h"

namespace stage {

namespace {
using Settings = ParticleSettings;

// Ties a key to a function that finds its floats in the settings it is given, so the table itself
// holds no pointer into a particular system.
struct Row {
    std::string_view name;
    std::span<float> (*numbers)(Settings&);
    bool varies;  // the second half of the numbers is the variance
};

// Sees a setting as a run of floats: 1 for a float, 2 for a Varying, 8 for a VaryingColor. This
// needs members made of nothing but floats, so an int such as totalCount can't be listed.
template <auto member>
std::span<float> numbers(Settings& settings) {
    auto& value = settings.*member;
    return {reinterpret_cast<float*>(&value), sizeof value / sizeof(float)};
}

// A new setting made of floats needs just a row here. With true, the name with "Var" behind it is
// understood too, and the value has to lie before the variance in memory.
constexpr Row rows[] = {{"duration", numbers<&Settings::duration>, false},
                        {"emissionRate", numbers<&Settings::emissionRate>, false},
                        {"gravity", numbers<&Settings::gravity>, false},
                        {"sourcePosition", numbers<&Settings::sourcePosition>, false},
                        {"positionVar", numbers<&Settings::positionVar>, false},
                        {"life", numbers<&Settings::life>, true},
                        {"speed", numbers<&Settings::speed>, true},
                        {"angle", numbers<&Settings::angle>, true},
                        {"radialAccel", numbers<&Settings::radialAccel>, true},
                        {"tangentialAccel", numbers<&Settings::tangentialAccel>, true},
                        {"startSize", numbers<&Settings::startSize>, true},
                        {"endSize", numbers<&Settings::endSize>, true},
                        {"startSpin", numbers<&Settings::startSpin>, true},
                        {"endSpin", numbers<&Settings::endSpin>, true},
                        {"startColor", numbers<&Settings::startColor>, true},
                        {"endColor", numbers<&Settings::endColor>, true}};

// The numbers that a key stands for; none for an unknown one.
std::span<float> find(Settings& settings, std::string_view key) {
    for (const Row& row : rows) {
        const std::span<float> all = row.numbers(settings);
        const size_t half = all.size() / 2;
        // For "startColor" these are the first 4 of 8 floats, for "startColorVar" the last 4.
        // "positionVar" has a row of its own and gets both its numbers.
        if (key == row.name) return row.varies ? all.first(half) : all;
        if (row.varies && key.ends_with("Var") && key.substr(0, key.size() - 3) == row.name)
            return all.last(half);
    }
    return {};
}

// Keys that fromFile reads by name. One missing here would be logged as unknown although it is
// used.
constexpr std::string_view others[] = {"totalCount", "positionType",       "blend",          "additive",
                                       "position",   "removeWhenFinished", "textureFileName"};
}  // namespace

ParticleSystem* ParticleSystem::fromFile(const std::string& path, bool running) {
    static KeptForScene<Ptr<Dictionary>> files;
    // The parsed list is kept under its path, so making the same effect again doesn't parse it
    // again. It is shared between systems and is just read here.
    const Ptr<Dictionary> file = files.get(path, [&] { return Dictionary::createWithContentsOfFile(path); });
    if (!file) return nullptr;
    ParticleSystem* system = create(file->intForKey("totalCount", 50), running);

    const auto wrong = [&](const std::string& key, const char* what) {
        log(6, "QZ", "%s: %s %s", path.c_str(), key.c_str(), what);
    };
    for (const auto& [key, value] : *file) {
        // The table covers the rest, so whatever find doesn't know after this is a key without
        // meaning.
        if (std::count(std::begin(others), std::end(others), key)) continue;
        const std::span<float> target = find(*system, key);
        const auto* text = dynamic_cast<const PropertyText*>(value.get());
        if (target.empty())
            wrong(key, "is no setting of particles");
        else if (!text || !readNumbers(text->text(), target))
            wrong(key, "needs other numbers");
    }
    float pair[2];
    if (readNumbers(file->stringForKey("position"), pair)) system->setPosition(pair[0], pair[1]);
    if (readNumbers(file->stringForKey("blend"), pair))
        system->blend = {static_cast<int>(pair[0]), static_cast<int>(pair[1])};
    // Comes after "blend" and wins over it when a file has both.
    if (file->boolForKey("additive")) system->setAdditive(true);
    // A number out of range becomes the nearest type: 7 counts as grouped, −1 as free.
    system->positionType =
        static_cast<PositionType>(std::clamp<int>(file->intForKey("positionType"), free, grouped));
    system->removeWhenFinished = file->boolForKey("removeWhenFinished");

    if (const std::string picture = file->stringForKey("textureFileName"); !picture.empty()) {
        // The folder is taken from the resolved path, so the picture is looked for beside the list
        // that was really found.
        const std::filesystem::path folder = std::filesystem::path(resolveFile(path)).parent_path();
        system->texture = Director::get().textures().add(folder / picture);
        if (!system->texture) return nullptr;
    }
    return system;
}

}  // namespace stage
