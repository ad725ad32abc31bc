#include "ui/campaign/SkarnCampaignButton.h"

#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"
#include "ui/campaign/SkarnCampaignScreenController.h"

#include <algorithm>

namespace skarn
{
namespace
{

constexpr float FillOfStars[] = {0, 0.33f, 0.66f, 1};

} // namespace

void SkarnCampaignButton::SetLevelNumber(std::int32_t levelNumber)
{
    _levelNumber = levelNumber;
    UpdateState();
}

void SkarnCampaignButton::UpdateState()
{
    const MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(WorldIndex);
    const bool unlocked = campaign && campaign->IsLevelUnlocked(_levelNumber);
    const LevelData* level = unlocked ? campaign->TryGetLevelData(_levelNumber) : nullptr;
    const int stars = level ? std::min<int>(level->Stars, 3) : 0;

    if (View->LevelNumberText)
        View->LevelNumberText->SetText(std::to_string(_levelNumber + 1));
    if (View->ProgressImage)
        View->ProgressImage->SetFillAmount(FillOfStars[stars]);
    if (View->CompletedToggle)
        View->CompletedToggle->SetState(stars > 0);
    if (View->FullCompletionToggle)
        View->FullCompletionToggle->SetState(stars == 3);
    if (View->IsLockedToggle)
        View->IsLockedToggle->SetState(!unlocked);
    if (View->LevelSelectorGO)
        View->LevelSelectorGO->SetActive(unlocked && !campaign->IsLevelUnlocked(_levelNumber + 1));
    View->NewGameButton->SetInteractable(unlocked);
}

void SkarnCampaignButton::OnShow()
{
    ParentViewBehaviour::OnShow();
    _clicks.Add(View->NewGameButton->OnClick, this, &SkarnCampaignButton::OnClick);
}

void SkarnCampaignButton::OnHide()
{
    _clicks.Clear();
    ParentViewBehaviour::OnHide();
}

void SkarnCampaignButton::OnClick()
{
    SendGameEvent(SkarnCampaignScreenController::StartLevelEvent, _levelNumber);
}

void SkarnCampaignButtonView::Describe(engine::TypeDescription<SkarnCampaignButtonView>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("NewGameButton", &SkarnCampaignButtonView::NewGameButton);
    type.Field("CompletedToggle", &SkarnCampaignButtonView::CompletedToggle);
    type.Field("FullCompletionToggle", &SkarnCampaignButtonView::FullCompletionToggle);
    type.Field("IsLockedToggle", &SkarnCampaignButtonView::IsLockedToggle);
    type.Field("LevelNumberText", &SkarnCampaignButtonView::LevelNumberText);
    type.Field("ProgressImage", &SkarnCampaignButtonView::ProgressImage);
    type.Field("LevelSelectorGO", &SkarnCampaignButtonView::LevelSelectorGO);
}

void SkarnCampaignButton::Describe(engine::TypeDescription<SkarnCampaignButton>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("View", &SkarnCampaignButton::View);
}

} // namespace skarn
