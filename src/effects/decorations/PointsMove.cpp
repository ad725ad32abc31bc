/*
 * Moves an object at constant speed towards a target point and turns to the next one when it is
 * near. Enabling copies the markers' positions, so moving a marker later has no effect until the
 * next enabling, which also drops points from AddPosition. TurnToNext reads `_index` and moves it
 * on.
 */
#include "effects/decorations/PointsMove.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <glm/geometric.hpp>

namespace pellmore
{

void PointsMove::OnEnabled()
{
    UpdateInEditorCore::OnEnabled();
    _positions.clear();
    for (const engine::Ref<engine::Transform>& marker : Positions)
        if (marker)
            _positions.push_back(marker->Position());
    Refresh();
}

void PointsMove::Refresh()
{
    const auto start = static_cast<std::size_t>(std::max(IndexStart, 0));
    // Without a point at the start index nothing changes; a fresh component stays finished and
    // does not move.
    if (_positions.size() <= start)
        return;
    _finished = false;
    _index = start;
    _targetPoint = _positions.front();
    if (!FistPositionSet || _positions.size() < 2)
        return;
    GetTransform().SetPosition(_positions[start]);
    _index = (start + 1) % _positions.size();
    _targetPoint = _positions[_index];
}

void PointsMove::OnUpdate()
{
    if (_finished)
        return;
    const glm::vec3 here = GetTransform().Position(), way = _targetPoint - here;
    const float length = glm::length(way), step = Speed * GetDeltaTime();
    // Ends exactly on the target instead of overshooting. From 10 units away, a step of 2 covers a
    // fifth of the way.
    GetTransform().SetPosition(length <= step ? _targetPoint : here + way * (step / length));
    // Turns with less than 1 unit left: a length of 2.5 and a step of 2 leave 0.5.
    if (length - step < 1)
        TurnToNext();
}

void PointsMove::TurnToNext()
{
    if (_index >= _positions.size())
    {
        _index = 0;
        // Without Loop it rests here until Refresh runs again.
        _finished = !Loop;
        if (_finished)
            return;
    }
    const glm::vec3 before = _targetPoint;
    _targetPoint = _positions[_index++];
    DIRECTION_CHANGE.Dispatch(_targetPoint - before);
}

void PointsMove::Describe(engine::TypeDescription<PointsMove>& type)
{
    type.Field("Loop", &PointsMove::Loop);
    type.Field("FistPositionSet", &PointsMove::FistPositionSet);
    type.Field("Speed", &PointsMove::Speed);
    type.Field("Positions", &PointsMove::Positions);
    type.Field("IndexStart", &PointsMove::IndexStart);
    type.Method("Reset", &PointsMove::Reset);
}

} // namespace pellmore
