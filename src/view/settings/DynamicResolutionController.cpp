/*
 * Lets a button step the resolution factor and shows the state on a label. The state isn't stored
 * here: GetCurrentScale derives it from the DynamicResolution service each time, for the next step
 * as well as for the text. The click handler is attached only between OnShow and OnHide.
 */
#include "view/settings/DynamicResolutionController.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/display/DynamicResolution.h"

namespace vexa
{

void DynamicResolutionController::OnShow()
{
    AViewBehaviour::OnShow();
    UpdateGraphic();
    if (Button)
        Button->OnClick.Add(this, &DynamicResolutionController::SwitchDynamicResolution);
}

void DynamicResolutionController::OnHide()
{
    AViewBehaviour::OnHide();
    if (Button)
        Button->OnClick.Remove(this, &DynamicResolutionController::SwitchDynamicResolution);
}

DynamicResolutionController::DynamicScale DynamicResolutionController::GetCurrentScale()
{
    const auto* resolution = AGame::Service<DynamicResolution>();
    if (!resolution)
        return DynamicScale::Unavailable;
    const float factor = resolution->DynamicResolutionFactor();
    // Factors between the steps count as the next higher one: 0.3 is Half and 0.6 is Full.
    return factor <= 0.25f ? DynamicScale::Quarter : factor <= 0.5f ? DynamicScale::Half : DynamicScale::Full;
}

void DynamicResolutionController::SwitchDynamicResolution()
{
    // Indexed by the present DynamicScale, so the order has to match the enum: Full gives 0.5,
    // Half 0.25, Quarter 1. The first entry only fills the place of Unavailable.
    constexpr float next[] = {0, 0.5f, 0.25f, 1};
    if (auto* resolution = AGame::Service<DynamicResolution>())
        resolution->SetDynamicResolutionFactor(next[static_cast<int>(GetCurrentScale())]);
    UpdateGraphic();
}

void DynamicResolutionController::UpdateGraphic()
{
    // In the order of DynamicScale, too. The names are also the ends of the localization terms, so
    // changing one changes the term.
    constexpr const char* names[] = {"Unavailable", "Full", "Half", "Quarter"};
    if (!StateText)
        return;
    const char* name = names[static_cast<int>(GetCurrentScale())];
    if (auto* localize = StateText->GetSceneObject().GetComponent<engine::Localize>())
        localize->SetTerm(StateTerms + name);
    else
        StateText->SetText(name);
}

void DynamicResolutionController::Describe(engine::TypeDescription<DynamicResolutionController>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("StateText", &DynamicResolutionController::StateText);
    type.Field("StateTerms", &DynamicResolutionController::StateTerms);
    type.Field("Button", &DynamicResolutionController::Button);
}

} // namespace vexa
