/*
 * Plays the hero's blow and the ring that spreads from the origin cell over the land it wins. The
 * routine is the same for both moves; ChangeBiomeSAction and ChangeHeightSAction supply what is
 * converted and how it looks. The height move also carries the hero up or down with the ground.
 */
#include "level/waves/PlayerMoveWave.h"

#include "level/events/LevelEvents.h"

#include <algorithm>

namespace skarn
{

engine::Routine PlayerMoveWave::RoutineMethod()
{
    engine::Audio::Get().Play("Player_Attack_01", 1, BlowPitch());
    World().PlayerHeroUnit->SetAnimationScale(TimeScale());
    AnimateHero();
    SkarnCells edge;
    // Gathered before ConvertFrom, which changes what is owned and so what counts as edge.
    std::ranges::copy_if(World().RevealedUnownedCells(), std::back_inserter(edge), &SkarnHexCell::IsNeighbouringCell);
    co_await engine::NextFrame();

    ConvertFrom(edge);
    World().MapEventAggregator->Trigger(FocusCameraEvent());
    const engine::Color& color = PrepareLooks();
    SetUpWave(World().OriginCell()->GetTransform().Position(),
              World().MaxOwnedCellDistanceFromOrigin() + 2 * CellRadius(), &color);
    co_await engine::NextFrame();

    // The sound starts to fade at four fifths of the way to the farthest owned cell: at 16 for a
    // distance of 20.
    _fadeRadius = 0.8f * World().MaxOwnedCellDistanceFromOrigin();
    for (StartWave({.ConvertTime = 0.9f, .PayHeight = PayHeight()}); MoveWave();)
    {
        UpdateSound();
        OnWaveMoved();
        co_await engine::NextFrame();
    }
}

void PlayerMoveWave::OnWaveLeaves()
{
    // Half the time the ring would take over 1.04 times the distance at its base speed. At a speed
    // of 10, a distance of 40 gives 2.08 seconds and so the medium sound.
    const float seconds = Distance() * 1.04f * 0.5f / ActionsRadiusDelays::RadiusAnimationSpeed;
    _waveSound = engine::Audio::Get().Play(seconds <= 1.7f   ? "Player_Attack_Wave_Short"
                                           : seconds <= 2.5f ? "Player_Attack_Wave_Med"
                                                             : "Player_Attack_Wave_Long");
    World().MapEventAggregator->Trigger(ShakeCameraEvent(ShakeCameraEvent::ShakeType::light));
}

void PlayerMoveWave::UpdateSound()
{
    if (!_fadeRadius || WaveRadius() < *_fadeRadius)
        return;
    // An empty radius marks the fade as begun, so later frames do not start it again.
    _fadeRadius.reset();
    if (_waveSound)
        _waveSound->FadeTo(0, 0.25f);
}

// --- Biome ---

void ChangeBiomeSAction::ConvertFrom(const SkarnCells& edge)
{
    Convert(_targetBiome.Get(), World().CurrentHeightLevel(), edge, false, true);
}

const engine::Color& ChangeBiomeSAction::PrepareLooks()
{
    Looks().SetChangeBiomeMaterial();
    return _targetBiome->Color;
}

// --- Height ---

void ChangeHeightSAction::ConvertFrom(const SkarnCells& edge)
{
    const engine::Transform* hero = World().PlayerHeroUnit->Graphic()->ModelTransform();
    // The base for every later lift, read before the land changes. LiftHero adds to this and not
    // to the current height, so the lifts of successive frames do not pile up.
    _originalCharacterHeight = hero ? hero->Position().y : 0;
    Convert(World().CurrentBiomePreset(), World().CurrentHeightLevel() + _heightDelta, edge, false, false);
}

const engine::Color& ChangeHeightSAction::PrepareLooks()
{
    Looks().SetTerrainAnimationHeightOffset(_heightDelta);
    Looks().SetChangeHeightMaterial();
    return World().CurrentBiomePreset()->Color;
}

std::optional<float> ChangeHeightSAction::PayHeight() const
{
    // The region takes its new level only when the wave is over, so the step is added here. With
    // an increment of 0.5, level 2 and a step of 1, cells pay at 1.5.
    return World().HeightLevelIncrement() * static_cast<float>(World().CurrentHeightLevel() + _heightDelta);
}

void ChangeHeightSAction::OnWaveMoved()
{
    const glm::vec3 place = World().OriginCell()->GetTransform().Position();
    LiftHero(Looks().GetTerrainAnimationHeight({place.x, place.z}));
}

void ChangeHeightSAction::OnLandAtRest()
{
    // Ends on the exact full step, whatever height the last frame of the ring gave; a step of -1
    // leaves the hero one increment below its base.
    LiftHero(World().HeightLevelIncrement() * static_cast<float>(_heightDelta));
}

void ChangeHeightSAction::LiftHero(float height)
{
    const engine::Transform* hero = World().PlayerHeroUnit->Graphic()->ModelTransform();
    if (!hero)
        return;
    const glm::vec3 position = hero->Position();
    // Only the height is replaced; x and z go back as they were read.
    World().PlayerHeroUnit->MoveToPosition({position.x, _originalCharacterHeight + height, position.z});
}

} // namespace skarn
