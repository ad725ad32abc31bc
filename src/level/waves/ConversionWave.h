#pragma once

#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "level/waves/CellsOnTheWay.h"
#include "level/waves/Effect.h"
#include "level/waves/WaveTiming.h"
#include "level/world/SkarnGameWorld.h"

#include <optional>

namespace skarn
{

/// Everything that wins or uncovers land plays like this: find the cells, commit them to the world at once, then let a
/// ring run over the map that shows it, pays for each cell as it passes, and at the end bring every cell to rest.
///
///     engine::Routine RoutineMethod() override
///     {
///         co_await engine::NextFrame();
///         Convert(cells);
///         SetUpWave(center, ExtentFrom(center) + 2 * CellRadius());
///         co_await engine::NextFrame();
///         for (StartWave({.ConvertTime = 0.8f}); MoveWave();)
///             co_await engine::NextFrame();
///     }
class ConversionWave : public vexa::ARoutineSequenceAction
{
public:
    void Play() override;
    void Pause() override;
    /// As things stand, nobody would see anything of it.
    virtual bool WillDoNothing() const { return false; }

protected:
    explicit ConversionWave(SkarnGameWorld& world) : _world(&world) {}

    SkarnGameWorld& World() const { return *_world; }
    ASkarnWorldGraphics& Looks() const { return *_world->WorldGraphics; }
    float CellRadius() const { return Looks().HexSize().OuterRadius; }

    // --- What spells and things on the map have in common ---

    /// One more for the combo.
    void RaiseCombo() const;
    /// For the camera to come near.
    static constexpr float SecondsToLook = 0.8f;
    /// With haste the camera stays where it is while it sees a place well, and from near enough.
    bool IsInSight(const glm::vec3& position, float zoomSize) const;
    /// Shows the place, unless all goes too fast to follow: then the camera stays on the whole map. Gives the seconds
    /// in which it comes there.
    float FocusOn(const glm::vec3& position, float zoomSize) const;
    /// With haste, the time in which nothing happens goes by this many times as fast. The hero still moves at its own
    /// speed.
    void Rush(float times);
    /// Wild land that the player sees.
    static bool IsTarget(const SkarnHexCell* cell)
    {
        return cell->IsRevealed() && !cell->IsOwned() && cell->IsConvertible();
    }
    /// A random one of these, if there is one beside the region. Null when there is none.
    static SkarnHexCell* PickTarget(const SkarnCells& candidates);

    // --- 1. The land: from here on the rules see it as won ---

    /// For spells and things on the map: the cells join the region whatever they are, and all that matches beside them.
    void Convert(const SkarnCells& cells, bool force = true);
    void Convert(const vexa::BiomeTilePreset* biome, int height, const SkarnCells& input, bool force, bool isAdvanced);
    /// Only uncovers: `cells` come into view far from the region, with shadows around them.
    void Reveal(ConversionResult cells);
    const ConversionResult& Cells() const { return _cells; }

    // --- 2. The ring ---

    /// From a place to the farthest cell that was won.
    float ExtentFrom(const glm::vec3& center) const;
    /// `distance` is what the ring has to pass. In the region's colour when there is no other.
    void SetUpWave(const glm::vec3& center, float distance, const engine::Color* color = nullptr);

    struct Start
    {
        /// Seconds before the ring leaves its centre.
        float ConvertTime = 0;
        /// Where the cells that are paid for seem to lie; their own place else.
        std::optional<float> PayHeight;
        /// No cell is heard, and all are paid for at the end.
        bool IsQuiet = false;
    };
    void StartWave(const Start& start);
    /// Once a frame. False when all is passed. The ring gathers speed as it grows, times `speed`.
    bool MoveWave(float speed = 1);
    /// For a ring that grows evenly.
    bool MoveWaveSteadily();
    /// `co_await` it: the wave moves until its ring leaves the centre in so many seconds.
    engine::Routine MoveWaveUntil(float secondsToLeave);
    /// The same until it leaves; meanwhile a copy of the template flies along the path, and is there in that moment.
    engine::Routine Throw(engine::Ref<engine::SceneObject> original, FlightPath path);
    /// That of the whole wave, behind which each part comes at its distance.
    float Radius() const { return _radius; }
    /// Of the ring itself: below 0 it has not left its centre.
    float WaveRadius() const { return _radius + _offsets.Wave; }
    /// Of the circle in which hidden land rises.
    float RevealRadius() const { return _radius + _offsets.Reveal; }
    float Distance() const { return _distance; }

    /// The ring leaves its centre.
    virtual void OnWaveLeaves() {}
    /// From here on it only trails off, and the camera may go home.
    virtual bool HasShownAll() const { return _height ? HasComeToLast() : HasPassedRevealed(); }

    // --- 3. The end ---

    void SetAsComplete() override;
    void OnTimeScaleChanged() override;
    /// Each spell and thing plays a little faster than the one before it.
    void HandleRoutineStarted() override;
    /// All cells are at rest, and the region's new land has its height. Not called when no land was looked for.
    virtual void OnLandAtRest() {}

private:
    float SecondsToLeave() const { return -WaveRadius() / ActionsRadiusDelays::RadiusAnimationSpeed; }
    /// It lifts the farthest land that is won.
    bool HasComeToLast() const { return _hasLeft && WaveRadius() + CrestWidth() > _won.Farthest(); }
    bool HasPassedWon() const { return WaveRadius() > _won.Farthest() + CellRadius(); }
    bool HasPassedRevealed() const { return RevealRadius() > _revealed.Farthest() + CellRadius() + _revealSpread / 2; }
    /// Nobody waits for what only comes into view.
    float TrailingSpeed() const;
    /// From its top to where it begins to lift land.
    float CrestWidth() const { return _size + CellRadius(); }
    /// The crest has died away here, on its last steps beyond what it had to pass.
    float CrestEnd() const { return _distance + CrestWidth(); }
    bool Grow(float growth, float boost);
    void ShowRing();
    void PassWon(const SkarnHexCell& cell);
    glm::vec3 PayPlace(const SkarnHexCell& cell) const;
    void Pay(const SkarnHexCell& cell);
    void BringCellsToRest();

    engine::Ref<SkarnGameWorld> _world;
    ConversionResult _cells;
    bool _isCommitted = false;
    bool _isAdvanced = false;
    /// Of the region when the wave is over; none when it only uncovers.
    std::optional<int> _height;

    glm::vec3 _center{0};
    AnimationOffsets _offsets;
    float _distance = 0;
    float _radius = 0;
    /// Then every part has passed all that it shows.
    float _lastRadius = 0;
    /// Of the crest.
    float _size = 0;
    float _revealSpread = 0;
    bool _hasLeft = false;
    bool _isShown = false;
    float _rush = 1;

    CellsOnTheWay _won;
    CellsOnTheWay _wonWater;
    CellsOnTheWay _revealed;
    CellsOnTheWay _revealConverted;
    CellsOnTheWay _shadows;
    std::optional<float> _payHeight;
    bool _isQuiet = false;
    bool _isHeard = false;
};

} // namespace skarn
