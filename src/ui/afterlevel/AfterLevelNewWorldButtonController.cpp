#include "ui/afterlevel/AfterLevelNewWorldButtonController.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"

#include <algorithm>

namespace skarn
{
namespace
{

constexpr float LockedAlpha = 0.6f;
constexpr float FadeSeconds = 1;

} // namespace

void AfterLevelNewWorldButtonController::Initialize(int targetWorld, bool enable)
{
    _targetWorld = targetWorld;
    _shouldShowButton = false;
    _isTargetWorldUnlocked = false;
    _hasWorldJustOpened = false;
    EnableClick(false);
    ShowButton(false);

    const auto* levels = vexa::AGame::Service<SkarnLevelManager>();
    if (!enable || !levels || targetWorld < 0 || targetWorld >= static_cast<int>(levels->WorldPresets.size()))
        return;
    const MainCampaignSO* target = GlobalData::GetWorldCampaignData(targetWorld);
    const MainCampaignSO* current = GlobalData::GetWorldCampaignData(GlobalData::ApplicationData().CurrentWorldIndex);
    if (!target || target->TryGetLevelData(0) || !current)
        return;

    const AWorldDefinitionPreset& world = *levels->WorldPresets[static_cast<std::size_t>(targetWorld)];
    _requiredLevels = world.RequiredLevelsForUnlock();
    WorldName->SetTerm(world.TitleTerm);
    WorldImage->SetSprite(world.WorldImage);
    if (TextProgress)
        TextProgress->SetText(
            fmt::format("{}/{}", std::min(_requiredLevels, current->GetCompletedLevelsCount()), _requiredLevels));
    _isTargetWorldUnlocked = world.IsUnlocked();
    _hasWorldJustOpened = _isTargetWorldUnlocked && current->GetCompletedLevelsCount() == _requiredLevels;
    UnlockedToggle->SetState(_isTargetWorldUnlocked);
    Words->SetAlpha(_isTargetWorldUnlocked ? 1 : LockedAlpha);
    _shouldShowButton = true;
}

void AfterLevelNewWorldButtonController::EnableClick(bool enable)
{
    ButtonGroup->SetInteractable(_isShown && enable);
    ButtonGroup->SetBlocksTaps(_isShown && enable);
}

void AfterLevelNewWorldButtonController::ShowButton(bool show)
{
    _isShown = show && _shouldShowButton;
    if (_isShown)
        engine::TweenAlpha(*ButtonGroup, 1, FadeSeconds);
    else
        ButtonGroup->SetAlpha(0);
}

void AfterLevelNewWorldButtonController::OnShow()
{
    ParentViewBehaviour::OnShow();
    _clicks.Add(NewWorldButton->OnClick, this, &AfterLevelNewWorldButtonController::OnClick);
}

void AfterLevelNewWorldButtonController::OnHide()
{
    _clicks.Clear();
    ParentViewBehaviour::OnHide();
}

void AfterLevelNewWorldButtonController::OnClick()
{
    if (!_shouldShowButton)
        return;
    if (!_isTargetWorldUnlocked)
        return Notice.Tell(_requiredLevels, WorldImage->GetSprite());
    _shouldShowButton = false;
    GlobalData::ApplicationData().CurrentWorldIndex = _targetWorld;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    SendGameEvent(NewWorldClickedEventID);
}

void AfterLevelNewWorldButtonController::Describe(engine::TypeDescription<AfterLevelNewWorldButtonController>& type)
{
    using Self = AfterLevelNewWorldButtonController;
    type.Extends<ParentViewBehaviour>();
    type.Field("NewWorldButton", &Self::NewWorldButton);
    type.Field("ButtonGroup", &Self::ButtonGroup);
    type.Field("Words", &Self::Words);
    type.Field("TextProgress", &Self::TextProgress);
    type.Field("WorldName", &Self::WorldName);
    type.Field("WorldImage", &Self::WorldImage);
    type.Field("UnlockedToggle", &Self::UnlockedToggle);
    type.Field("Notice", &Self::Notice);
}

} // namespace skarn
