#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/gifts/GiftInputArgs.h"
#include "view/controls/DynamicObjectList.h"
#include "view/controls/Toggles.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// So much more for every so many levels.
struct GiftAddition
{
    std::int32_t CurrencyIncrease = 0;
    std::int32_t LevelsForIncrease = 1;

    std::int32_t For(int levels) const { return levels / std::max(1, LevelsForIncrease) * CurrencyIncrease; }
    static void Describe(engine::TypeDescription<GiftAddition>& type);
};

/// One level on the way to the gift.
class GlobalProgressMidChunkController : public engine::Component
{
public:
    void SetCompleted(bool completed);
    void PlayFill(const engine::Delegate<>& onFinished);

    static void Describe(engine::TypeDescription<GlobalProgressMidChunkController>& type);

private:
    engine::Ref<engine::Image> _fillImage;
    std::string _fillSound;
};

/// Counts the levels won in all worlds. Every few of them there is a gift. Those that were not taken, because the
/// player went home or the game was killed, come one by one after the next levels that are won.
class GlobalProgressBarController : public vexa::AViewBehaviour
{
public:
    /// With the gift as parameter.
    static constexpr const char* ClaimLevelGiftEvent = "ClaimLevelGiftEvent";

    /// `isNewlyWon`: the last level is still to be filled by the animation.
    void ShowProgress(bool isNewlyWon);
    void TriggerProgressAnimation(const glm::vec3& fromPosition, const engine::Delegate<>& onFinished);
    bool IsGiftAvailable() const { return _isGiftAvailable; }
    void SetGiftClaimed();

    static void Describe(engine::TypeDescription<GlobalProgressBarController>& type);

protected:
    void OnCreated() override;

private:
    int CountCompletedLevels() const;
    void ShowWon(int levels);
    void FlyParticle(const glm::vec3& fromPosition, const engine::Component& target, const engine::Delegate<>& onThere);
    void FillLastChunk(const engine::Delegate<>& onFinished);
    void OpenGift();

    GiftInputArgs _giftWindowArgs;
    GiftAddition _coinsPerLevel;
    GiftAddition _fragmentsPerLevel;
    std::int32_t _numberOfInitialGifts = 2;
    std::int32_t _progressIntervals = 5;
    engine::Ref<engine::Label> _startText;
    /// How many levels are won. The last one counts when it fills its part.
    engine::Ref<engine::Label> _wonText;
    engine::Ref<engine::Label> _endText;
    engine::Ref<engine::SceneObject> _middleChunkTemplate;
    engine::Ref<engine::SceneObject> _middleChunkParent;
    engine::Ref<vexa::AToggleableBehaviour> _progressLastPartToggle;
    engine::Ref<engine::Image> _progressLastChunkImageFill;
    engine::Ref<engine::Transform> _lastChunkTransform;
    engine::Ref<engine::SceneObject> _lastChunkPulseGO;
    engine::Ref<engine::SceneObject> _particleGO;
    std::string _particleFlySound;
    std::string _fillSound;
    // Seconds.
    float _flyInParticleDuration = 0.5f;
    float _scaleDuration = 0.5f;
    float _fillDuration = 0.5f;

    vexa::DynamicObjectList<GlobalProgressMidChunkController> _middleChunks;
    bool _isNewlyWon = false;
    int _completedLevels = 0;
    int _min = 0;
    int _max = 0;
    /// The gift is for so many.
    int _levelsOfGift = 0;
    bool _isGiftAvailable = false;
};

} // namespace skarn
