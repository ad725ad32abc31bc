/*
 * Makes the enums and classes of the effects known to a type registry under text names. A single
 * function does it in two blocks: first the enums, with a name for each listed value, then the
 * classes, each by its name alone. All results go into the registry that is passed in; nothing is
 * kept here. The pairs of text and type are written by hand, so the lists have to be kept in step
 * with the headers.
 */
#include "effects/EffectsTypes.h"

#include "effects/animators/ColorBasicAnimator.h"
#include "effects/animators/DynamicMaterialAnimator.h"
#include "effects/animators/ShinyAnimator.h"
#include "effects/decorations/AnimationBasic.h"
#include "effects/decorations/ParticleSea.h"
#include "effects/decorations/PointsMove.h"
#include "effects/decorations/SpriteSheet.h"
#include "effects/decorations/StarAnimation.h"
#include "effects/pictures/AlphaGroup.h"
#include "effects/pictures/MonoGraphic.h"
#include "effects/scaling/AlignHelper.h"
#include "effects/scaling/CanvasScalerAdvanced.h"
#include "effects/scaling/CanvasScalerCustom.h"
#include "effects/scaling/ScaledObjects.h"
#include "effects/scrolling/FireSpriteSheet.h"
#include "effects/scrolling/MaterialEffects.h"
#include "effects/transforms/TransformAnimatorUltimate.h"
#include "engine/describe/TypeRegistry.h"

