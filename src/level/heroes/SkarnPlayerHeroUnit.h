#pragma once

#include "level/heroes/SkarnPlayerHeroGraphic.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"

namespace skarn
{

class SkarnHexCell;

/// The hero on the map. It has no saved record and is never taken off the map by itself.
class SkarnPlayerHeroUnit : public engine::Object, public vexa::IVisualMapEntity
{
public:
    engine::Ref<SkarnHexCell> Cell;
    engine::Ref<const SkarnPlayerHeroPreset> CharacterPreset;
    engine::Event<SkarnPlayerHeroUnit&> OnMapEntityMoved;

    void SetGraphic(std::unique_ptr<vexa::IMapEntityGraphic> graphic) { _graphic = std::move(graphic); }
    vexa::IMapEntityGraphic* Graphic() const override { return _graphic.get(); }
    vexa::IMapEntityLocation* EntityLocation() const override;
    /// Of its cell, not of the model.
    glm::vec3 GetPosition() const override;
    /// Places the model; the cell stays.
    void MoveToPosition(const glm::vec3& position);

    // Nothing without a hero's graphic.

    void TriggerChangeBiomeAnimation();
    void TriggerChangeHeightAnimation();
    void TriggerWinAnimation();
    void TriggerLostAnimation();
    void TriggerCastSpellAnimation();
    void SetAnimationScale(float scale);
    void Pause(bool paused);

    // These throw.

    vexa::IMapEntityData* PersistentData() const override;
    std::span<const std::string> Tags() const override;
    void RemoveFromGameWorld() override;
    void Destroy() override;

    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

private:
    template <class... Arguments, class... Values>
    void Ask(void (SkarnPlayerHeroGraphic::*request)(Arguments...), Values... values);

    std::unique_ptr<vexa::IMapEntityGraphic> _graphic;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
};

} // namespace skarn
