#pragma once

#include "campaign/achievements/SkarnAchievementManager.h"
#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "money/displays/CurrencyDisplay.h"
#include "view/controls/Toggles.h"
#include "view/screens/ParentViewBehaviour.h"

namespace skarn
{

/// What a claimed achievement pays, and where on the screen that comes from.
struct ClaimAchievementParams
{
    vexa::CurrencyAmountInt Reward;
    engine::Ref<const engine::Component> Source;
};

/// One achievement in the list: what to do, how far that is done, and its reward.
class AchievementsEntry : public vexa::ParentViewBehaviour
{
public:
    /// With ClaimAchievementParams: the window pays.
    static constexpr const char* ClaimedAchievementEvent = "ClaimedAchievementEvent";

    engine::Ref<engine::Localize> NameLocalize;
    engine::Ref<engine::Localize> DescriptionLocalize;
    engine::Ref<engine::Label> PercentageCompleted;
    /// On the button, and beside the count.
    std::vector<engine::Ref<CurrencyDisplay>> RewardDisplays;
    engine::Ref<engine::Button> ClaimButton;
    /// One for each step; those that the achievement has not are hidden.
    std::vector<engine::Ref<vexa::AToggleableBehaviour>> Steps;
    engine::Ref<vexa::AToggleableBehaviour> FinishedToggle;
    engine::Ref<vexa::AToggleableBehaviour> IsClaimableToggle;

    void Initialize(const LeveledAchievement& achievement, SkarnAchievementManager& manager);
    void UpdateEntry();

    static void Describe(engine::TypeDescription<AchievementsEntry>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnClaim();
    void OnProgress(const LeveledAchievement& achievement);

    /// It lives as long as its manager.
    const LeveledAchievement* _achievement = nullptr;
    engine::Ref<SkarnAchievementManager> _manager;
    engine::Connections _clicks;
};

} // namespace skarn
