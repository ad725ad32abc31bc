#pragma once

#include "effects/scrolling/AMaterialEffect.h"

namespace pellmore
{

/// Lets a mask that repeats move over the picture.
class AlphaMaskBasic : public AMaterialEffect
{
public:
    engine::Ref<engine::Texture> Mask;
    /// Widths and heights of the picture in a second.
    float OffsetXSpeed = 0;
    float OffsetYSpeed = 0;
    float OffsetX = 0;
    float OffsetY = 0;
    /// Adds its light to what is behind.
    bool BlendModeAdd = false;

    static void Describe(engine::TypeDescription<AlphaMaskBasic>& type);

private:
    const char* ShaderName() const override { return "pm/AlphaMaskRepeat"; }
    void WriteSettings(engine::Material& material) override;
    void Move(engine::Material& material, float seconds) override;
};

/// Turns the picture about its middle and cuts it off below a height.
class ClipRotation : public AMaterialEffect
{
public:
    /// In radians a second.
    float RotationSpeed = 0;
    /// In parts of the picture's height.
    float ClipY = 0;
    float Rotation = 0;

    static void Describe(engine::TypeDescription<ClipRotation>& type);

private:
    const char* ShaderName() const override { return "pm/anim/ClipRotation"; }
    void WriteSettings(engine::Material& material) override;
    void Move(engine::Material& material, float seconds) override;
};

/// Lets the picture scroll through its own rectangle without end.
class InfiniteMove : public AMaterialEffect
{
public:
    /// Cuts it out; none shows all.
    engine::Ref<engine::Texture> Mask;
    float OffsetXSpeed = 0;
    float OffsetYSpeed = 0;
    float OffsetX = 0;
    float OffsetY = 0;
    float ScaleX = 1;
    float ScaleY = 1;
    float Brightness = 1;
    /// Where an offset jumps, and where to. Two equal values let it run on.
    glm::vec2 ZoneX{0};
    glm::vec2 ZoneY{0};
    bool BlendModeAdd = false;

    static void Describe(engine::TypeDescription<InfiniteMove>& type);

private:
    const char* ShaderName() const override { return "pm/anim/InfiniteMove2"; }
    void WriteSettings(engine::Material& material) override;
    void Move(engine::Material& material, float seconds) override;
};

} // namespace pellmore
