#pragma once

#include "hexmap/graphics/MapGraphics.h"
#include "hexmap/units/ABaseUnit.h"

namespace vexa
{

/// Shows a unit while its cell is revealed, with a small piece of interface over it. The unit's own object is its
/// model's.
class UnitGraphic : public AMapEntityGraphic<ABaseUnit>
{
public:
    explicit UnitGraphic(AWorldGraphics* worldGraphics) : WorldGraphics(worldGraphics) {}

    engine::Ref<AWorldGraphics> WorldGraphics;

    using AMapEntityGraphic::UpdateState;
    void UpdateState(ABaseUnit& unit) override;
    void Destroy() override;

protected:
    virtual void OnModelCreated(ABaseUnit& unit) {}
    virtual bool IsVisible(const ABaseUnit& unit) const;
    virtual bool IsUIVisible(const ABaseUnit& unit) const { return IsVisible(unit); }
    glm::vec3 GetPosition(const ABaseUnit& unit) const;

    engine::Ref<IMapObjectUIController> MapObjectUIController;

private:
    void CreateModel(ABaseUnit& unit);
};

/// Of the hex game: scaled and moved as the preset says, and no interface while its cell is still rising.
class HexUnitGraphic : public UnitGraphic
{
public:
    using UnitGraphic::UnitGraphic;
    void Destroy() override;

protected:
    void OnModelCreated(ABaseUnit& unit) override;
    bool IsUIVisible(const ABaseUnit& unit) const override;
};

} // namespace vexa
