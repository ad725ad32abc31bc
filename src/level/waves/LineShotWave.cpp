/*
 * Wins cells along straight lines and sends one projectile down each. ConvertLines walks the
 * lines, commits all their cells together and leaves a list of flights. MoveProjectiles then
 * places the projectiles by the radius of the ring instead of a clock of their own, so they keep
 * pace with it.
 */
#include "level/waves/LineShotWave.h"

#include <algorithm>

namespace skarn
{
namespace
{

constexpr float HeightOverGround = 1;
/// From the first shot of a level on.
constexpr float WaveOffset = -10;

} // namespace

void LineShotWave::ConvertLines(SkarnHexCell& center, bool shootsAnyway)
{
    // Set before the lines are walked, since TakeLine gives every target this height to keep the
    // flights level.
    _start = center.GetTransform().Position() + glm::vec3(0, HeightOverGround, 0);
    for (const vexa::Direction direction : _directions)
        TakeLine(center, direction, shootsAnyway);
    for (const Flight& flight : _flights)
        _maxDistance = std::max(_maxDistance, flight.Distance);
    Convert(_taken);
    Looks().ChangeWaveOffset = WaveOffset;
}

void LineShotWave::TakeLine(SkarnHexCell& center, vexa::Direction direction, bool shootsAnyway)
{
    if (direction == vexa::Direction::Undefined)
        return;
    const SkarnHexCell* last = nullptr;
    const SkarnHexCell* farthest = nullptr;
    int left = _convertLength;
    for (SkarnHexCell* cell = center.Neighbor(direction); cell && left > 0; cell = cell->Neighbor(direction))
    {
        farthest = cell;
        // Skipped cells use up none of the length: with a length of 3 and the second cell owned,
        // the line ends at the fourth.
        if (cell->IsOwned() || !cell->IsConvertible())
            continue;
        _taken.push_back(cell);
        last = cell;
        --left;
    }

    const glm::vec3 from = center.GetTransform().Position();
    const auto aimAt = [&](const glm::vec3& place) { return glm::vec3(place.x, _start.y, place.z); };
    if (last)
    {
        const glm::vec3 end = last->GetTransform().Position();
        _flights.push_back({aimAt(end), glm::distance(end, from), {}});
    }
    else if (farthest && shootsAnyway)
    {
        const glm::vec3 end = farthest->GetTransform().Position();
        const glm::vec3 beyond = aimAt(end + glm::normalize(end - from) * (3 * CellRadius()));
        _flights.push_back({beyond, glm::distance(beyond, from), {}});
    }
}

float LineShotWave::PayHeight() const
{
    return World().HeightLevelIncrement() * static_cast<float>(World().CurrentHeightLevel());
}

void LineShotWave::MoveProjectiles()
{
    const float reached = WaveRadius() - CellRadius();
    if (DeltaTime == 0 || reached <= 0 || _flown >= 1 || _flights.empty())
        return;
    if (!std::exchange(_areShown, true))
    {
        for (Flight& flight : _flights)
            flight.Projectile = Effect(_projectile, Looks().GetSceneObject(), _start, glm::quat(1, 0, 0, 0));
        OnProjectilesFly();
    }
    // Taken before the share moves on, so projectiles stand where the reach was a frame ago, and
    // at their start in the first.
    const float flownNow = _flown * _maxDistance;
    _flown = reached / _maxDistance;
    for (Flight& flight : _flights)
    {
        if (!flight.Projectile.IsShown())
            continue;
        // Distance flown is the same for all, so a flight of 8 is halfway at 4 and a shorter one
        // waits at its target.
        flight.Projectile.MoveTo(glm::mix(_start, flight.Target, std::min(1.0f, flownNow / flight.Distance)));
        // The second test catches the farthest flight when the reach equals its distance exactly;
        // the next call returns early and would leave it hanging. Arrive empties the Effect, so
        // each impact is heard once.
        if (flight.Distance < reached || _flown >= 1)
        {
            flight.Projectile.Arrive(World());
            World().PlayInChain("Hex_Rune_Stone_Impact");
        }
    }
}

} // namespace skarn
