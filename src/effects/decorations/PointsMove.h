#pragma once

#include "effects/update/UpdateInEditorCore.h"
#include "engine/base/Signal.h"
#include "engine/object/Transform.h"

namespace pellmore
{

/// Walks its object from point to point.
class PointsMove : public UpdateInEditorCore
{
public:
    bool Loop = false;
    /// Begins at the first point; else it walks there from where it stands.
    bool FistPositionSet = false;
    /// Units a second.
    float Speed = 0;
    /// Marks the points; they are read when it is enabled.
    std::vector<engine::Ref<engine::Transform>> Positions;
    int IndexStart = 0;

    /// Turns towards another point: the way from the old one to the new one.
    engine::Event<const glm::vec3&> DIRECTION_CHANGE;

    void AddPosition(const glm::vec3& point) { _positions.push_back(point); }
    /// From the start on.
    void Reset() { Refresh(); }

    static void Describe(engine::TypeDescription<PointsMove>& type);

private:
    void OnEnabled() override;
    void OnUpdate() override;
    void Refresh();
    void TurnToNext();

    std::vector<glm::vec3> _positions;
    glm::vec3 _targetPoint{0};
    std::size_t _index = 0;
    bool _finished = true;
};

} // namespace pellmore
