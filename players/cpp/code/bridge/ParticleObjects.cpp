/*
 * Makes particle systems from one of three sources: a settings file named by the caller, a
 * settings file named in the object's particle data, or a built-in kind that this data adjusts.
 * Whatever the source, sizes, speed, spread and gravity are scaled to the window at the end. Null
 * comes back when no system could be made.
 */
#include "ParticleObjects.h"

#include "CMService.h"
#include "Director.h"
#include "GameHelpers.h"
#include "Journal.h"
#include "ParticleSystem.h"
#include "TextureCache.h"
#include "Units.h"

using namespace stage;

namespace {
// The three overloads share one rule: a value that content leaves at its default does not touch
// what the preset has.
void set(float& value, const CBaseFloat& given) {
    if (!given.atDefault()) value = given.getFloat();
}

void set(Point& value, const CBaseXYPos& given) {
    if (!given.atDefault()) value = percentageToLocation(given.getPos());
}

void set(Color4F& value, const CBaseColor& given) {
    if (given.atDefault()) return;
    const QZColor4 color = given.getColor();
    // Content counts color parts up to 100, the engine up to 1.
    value = {color.r / 100, color.g / 100, color.b / 100, color.a / 100};
}

// One of the built-in kinds, as far as content doesn't say otherwise.
ParticleSystem* builtIn(const QzParticles& data, const std::string& picture) {
    ParticleSystem* system = ParticleSystem::preset(data.type.getEnum(), data.number.getInt(),
                                                    Director::get().textures().add(picture), false);
    if (!system) return nullptr;
    set(system->speed.value, data.speed);
    set(system->speed.variance, data.speedVar);
    set(system->startSize.value, data.startSize);
    set(system->startSize.variance, data.startSizeVar);
    set(system->endSize.value, data.endSize);
    set(system->endSize.variance, data.endSizeVar);
    set(system->life.value, data.life);
    set(system->life.variance, data.lifeVar);
    set(system->angle.value, data.angle);
    set(system->angle.variance, data.angleVar);
    set(system->emissionRate, data.emissionRate);
    set(system->gravity, data.gravity);
    set(system->positionVar, data.positionVar);
    set(system->startColor.value, data.startColor);
    set(system->startColor.variance, data.startColorVar);
    set(system->endColor.value, data.endColor);
    set(system->endColor.variance, data.endColorVar);
    // Starts from the preset's own position, which is thus set again unchanged if content gives
    // none.
    Point position = system->position();
    set(position, data.position);
    system->setPosition(position);
    // A negative type leaves the preset's choice as it is.
    if (const int type = data.positionType.getEnum(); type >= 0)
        system->positionType = static_cast<ParticleSettings::PositionType>(type);
    return system;
}

ParticleSystem* fromFile(const std::string& file, bool running) {
    const std::string path = WUX::CMService::lookForFile(file);
    ParticleSystem* system = path.empty() ? nullptr : ParticleSystem::fromFile(path, running);
    // Only a file that was found but could not be used is logged here.
    if (!system && !path.empty())
        stage::log(6, "QZ", "Failed to create particles system with file name %s", path.c_str());
    return system;
}
}  // namespace

ParticleSystem* buildParticles(const QzObject* object, const std::string& file, bool scaled) {
    const QzParticles* data = object ? object->m_pParticles.get() : nullptr;
    ParticleSystem* system;
    // The meaning of file depends on the data: without any it is a settings file, for a built-in
    // kind it is the picture, and with settings of the object's own it is not used.
    if (!data) {
        system = fromFile(file, true);
    } else if (const std::string settings = data->particlesPlist.getString(); settings.empty()) {
        system = builtIn(*data, file);
    } else {
        system = fromFile(settings, false);
        if (system) system->positionType = ParticleSettings::relative;
    }
    if (!system) return nullptr;

    // They are meant for the window in which the book was started.
    const float factor = Qz2Engine::scaleX(scaled && object ? object->scale.getFloat() : 1);
    // Value and variance grow together, so the proportions stay: with a factor of 2, 10 ± 4
    // becomes 20 ± 8.
    for (ParticleSettings::Varying* size : {&system->startSize, &system->endSize, &system->speed}) {
        size->value *= factor;
        size->variance *= factor;
    }
    system->positionVar = system->positionVar * factor;
    system->gravity = system->gravity * factor;
    return system;
}
