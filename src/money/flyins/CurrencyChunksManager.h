#pragma once

#include "money/flyins/AChunksManager.h"

namespace skarn
{

/// Fly-ins of one currency, to one place.
class CurrencyChunksManager : public AChunksManager
{
public:
    /// Where chunks arrive, and where spent amounts fall off.
    engine::Ref<engine::Transform> TweenTarget;
    /// In units of the canvas.
    float FallDistance = -100;
    float FallDuration = 1;

    /// Without a place to come from, the difference has arrived at once.
    void OnCurrencyChanged(std::int32_t difference, const std::optional<glm::vec3>& fromPosition,
                           const vexa::ABaseCurrencyDefinition* currency);

    static void Describe(engine::TypeDescription<CurrencyChunksManager>& type);

protected:
    engine::TweenHandle MakeFall(engine::Transform& chunk, engine::Graphic* icon, engine::Graphic* text) override;
};

} // namespace skarn
