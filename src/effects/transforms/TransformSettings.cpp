#include "effects/transforms/TransformSettings.h"

#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void Settings::Describe(engine::TypeDescription<Settings>& type)
{
    type.Field("AdvancedTiming", &Settings::AdvancedTiming);
    type.Field("TimeSettings", &Settings::TimeSettings);
}

void RotationSettings::Describe(engine::TypeDescription<RotationSettings>& type)
{
    type.Extends<Settings>();
    type.Field("AngleSettings", &RotationSettings::AngleSettings);
    type.Field("AngleRange", &RotationSettings::AngleRange);
    type.Field("AngleShift", &RotationSettings::AngleShift);
    type.Field("ReverseRotation", &RotationSettings::ReverseRotation);
    type.Field("UseLocalSpace", &RotationSettings::UseLocalSpace);
}

void ScaleSettings::Describe(engine::TypeDescription<ScaleSettings>& type)
{
    type.Extends<Settings>();
    type.Field("ScaleMode", &ScaleSettings::ScaleMode);
    type.Field("ScaleRange", &ScaleSettings::ScaleRange);
    type.Field("ScaleRangeX", &ScaleSettings::ScaleRangeX);
    type.Field("ScaleRangeY", &ScaleSettings::ScaleRangeY);
}

void RotationByDirectioan::Describe(engine::TypeDescription<RotationByDirectioan>& type)
{
    type.Field("MinimalDistance", &RotationByDirectioan::MinimalDistance);
    type.Field("FlipScaleY", &RotationByDirectioan::FlipScaleY);
    type.Field("InverseFlip", &RotationByDirectioan::InverseFlip);
}

void PositionSettings::Describe(engine::TypeDescription<PositionSettings>& type)
{
    type.Extends<Settings>();
    type.Field("MoveMode", &PositionSettings::MoveMode);
    type.Field("RotationByDirection", &PositionSettings::RotationByDirection);
    type.Field("RotationSetting", &PositionSettings::RotationSetting);
    type.Field("Shape", &PositionSettings::Shape);
    type.Field("StartPosition", &PositionSettings::StartPosition);
    type.Field("Range", &PositionSettings::Range);
    type.Field("From", &PositionSettings::From);
    type.Field("To", &PositionSettings::To);
    type.Field("StartTransform", &PositionSettings::StartTransform);
    type.Field("EndTransform", &PositionSettings::EndTransform);
    type.Field("Path", &PositionSettings::Path);
    type.Field("ContinueToStart", &PositionSettings::ContinueToStart);
}

} // namespace pellmore