namespace pellmore
{

// Whoever needs these names must have had this called on the same registry before. Nothing here
// guards against a second call; what that does is up to the registry.
void RegisterEffectsTypes(engine::TypeRegistry& types)
{
    // The enum is named in angle brackets because the compiler can't deduce it from nested braces.
    // The text on the left is independent of the enumerator on the right: renaming the enumerator
    // leaves the text as it was, and an enumerator that is missing from the list causes no compile
    // error.
    types.AddEnum<BlendMode>("BlendMode", {{"NoAlpha", BlendMode::NoAlpha},
                                           {"Alpha", BlendMode::Alpha},
                                           {"Additive", BlendMode::Additive},
                                           {"Multiply", BlendMode::Multiply},
                                           {"Overlay", BlendMode::Overlay}});
    // Runs from left to right in the groups known from image editors: Darken to DarkerColor,
    // Lighten to LighterColor, Overlay to HardMix, Difference to Divide, and Hue to Luminosity.
    // Multiply and Overlay are in BlendMode too, so such a name is clear only together with its
    // enum.
    types.AddEnum<AdvancedBlendMode>(
        "AdvancedBlendMode",
        {{"Darken", AdvancedBlendMode::Darken},           {"Multiply", AdvancedBlendMode::Multiply},
         {"ColorBurn", AdvancedBlendMode::ColorBurn},     {"LinearBurn", AdvancedBlendMode::LinearBurn},
         {"DarkerColor", AdvancedBlendMode::DarkerColor}, {"Lighten", AdvancedBlendMode::Lighten},
         {"Screen", AdvancedBlendMode::Screen},           {"ColorDodge", AdvancedBlendMode::ColorDodge},
         {"LinearDodge", AdvancedBlendMode::LinearDodge}, {"LighterColor", AdvancedBlendMode::LighterColor},
         {"Overlay", AdvancedBlendMode::Overlay},         {"SoftLight", AdvancedBlendMode::SoftLight},
         {"HardLight", AdvancedBlendMode::HardLight},     {"VividLight", AdvancedBlendMode::VividLight},
         {"LinearLight", AdvancedBlendMode::LinearLight}, {"PinLight", AdvancedBlendMode::PinLight},
         {"HardMix", AdvancedBlendMode::HardMix},         {"Difference", AdvancedBlendMode::Difference},
         {"Exclusion", AdvancedBlendMode::Exclusion},     {"Subtract", AdvancedBlendMode::Subtract},
         {"Divide", AdvancedBlendMode::Divide},           {"Hue", AdvancedBlendMode::Hue},
         {"Saturation", AdvancedBlendMode::Saturation},   {"Color", AdvancedBlendMode::Color},
         {"Luminosity", AdvancedBlendMode::Luminosity}});
    // Begin and End are names in Events as well, where they belong to values of a different type.
    types.AddEnum<TimeEndValue>(
        "TimeEndValue", {{"Begin", TimeEndValue::Begin}, {"End", TimeEndValue::End}, {"Custom", TimeEndValue::Custom}});
    // The Once variants are values of their own, not a flag beside the mode, so code that treats
    // both alike has to test for both. OnPlay has no such variant.
    types.AddEnum<PlayMode>("PlayMode", {{"FromBegin", PlayMode::FromBegin},
                                         {"FromBeginOnce", PlayMode::FromBeginOnce},
                                         {"RandomInTime", PlayMode::RandomInTime},
                                         {"RandomInTimeOnce", PlayMode::RandomInTimeOnce},
                                         {"OnPlay", PlayMode::OnPlay}});
    // The texts repeat the enumerators letter for letter, QuaterSin included. Changing the
    // spelling on one side only would still compile, but then the name in the registry and the
    // name in code would differ.
    types.AddEnum<EaseFunctions>("EaseFunctions", {{"Linear", EaseFunctions::Linear},
                                                   {"QuaterSin", EaseFunctions::QuaterSin},
                                                   {"HalfSin", EaseFunctions::HalfSin},
                                                   {"Sin", EaseFunctions::Sin},
                                                   {"OutQuint", EaseFunctions::OutQuint},
                                                   {"OutElastic", EaseFunctions::OutElastic},
                                                   {"InOutCubic", EaseFunctions::InOutCubic},
                                                   {"InCubic", EaseFunctions::InCubic},
                                                   {"Digital", EaseFunctions::Digital}});
    types.AddEnum<ColorTransition>("ColorTransition",
                                   {{"Alpha", ColorTransition::Alpha}, {"Color", ColorTransition::Color}});
    // Alpha and Color also stand in ColorTransition. The two enums are separate types, so their
    // values don't convert into each other without a cast, even where the names agree.
    types.AddEnum<MaterialTransition>("MaterialTransition",
                                      {{"BrightnessMultiply", MaterialTransition::BrightnessMultiply},
                                       {"BrightnessAdditive", MaterialTransition::BrightnessAdditive},
                                       {"Alpha", MaterialTransition::Alpha},
                                       {"Color", MaterialTransition::Color},
                                       {"Saturation", MaterialTransition::Saturation},
                                       {"Contrast", MaterialTransition::Contrast},
                                       {"Hue", MaterialTransition::Hue}});
    // These names are in capitals, so CUSTOM here and Custom in TimeEndValue are different texts.
    types.AddEnum<ShinyType>("ShinyType", {{"CLASSIC", ShinyType::CLASSIC},
                                           {"LEFT", ShinyType::LEFT},
                                           {"TOP", ShinyType::TOP},
                                           {"CENTER", ShinyType::CENTER},
                                           {"CUSTOM", ShinyType::CUSTOM}});
    // The axes are small letters here but capitals in MoveModes, in the text as well as in the
    // enumerators. A pair can't be copied from one list to the other by changing only the enum.
    types.AddEnum<ScaleMode>("ScaleMode", {{"Together", ScaleMode::Together},
                                           {"x", ScaleMode::x},
                                           {"y", ScaleMode::y},
                                           {"Separately", ScaleMode::Separately}});
    types.AddEnum<MoveModes>(
        "MoveModes", {{"Both", MoveModes::Both}, {"X", MoveModes::X}, {"Y", MoveModes::Y}, {"Off", MoveModes::Off}});
    types.AddEnum<Shape>("Shape", {{"Circle", Shape::Circle},
                                   {"Rectangle", Shape::Rectangle},
                                   {"RectangleUniform", Shape::RectangleUniform},
                                   {"Range", Shape::Range},
                                   {"Position", Shape::Position},
                                   {"PositionByTransform", Shape::PositionByTransform},
                                   {"Path", Shape::Path}});
    types.AddEnum<Events>("Events", {{"Enable", Events::Enable},
                                     {"StartDelayFirstTime", Events::StartDelayFirstTime},
                                     {"Begin", Events::Begin},
                                     {"End", Events::End},
                                     {"OnPlay", Events::OnPlay}});
    // ActionTypes has the same three names and adds more. Something meant for both enums has to be
    // entered in both lists.
    types.AddEnum<Targets>(
        "Targets", {{"Position", Targets::Position}, {"Rotation", Targets::Rotation}, {"Scale", Targets::Scale}});
    types.AddEnum<ActionTypes>("ActionTypes", {{"Position", ActionTypes::Position},
                                               {"Rotation", ActionTypes::Rotation},
                                               {"Scale", ActionTypes::Scale},
                                               {"Renderer", ActionTypes::Renderer},
                                               {"RendererWithChildrens", ActionTypes::RendererWithChildrens},
                                               {"ResetTimer", ActionTypes::ResetTimer},
                                               {"ResetAllTimersChildren", ActionTypes::ResetAllTimersChildren},
                                               {"Play", ActionTypes::Play},
                                               {"Stop", ActionTypes::Stop}});
    // Random and RandomOnce appear again in StartTime; as above, the enum decides which value is
    // meant.
    types.AddEnum<AutoPlayIndex>("AutoPlayIndex", {{"Random", AutoPlayIndex::Random},
                                                   {"RandomOnce", AutoPlayIndex::RandomOnce},
                                                   {"Index", AutoPlayIndex::Index},
                                                   {"IndexOnce", AutoPlayIndex::IndexOnce},
                                                   {"None", AutoPlayIndex::None}});
    types.AddEnum<StartTime>("StartTime", {{"Random", StartTime::Random},
                                           {"RandomOnce", StartTime::RandomOnce},
                                           {"FromStart", StartTime::FromStart},
                                           {"FromStartOnce", StartTime::FromStartOnce}});

    // The only argument is a text, so the class has to be named in angle brackets. A class entered
    // under the name of its neighbour would compile just as well, which makes each pair worth
    // reading twice when lines are copied.
    types.Add<MonoGraphic>("MonoGraphic");
    types.Add<AlphaGroup>("AlphaGroup");
    types.Add<DynamicMaterial>("DynamicMaterial");
    types.Add<DynamicMaterialGroup>("DynamicMaterialGroup");
    types.Add<ColorBasicAnimator>("ColorBasicAnimator");
    types.Add<DynamicMaterialAnimator>("DynamicMaterialAnimator");
    types.Add<ShinyAnimator>("ShinyAnimator");
    // This class, like ClipRotation and InfiniteMove below, has no include of its own name; its
    // declaration comes in through one of the other headers. Removing an include that looks unused
    // can therefore break a line here.
    types.Add<AlphaMaskBasic>("AlphaMaskBasic");
    types.Add<ClipRotation>("ClipRotation");
    types.Add<InfiniteMove>("InfiniteMove");
    types.Add<FireSpriteSheet>("FireSpriteSheet");
    types.Add<TransformAnimatorUltimate>("TransformAnimatorUltimate");
    types.Add<CanvasScalerSettings>("CanvasScalerSettings");
    types.Add<CanvasScalerCustom>("CanvasScalerCustom");
    types.Add<ScaleConstantRatio>("ScaleConstantRatio");
    types.Add<ScaleCustomByCanvas>("ScaleCustomByCanvas");
    types.Add<ScaleImageFullscreen>("ScaleImageFullscreen");
    types.Add<CanvasScalerAdvanced>("CanvasScalerAdvanced");
    types.Add<CanvasScalerShiftY>("CanvasScalerShiftY");
    types.Add<AlignHelper>("AlignHelper");
    types.Add<SpriteSheet>("SpriteSheet");
    types.Add<PointsMove>("PointsMove");
    types.Add<StarAnimation>("StarAnimation");
    types.Add<ParticleSea>("ParticleSea");
    // A further class needs a line in this block and, unless it is already declared through one of
    // the includes, its header at the top.
    types.Add<AnimationBasic>("AnimationBasic");
}

} // namespace pellmore
