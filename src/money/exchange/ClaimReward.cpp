#include "money/exchange/ClaimReward.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "money/windows/WindowExtensions.h"

namespace skarn
{
namespace
{

/// The place on the canvas of the money at the top that lies over the middle of something on another canvas.
std::optional<glm::vec3> PlaceOnOverlay(const engine::Component* shown)
{
    const auto* extensions = vexa::AGame::Service<WindowExtensions>();
    const ACurrencyOverlay* overlay = extensions ? extensions->CurrencyOverlay.Get() : nullptr;
    if (!shown || !overlay)
        return std::nullopt;
    const auto* canvas = shown->GetSceneObject().GetComponentInParents<engine::Canvas>();
    const auto* target = overlay->GetSceneObject().GetComponentInParents<engine::Canvas>();
    if (!canvas || !target)
        return std::nullopt;
    const auto& area = engine::RectTransform::On(shown->GetSceneObject());
    glm::vec3 place = area.TransformPoint(glm::vec3(area.GetRect().Center(), 0));
    if (const engine::Camera* camera = canvas->SeenThrough())
        place = camera->WorldToScreen(place);
    return target->Root().ScreenToWorld(place);
}

} // namespace

void FlyIn(const std::shared_ptr<vexa::IUpdateCurrencyDisplayValue>& payment, const engine::Component* shownBy)
{
    if (payment)
        payment->Animate(PlaceOnOverlay(shownBy), 0);
}

bool ClaimReward(const vexa::RewardHandle& reward, const vexa::WindowDefinition* claimWindow,
                 const engine::Component* shownBy)
{
    auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    if (!claimer || !reward)
        return false;
    const auto updated = std::make_shared<vexa::UpdatedCurrencies>();
    const bool claimed = claimer->TryClaimSilently(*reward, false, *updated);
    auto* windows = vexa::AGame::Service<vexa::WindowManager>();
    if (updated->Updates.empty() || (claimWindow && windows && windows->OpenWindowOnRoot(claimWindow, updated)))
        return claimed;
    for (const auto& each : updated->Updates)
        FlyIn(each, shownBy);
    return claimed;
}

} // namespace skarn
