#pragma once

#include "foundation/saving/ASaveObject.h"
#include "progress/SpecialOffersSO.h"

#include <cstdint>

namespace skarn
{

enum class GameSpeed
{
    Normal,
    Fast,
    Fastest
};

/// How far a move uncovers cells beyond the ones it took.
enum class VisionType
{
    radiusOne,
    radiusTwo,
    radiusThree,
    all
};

/// How long the player has had the game open, all runs together.
struct EngagementTimeSO
{
    std::int64_t RecordedTimeSeconds = 0;
    /// Seconds since 1970, UTC; 0 when tracking never began, -1 while it is stopped.
    std::int64_t TrackingStartTimestamp = 0;

    static void Describe(engine::TypeDescription<EngagementTimeSO>& type);
};

/// What the game remembers about the player outside of worlds and wallets. Mark it dirty after a change.
class AppDataSO : public vexa::AJsonSaveObjectDirty
{
public:
    std::int64_t FirstRunTicks = 0;
    /// Starts of the application.
    std::int32_t AppOpenCount = 0;
    /// Won or lost.
    std::int32_t LevelsPlayed = 0;
    std::int32_t CurrentCampaignPage = 0;
    /// The one chosen in the menu, where one may look at locked ones too.
    std::int32_t CurrentWorldIndex = 0;
    /// Towards the next gift.
    std::int32_t CurrentGiftProgressStars = 0;
    /// Won, but not yet seen falling into the gift.
    std::int32_t NewGiftStars = 0;
    bool MuteAll = false;
    bool MuteMusic = false;
    bool MuteEffects = false;
    skarn::SpecialOffersSO SpecialOffersSO;
    std::int32_t GiftsClaimed = 0;
    /// So many levels, won in all worlds, have brought the gifts that were taken.
    std::int32_t LevelsRewarded = 0;
    std::int32_t VideoAdsCompleted = 0;
    bool TutorialPlayed = false;
    GameSpeed LevelAnimationSpeed = GameSpeed::Normal;
    // These two and SelectedVisionType come from the remote configuration; the last values received are kept.
    float CoinRewardMultiplier = 1;
    float FragmentRewardMultiplier = 1;
    skarn::EngagementTimeSO EngagementTimeSO;
    bool AppRated = false;
    /// UTC ticks.
    std::int64_t AppRateShownTicks = 0;
    VisionType SelectedVisionType = VisionType::radiusOne;
    /// The reward for signing up before the game was out.
    bool PreregRewardReceived = false;
    bool PreregRewardNotificationShown = false;

    static void Describe(engine::TypeDescription<AppDataSO>& type);
};

} // namespace skarn
