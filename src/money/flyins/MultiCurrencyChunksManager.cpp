#include "money/flyins/MultiCurrencyChunksManager.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"

namespace skarn
{
namespace
{

/// As many chunks as wanted, when there is enough for them; the first ones are larger by 1 when it does not work out.
std::vector<std::int32_t> Split(std::int32_t amount, std::int32_t desiredCount)
{
    const std::int32_t count = std::min(amount, std::max(desiredCount, 1));
    std::vector<std::int32_t> sizes(static_cast<std::size_t>(count), amount / count);
    for (std::int32_t i = 0; i < amount % count; ++i)
        ++sizes[static_cast<std::size_t>(i)];
    return sizes;
}

} // namespace

MultiCurrencyChunksManager::MultiCurrencyChunksManager()
{
    UseUnscaledTime = true;
    AdditionPoolSize = 15;
}

void MultiCurrencyChunksManager::Describe(engine::TypeDescription<MultiCurrencyChunksManager>& type)
{
    type.Extends<AChunksManager>();
    type.Field("SubtractionAppearTime", &MultiCurrencyChunksManager::SubtractionAppearTime);
    type.Field("SubtractionStopDistance", &MultiCurrencyChunksManager::SubtractionStopDistance);
    type.Field("SubtractionStopTime", &MultiCurrencyChunksManager::SubtractionStopTime);
    type.Field("FallDistance", &MultiCurrencyChunksManager::FallDistance);
    type.Field("FallDuration", &MultiCurrencyChunksManager::FallDuration);
}

AChunksManager::Completion MultiCurrencyChunksManager::AnimateCurrency(std::int32_t difference,
                                                                       engine::Transform& target,
                                                                       const vexa::ABaseCurrencyDefinition* currency,
                                                                       const std::optional<glm::vec3>& fromPosition,
                                                                       float delay)
{
    if (difference <= 0)
        return Fall(difference, target, currency);
    if (fromPosition)
        return FlyIn(Split(difference, DesiredChunkCount), target, currency, *fromPosition, delay);
    Deliver(difference, currency);
    return std::make_shared<Completion::element_type>(currency);
}

AChunksManager::Completion
MultiCurrencyChunksManager::AnimateCurrencySpend(std::int32_t difference, engine::Transform& target,
                                                 const vexa::ABaseCurrencyDefinition* currency)
{
    return difference > 0 ? nullptr : Fall(difference, target, currency);
}

engine::TweenHandle MultiCurrencyChunksManager::MakeFall(engine::Transform& chunk, engine::Graphic* icon,
                                                         engine::Graphic* text)
{
    constexpr float rest = 0.2f;
    const float leaving = SubtractionAppearTime + SubtractionStopTime;
    auto fall = engine::TweenSequence::Make();
    fall->Append(engine::TweenMoveBy(chunk, {0, SubtractionStopDistance, 0}, SubtractionAppearTime)
                     ->SetEase(engine::Ease::OutQuad));
    fall->Insert(leaving,
                 engine::TweenMoveBy(chunk, {0, FallDistance, 0}, FallDuration)->SetEase(engine::Ease::InQuad));
    for (engine::Graphic* each : {icon, text})
        if (each)
            fall->Insert(leaving, engine::TweenAlpha(*each, 0, FallDuration));
    fall->AppendInterval(rest);
    return fall;
}

void GlobalMultiCurrencyChunksManager::Deliver(std::int32_t chunkSize, const vexa::ABaseCurrencyDefinition* currency)
{
    vexa::WithPocket(vexa::ICurrencyManager::OwnPocket(currency), [&](auto& own) { own.AddDisplayValue(chunkSize); });
}

} // namespace skarn
