#pragma once

#include "money/flyins/AChunksManager.h"

namespace skarn
{

/// Fly-ins of any currency, each to its own place.
class MultiCurrencyChunksManager : public AChunksManager
{
public:
    MultiCurrencyChunksManager();

    // A spent amount drops, rests, and drops on while it fades. In units of the canvas.
    float SubtractionAppearTime = 0.3f;
    float SubtractionStopDistance = -2;
    float SubtractionStopTime = 0.5f;
    float FallDistance = -5;
    float FallDuration = 0.3f;

    /// Without a place to come from, the difference has arrived at once.
    Completion AnimateCurrency(std::int32_t difference, engine::Transform& target,
                               const vexa::ABaseCurrencyDefinition* currency,
                               const std::optional<glm::vec3>& fromPosition, float delay);
    /// Only shows what is gone; the shown balance is the caller's. Null for what is no loss.
    Completion AnimateCurrencySpend(std::int32_t difference, engine::Transform& target,
                                    const vexa::ABaseCurrencyDefinition* currency);

    static void Describe(engine::TypeDescription<MultiCurrencyChunksManager>& type);

protected:
    engine::TweenHandle MakeFall(engine::Transform& chunk, engine::Graphic* icon, engine::Graphic* text) override;
};

/// Counts what arrives in what is shown of the player's own wallet.
class GlobalMultiCurrencyChunksManager : public MultiCurrencyChunksManager
{
protected:
    void Deliver(std::int32_t chunkSize, const vexa::ABaseCurrencyDefinition* currency) override;
};

} // namespace skarn
