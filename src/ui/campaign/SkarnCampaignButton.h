#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "view/controls/Toggles.h"
#include "view/screens/ParentViewBehaviour.h"

namespace skarn
{

/// How a level looks on the campaign's page.
class SkarnCampaignButtonView : public vexa::AViewBehaviour
{
public:
    engine::Ref<engine::Button> NewGameButton;
    /// On once it was won.
    engine::Ref<vexa::AToggleableBehaviour> CompletedToggle;
    /// On with three stars.
    engine::Ref<vexa::AToggleableBehaviour> FullCompletionToggle;
    engine::Ref<vexa::AToggleableBehaviour> IsLockedToggle;
    engine::Ref<engine::Label> LevelNumberText;
    /// The stars, from the first one on.
    engine::Ref<engine::Image> ProgressImage;
    /// Marks the level to play next.
    engine::Ref<engine::SceneObject> LevelSelectorGO;

    static void Describe(engine::TypeDescription<SkarnCampaignButtonView>& type);
};

/// A level on the campaign's page. Pressed, it sends SkarnCampaignScreenController::StartLevelEvent with its number.
class SkarnCampaignButton : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<SkarnCampaignButtonView> View;
    /// Both count from 0.
    std::int32_t WorldIndex = 0;

    std::int32_t LevelNumber() const { return _levelNumber; }
    void SetLevelNumber(std::int32_t levelNumber);
    void UpdateState();

    static void Describe(engine::TypeDescription<SkarnCampaignButton>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnClick();

    std::int32_t _levelNumber = 0;
    engine::Connections _clicks;
};

} // namespace skarn
