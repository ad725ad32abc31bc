#pragma once

#include "level/waves/ConversionWave.h"
#include "level/waves/Effect.h"

namespace skarn
{

/// Wins land in straight lines from a cell. A projectile flies along each of them, right behind the ring.
class LineShotWave : public ConversionWave
{
public:
    /// Each line wins `convertLength` cells at most.
    LineShotWave(SkarnGameWorld& world, engine::Ref<engine::SceneObject> projectile, int convertLength,
                 std::vector<vexa::Direction> directions)
        : ConversionWave(world), _projectile(std::move(projectile)), _convertLength(convertLength),
          _directions(std::move(directions))
    {
    }

protected:
    /// Lines pass over what is won already and over water. With `shootsAnyway` one that wins nothing has a projectile
    /// too, which flies on beyond the map.
    void ConvertLines(SkarnHexCell& center, bool shootsAnyway);
    bool HasTakenNothing() const { return _taken.empty(); }
    const std::vector<vexa::Direction>& Directions() const { return _directions; }

    struct Flight
    {
        glm::vec3 Target{0};
        float Distance = 0;
        Effect Projectile;
    };
    const std::vector<Flight>& Flights() const { return _flights; }
    const glm::vec3& FlightStart() const { return _start; }
    /// To the end of the farthest line.
    float MaxDistance() const { return _maxDistance; }
    /// Where all that is won is paid for.
    float PayHeight() const;

    /// Once a frame, after the wave.
    void MoveProjectiles();
    /// They are there now.
    virtual void OnProjectilesFly() {}
    bool HasShownAll() const override { return _flights.empty() ? ConversionWave::HasShownAll() : _flown > 0.5f; }

private:
    void TakeLine(SkarnHexCell& center, vexa::Direction direction, bool shootsAnyway);

    engine::Ref<engine::SceneObject> _projectile;
    int _convertLength;
    std::vector<vexa::Direction> _directions;
    SkarnCells _taken;
    std::vector<Flight> _flights;
    glm::vec3 _start{0};
    float _maxDistance = 0;
    /// How far the farthest one has come.
    float _flown = 0;
    bool _areShown = false;
};

} // namespace skarn
