#include "ui/menu/WorldSelectIcon.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace skarn
{

void WorldSelectIcon::OnStarted()
{
    if (WorldButton)
        WorldButton->OnClick.Add(this, &WorldSelectIcon::TellIfLocked);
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
    _levelsToUnlock = targetProgress;
    LockedOverlayGO->SetActive(!unlocked);
    if (UnlockedGO)
        UnlockedGO->SetActive(unlocked);
    if (Flames)
        Flames->SetActive(unlocked && icon == BurningWorld);
}

void WorldSelectIcon::TellIfLocked()
{
    if (!_unlocked)
        Notice.Tell(_levelsToUnlock, WorldImage->GetSprite());
}

void WorldSelectIcon::Describe(engine::TypeDescription<WorldSelectIcon>& type)
{
    type.Field("WorldImage", &WorldSelectIcon::WorldImage);
    type.Field("ProgressText", &WorldSelectIcon::ProgressText);
    type.Field("ProgressImage", &WorldSelectIcon::ProgressImage);
    type.Field("LockedOverlayGO", &WorldSelectIcon::LockedOverlayGO);
    type.Field("UnlockedGO", &WorldSelectIcon::UnlockedGO);
    type.Field("Flames", &WorldSelectIcon::Flames);
    type.Field("BurningWorld", &WorldSelectIcon::BurningWorld);
    type.Field("WorldButton", &WorldSelectIcon::WorldButton);
    type.Field("Notice", &WorldSelectIcon::Notice);
    type.Field("LockedWorldColor", &WorldSelectIcon::LockedWorldColor);
}

} // namespace skarn
