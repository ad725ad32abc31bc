#pragma once

#include "engine/graphics/Camera.h"
#include "foundation/pools/PooledObjects.h"
#include "foundation/variables/Variables.h"
#include "money/flyins/WalletChunks.h"

namespace skarn
{

class LevelPositionTranslator;

/// Lets a chip fly from every cell that was won to the level's progress, which grows when it arrives.
class HexChunksManager : public vexa::AViewBehaviour
{
public:
    /// Where they fly to: the end of the progress.
    engine::Ref<vexa::Vector3Variable> ScreenPosition;
    /// Tells what was won, and is told what has arrived.
    engine::Ref<skarn::WalletChunksWrapper> WalletChunksWrapper;
    engine::Ref<engine::SceneObject> AdditionChunkTemplate;
    std::int32_t AdditionPoolSize = 5;
    engine::Ref<engine::SceneObject> ParentTransform;
    float AnimationSpeed = 1;
    /// So much of the way it turns in each frame.
    float DeltaRotationTowardsCamera = 0.04f;
    // Seconds: it shrinks, waits and flies.
    float CollectionDuration = 1;
    float CollectionStartTime = 0.8f;
    float ScaleDuration = 0.5f;
    float TargetScale = 0.25f;

    static void Describe(engine::TypeDescription<HexChunksManager>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    struct ChunkData
    {
        engine::Ref<engine::SceneObject> Object;
        float Progress = 0;
        float CollectionProgress = 0;
    };

    void OnStarted() override;
    void OnFrame() override;
    void OnCurrencyChanged(std::int32_t count, const std::optional<glm::vec3>& position,
                           const vexa::ABaseCurrencyDefinition* currency);
    /// True when it has arrived.
    bool Move(ChunkData& chunk, const glm::vec3& target, const glm::quat& rotation) const;

    engine::Ref<LevelPositionTranslator> _levelPositionTranslator;
    vexa::PooledObjects _pooledAdditionObjects;
    std::vector<ChunkData> _activeChunks;
};

} // namespace skarn
