#pragma once

#include "engine/motion/AnimatorController.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/units/IBaseUnitData.h"

namespace vexa
{

class HexUnitPreset : public BaseUnitPreset
{
public:
    bool CapableOfCityCapture = false;
    /// Moves the model, when it can be moved.
    engine::Ref<engine::AnimatorController> DefaultAnimator;
    float TemplateScale = 1;

    static void Describe(engine::TypeDescription<HexUnitPreset>& type);
};

/// People: they can rest and take cities.
class LandHexUnitPreset : public HexUnitPreset
{
};

class HexUnitPresetStats : public BaseUnitPresetStats, public IHealableUnit
{
public:
    bool IsHealAvailable() const override { return true; }
    int BaseHealAmount() const override { return _baseHealAmount; }
    static void Describe(engine::TypeDescription<HexUnitPresetStats>& type);

private:
    int _baseHealAmount = 2;
};

} // namespace vexa
