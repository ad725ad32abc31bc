#pragma once

#include "engine/audio/Audio.h"
#include "level/waves/ConversionWave.h"

namespace skarn
{

/// A move of the player: the region takes in what lies at its edge and matches, and the hero plays along.
class PlayerMoveWave : public ConversionWave
{
protected:
    using ConversionWave::ConversionWave;

    engine::Routine RoutineMethod() final;
    void HandleRoutineStarted() final {}
    void OnWaveLeaves() final;

    /// The hero and the first sound answer in the frame of the tap.
    virtual void AnimateHero() = 0;
    virtual float BlowPitch() const { return 1; }
    virtual void ConvertFrom(const SkarnCells& edge) = 0;
    /// Chooses the materials, and the colour of the ring.
    virtual const engine::Color& PrepareLooks() = 0;
    virtual std::optional<float> PayHeight() const { return std::nullopt; }
    virtual void OnWaveMoved() {}

private:
    void UpdateSound();

    engine::SoundHandle _waveSound;
    /// None once the sound has been faded out.
    std::optional<float> _fadeRadius;
};

/// Takes in land of another biome, and more of its own.
class ChangeBiomeSAction : public PlayerMoveWave
{
public:
    ChangeBiomeSAction(SkarnGameWorld& world, SkarnBiomePreset& targetBiome)
        : PlayerMoveWave(world), _targetBiome(&targetBiome)
    {
    }

protected:
    void AnimateHero() override { World().PlayerHeroUnit->TriggerChangeBiomeAnimation(); }
    void ConvertFrom(const SkarnCells& edge) override;
    const engine::Color& PrepareLooks() override;

private:
    engine::Ref<SkarnBiomePreset> _targetBiome;
};

/// The region rises or sinks by a step and takes in land of its own biome there; the hero goes along.
class ChangeHeightSAction : public PlayerMoveWave
{
public:
    /// -1 or 1, and 0 at the top or the bottom: then it only plays.
    ChangeHeightSAction(SkarnGameWorld& world, int heightDelta) : PlayerMoveWave(world), _heightDelta(heightDelta) {}

protected:
    void AnimateHero() override { World().PlayerHeroUnit->TriggerChangeHeightAnimation(); }
    /// One hears whether it goes up or down.
    float BlowPitch() const override { return _heightDelta > 0 ? 1.12f : _heightDelta < 0 ? 0.89f : 1; }
    void ConvertFrom(const SkarnCells& edge) override;
    const engine::Color& PrepareLooks() override;
    std::optional<float> PayHeight() const override;
    void OnWaveMoved() override;
    void OnLandAtRest() override;

private:
    void LiftHero(float height);

    int _heightDelta;
    float _originalCharacterHeight = 0;
};

} // namespace skarn
