#pragma once

#include "foundation/pools/PooledObjects.h"
#include "view/screens/ABaseViewBehaviour.h"

#include <optional>

namespace skarn
{

class LevelPositionTranslator;

/// Lets chips fly from land that was won to what it fills.
class AHexChunksManager : public vexa::AViewBehaviour
{
public:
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

    static void Describe(engine::TypeDescription<AHexChunksManager>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnStarted() override;

    void Launch(std::int32_t count, const glm::vec3& position);
    /// Where in the world they fly to.
    virtual glm::vec3 FindTarget(const LevelPositionTranslator& translator) const = 0;
    virtual void OnChunkArrived() {}

private:
    struct ChunkData
    {
        engine::Ref<engine::SceneObject> Object;
        float Progress = 0;
        float CollectionProgress = 0;
    };

    void OnFrame() override;
    /// True when it has arrived.
    bool Move(ChunkData& chunk, const glm::vec3& target, const glm::quat& rotation) const;

    engine::Ref<LevelPositionTranslator> _levelPositionTranslator;
    vexa::PooledObjects _pooledAdditionObjects;
    std::vector<ChunkData> _activeChunks;
};

} // namespace skarn
