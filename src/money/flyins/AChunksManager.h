#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Promise.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "foundation/pools/SceneObjectPools.h"
#include "foundation/values/ValueTypes.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// Lets money fly in, in chunks that each bring a part of it, and fall off when it is spent. Whatever is still on its
/// way when this view is hidden or destroyed arrives at once: the shown balance is never left behind.
class AChunksManager : public vexa::AViewBehaviour
{
public:
    /// Told once, with the currency, when the last chunk has arrived.
    using Completion = std::shared_ptr<engine::Promise<const vexa::ABaseCurrencyDefinition*>>;

    /// Chunks are made and fly in it; this object when there is none.
    engine::Ref<engine::RectTransform> ParentTransform;
    /// Chunks go on while the game's time stands still.
    bool UseUnscaledTime = false;
    bool CreateGlobalPoolIfMissing = true;
    // Managers that name the same pools share them.
    std::string AdditionPoolUniqueID;
    std::string SubtractionPoolUniqueID;
    /// Has a CurrencyDisplay or a CurrencyChunk.
    engine::Ref<engine::SceneObject> AdditionChunkTemplate;
    /// Has a CurrencyChunk.
    engine::Ref<engine::SceneObject> SubtractionChunkTemplate;
    std::int32_t AdditionPoolSize = 5;
    std::int32_t SubtractionPoolSize = 5;

    std::int32_t DesiredChunkCount = 10;
    float TimeIntervalBetweenChunks = 0.08f;
    float TweenDuration = 0.75f;
    /// In the world; to either side.
    float MaxParabolaAmplitude = 0.5f;
    float AlphaAnimDuration = 0.5f;
    bool AnimateScale = false;
    float FromScale = 1;
    float ToScale = 1;
    engine::Ease AdditionEase = engine::Ease::InCubic;
    // In degrees.
    bool RandomStartRotation = false;
    vexa::MinMaxPair StartRotation{-180, 180};
    bool AnimateRotation = false;
    vexa::MinMaxPair EndRotation{0, 0};

    static void Describe(engine::TypeDescription<AChunksManager>& type);

protected:
    /// Flies chunks of these sizes, one after the other.
    Completion FlyIn(std::vector<std::int32_t> sizes, engine::Transform& target,
                     const vexa::ABaseCurrencyDefinition* currency, const glm::vec3& fromPosition, float delay = 0);
    /// Shows what is gone.
    Completion Fall(std::int32_t difference, engine::Transform& target, const vexa::ABaseCurrencyDefinition* currency);
    /// How a chunk falls and fades. It lies at the target, seen in full.
    virtual engine::TweenHandle MakeFall(engine::Transform& chunk, engine::Graphic* icon, engine::Graphic* text) = 0;
    /// So much has arrived.
    virtual void Deliver(std::int32_t chunkSize, const vexa::ABaseCurrencyDefinition* currency) {}

    void OnShow() override;
    void OnHide() override;
    void OnDestroyed() override;

private:
    using Pool = std::shared_ptr<vexa::PooledObjects>;
    struct Chunk
    {
        engine::Ref<engine::SceneObject> Object;
        Pool From;
        engine::TweenHandle Course;
        std::int32_t Size = 0;
    };
    /// One change on its way.
    struct Group
    {
        engine::Ref<const vexa::ABaseCurrencyDefinition> Currency;
        engine::Ref<engine::Transform> Target;
        glm::vec3 FromPosition{0};
        /// Sizes of the chunks that have not started, the next one last.
        std::vector<std::int32_t> Waiting;
        std::vector<Chunk> Flying;
        Completion Completed = std::make_shared<Completion::element_type>();
    };
    using GroupHandle = std::shared_ptr<Group>;

    GroupHandle Begin(engine::Transform& target, const vexa::ABaseCurrencyDefinition* currency);
    engine::Routine Launch(GroupHandle group, float delay);
    void LaunchNext(const GroupHandle& group);
    engine::TweenHandle MakeFlight(engine::SceneObject& chunk, Group& group);
    /// Null without a pool.
    engine::SceneObject* TakeOut(const Pool& pool) const;
    void Send(const GroupHandle& group, Chunk chunk);
    void Land(const GroupHandle& group, const engine::Tween* course);
    void Arrive(const GroupHandle& group, std::int32_t size);
    void LandAll();

    Pool PoolFor(const std::string& id, const engine::Ref<engine::SceneObject>& chunk, std::int32_t size) const;
    static void LetGo(Pool& pool);

    Pool _additions;
    Pool _subtractions;
    std::vector<GroupHandle> _groups;
};

} // namespace skarn
