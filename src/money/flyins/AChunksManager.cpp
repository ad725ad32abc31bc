#include "money/flyins/AChunksManager.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "foundation/tweens/TweenExtensions.h"
#include "money/displays/CurrencyDisplay.h"
#include "money/flyins/CurrencyChunk.h"

#include <numeric>

using vexa::ABaseCurrencyDefinition;

namespace skarn
{

void AChunksManager::Describe(engine::TypeDescription<AChunksManager>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("ParentTransform", &AChunksManager::ParentTransform);
    type.Field("UseUnscaledTime", &AChunksManager::UseUnscaledTime);
    type.Field("CreateGlobalPoolIfMissing", &AChunksManager::CreateGlobalPoolIfMissing);
    type.Field("AdditionPoolUniqueID", &AChunksManager::AdditionPoolUniqueID);
    type.Field("SubtractionPoolUniqueID", &AChunksManager::SubtractionPoolUniqueID);
    type.Field("AdditionChunkTemplate", &AChunksManager::AdditionChunkTemplate);
    type.Field("SubtractionChunkTemplate", &AChunksManager::SubtractionChunkTemplate);
    type.Field("AdditionPoolSize", &AChunksManager::AdditionPoolSize);
    type.Field("SubtractionPoolSize", &AChunksManager::SubtractionPoolSize);
    type.Field("DesiredChunkCount", &AChunksManager::DesiredChunkCount);
    type.Field("TimeIntervalBetweenChunks", &AChunksManager::TimeIntervalBetweenChunks);
    type.Field("TweenDuration", &AChunksManager::TweenDuration);
    type.Field("MaxParabolaAmplitude", &AChunksManager::MaxParabolaAmplitude);
    type.Field("AlphaAnimDuration", &AChunksManager::AlphaAnimDuration);
    type.Field("AnimateScale", &AChunksManager::AnimateScale);
    type.Field("FromScale", &AChunksManager::FromScale);
    type.Field("ToScale", &AChunksManager::ToScale);
    type.Field("AdditionEase", &AChunksManager::AdditionEase);
    type.Field("RandomStartRotation", &AChunksManager::RandomStartRotation);
    type.Field("StartRotation", &AChunksManager::StartRotation);
    type.Field("AnimateRotation", &AChunksManager::AnimateRotation);
    type.Field("EndRotation", &AChunksManager::EndRotation);
}

// --- Pools ---

void AChunksManager::OnShow()
{
    AViewBehaviour::OnShow();
    if (!ParentTransform)
        ParentTransform = dynamic_cast<engine::RectTransform*>(&GetTransform());
    if (CreateGlobalPoolIfMissing && !vexa::AGame::IsServiceRegistered<vexa::SceneObjectPools>())
        vexa::AGame::RegisterService<vexa::SceneObjectPools>(&engine::Context::Get<vexa::SceneObjectPools>());
    _additions = PoolFor(AdditionPoolUniqueID, AdditionChunkTemplate, AdditionPoolSize);
    _subtractions = PoolFor(SubtractionPoolUniqueID, SubtractionChunkTemplate, SubtractionPoolSize);
}

AChunksManager::Pool AChunksManager::PoolFor(const std::string& id, const engine::Ref<engine::SceneObject>& chunk,
                                             std::int32_t size) const
{
    auto* pools = vexa::AGame::Service<vexa::SceneObjectPools>();
    if (!pools || !chunk || !ParentTransform)
        return nullptr;
    const Pool existing = pools->GetPool(id);
    return existing ? existing : pools->CreatePool(id, chunk.Get(), size, true, &ParentTransform->GetSceneObject());
}

/// The last manager that uses a pool takes it along.
void AChunksManager::LetGo(Pool& pool)
{
    auto* pools = vexa::AGame::Service<vexa::SceneObjectPools>();
    constexpr int mineAndTheListOfPools = 2;
    if (pools && pool && pool.use_count() <= mineAndTheListOfPools)
        pools->DestroyPool(pool->ObjectID);
    pool = nullptr;
}

engine::SceneObject* AChunksManager::TakeOut(const Pool& pool) const
{
    return pool && ParentTransform ? &pool->TakeOut(&ParentTransform->GetSceneObject(), false) : nullptr;
}

// --- Flights ---

AChunksManager::GroupHandle AChunksManager::Begin(engine::Transform& target, const ABaseCurrencyDefinition* currency)
{
    auto group = std::make_shared<Group>();
    group->Target = &target;
    group->Currency = currency;
    _groups.push_back(group);
    return group;
}

AChunksManager::Completion AChunksManager::FlyIn(std::vector<std::int32_t> sizes, engine::Transform& target,
                                                 const ABaseCurrencyDefinition* currency, const glm::vec3& fromPosition,
                                                 float delay)
{
    const GroupHandle group = Begin(target, currency);
    group->FromPosition = fromPosition;
    group->Waiting = std::move(sizes);
    std::ranges::reverse(group->Waiting);
    if (IsVisible())
        StartRoutine(Launch(group, delay));
    else
        LandAll();
    return group->Completed;
}

engine::Routine AChunksManager::Launch(GroupHandle group, float delay)
{
    if (delay > 0)
        co_await engine::Seconds(delay);
    while (!group->Waiting.empty())
    {
        LaunchNext(group);
        co_await engine::Seconds(TimeIntervalBetweenChunks);
    }
}

void AChunksManager::LaunchNext(const GroupHandle& group)
{
    const std::int32_t size = group->Waiting.back();
    group->Waiting.pop_back();
    engine::SceneObject* chunk = group->Target ? TakeOut(_additions) : nullptr;
    if (!chunk)
        return Arrive(group, size);

    if (auto* display = chunk->GetComponent<CurrencyDisplay>())
    {
        display->SetAmount(size);
        display->SetCurrencyDefinition(group->Currency.Get());
    }
    else if (auto* plain = chunk->GetComponent<CurrencyChunk>())
    {
        plain->SetValue(size);
        if (group->Currency)
            plain->SetCurrency(*group->Currency);
    }
    Send(group, {chunk, _additions, MakeFlight(*chunk, *group), size});
}

engine::TweenHandle AChunksManager::MakeFlight(engine::SceneObject& chunk, Group& group)
{
    engine::Transform& transform = chunk.GetTransform();
    const glm::vec3 start = ParentTransform->InverseTransformPoint(group.FromPosition);
    transform.SetLocalPosition({start.x, start.y, 0});
    transform.SetLocalEulerAngles({0, 0, RandomStartRotation ? StartRotation.RandomValue() : 0});
    transform.SetLocalScale(glm::vec3(FromScale));

    const float amplitude = vexa::MinMaxPair{-MaxParabolaAmplitude, MaxParabolaAmplitude}.RandomValue();
    auto flight = engine::TweenSequence::Make();
    flight->Append(vexa::DOMoveParabola(transform, *group.Target, glm::vec3(0), {0, 0, 1}, amplitude, TweenDuration)
                       ->SetEase(AdditionEase));
    if (AnimateScale)
        flight->Insert(0, engine::TweenScale(transform, ToScale, TweenDuration)->SetEase(AdditionEase));
    if (AnimateRotation)
        flight->Insert(0, engine::TweenLocalRotation(transform, {0, 0, EndRotation.RandomValue()}, TweenDuration));
    if (auto* image = chunk.GetComponentInChildren<engine::Image>())
    {
        image->SetAlpha(0);
        flight->Insert(0, engine::TweenAlpha(*image, 1, std::min(AlphaAnimDuration, TweenDuration)));
    }
    return flight;
}

AChunksManager::Completion AChunksManager::Fall(std::int32_t difference, engine::Transform& target,
                                                const ABaseCurrencyDefinition* currency)
{
    const GroupHandle group = Begin(target, currency);
    engine::SceneObject* chunk = IsVisible() ? TakeOut(_subtractions) : nullptr;
    if (!chunk)
    {
        Arrive(group, 0);
        return group->Completed;
    }
    chunk->GetTransform().SetPosition(target.Position());
    auto* shown = chunk->GetComponent<CurrencyChunk>();
    if (shown)
    {
        shown->SetValue(difference);
        if (currency)
            shown->SetCurrency(*currency);
    }
    engine::Graphic* icon = shown ? shown->Icon.Get() : nullptr;
    engine::Graphic* text = shown ? shown->Value.Get() : nullptr;
    for (engine::Graphic* each : {icon, text})
        if (each)
            each->SetAlpha(1);
    Send(group, {chunk, _subtractions, MakeFall(chunk->GetTransform(), icon, text)});
    return group->Completed;
}

void AChunksManager::Send(const GroupHandle& group, Chunk chunk)
{
    chunk.Course->SetUnscaledTime(UseUnscaledTime)->SetOwner(this);
    chunk.Course->OnComplete.Add(this, [this, group, course = chunk.Course.get()] { Land(group, course); });
    group->Flying.push_back(std::move(chunk));
}

void AChunksManager::Land(const GroupHandle& group, const engine::Tween* course)
{
    const auto at = std::ranges::find_if(group->Flying, [&](const Chunk& each) { return each.Course.get() == course; });
    if (at == group->Flying.end())
        return;
    const Chunk landed = *at;
    group->Flying.erase(at);
    if (landed.Object)
        landed.From->Recycle(*landed.Object);
    Arrive(group, landed.Size);
}

void AChunksManager::Arrive(const GroupHandle& group, std::int32_t size)
{
    if (group->Waiting.empty() && group->Flying.empty() && std::erase(_groups, group))
        group->Completed->Dispatch(group->Currency.Get());
    if (size)
        Deliver(size, group->Currency.Get());
}

void AChunksManager::LandAll()
{
    while (!_groups.empty())
    {
        const GroupHandle group = _groups.front();
        std::int32_t rest = std::accumulate(group->Waiting.begin(), group->Waiting.end(), 0);
        group->Waiting.clear();
        for (const Chunk& each : std::exchange(group->Flying, {}))
        {
            each.Course->Kill();
            if (each.Object)
                each.From->Recycle(*each.Object);
            rest += each.Size;
        }
        Arrive(group, rest);
    }
}

void AChunksManager::OnHide()
{
    LandAll();
    AViewBehaviour::OnHide();
}

void AChunksManager::OnDestroyed()
{
    AViewBehaviour::OnDestroyed();
    LetGo(_additions);
    LetGo(_subtractions);
}

} // namespace skarn
