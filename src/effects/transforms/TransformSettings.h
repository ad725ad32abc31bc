#pragma once

#include "effects/timing/TimeControler.h"
#include "engine/object/Transform.h"

namespace pellmore
{

/// What all three channels of a transform animator share.
struct Settings
{
    /// The channel follows a timing of its own, and rests where it is while that is in a delay.
    bool AdvancedTiming = false;
    TimeControler TimeSettings;

    static void Describe(engine::TypeDescription<Settings>& type);
};

struct RotationSettings : Settings
{
    /// Swings between two angles instead of turning round.
    bool AngleSettings = false;
    glm::vec2 AngleRange{90, -90};
    float AngleShift = 0;
    /// With the clock.
    bool ReverseRotation = true;
    bool UseLocalSpace = false;

    static void Describe(engine::TypeDescription<RotationSettings>& type);
};

enum class ScaleMode
{
    Together,
    x,
    y,
    Separately
};

struct ScaleSettings : Settings
{
    pellmore::ScaleMode ScaleMode = pellmore::ScaleMode::Together;
    glm::vec2 ScaleRange{1, 1.25f};
    glm::vec2 ScaleRangeX{1, 1.25f};
    glm::vec2 ScaleRangeY{1.25f, 1};

    static void Describe(engine::TypeDescription<ScaleSettings>& type);
};

enum class MoveModes
{
    Both,
    X,
    Y,
    Off
};

enum class Shape
{
    Circle = 1,
    Rectangle,
    /// As long for each side.
    RectangleUniform,
    /// From a whole range below the start to half a range above it.
    Range,
    Position,
    PositionByTransform,
    Path
};

/// How something looks where it is going.
struct RotationByDirectioan
{
    /// It turns only after so much way.
    float MinimalDistance = 0.35f;
    /// Nothing stands on its head when it goes to the left.
    bool FlipScaleY = false;
    bool InverseFlip = false;

    static void Describe(engine::TypeDescription<RotationByDirectioan>& type);
};

struct PositionSettings : Settings
{
    MoveModes MoveMode = MoveModes::Both;
    bool RotationByDirection = false;
    RotationByDirectioan RotationSetting;
    pellmore::Shape Shape = pellmore::Shape::Range;
    /// The middle of a circle or rectangle.
    glm::vec2 StartPosition{0};
    glm::vec2 Range{0};
    /// Of the shape Position.
    glm::vec2 From{0};
    glm::vec2 To{0};
    engine::Ref<engine::Transform> StartTransform;
    engine::Ref<engine::Transform> EndTransform;
    std::vector<glm::vec3> Path;
    /// Begins the path anew after its end.
    bool ContinueToStart = true;

    static void Describe(engine::TypeDescription<PositionSettings>& type);
};

} // namespace pellmore
