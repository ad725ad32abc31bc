#pragma once

#include "hexmap/entities/Buildables.h"
#include "level/world/SkarnHexCell.h"

#include <numeric>

namespace skarn
{

/// Of a thing that acts when its cell is won.
class SkarnConvertOnOwnedMOPersistentData : public vexa::ABuildableMOPersistentData
{
public:
    engine::Ref<const vexa::ABuildablePreset> Preset;
    const vexa::ABuildablePreset* BuildablePreset() const override { return Preset.Get(); }
};

/// A thing that acts once: when the region reaches its cell. What it does plays right after what plays now; of several
/// things the one that was reached last begins.
class ASkarnConvertOnOwnedMapObject : public vexa::BuildableMapObjectTemplate<SkarnConvertOnOwnedMOPersistentData>,
                                      public vexa::IAddedToMapListener,
                                      public ISpecialMapObject
{
public:
    vexa::IMapEntityGraphic* CreateGraphic(vexa::AWorldGraphics* worldGraphics) override;
    /// The base counts it in the statistics.
    void OnCellOwnedAction(SkarnGameWorld& world) override;
    void OnAddedToMap(vexa::IGameWorldState& world) override;
    void OnAddedToMapNewlyCreated(vexa::IGameWorldState& world) override {}

    /// From now on it looks as if it had acted.
    void SetDeactivatedState();
    /// Of its model, if it has one that moves; its particles play along.
    void TriggerAnimation(const std::string& trigger) const;
    SkarnHexCell& Cell() const { return static_cast<SkarnHexCell&>(*BaseCell()); }

protected:
    virtual void ActionOnNewlyCreated(SkarnGameWorld& world) {}

    template <class T>
    std::shared_ptr<T> Share()
    {
        return std::static_pointer_cast<T>(shared_from_this());
    }
    template <class T>
    const T& PresetAs() const
    {
        return static_cast<const T&>(*BuildablePreset());
    }
};

/// Throws drops at wild land around it.
class SkarnGeyserMapObject : public ASkarnConvertOnOwnedMapObject
{
public:
    std::int32_t AdditionalCellsToConvert = 0;
    std::int32_t AdditionalRange = 0;

    void OnCellOwnedAction(SkarnGameWorld& world) override;
};

/// Uncovers hidden land anywhere.
class SkarnOracleMapObject : public ASkarnConvertOnOwnedMapObject
{
public:
    void OnCellOwnedAction(SkarnGameWorld& world) override;
    void TriggerOracleAnimation();
};

/// Wins all land around it.
class SkarnVolcanoMapObject : public ASkarnConvertOnOwnedMapObject
{
public:
    /// What a spell adds. So far the volcano takes no more than its neighbours.
    std::int32_t AdditionalRange = 0;

    void OnCellOwnedAction(SkarnGameWorld& world) override;
};

/// Wins land in straight lines.
class SkarnRunestoneMapObject : public ASkarnConvertOnOwnedMapObject
{
public:
    std::int32_t AdditionalRange = 0;

    void OnLevelBuilt(SkarnGameWorld& world) override;
    void OnCellOwnedAction(SkarnGameWorld& world) override;
    /// Where it will shoot; the stone turns there. The same for the same seed.
    void GenerateDirections(int seed);
    const std::vector<vexa::Direction>& Directions() const { return _convertDirections; }

protected:
    void ActionOnNewlyCreated(SkarnGameWorld& world) override { GenerateDirections(0); }

private:
    /// In which a line meets the most cells of other biomes, water as well as land.
    vexa::Direction GetBestDirection(int seed) const;
    int LineLength() const;

    std::vector<vexa::Direction> _convertDirections;
};

} // namespace skarn
