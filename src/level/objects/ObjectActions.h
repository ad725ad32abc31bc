#pragma once

#include "level/objects/SpecialMapObjects.h"
#include "level/waves/LineShotWave.h"

#include <algorithm>

namespace skarn
{

/// A drop that flies from the geyser and wins land where it falls. Several of them share their candidates.
class GeyserRevealCellsSAction : public ConversionWave
{
public:
    GeyserRevealCellsSAction(SkarnGameWorld& world, std::shared_ptr<SkarnGeyserMapObject> geyserObject,
                             std::shared_ptr<const SkarnCells> cellsToChooseFrom, bool isLastProjectile,
                             bool incrementCombo)
        : ConversionWave(world), _geyserObject(std::move(geyserObject)),
          _cellsToChooseFrom(std::move(cellsToChooseFrom)), _isLastProjectile(isLastProjectile),
          _incrementCombo(incrementCombo)
    {
    }
    bool WillDoNothing() const override { return std::ranges::none_of(*_cellsToChooseFrom, IsTarget); }

protected:
    engine::Routine RoutineMethod() override;

private:
    void Explode();

    std::shared_ptr<SkarnGeyserMapObject> _geyserObject;
    std::shared_ptr<const SkarnCells> _cellsToChooseFrom;
    bool _isLastProjectile;
    bool _incrementCombo;
};

/// The oracle uncovers a place; `isFirst` of several.
class OracleSAction : public ConversionWave
{
public:
    OracleSAction(SkarnGameWorld& world, std::shared_ptr<SkarnOracleMapObject> oracleMapObject,
                  SkarnHexCell& targetCell, bool isFirst)
        : ConversionWave(world), _oracleMapObject(std::move(oracleMapObject)), _targetCell(&targetCell),
          _isFirst(isFirst)
    {
    }

protected:
    engine::Routine RoutineMethod() override;
    void OnWaveLeaves() override;

private:
    /// The target and what lies around it, with shadows one ring further out.
    ConversionResult CellsToUncover() const;

    std::shared_ptr<SkarnOracleMapObject> _oracleMapObject;
    engine::Ref<SkarnHexCell> _targetCell;
    bool _isFirst;
};

/// The volcano wins the land beside it.
class VolcanoSAction : public ConversionWave
{
public:
    VolcanoSAction(SkarnGameWorld& world, std::shared_ptr<SkarnVolcanoMapObject> volcanoObject,
                   SkarnCells cellsToConvertInput, bool forceConvert)
        : ConversionWave(world), _volcanoObject(std::move(volcanoObject)),
          _cellsToConvertInput(std::move(cellsToConvertInput)), _forceConvert(forceConvert)
    {
    }

protected:
    engine::Routine RoutineMethod() override;
    void OnWaveLeaves() override;
    void OnLandAtRest() override { _volcanoObject->SetDeactivatedState(); }

private:
    std::shared_ptr<SkarnVolcanoMapObject> _volcanoObject;
    SkarnCells _cellsToConvertInput;
    bool _forceConvert;
};

/// The runestone shoots along its lines.
class RunestoneSAction : public LineShotWave
{
public:
    RunestoneSAction(SkarnGameWorld& world, std::shared_ptr<SkarnRunestoneMapObject> runestone,
                     engine::Ref<engine::SceneObject> projectile, int convertLength)
        : LineShotWave(world, std::move(projectile), convertLength, runestone->Directions()),
          _runestoneMapObject(std::move(runestone))
    {
    }

protected:
    engine::Routine RoutineMethod() override;
    void OnWaveLeaves() override;
    void OnProjectilesFly() override;
    void OnLandAtRest() override { _runestoneMapObject->SetDeactivatedState(); }

private:
    std::shared_ptr<SkarnRunestoneMapObject> _runestoneMapObject;
    /// Faster when there is nothing to win.
    float _speedModifier = 1;
};

} // namespace skarn
