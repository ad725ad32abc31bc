#pragma once

#include "effects/update/FrameTicks.h"
#include "effects/update/UpdateInEditorCore.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/motion/Tween.h"

namespace pellmore
{

/// Lays the particles of a system out in a square that rolls like a sea.
class ParticleSea : public UpdateInEditorCore
{
public:
    /// The one beside it when there is none. It needs no settings but size and looks.
    engine::Ref<engine::ParticleSystem> ParticleSystem;
    /// Particles along a side.
    int seaResolution = 25;
    float spacing = 0.25f;
    /// How rough it is.
    float noiseScale = 0.2f;
    float heightScale = 3;
    /// From the troughs to the crests.
    engine::Gradient colorGradient;
    /// How far the waves have come.
    float perlinNoiseAnimX = 0.01f;
    float perlinNoiseAnimY = 0.01f;

    /// Lets the waves rise to these values, or with `start` false lie down.
    engine::TweenHandle DOPlay(bool start, float noise, float height, float duration);

    static void Describe(engine::TypeDescription<ParticleSea>& type);

private:
    void OnStarted() override { Setup(); }
    void OnUpdate() override;
    void Setup();

    FrameTicks _ticks;
};

} // namespace pellmore
