/*
 * Emits sparks from one particle system for two sources: amount updates of a
 * DynamicCurrencyOverlay on the same scene object, heard only while this view is shown, and direct
 * calls of SpawnParticles with a point of the screen. Both end in Emit, which wants a position in
 * the world. It is registered as a service from creation to destruction, whether shown or not.
 */
#include "money/overlay/CurrencyChangeParticles.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/Canvas.h"

namespace skarn
{

void CurrencyChangeParticles::Describe(engine::TypeDescription<CurrencyChangeParticles>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Particles", &CurrencyChangeParticles::Particles);
    type.Field("EmitCountPerChange", &CurrencyChangeParticles::EmitCountPerChange);
}

void CurrencyChangeParticles::OnCreated()
{
    AViewBehaviour::OnCreated();
    Particles->Stop();
    vexa::AGame::RegisterService<CurrencyChangeParticles>(this);
}

void CurrencyChangeParticles::OnDestroyed()
{
    vexa::AGame::UnregisterService<CurrencyChangeParticles>(this);
    AViewBehaviour::OnDestroyed();
}

void CurrencyChangeParticles::OnShow()
{
    AViewBehaviour::OnShow();
    if (auto* overlay = GetSceneObject().GetComponent<DynamicCurrencyOverlay>())
        _listening.Add(overlay->OnDisplayedCurrencyUpdatedEvent, this, &CurrencyChangeParticles::OnAmountChanged);
}

void CurrencyChangeParticles::OnHide()
{
    // Each OnShow adds the listener again, so without this a change would spark twice after the
    // second show.
    _listening.Clear();
    AViewBehaviour::OnHide();
}

void CurrencyChangeParticles::OnAmountChanged(DynamicCurrencyOverlayItem& item)
{
    if (const auto* currency = item.CurrencyDefinition())
        Emit(item.AnimationTarget->Position(), EmitCountPerChange, currency->IconColor);
}

void CurrencyChangeParticles::SpawnParticles(const glm::vec2& screenPosition, std::int32_t count,
                                             const engine::Color& color)
{
    // Without a canvas above, or when the point has no place in the world, nothing is emitted.
    const auto* canvas = GetSceneObject().GetComponentInParents<engine::Canvas>();
    if (const auto place = canvas ? canvas->Root().ScreenToWorld(screenPosition) : std::nullopt)
        Emit(*place, count, color);
}

void CurrencyChangeParticles::Emit(const glm::vec3& position, std::int32_t count, const engine::Color& color)
{
    // A system that doesn't simulate in the world takes positions relative to its own transform,
    // so the world position is converted for it.
    const engine::Transform& home = Particles->GetTransform();
    Particles->Emit({.Position = Particles->InWorld ? position : home.InverseTransformPoint(position),
                     .KeepsShape = true,
                     .StartColor = engine::Color32(color)},
                    count);
}

} // namespace skarn
