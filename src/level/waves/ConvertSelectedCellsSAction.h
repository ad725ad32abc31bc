#pragma once

#include "level/waves/ConversionWave.h"

namespace skarn
{

/// Takes chosen cells into the region, in a quiet wave around one of them.
class ConvertSelectedCellsSAction : public ConversionWave
{
public:
    /// With `forceConvert` they are won whatever they are.
    ConvertSelectedCellsSAction(SkarnGameWorld& world, SkarnHexCell& centerCell, SkarnCells cellsToConvertInput,
                                bool forceConvert)
        : ConversionWave(world), _centerCell(&centerCell), _cellsToConvertInput(std::move(cellsToConvertInput)),
          _forceConvert(forceConvert)
    {
    }

protected:
    engine::Routine RoutineMethod() override;
    /// What counts is what the cells hold.
    void HandleRoutineStarted() override { Rush(3); }

private:
    engine::Ref<SkarnHexCell> _centerCell;
    SkarnCells _cellsToConvertInput;
    bool _forceConvert;
};

} // namespace skarn
