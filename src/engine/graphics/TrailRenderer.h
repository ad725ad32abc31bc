#pragma once

#include "engine/base/Curve.h"
#include "engine/graphics/ARenderer.h"
#include "engine/graphics/Sprite.h"

#include <deque>

namespace engine
{

/// A band that follows the object's way for a while. Disabled, it forgets the way.
class TrailRenderer : public ARenderer
{
public:
    /// Seconds that a point of the way lasts.
    float Time = 0.5f;
    float Width = 1;
    /// From the object to the end of the band, from 0 to 1.
    Curve WidthAlong;
    Gradient ColorAlong;
    /// The object has to move this far for a new point.
    float MinDistance = 0.1f;
    bool Glows = true;
    /// Its lower edge lies at the object.
    Ref<engine::Sprite> Sprite;

    void Clear() { _points.clear(); }

    static void Describe(TypeDescription<TrailRenderer>& type);

private:
    struct Point
    {
        glm::vec3 Position;
        float Age;
    };

    void OnDisabled() override;
    void OnLateFrame() override;
    void Collect(const DrawView& view, DrawList& list) override;
    void Build(const glm::vec3& eye);

    std::deque<Point> _points; // Newest first.
    Mesh _mesh;
};

} // namespace engine
