/*
 * Lays particles out on a square grid and takes their height and colour from moving Perlin noise.
 * Setup fills the system with one particle for each grid point; OnUpdate then rewrites them all
 * from their running numbers, so none carries a state of its own. DOPlay only moves the two scales
 * that OnUpdate reads.
 */
#include "effects/decorations/ParticleSea.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/noise.hpp>

namespace pellmore
{
namespace
{

/// Smooth, and hardly ever outside of 0 to 1.
float Noise(float x, float y)
{
    // Perlin noise lies at about -1 to 1, so -0.4 becomes 0.3.
    return std::clamp(0.5f + 0.5f * glm::perlin(glm::vec2(x, y)), 0.0f, 1.0f);
}

} // namespace

void ParticleSea::Setup()
{
    if (!ParticleSystem)
        ParticleSystem = GetSceneObject().GetComponent<engine::ParticleSystem>();
    if (!ParticleSystem)
        return;
    // OnUpdate divides by this, so it must not be 0.
    seaResolution = std::max(seaResolution, 1);
    ParticleSystem->Stop();
    // Old particles would shift the numbering on which the grid rests. 25 a side makes room for
    // 625.
    ParticleSystem->Clear();
    ParticleSystem->MaxParticles = seaResolution * seaResolution;
    ParticleSystem->Emit({.Velocity = glm::vec3(0)}, ParticleSystem->MaxParticles);
}

void ParticleSea::OnUpdate()
{
    if (!ParticleSystem)
        return;
    int i = 0;
    for (engine::Particle& particle : ParticleSystem->Particles())
    {
        // Counts along y first: with 25 a side, particle 53 gets x 2 and y 3, which a spacing of
        // 0.25 puts at 0.5 and 0.75.
        const auto x = static_cast<float>(i / seaResolution), y = static_cast<float>(i % seaResolution);
        const float noise = Noise(perlinNoiseAnimX + noiseScale * x, perlinNoiseAnimY + noiseScale * y);
        particle.StartColor = engine::Color32(colorGradient.At(noise));
        particle.Position = {spacing * x, noise * heightScale, spacing * y};
        // None of them dies.
        particle.Age = 0;
        ++i;
    }
    // Each tick moves the noise by 0.01 on both axes, so 3 ticks make 0.03. It shows at the next
    // update.
    const float step = 0.01f * static_cast<float>(_ticks.Take(GetDeltaTime()));
    perlinNoiseAnimX += step;
    perlinNoiseAnimY += step;
}

engine::TweenHandle ParticleSea::DOPlay(bool start, float noise, float height, float duration)
{
    // The member pointer lets one lambda build both tweens. The inner lambdas outlive this call
    // and so capture by value.
    const auto move = [&](float ParticleSea::*value, float to)
    {
        return engine::TweenValue<float>([this, value] { return this->*value; },
                                         [this, value](const float& now) { this->*value = now; }, start ? to : 0,
                                         duration)
            ->SetOwner(this);
    };
    // The caller gets the handle of the noise tween; the height tween runs beside it for the same
    // duration.
    engine::TweenHandle first = move(&ParticleSea::noiseScale, noise);
    move(&ParticleSea::heightScale, height);
    return first;
}

void ParticleSea::Describe(engine::TypeDescription<ParticleSea>& type)
{
    type.Field("ParticleSystem", &ParticleSea::ParticleSystem);
    type.Field("seaResolution", &ParticleSea::seaResolution);
    type.Field("spacing", &ParticleSea::spacing);
    type.Field("noiseScale", &ParticleSea::noiseScale);
    type.Field("heightScale", &ParticleSea::heightScale);
    type.Field("colorGradient", &ParticleSea::colorGradient);
    type.Field("perlinNoiseAnimX", &ParticleSea::perlinNoiseAnimX);
    type.Field("perlinNoiseAnimY", &ParticleSea::perlinNoiseAnimY);
}

} // namespace pellmore
