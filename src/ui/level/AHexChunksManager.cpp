#include "ui/level/AHexChunksManager.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "level/SkarnGame.h"

#include <algorithm>
#include <cmath>

namespace skarn
{

void AHexChunksManager::OnStarted()
{
    _levelPositionTranslator = vexa::AGame::Service<LevelPositionTranslator>();
}

void AHexChunksManager::OnCreated()
{
    AViewBehaviour::OnCreated();
    // Its own: the next level is built before this one is gone.
    _pooledAdditionObjects.Initialize("Chips", *AdditionChunkTemplate, AdditionPoolSize, true, ParentTransform.Get());
}

void AHexChunksManager::OnDestroyed()
{
    _pooledAdditionObjects.Destroy();
    for (const ChunkData& chunk : _activeChunks)
        engine::Destroy(chunk.Object.Get());
    _activeChunks.clear();
    AViewBehaviour::OnDestroyed();
}

void AHexChunksManager::Launch(std::int32_t count, const glm::vec3& position)
{
    for (std::int32_t i = 0; i < count; ++i)
    {
        engine::SceneObject& chunk = _pooledAdditionObjects.TakeOut(
            ParentTransform.Get(), position + glm::vec3(0, 0.1f, 0), glm::quat(1, 0, 0, 0));
        chunk.GetTransform().SetLocalScale(glm::vec3(1));
        _activeChunks.push_back({&chunk});
    }
}

void AHexChunksManager::OnFrame()
{
    if (_activeChunks.empty() || !_levelPositionTranslator)
        return;
    const glm::vec3 target = FindTarget(*_levelPositionTranslator);
    const glm::quat rotation =
        _levelPositionTranslator->Camera->GetTransform().Rotation() * engine::Transform::FromEulerAngles({-90, 0, 0});
    for (std::size_t i = _activeChunks.size(); i-- > 0;)
        if (Move(_activeChunks[i], target, rotation))
        {
            _pooledAdditionObjects.Recycle(*_activeChunks[i].Object);
            _activeChunks.erase(_activeChunks.begin() + static_cast<std::ptrdiff_t>(i));
            OnChunkArrived();
        }
}

bool AHexChunksManager::Move(ChunkData& chunk, const glm::vec3& target, const glm::quat& rotation) const
{
    chunk.Progress += engine::Clock::Get().DeltaTime() * AnimationSpeed;
    engine::Transform& transform = chunk.Object->GetTransform();
    const float left = std::max(0.0f, 1 - chunk.Progress / ScaleDuration);
    transform.SetLocalScale(glm::vec3(glm::mix(TargetScale, 1.0f, left * left)));
    const float flown = (chunk.Progress - CollectionStartTime) / CollectionDuration;
    if (flown >= 1)
        return true;
    if (flown > 0)
    {
        const float now = std::pow(flown, 4.0f);
        transform.SetPosition(
            glm::mix(transform.Position(), target, (now - chunk.CollectionProgress) / (1 - chunk.CollectionProgress)));
        transform.SetRotation(glm::normalize(glm::lerp(transform.Rotation(), rotation, DeltaRotationTowardsCamera)));
        chunk.CollectionProgress = now;
    }
    return false;
}

void AHexChunksManager::Describe(engine::TypeDescription<AHexChunksManager>& type)
{
    using Self = AHexChunksManager;
    type.Extends<AViewBehaviour>();
    type.Field("AdditionChunkTemplate", &Self::AdditionChunkTemplate);
    type.Field("AdditionPoolSize", &Self::AdditionPoolSize);
    type.Field("ParentTransform", &Self::ParentTransform);
    type.Field("AnimationSpeed", &Self::AnimationSpeed);
    type.Field("DeltaRotationTowardsCamera", &Self::DeltaRotationTowardsCamera);
    type.Field("CollectionDuration", &Self::CollectionDuration);
    type.Field("CollectionStartTime", &Self::CollectionStartTime);
    type.Field("ScaleDuration", &Self::ScaleDuration);
    type.Field("TargetScale", &Self::TargetScale);
}

} // namespace skarn
