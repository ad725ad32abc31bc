#include "graphics/effects/OnClickParticles.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/Transform.h"

namespace skarn
{

void ParticleEmit::Describe(engine::TypeDescription<ParticleEmit>& type)
{
    type.Field("ParticleSystem", &ParticleEmit::ParticleSystem);
    type.Field("EmitCount", &ParticleEmit::EmitCount);
}

void OnClickParticles::Describe(engine::TypeDescription<OnClickParticles>& type)
{
    type.Field("ParticleEmits", &OnClickParticles::ParticleEmits);
}

void OnClickParticles::OnCreated()
{
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
        bus->Register(this, &OnClickParticles::HandleSpawnClickParticlesEvent);
    for (const ParticleEmit& emit : ParticleEmits)
        if (emit.ParticleSystem)
            emit.ParticleSystem->Stop();
}

void OnClickParticles::OnDestroyed()
{
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
        bus->Unregister(this, &OnClickParticles::HandleSpawnClickParticlesEvent);
}

void OnClickParticles::HandleSpawnClickParticlesEvent(const SpawnClickParticlesEvent& event)
{
    for (const ParticleEmit& emit : ParticleEmits)
        if (emit.ParticleSystem)
        {
            const glm::vec3 place = emit.ParticleSystem->InWorld
                                        ? event.Position
                                        : emit.ParticleSystem->GetTransform().InverseTransformPoint(event.Position);
            emit.ParticleSystem->Emit({.Position = place, .KeepsShape = true}, emit.EmitCount);
        }
}

} // namespace skarn
