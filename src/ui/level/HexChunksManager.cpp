#include "ui/level/HexChunksManager.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/camera/CameraController.h"
#include "level/SkarnGame.h"

#include <algorithm>

namespace skarn
{
namespace
{

/// Before the whole map, but not so near that chips would grow large on their way.
constexpr float ShareOfCameraDistance = 0.8f;
constexpr float ShortestDistance = 20;

float GetTargetDistance(const LevelPositionTranslator& translator)
{
    const auto* camera = vexa::AGame::Service<vexa::CameraController>();
    const float toMap = camera ? translator.WorldToScreen(camera->LookAtPosition()).z : 0;
    return std::max(ShortestDistance, ShareOfCameraDistance * toMap);
}

} // namespace

void HexChunksManager::OnStarted()
{
    AHexChunksManager::OnStarted();
    WalletChunksWrapper->OnCurrencyChanged.Add(this, &HexChunksManager::OnCurrencyChanged);
}

void HexChunksManager::OnCurrencyChanged(std::int32_t count, const std::optional<glm::vec3>& position,
                                         const vexa::ABaseCurrencyDefinition*)
{
    if (position)
        Launch(count, *position);
    else
        WalletChunksWrapper->UpdateCurrency(count);
}

glm::vec3 HexChunksManager::FindTarget(const LevelPositionTranslator& translator) const
{
    const glm::vec3 place = ScreenPosition->Value();
    return translator.ScreenToWorld({place.x, place.y, GetTargetDistance(translator)});
}

void HexChunksManager::Describe(engine::TypeDescription<HexChunksManager>& type)
{
    type.Extends<AHexChunksManager>();
    type.Field("ScreenPosition", &HexChunksManager::ScreenPosition);
    type.Field("WalletChunksWrapper", &HexChunksManager::WalletChunksWrapper);
}

} // namespace skarn
