#pragma once

#include "engine/base/Color.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/coordinates/HexSize.h"
#include "hexmap/graphics/MapGraphics.h"

#include <memory>

// What a level's rules ask of whoever draws it. The looks implement it; HeadlessWorldGraphics draws nothing, so that
// levels can be played by the thousand.

namespace vexa
{
class BiomeTextureSettings;
}

namespace skarn
{

class SkarnBiomePreset;
class SkarnGameWorld;
class SkarnHexCell;
class SkarnPlayerHeroUnit;

/// A map UI that shows the hero's mana.
class ICharacterMapUI
{
public:
    virtual ~ICharacterMapUI() = default;
    /// Once the hero stands on the map and has a mana bar.
    virtual void CreateCharacterMapUI(SkarnPlayerHeroUnit& character, SkarnGameWorld& world) = 0;
};

/// Where the pieces of a cell belong: each state is drawn in its own way. "Advanced" land also rises or sinks to the
/// region's height as the wave passes; when the region changes its height, it comes to the land instead.
enum class MergedStates
{
    Undefined,
    Revealed,
    Revealing,
    Converting,
    RevealConverting,
    ConvertingAdvanced,
    RevealConvertingAdvanced,
    Owned
};

enum class ShadowMergedStates
{
    Undefined,
    Revealed,
    Revealing,
    Hiding
};

/// The look of one cell. The rules write the state that they want, and then cause an update.
class ASkarnCellGraphics : public vexa::AHexCellGraphic
{
public:
    MergedStates NewMergedState = MergedStates::Undefined;
    ShadowMergedStates NewShadowMergedState = ShadowMergedStates::Revealed;
    /// Trees sink into the ground, to make room for something else.
    virtual void ClearTrees(float seconds) {}
};

/// On a map object's model: how it looks once it has acted.
class IActivatableModel
{
public:
    virtual ~IActivatableModel() = default;
    virtual void ShowActivated() = 0;
};

/// How far each part of a wave has come, in world units from its centre.
struct WaveRadii
{
    float ShadowHide = 0;
    float Wave = 0;
    float RevealConvert = 0;
    float Reveal = 0;
    float ObjectReveal = 0;
    float ShadowReveal = 0;
    /// How much of the crest is left: it dies away behind all that it had to show.
    float Crest = 1;
};

class ASkarnWorldGraphics : public vexa::AWorldGraphics
{
public:
    // How far parts of a wave lie behind its radius, before the wave works them out itself.

    float ChangeWaveOffset = -30;
    float CellRevealOffset = -50;

    int Observer = 0;
    int GetObserver() const override { return Observer; }

    // --- While a level is built, in this order ---

    void SetHeightLevelIncrement(float increment) { _heightLevelIncrement = increment; }
    float HeightLevelIncrement() const { return _heightLevelIncrement; }
    virtual void SetCellCapacity(int capacity) = 0;
    /// Each plate of a column is darker than the one above it, in levels of more than two heights.
    virtual void SetColorVariantLoweredOffset(bool on) = 0;
    virtual void SetHexSize(const vexa::HexSize& size) { _hexSize = size; }
    const vexa::HexSize& HexSize() const { return _hexSize; }
    virtual void SetBiomeSettings(const vexa::BiomeTextureSettings* settings) = 0;
    /// A cell with its look, where it belongs in the world.
    virtual SkarnHexCell& CreateHexCell(vexa::Position2D position, int heightLevel) = 0;
    /// An object for a player, a unit.
    template <class T>
    T& CreatePlayer(int playerNumber)
    {
        return CreateObjectFor(PlayersParent(), "Player_" + std::to_string(playerNumber)).template AddComponent<T>();
    }
    template <class T>
    T& CreateUnitObject(const std::string& unitName)
    {
        return CreateObjectFor(UnitsParent(), "Unit_" + unitName).template AddComponent<T>();
    }

    /// Shows the map through a player's eyes; -1 shows everything.
    virtual void SetObserver(int playerNumber, bool apply) = 0;

    // --- What stands on cells: who draws it. They live as long as their object. ---

    /// In the colours of its cell's biome.
    virtual std::unique_ptr<vexa::IMapEntityGraphic> CreateBiomeObjectGraphic() = 0;
    virtual std::unique_ptr<vexa::IMapEntityGraphic> CreateForestGraphic() = 0;
    /// As it is.
    virtual std::unique_ptr<vexa::IMapEntityGraphic> CreateObjectGraphic() = 0;
    virtual std::unique_ptr<vexa::IMapEntityGraphic> CreateMapObjectGraphic() = 0;

    // --- The owned land ---

    virtual void SetCurrentBiome(const vexa::BiomeTilePreset* biome) = 0;
    /// Also lifts the owned land to that height.
    virtual void SetCurrentHeightLevel(int level) = 0;

    // --- A wave ---

    /// What the owned land turns into.
    virtual void SetTargetBiome(const vexa::BiomeTilePreset* biome) = 0;
    /// `center` is x and z in the world.
    virtual void SetAnimationParams(const glm::vec2& center, float highlightWidth) = 0;
    /// Before the wave begins.
    virtual void SetAnimationRadius(float radius) = 0;
    /// Every frame.
    virtual void SetAnimationRadius(const WaveRadii& radii) = 0;
    virtual void SetWaveSize(float size) = 0;
    virtual void SetRevealSpread(float spread) = 0;
    virtual void SetShadowRevealSpread(float spread) = 0;
    virtual void SetWaveColor(const engine::Color& color) = 0;
    virtual void SetConvertColor(const engine::Color& color) = 0;
    virtual void SetRevealConvertColor(const engine::Color& color) = 0;
    /// How many levels the owned land moves with the wave.
    virtual void SetTerrainAnimationHeightOffset(int levels) = 0;
    /// How far it has done so by now, around x and z in the world.
    virtual float GetTerrainAnimationHeight(const glm::vec2& place) const = 0;
    virtual void ToggleAdvancedConvert(bool on) = 0;
    virtual void SetChangeBiomeMaterial() = 0;
    virtual void SetChangeHeightMaterial() = 0;
    virtual void DisableChangeMaterial() = 0;

protected:
    /// Of a cell in the world: odd columns lie half a cell further north.
    glm::vec3 PositionOf(vexa::Position2D cell, int heightLevel) const
    {
        return {1.5f * _hexSize.OuterRadius * static_cast<float>(cell.x),
                _heightLevelIncrement * static_cast<float>(heightLevel),
                _hexSize.InnerRadius * static_cast<float>(2 * cell.y + (cell.x & 1))};
    }

    virtual engine::SceneObject* PlayersParent() const { return nullptr; }
    virtual engine::SceneObject* UnitsParent() const { return nullptr; }

private:
    engine::SceneObject& CreateObjectFor(engine::SceneObject* parent, const std::string& name);

    float _heightLevelIncrement = 0;
    vexa::HexSize _hexSize;
};

} // namespace skarn
