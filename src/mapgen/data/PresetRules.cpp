#include "mapgen/data/PresetRules.h"

#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace vexa
{

float MaskDefinition::ApplyMaskEffect(float height) const
{
    switch (Effect)
    {
    case MaskEffect::NoEffect:
        return height;
    case MaskEffect::Constant:
        return Value;
    case MaskEffect::Multiplication:
        return Value * height;
    case MaskEffect::Addition:
        return Value + height;
    }
    throw std::out_of_range("Heights are masked in an unknown way");
}

void MapObjectPresetWeight::Describe(engine::TypeDescription<MapObjectPresetWeight>& type)
{
    type.Field("MapObjectPreset", &MapObjectPresetWeight::MapObjectPreset);
    type.Field("Weight", &MapObjectPresetWeight::Weight);
}

void MaskDefinition::Describe(engine::TypeDescription<MaskDefinition>& type)
{
    type.Field("Effect", &MaskDefinition::Effect);
    type.Field("Value", &MaskDefinition::Value);
}

void MapObjectPresetMask::Describe(engine::TypeDescription<MapObjectPresetMask>& type)
{
    type.Field("MapObjectPreset", &MapObjectPresetMask::MapObjectPreset);
    type.Extends<MaskDefinition>();
}

void ObjectReplacement::Describe(engine::TypeDescription<ObjectReplacement>& type)
{
    type.Field("NewPreset", &ObjectReplacement::NewPreset);
    type.Field("ReplacementBy", &ObjectReplacement::ReplacementBy);
    type.Field("Count", &ObjectReplacement::Count);
    type.Field("Ratio", &ObjectReplacement::Ratio);
}

} // namespace vexa
