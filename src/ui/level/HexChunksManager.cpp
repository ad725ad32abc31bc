#include "ui/level/HexChunksManager.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/camera/CameraController.h"
#include "level/SkarnGame.h"

#include <algorithm>
#include <cmath>

namespace skarn
{
namespace
{

/// Before the whole map, but not so near that chips would grow large on their way.
constexpr float ShareOfCameraDistance = 0.8f;
constexpr float ShortestDistance = 20;

float GetTargetDistance(const LevelPositionTranslator& translator)
{
    const auto* camera = vexa::AGame::Service<vexa::CameraController>();
    const float toMap = camera ? translator.WorldToScreen(camera->LookAtPosition()).z : 0;
    return std::max(ShortestDistance, ShareOfCameraDistance * toMap);
}

} // namespace

void HexChunksManager::OnStarted()
{
    _levelPositionTranslator = vexa::AGame::Service<LevelPositionTranslator>();
    WalletChunksWrapper->OnCurrencyChanged.Add(this, &HexChunksManager::OnCurrencyChanged);
}

void HexChunksManager::OnCreated()
{
    AViewBehaviour::OnCreated();
    // Its own: the next level is built before this one is gone.
    _pooledAdditionObjects.Initialize("Chips", *AdditionChunkTemplate, AdditionPoolSize, true, ParentTransform.Get());
}

void HexChunksManager::OnDestroyed()
{
    _pooledAdditionObjects.Destroy();
    for (const ChunkData& chunk : _activeChunks)
        engine::Destroy(chunk.Object.Get());
    _activeChunks.clear();
    AViewBehaviour::OnDestroyed();
}

void HexChunksManager::OnCurrencyChanged(std::int32_t count, const std::optional<glm::vec3>& position,
                                         const vexa::ABaseCurrencyDefinition*)
{
    if (!position)
        return WalletChunksWrapper->UpdateCurrency(count);
    for (std::int32_t i = 0; i < count; ++i)
    {
        engine::SceneObject& chunk = _pooledAdditionObjects.TakeOut(
            ParentTransform.Get(), *position + glm::vec3(0, 0.1f, 0), glm::quat(1, 0, 0, 0));
        chunk.GetTransform().SetLocalScale(glm::vec3(1));
        _activeChunks.push_back({&chunk});
    }
}

void HexChunksManager::OnFrame()
{
    if (_activeChunks.empty() || !_levelPositionTranslator)
        return;
    const glm::vec3 place = ScreenPosition->Value();
    const glm::vec3 target =
        _levelPositionTranslator->ScreenToWorld({place.x, place.y, GetTargetDistance(*_levelPositionTranslator)});
    const glm::quat rotation =
        _levelPositionTranslator->Camera->GetTransform().Rotation() * engine::Transform::FromEulerAngles({-90, 0, 0});
    for (std::size_t i = _activeChunks.size(); i-- > 0;)
        if (Move(_activeChunks[i], target, rotation))
        {
            _pooledAdditionObjects.Recycle(*_activeChunks[i].Object);
            _activeChunks.erase(_activeChunks.begin() + static_cast<std::ptrdiff_t>(i));
            WalletChunksWrapper->UpdateCurrency(1);
        }
}

bool HexChunksManager::Move(ChunkData& chunk, const glm::vec3& target, const glm::quat& rotation) const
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

void HexChunksManager::Describe(engine::TypeDescription<HexChunksManager>& type)
{
    using Self = HexChunksManager;
    type.Extends<AViewBehaviour>();
    type.Field("ScreenPosition", &Self::ScreenPosition);
    type.Field("WalletChunksWrapper", &Self::WalletChunksWrapper);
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
