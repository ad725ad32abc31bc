/*
 * Moves masks and pictures by adding speed times seconds to offsets or an angle and writing the
 * result to the material. AMaterialEffect calls WriteSettings on enabling and on Refresh, and Move
 * with its updates. The moving values live in the public fields themselves, so what is set there
 * is the starting point, and the motion goes on from there after a pause.
 */
#include "effects/scrolling/MaterialEffects.h"

#include "engine/describe/TypeDescription.h"

namespace pellmore
{
namespace
{

/// An offset that has left its zone at the end where it is heading begins anew at the other one.
float MovedInZone(float offset, float speed, float seconds, const glm::vec2& zone)
{
    // zone.x is the exit and zone.y the entry, so zone.x must lie ahead in the direction of the
    // speed; otherwise the offset is put back to zone.y in each call. With zone (1, -1), speed 0.5
    // and 0.4 seconds, 0.9 becomes 1.1, is past 1 and restarts at -1. What it overshot is dropped,
    // and a speed of 0 makes no jump.
    offset += seconds * speed;
    const bool isPast = (speed > 0 && offset > zone.x) || (speed < 0 && offset < zone.x);
    return zone.x != zone.y && isPast ? zone.y : offset;
}

} // namespace

void AlphaMaskBasic::WriteSettings(engine::Material& material)
{
    // Mask and BlendModeAdd reach the material only here, so a change to them while enabled needs
    // Refresh.
    material.SetTexture("_MainTex2", Mask);
    SetBlending(material, BlendModeAdd);
}

void AlphaMaskBasic::Move(engine::Material& material, float seconds)
{
    static const engine::ShaderName X("_OffestX"), Y("_OffestY");
    // The offsets are not wrapped here; they grow for as long as the effect runs.
    OffsetX += seconds * OffsetXSpeed;
    OffsetY += seconds * OffsetYSpeed;
    material.SetFloat(X, OffsetX);
    material.SetFloat(Y, OffsetY);
}

void AlphaMaskBasic::Describe(engine::TypeDescription<AlphaMaskBasic>& type)
{
    type.Field("Mask", &AlphaMaskBasic::Mask);
    type.Field("OffsetXSpeed", &AlphaMaskBasic::OffsetXSpeed);
    type.Field("OffsetYSpeed", &AlphaMaskBasic::OffsetYSpeed);
    type.Field("OffsetX", &AlphaMaskBasic::OffsetX);
    type.Field("OffsetY", &AlphaMaskBasic::OffsetY);
    type.Field("BlendModeAdd", &AlphaMaskBasic::BlendModeAdd);
}

void ClipRotation::WriteSettings(engine::Material& material)
{
    // Unlike Rotation, this is not rewritten in Move, so a changed ClipY needs Refresh.
    material.SetFloat("_ClipY", ClipY);
}

void ClipRotation::Move(engine::Material& material, float seconds)
{
    static const engine::ShaderName Name("_Rotation");
    Rotation += seconds * RotationSpeed;
    material.SetFloat(Name, Rotation);
}

void ClipRotation::Describe(engine::TypeDescription<ClipRotation>& type)
{
    type.Field("RotationSpeed", &ClipRotation::RotationSpeed);
    type.Field("ClipY", &ClipRotation::ClipY);
    type.Field("Rotation", &ClipRotation::Rotation);
}

void InfiniteMove::WriteSettings(engine::Material& material)
{
    // The keyword follows whether a mask is set, so removing the mask takes effect only after
    // Refresh.
    material.SetKeyword("ALPHA_MASK", static_cast<bool>(Mask));
    material.SetTexture("_MainTex2", Mask);
    SetBlending(material, BlendModeAdd);
}

void InfiniteMove::Move(engine::Material& material, float seconds)
{
    static const engine::ShaderName Picture("_MainTex"), Bright("_Brightness");
    OffsetX = MovedInZone(OffsetX, OffsetXSpeed, seconds, ZoneX);
    OffsetY = MovedInZone(OffsetY, OffsetYSpeed, seconds, ZoneY);
    // Brightness and scale are written along with the offsets, so changes to them show without
    // Refresh.
    material.SetFloat(Bright, Brightness);
    material.SetTextureOffset(Picture, {OffsetX, OffsetY});
    material.SetTextureScale(Picture, {ScaleX, ScaleY});
}

void InfiniteMove::Describe(engine::TypeDescription<InfiniteMove>& type)
{
    type.Field("Mask", &InfiniteMove::Mask);
    type.Field("OffsetXSpeed", &InfiniteMove::OffsetXSpeed);
    type.Field("OffsetYSpeed", &InfiniteMove::OffsetYSpeed);
    type.Field("OffsetX", &InfiniteMove::OffsetX);
    type.Field("OffsetY", &InfiniteMove::OffsetY);
    type.Field("ScaleX", &InfiniteMove::ScaleX);
    type.Field("ScaleY", &InfiniteMove::ScaleY);
    type.Field("Brightness", &InfiniteMove::Brightness);
    type.Field("ZoneX", &InfiniteMove::ZoneX);
    type.Field("ZoneY", &InfiniteMove::ZoneY);
    type.Field("BlendModeAdd", &InfiniteMove::BlendModeAdd);
}

} // namespace pellmore
