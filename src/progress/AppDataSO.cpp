#include "progress/AppDataSO.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void EngagementTimeSO::Describe(engine::TypeDescription<EngagementTimeSO>& type)
{
    type.Field("rec", &EngagementTimeSO::RecordedTimeSeconds);
    type.Field("s", &EngagementTimeSO::TrackingStartTimestamp);
}

void AppDataSO::Describe(engine::TypeDescription<AppDataSO>& type)
{
    type.Field("FirstRunTicks", &AppDataSO::FirstRunTicks);
    type.Field("OpenCount", &AppDataSO::AppOpenCount);
    type.Field("LvlsPlayed", &AppDataSO::LevelsPlayed);
    type.Field("CPage", &AppDataSO::CurrentCampaignPage);
    type.Field("CWorld", &AppDataSO::CurrentWorldIndex);
    type.Field("GiftProgressStars", &AppDataSO::CurrentGiftProgressStars);
    type.Field("MuteA", &AppDataSO::MuteAll);
    type.Field("MuteM", &AppDataSO::MuteMusic);
    type.Field("MuteE", &AppDataSO::MuteEffects);
    type.Field("SpOf", &AppDataSO::SpecialOffersSO);
    type.Field("nOfGifts", &AppDataSO::GiftsClaimed);
    type.Field("vidCompl", &AppDataSO::VideoAdsCompleted);
    type.Field("tutDone", &AppDataSO::TutorialPlayed);
    type.Field("lvlAnimSpd", &AppDataSO::LevelAnimationSpeed);
    type.Field("CoinRewardMult", &AppDataSO::CoinRewardMultiplier);
    type.Field("FragRewardMult", &AppDataSO::FragmentRewardMultiplier);
    type.Field("EnTime", &AppDataSO::EngagementTimeSO);
    type.Field("AppRated", &AppDataSO::AppRated);
    type.Field("AppRateShownTicks", &AppDataSO::AppRateShownTicks);
    type.Field("VisionType", &AppDataSO::SelectedVisionType);
    type.Field("PreregRew", &AppDataSO::PreregRewardReceived);
    type.Field("PreregShown", &AppDataSO::PreregRewardNotificationShown);
    type.Field("lvlGift", &AppDataSO::LevelsRewarded);
    type.Field("NewGiftStars", &AppDataSO::NewGiftStars);
}

} // namespace skarn
