#include "level/waves/ConversionWave.h"

#include "core/AGame.h"
#include "engine/audio/Audio.h"
#include "foundation/helpers/MathHelper.h"
#include "foundation/sounds/Sounds.h"
#include "hexmap/camera/CameraController.h"
#include "level/events/LevelEvents.h"
#include "level/SkarnGame.h"

#include <algorithm>

namespace skarn
{

namespace
{

/// Of a ring that has passed all that was won. Once more when all land is up and only trees and shadows are left.
constexpr float LastSpeed = 1.6f;

} // namespace

void ConversionWave::Play()
{
    ARoutineSequenceAction::Play();
    World().PlayerHeroUnit->Pause(false);
}

void ConversionWave::Pause()
{
    ARoutineSequenceAction::Pause();
    World().PlayerHeroUnit->Pause(true);
}

void ConversionWave::OnTimeScaleChanged()
{
    if (_world && _world->PlayerHeroUnit)
        _world->PlayerHeroUnit->SetAnimationScale(TimeScale() / _rush);
}

void ConversionWave::HandleRoutineStarted()
{
    SetLocalTimeScale(World().NextActSpeed());
}

void ConversionWave::Rush(float times)
{
    const float own = LocalTimeScale() / _rush;
    _rush = World().Hasten(times);
    SetLocalTimeScale(own * _rush);
}

// --- Spells and things ---

void ConversionWave::RaiseCombo() const
{
    World().MapEventAggregator->Trigger(ComboCounterEvent(ComboEventType::Increment, World().ComboCounter + 1));
}

bool ConversionWave::IsInSight(const glm::vec3& position, float zoomSize) const
{
    const auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (World().Haste == 0 || !camera || camera->Scale() > 1.3f * zoomSize)
        return false;
    const glm::vec2 offMiddle = glm::abs(glm::vec2(SkarnGame::ToViewportPosition(position)) - 0.5f);
    return offMiddle.x < 0.3f && offMiddle.y < 0.25f;
}

float ConversionWave::FocusOn(const glm::vec3& position, float zoomSize) const
{
    const bool isFollowed = !World().IsTooFastToFollow();
    if (isFollowed && IsInSight(position, zoomSize))
        return 0;
    World().MapEventAggregator->Trigger(isFollowed ? FocusCameraEvent(position, zoomSize) : FocusCameraEvent());
    return isFollowed ? SecondsToLook : 0;
}

SkarnHexCell* ConversionWave::PickTarget(const SkarnCells& candidates)
{
    SkarnHexCell* target = nullptr;
    for (SkarnHexCell* cell : vexa::MathHelper::RandomItemEnumerate(candidates))
        if (IsTarget(cell))
        {
            target = cell;
            if (cell->IsNeighbouringCell())
                break;
        }
    return target;
}

// --- The land ---

void ConversionWave::Convert(const SkarnCells& cells, bool force)
{
    Convert(World().CurrentBiomePreset(), World().CurrentHeightLevel(), cells, force, true);
    // Their neighbours may show sides that were hidden.
    for (const SkarnHexCell* cell : _cells.CellsToPreUpdate)
        cell->Looks().UpdateState(false);
}

void ConversionWave::Convert(const vexa::BiomeTilePreset* biome, int height, const SkarnCells& input, bool force,
                             bool isAdvanced)
{
    _cells = World().GetCellsToConvert(biome, height, input, force);
    World().Commit(_cells, isAdvanced);
    _isCommitted = true;
    _isAdvanced = isAdvanced;
    _height = height;
}

void ConversionWave::Reveal(ConversionResult cells)
{
    _cells = std::move(cells);
    World().CommitRevealed(_cells);
    _isCommitted = true;
}

float ConversionWave::ExtentFrom(const glm::vec3& center) const
{
    float extent = 0;
    for (const SkarnCells* cells : {&_cells.CellsToConvert, &_cells.CellsToRevealConvert})
        for (const SkarnHexCell* cell : *cells)
            extent = std::max(extent, glm::distance(center, cell->GetTransform().Position()));
    return extent;
}

// --- The ring ---

void ConversionWave::SetUpWave(const glm::vec3& center, float distance, const engine::Color* color)
{
    const SkarnBiomePreset& own = *World().CurrentBiomePreset();
    _center = center;
    _distance = distance;
    Looks().SetTargetBiome(&own);
    Looks().SetAnimationParams({center.x, center.z}, distance / 30 + 1);
    Looks().SetAnimationRadius(0);
    Looks().SetWaveColor(color ? *color : own.Color);
    Looks().SetConvertColor(own.RevealColor);
    Looks().SetRevealConvertColor(own.RevealColor);
    if (_isAdvanced)
        Looks().ToggleAdvancedConvert(true);
}

void ConversionWave::StartWave(const Start& start)
{
    const glm::vec2 center(_center.x, _center.z);
    _isQuiet = start.IsQuiet;
    _won.Add(_cells.CellsToConvert, center);
    _won.Add(_cells.CellsToRevealConvert, center);
    _won.Sort();
    SkarnCells water;
    for (const SkarnCells* cells : {&_cells.CellsToConvert, &_cells.CellsToRevealConvert})
        std::ranges::copy_if(*cells, std::back_inserter(water),
                             [](const auto* cell) { return !cell->IsConvertible(); });
    _wonWater.Add(water, center);
    _wonWater.Sort();
    _payHeight = start.PayHeight;
    // These are heard as soon as the ring meets their near side.
    _revealed.Add(_cells.CellsToReveal, center, CellRadius());
    _revealed.Sort();
    _revealConverted.Add(_cells.CellsToRevealConvert, center);
    _revealConverted.Sort();
    _shadows.Add(_cells.ShadowsToReveal, center, -CellRadius());
    _shadows.Sort();
    _offsets = ActionsRadiusDelays::CalculateOffsets(start.ConvertTime, _cells);
    // Where nothing is won there is no crest behind which shadows could go.
    if (!_height)
        _offsets.ShadowHide = 0;
    _lastRadius = _distance - _offsets.MaxAnimationOffset;
}

bool ConversionWave::MoveWave(float speed)
{
    const float boost = std::max(WaveRadius(), 0.0f) / 25 * ActionsRadiusDelays::RadiusAnimationSpeed;
    return Grow(speed * TrailingSpeed() * (ActionsRadiusDelays::RadiusAnimationSpeed + boost), boost);
}

bool ConversionWave::MoveWaveSteadily()
{
    return Grow(TrailingSpeed() * ActionsRadiusDelays::RadiusAnimationSpeed, 1);
}

engine::Routine ConversionWave::MoveWaveUntil(float secondsToLeave)
{
    for (; SecondsToLeave() > secondsToLeave; co_await engine::NextFrame())
        MoveWave();
}

engine::Routine ConversionWave::Throw(engine::Ref<engine::SceneObject> original, FlightPath path)
{
    const float seconds = SecondsToLeave();
    Effect thrown(original, Looks().GetSceneObject(), path.Points[0], glm::quat(1, 0, 0, 0));
    for (; SecondsToLeave() > 0; co_await engine::NextFrame())
    {
        thrown.MoveTo(path.At(1 - SecondsToLeave() / seconds));
        MoveWave();
    }
    thrown.Arrive(World());
}

float ConversionWave::TrailingSpeed() const
{
    if (!HasPassedWon())
        return 1;
    return World().Hasten(HasPassedRevealed() ? LastSpeed * LastSpeed : LastSpeed);
}

bool ConversionWave::Grow(float growth, float boost)
{
    if (_radius >= _lastRadius)
        return false;
    if (DeltaTime == 0)
        return true;
    _radius += DeltaTime * growth;

    const float shadowSpread = 10 + 0.8f * boost;
    _revealSpread = 7 + 0.56f * boost;
    _size = 1.5f + 0.45f * boost;
    float widest = _size;
    float passed = CrestEnd() - _offsets.Wave;
    Looks().SetWaveSize(_size);
    // The ring lifts the ground of a lake out of its water.
    _wonWater.Pass(WaveRadius() + CrestWidth(), [this](SkarnHexCell& cell) { World().FillIn(cell, _isAdvanced); });
    if (!_isQuiet)
    {
        _won.Pass(WaveRadius() - _size, [this](const SkarnHexCell& cell) { PassWon(cell); });
        const auto appear = [](const SkarnHexCell&)
        { vexa::Sounds::PlaySequenceWithLastRepeatingVariation("Hex_Appear"); };
        _revealed.Pass(_radius + _offsets.Reveal - _size, appear);
        _revealConverted.Pass(_radius + _offsets.RevealConvert - _size, appear);
    }
    if (!_cells.ShadowsToReveal.empty())
    {
        widest = std::max(widest, shadowSpread);
        passed = std::max(passed, _shadows.Farthest() + shadowSpread - _offsets.ShadowReveal);
        Looks().SetShadowRevealSpread(shadowSpread);
    }
    if (!_cells.CellsToReveal.empty() || !_cells.CellsToRevealConvert.empty())
    {
        widest = std::max(widest, _revealSpread);
        // Things come up behind their land.
        passed = std::max({passed, _revealed.Farthest() + CellRadius() + _revealSpread - _offsets.RevealObject,
                           _revealConverted.Farthest() + _revealSpread - _offsets.RevealConvert});
        Looks().SetRevealSpread(_revealSpread);
    }
    // With haste it is over as soon as it has passed all that it shows.
    _lastRadius = glm::mix(_distance - _offsets.MaxAnimationOffset + widest, passed, World().Haste);
    ShowRing();
    if (!_hasLeft && WaveRadius() >= 0)
    {
        _hasLeft = true;
        OnWaveLeaves();
    }
    if (!_isShown && HasShownAll())
    {
        _isShown = true;
        World().MapEventAggregator->Trigger(ActShownEvent());
    }
    return true;
}

void ConversionWave::ShowRing()
{
    // A ring that leaves at once rises out of the ground first.
    const float risen = _radius / CrestWidth(), left = (CrestEnd() - WaveRadius()) / (CrestWidth() + CellRadius());
    Looks().SetAnimationRadius({.ShadowHide = _radius + _offsets.ShadowHide,
                                .Wave = WaveRadius(),
                                .RevealConvert = _radius + _offsets.RevealConvert,
                                .Reveal = _radius + _offsets.Reveal,
                                .ObjectReveal = _radius + _offsets.RevealObject,
                                .ShadowReveal = _radius + _offsets.ShadowReveal,
                                .Crest = std::clamp(std::min(risen, left), 0.0f, 1.0f)});
}

void ConversionWave::PassWon(const SkarnHexCell& cell)
{
    if (!std::exchange(_isHeard, true))
        engine::Audio::Get().Play(_won.Span() < 4 * Looks().HexSize().InnerRadius ? "Level_Progress_Short"
                                                                                  : "Level_Progress_Long");
    World().MapEventAggregator->Trigger(ManaConvertedEvent(PayPlace(cell)));
    Pay(cell);
}

glm::vec3 ConversionWave::PayPlace(const SkarnHexCell& cell) const
{
    const glm::vec3 position = cell.GetTransform().Position();
    return {position.x, _payHeight.value_or(position.y), position.z};
}

void ConversionWave::Pay(const SkarnHexCell& cell)
{
    // The counter says how much land is left to win: water is none of it.
    if (!cell.IsConvertible())
        return;
    World().MapEventAggregator->Trigger(
        vexa::AddCurrencyToPlayerEvent(vexa::CurrencyAmountInt(&World().ProgressCurrency(), 1),
                                       World().CurrentPlayerNumber(), nullptr, PayPlace(cell)));
}

// --- The end ---

void ConversionWave::SetAsComplete()
{
    ARoutineSequenceAction::SetAsComplete();
    if (!_world)
        return;
    World().PlayerHeroUnit->SetAnimationScale(1);
    if (!_isCommitted)
        return;
    _wonWater.PassRest([this](SkarnHexCell& cell) { World().FillIn(cell, _isAdvanced); });
    _won.PassRest([this](const SkarnHexCell& cell) { Pay(cell); });
    BringCellsToRest();
    Looks().DisableChangeMaterial();
    // Land that was won at another height joins the region's.
    if (_height)
        World().SetCurrentHeightLevel(*_height);
    OnLandAtRest();
}

void ConversionWave::BringCellsToRest()
{
    if (_isAdvanced)
        Looks().ToggleAdvancedConvert(false);
    for (SkarnHexCell* cell : _cells.ShadowsToHide)
    {
        cell->SetShadowState(false, false);
        cell->Looks().NewShadowMergedState = ShadowMergedStates::Undefined;
    }
    for (SkarnHexCell* cell : _cells.CellsToUpdate)
    {
        cell->Looks().NewMergedState = cell->IsOwned() ? MergedStates::Owned : MergedStates::Revealed;
        cell->Looks().SetStaticState(true, false);
        cell->SetRevealedState(true, true);
    }
    for (const SkarnHexCell* cell : _cells.ShadowsToReveal)
    {
        cell->Looks().NewShadowMergedState = ShadowMergedStates::Revealed;
        cell->Looks().UpdateState(false);
    }
}

} // namespace skarn
