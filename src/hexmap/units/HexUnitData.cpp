#include "hexmap/units/HexUnitData.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

int HexUnitData::Change(int& value, int newValue, engine::Event<int, int>* event)
{
    const int change = newValue - value;
    if (change == 0)
        return 0;
    value = newValue;
    if (event)
        event->Dispatch(newValue, change);
    NotifyDataChange();
    return change;
}

int HexUnitData::SetHitPoints(int amount, bool notify)
{
    return ChangeHitPointsBy(amount - HitPoints(), notify) != 0 ? HitPoints() : 0;
}

int HexUnitData::ChangeHitPointsBy(int byAmount, bool notify)
{
    const int points = std::clamp(HitPoints() + byAmount, 0, std::max(TotalHitPoints(), 0));
    return Change(PersistentData->HitPoints, points, notify ? &OnHitPointsChanged : nullptr);
}

void HexUnitData::SetMovementPoints(int points)
{
    Change(PersistentData->MovementPoints, std::clamp(points, 0, std::max(TotalMovementPoints(), 0)),
           &OnMovementPointsChanged);
}

void HexUnitData::SetActionPoints(int points)
{
    Change(PersistentData->ActionPoints, std::clamp(points, 0, std::max(TotalActionPoints(), 0)),
           &OnActionPointsChanged);
}

void HumanoidHexUnitData::SetCanCaptureCity(bool state)
{
    if (_canCaptureCity == state)
        return;
    _canCaptureCity = state;
    OnCanCaptureChanged.Dispatch(state);
}

bool HumanoidHexUnitData::IsHealAvailable() const
{
    const auto* healable = dynamic_cast<const IHealableUnit*>(&Stats());
    return healable && healable->IsHealAvailable();
}

int HumanoidHexUnitData::BaseHealAmount() const
{
    const auto* healable = dynamic_cast<const IHealableUnit*>(&Stats());
    return healable ? healable->BaseHealAmount() : 0;
}

void HexUnitPreset::Describe(engine::TypeDescription<HexUnitPreset>& type)
{
    type.Extends<BaseUnitPreset>();
    type.Field("CapableOfCityCapture", &HexUnitPreset::CapableOfCityCapture);
    type.Field("DefaultAnimator", &HexUnitPreset::DefaultAnimator);
    type.Field("TemplateScale", &HexUnitPreset::TemplateScale);
}

void HexUnitPresetStats::Describe(engine::TypeDescription<HexUnitPresetStats>& type)
{
    type.Extends<BaseUnitPresetStats>();
    type.Field("_baseHealAmount", &HexUnitPresetStats::_baseHealAmount);
}

} // namespace vexa
