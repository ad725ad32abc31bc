#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "level/events/LevelEvents.h"

namespace skarn
{

struct ParticleEmit
{
    engine::Ref<engine::ParticleSystem> ParticleSystem;
    std::int32_t EmitCount = 1;

    static void Describe(engine::TypeDescription<ParticleEmit>& type);
};

/// Lets sparks fly where the map was tapped.
class OnClickParticles : public engine::Component
{
public:
    std::vector<ParticleEmit> ParticleEmits;

    static void Describe(engine::TypeDescription<OnClickParticles>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void HandleSpawnClickParticlesEvent(const SpawnClickParticlesEvent& event);
};

} // namespace skarn
