#include "ui/UiTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "ui/achievements/AchievementsWindow.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gallery/GalleryControls.h"
#include "ui/gifts/ClaimCurrencyWindowController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/helpers/HeroPortrait.h"
#include "ui/helpers/ProgressPositionShare.h"
#include "ui/helpers/Random2DStars.h"
#include "ui/helpers/SceneHelpers.h"
#include "ui/heroes/HeroesWindowController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/menu/StarTester.h"
#include "ui/screens/SkarnCustomGameScreenController.h"
#include "ui/settings/ToggleSoundButton.h"
#include "ui/windows/LanguageWindowController.h"
#include "ui/windows/PausedLevelDisplay.h"
#include "ui/windows/PauseWindowController.h"
#include "ui/windows/ShopWindowController.h"
#include "ui/windows/SkarnOutOfTurnsWindowController.h"

namespace skarn
{

void RegisterGameUiTypes(engine::TypeRegistry& types)
{
    types.Add<AchievementsEntry>("AchievementsEntry");
    types.Add<AchievementsWindow>("AchievementsWindow");
    types.Add<AchievementsWindowButton>("AchievementsWindowButton");
    types.Add<AfterLevelGiftController>("AfterLevelGiftController");
    types.Add<AfterLevelNewWorldButtonController>("AfterLevelNewWorldButtonController");
    types.Add<ClaimCurrencyWindowController>("ClaimCurrencyWindowController");
    types.Add<GiftWindowController>("GiftWindowController");
    types.Add<GlobalProgressBarController>("GlobalProgressBarController");
    types.Add<GlobalProgressMidChunkController>("GlobalProgressMidChunkController");
    types.Add<SkarnAfterLevelWindowController>("SkarnAfterLevelWindowController");
    types.Add<SkarnOutOfTurnsWindowController>("SkarnOutOfTurnsWindowController");
    types.Add<CampaignPageProgressController>("CampaignPageProgressController");
    types.Add<CoverAlphaQuad>("CoverAlphaQuad");
    types.Add<PlatformObjectDisabler>("PlatformObjectDisabler");
    types.Add<ProgressPositionShare>("ProgressPositionShare");
    types.Add<SkarnCampaignButton>("SkarnCampaignButton");
    types.Add<SkarnCampaignButtonView>("SkarnCampaignButtonView");
    types.Add<SkarnCampaignScreenController>("SkarnCampaignScreenController");
    types.AddEnum<BonusType>("BonusType",
                             {{"Fragments", BonusType::Fragments}, {"Multiplication", BonusType::Multiplication}});
    types.AddEnum<FragmentType>(
        "FragmentType", {{"RandomHero", FragmentType::RandomHero}, {"SelectedHero", FragmentType::SelectedHero}});
    types.AddEnum<GiftType>("GiftType", {{"GiftForStars", GiftType::GiftForStars},
                                         {"GiftForLevels", GiftType::GiftForLevels},
                                         {"GiftForPageCompleted", GiftType::GiftForPageCompleted}});
    types.Add<GalleryControls>("GalleryControls");
    types.Add<HeroPortrait>("HeroPortrait");
    types.Add<HeroAbilityIconController>("HeroAbilityIconController");
    types.Add<HeroAbilityInfoController>("HeroAbilityInfoController");
    types.Add<HeroAbilityLevelProgressController>("HeroAbilityLevelProgressController");
    types.Add<HeroAbilityUpgradeDisplayController>("HeroAbilityUpgradeDisplayController");
    types.Add<HeroesWindowController>("HeroesWindowController");
    types.Add<HeroProgressTile>("HeroProgressTile");
    types.Add<HeroUpgradeNotificationController>("HeroUpgradeNotificationController");
    types.Add<HideBeforeLevelsPlayed>("HideBeforeLevelsPlayed");
    types.Add<LanguageWindowController>("LanguageWindowController");
    types.Add<MenuHeroButtonController>("MenuHeroButtonController");
    types.Add<SkarnCustomGameScreenController>("SkarnCustomGameScreenController");
    types.AddEnum<MuteOptions>("MuteOptions", {{"MuteAll", MuteOptions::MuteAll},
                                               {"MuteMusic", MuteOptions::MuteMusic},
                                               {"MuteEffects", MuteOptions::MuteEffects}});
    types.Add<PausedLevelDisplay>("PausedLevelDisplay");
    types.Add<PauseWindowController>("PauseWindowController");
    types.Add<Random2DStars>("Random2DStars");
    types.Add<ShopWindowController>("ShopWindowController");
    types.Add<SkarnMenuScreenController>("SkarnMenuScreenController");
    types.Add<StarTester>("StarTester");
    types.Add<SyncAudioSettings>("SyncAudioSettings");
    types.Add<SyncObjectPosition>("SyncObjectPosition");
    types.Add<ToggleSoundButton>("ToggleSoundButton");
    types.Add<WorldProgressController>("WorldProgressController");
    types.Add<WorldProgressDisplay>("WorldProgressDisplay");
    types.Add<WorldSelectIcon>("WorldSelectIcon");
    types.Add<WorldSelector>("WorldSelector");
}

} // namespace skarn
