#include "ui/achievements/AchievementsEntry.h"

#include "engine/describe/TypeDescription.h"
#include "services/analytics/IAnalytics.h"

namespace skarn
{

void AchievementsEntry::Initialize(const LeveledAchievement& achievement, SkarnAchievementManager& manager)
{
    _achievement = &achievement;
    _manager = &manager;
    UpdateEntry();
}

void AchievementsEntry::UpdateEntry()
{
    if (!_manager)
        return;
    const std::size_t level = _achievement->CurrentLevel();
    const SubAchievement& step = _achievement->CurrentSubachievement();
    const bool isFinished = step.Unlocked && step.Claimed;
    NameLocalize->SetTerm(_achievement->TitleTerm);
    DescriptionLocalize->SetTerm(_achievement->DescTerm);
    if (!step.Requirements.empty())
        PercentageCompleted->SetText(step.Requirements.front()->GetCurrentDisplayValue() + "/" +
                                     step.Requirements.front()->GetActivationDisplayValue());
    if (const auto reward = _manager->TryGetCurrencyReward(level))
        for (const auto& display : RewardDisplays)
            display->SetAmount(*reward);
    for (std::size_t i = 0; i < Steps.size(); ++i)
    {
        Steps[i]->GetSceneObject().SetActive(i < _achievement->AchievementLevels.size());
        Steps[i]->SetState(i < level || isFinished);
    }
    IsClaimableToggle->SetState(_achievement->IsClaimable());
    FinishedToggle->SetState(isFinished);
}

void AchievementsEntry::OnShow()
{
    ParentViewBehaviour::OnShow();
    _clicks.Add(ClaimButton->OnClick, this, &AchievementsEntry::OnClaim);
    if (_manager)
        _clicks.Add(_manager->OnAchievementProgressCheckSignal, this, &AchievementsEntry::OnProgress);
}

void AchievementsEntry::OnHide()
{
    _clicks.Clear();
    ParentViewBehaviour::OnHide();
}

/// What another one pays may count for this one.
void AchievementsEntry::OnProgress(const LeveledAchievement& achievement)
{
    if (&achievement == _achievement)
        UpdateEntry();
}

void AchievementsEntry::OnClaim()
{
    const auto reward = _manager->TryGetCurrencyReward(_achievement->CurrentLevel());
    if (!_manager->Claim(_achievement->ID()))
        return UpdateEntry();
    if (reward)
        SendGameEvent(ClaimedAchievementEvent,
                      std::make_shared<ClaimAchievementParams>(ClaimAchievementParams{*reward, ClaimButton.Get()}));
    // The next step may be done already.
    _manager->CheckAchievements();
    if (auto* analytics = vexa::AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent("ach_claimed", "id", _achievement->ID());
    UpdateEntry();
}

void AchievementsEntry::Describe(engine::TypeDescription<AchievementsEntry>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("NameLocalize", &AchievementsEntry::NameLocalize);
    type.Field("DescriptionLocalize", &AchievementsEntry::DescriptionLocalize);
    type.Field("PercentageCompleted", &AchievementsEntry::PercentageCompleted);
    type.Field("RewardDisplays", &AchievementsEntry::RewardDisplays);
    type.Field("ClaimButton", &AchievementsEntry::ClaimButton);
    type.Field("Steps", &AchievementsEntry::Steps);
    type.Field("FinishedToggle", &AchievementsEntry::FinishedToggle);
    type.Field("IsClaimableToggle", &AchievementsEntry::IsClaimableToggle);
}

} // namespace skarn
