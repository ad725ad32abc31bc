#include "ui/achievements/AchievementsWindow.h"

#include "engine/describe/TypeDescription.h"
#include "ui/gifts/Payout.h"

#include <algorithm>

using vexa::AGame;

namespace skarn
{
namespace
{

SkarnAchievementManager* Manager()
{
    return dynamic_cast<SkarnAchievementManager*>(AGame::Service<AAchievementsManager>());
}

} // namespace

void AchievementsWindow::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    auto* manager = Manager();
    if (!manager)
        return Entries.DeactivateAll();
    manager->CheckAchievements();
    std::vector<const LeveledAchievement*> ordered;
    for (const LeveledAchievement& achievement : manager->Achievements())
        ordered.push_back(&achievement);
    std::ranges::stable_partition(ordered, &LeveledAchievement::IsClaimable);
    const int count = static_cast<int>(ordered.size());
    Entries.ActivateFirstXItems(count, true);
    for (int i = 0; i < count; ++i)
        Entries[i]->Initialize(*ordered[static_cast<std::size_t>(i)], *manager);
    Entries.DeactivateRest(count);
}

void AchievementsWindow::OnShow()
{
    WindowControllerExtended::OnShow();
    AchievementScroll->SetPosition({0, 1});
}

void AchievementsWindow::HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param)
{
    if (eventID != AchievementsEntry::ClaimedAchievementEvent)
        return WindowControllerExtended::HandleGameEvent(eventID, stopPropagation, param);
    stopPropagation = true;
    if (const auto* claimed = param.As<ClaimAchievementParams>())
        FlyIn(Pay(claimed->Reward, vexa::DirtyFlag::OnEndOfFrame), claimed->Source.Get());
}

void AchievementsWindow::Describe(engine::TypeDescription<AchievementsWindow>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("Entries", &AchievementsWindow::Entries);
    type.Field("AchievementScroll", &AchievementsWindow::AchievementScroll);
}

void AchievementsWindowButton::OnCreated()
{
    auto* manager = AGame::Service<AAchievementsManager>();
    if (manager)
    {
        manager->OnAchievementUnlockedSignal.Add(this, &AchievementsWindowButton::UpdateNotification);
        manager->OnAchievementClaimedSignal.Add(this, &AchievementsWindowButton::UpdateNotification);
    }
    ShowNotification();
}

void AchievementsWindowButton::ShowNotification()
{
    const auto* manager = AGame::Service<AAchievementsManager>();
    const auto waiting = manager ? std::ranges::count_if(manager->Achievements(), &LeveledAchievement::IsClaimable) : 0;
    Notification->SetActive(waiting > 0);
    if (Count)
        Count->SetText(std::to_string(waiting));
}

void AchievementsWindowButton::Describe(engine::TypeDescription<AchievementsWindowButton>& type)
{
    type.Field("Notification", &AchievementsWindowButton::Notification);
    type.Field("Count", &AchievementsWindowButton::Count);
}

} // namespace skarn
