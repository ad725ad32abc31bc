#include "ui/menu/WorldSelectIcon.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "view/toasts/InGameNotificationManager.h"

#include <algorithm>

namespace skarn
{

void WorldSelectIcon::OnStarted()
{
    if (WorldButton)
        WorldButton->OnClick.Add(this, &WorldSelectIcon::OnClick);
}

void WorldSelectIcon::SetState(bool unlocked, const engine::Ref<engine::Sprite>& icon, int currentProgress,
                               int targetProgress)
{
    _unlocked = unlocked;
    WorldImage->SetSprite(icon);
    WorldImage->SetColor(unlocked ? engine::Color::White() : LockedWorldColor);
    const int progress = std::min(currentProgress, targetProgress);
    if (ProgressText)
        ProgressText->SetText(fmt::format("{}/{}", progress, targetProgress));
    if (ProgressImage)
        ProgressImage->SetFillAmount(targetProgress > 0 ? static_cast<float>(progress) / targetProgress : 1);
    LockedWorldDescTranslation.LocalizeParams = {
        std::make_shared<vexa::IntLocalizeParam>("levelsToUnlock", targetProgress)};
    LockedOverlayGO->SetActive(!unlocked);
    if (UnlockedGO)
        UnlockedGO->SetActive(unlocked);
}

void WorldSelectIcon::OnClick()
{
    auto* notifications = vexa::AGame::Service<vexa::IInGameNotificationManager>();
    if (_unlocked || (_cooldown && !_cooldown->Done()) || !notifications)
        return;
    notifications->ShowNotification(std::make_shared<vexa::UniversalDescInGameNotification>(
        LockedWorldTitleTerm, LockedWorldDescTranslation, engine::Color::White(), WorldImage->GetSprite()));
    _cooldown = StartRoutine(CoolDown());
}

engine::Routine WorldSelectIcon::CoolDown()
{
    co_await engine::Seconds(NotificationCD);
}

void WorldSelectIcon::Describe(engine::TypeDescription<WorldSelectIcon>& type)
{
    type.Field("WorldImage", &WorldSelectIcon::WorldImage);
    type.Field("ProgressText", &WorldSelectIcon::ProgressText);
    type.Field("ProgressImage", &WorldSelectIcon::ProgressImage);
    type.Field("LockedOverlayGO", &WorldSelectIcon::LockedOverlayGO);
    type.Field("UnlockedGO", &WorldSelectIcon::UnlockedGO);
    type.Field("WorldButton", &WorldSelectIcon::WorldButton);
    type.Field("NotificationCD", &WorldSelectIcon::NotificationCD);
    type.Field("LockedWorldTitleTerm", &WorldSelectIcon::LockedWorldTitleTerm);
    type.Field("LockedWorldDescTranslation", &WorldSelectIcon::LockedWorldDescTranslation);
    type.Field("LockedWorldColor", &WorldSelectIcon::LockedWorldColor);
}

} // namespace skarn
