#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "money/overlay/DynamicCurrencyOverlay.h"

namespace skarn
{

/// Sparks where an amount changes. Stands beside the overlay; others ask it for sparks in the colour of their currency.
class CurrencyChangeParticles : public vexa::AViewBehaviour
{
public:
    engine::Ref<engine::ParticleSystem> Particles;
    std::int32_t EmitCountPerChange = 3;

    /// At a point of the screen.
    void SpawnParticles(const glm::vec2& screenPosition, std::int32_t count, const engine::Color& color);

    static void Describe(engine::TypeDescription<CurrencyChangeParticles>& type);

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnAmountChanged(DynamicCurrencyOverlayItem& item);
    void Emit(const glm::vec3& position, std::int32_t count, const engine::Color& color);

    engine::Connections _listening;
};

} // namespace skarn
