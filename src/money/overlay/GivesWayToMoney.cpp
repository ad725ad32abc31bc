#include "money/overlay/GivesWayToMoney.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/RectTransform.h"
#include "money/windows/WindowExtensions.h"

namespace skarn
{
namespace
{

constexpr float FadeSeconds = 0.15f;

} // namespace

void GivesWayToMoney::OnFrame()
{
    const auto* extensions = vexa::AGame::Service<WindowExtensions>();
    const bool isCovered = extensions && extensions->CurrencyOverlay &&
                           extensions->CurrencyOverlay->Covers(engine::RectTransform::On(GetSceneObject()));
    if (isCovered != std::exchange(_isAway, isCovered))
        engine::FadeTo(*GetSceneObject().GetComponent<engine::CanvasGroup>(), isCovered ? 0 : 1, FadeSeconds);
}

} // namespace skarn
