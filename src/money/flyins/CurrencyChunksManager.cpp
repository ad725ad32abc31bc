#include "money/flyins/CurrencyChunksManager.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"

#include <cmath>

namespace skarn
{
namespace
{

/// Equal chunks; the last one takes what is left over.
std::vector<std::int32_t> Split(std::int32_t amount, std::int32_t desiredCount)
{
    const float share = static_cast<float>(amount) / static_cast<float>(std::max(desiredCount, 1));
    const std::int64_t size = static_cast<std::int64_t>(std::ceil(share));
    std::vector<std::int32_t> sizes;
    while (amount > 0)
    {
        sizes.push_back(amount >= 2 * size ? static_cast<std::int32_t>(size) : amount);
        amount -= sizes.back();
    }
    return sizes;
}

} // namespace

void CurrencyChunksManager::Describe(engine::TypeDescription<CurrencyChunksManager>& type)
{
    type.Extends<AChunksManager>();
    type.Field("TweenTarget", &CurrencyChunksManager::TweenTarget);
    type.Field("FallDistance", &CurrencyChunksManager::FallDistance);
    type.Field("FallDuration", &CurrencyChunksManager::FallDuration);
}

void CurrencyChunksManager::OnCurrencyChanged(std::int32_t difference, const std::optional<glm::vec3>& fromPosition,
                                              const vexa::ABaseCurrencyDefinition* currency)
{
    if (difference > 0 && fromPosition && TweenTarget)
    {
        FlyIn(Split(difference, DesiredChunkCount), *TweenTarget, currency, *fromPosition);
        return;
    }
    if (difference <= 0 && TweenTarget)
        Fall(difference, *TweenTarget, currency);
    if (difference)
        Deliver(difference, currency);
}

engine::TweenHandle CurrencyChunksManager::MakeFall(engine::Transform& chunk, engine::Graphic* icon,
                                                    engine::Graphic* text)
{
    constexpr float rest = 0.25f;
    const float half = FallDuration / 2;
    auto fall = engine::TweenSequence::Make();
    fall->Append(engine::TweenMoveBy(chunk, {0, FallDistance, 0}, FallDuration)->SetEase(AdditionEase));
    for (engine::Graphic* each : {icon, text})
        if (each)
            fall->Insert(half, engine::TweenAlpha(*each, 0, half));
    fall->AppendInterval(rest);
    return fall;
}

} // namespace skarn
