#include "level/world/ConversionSearch.h"

#include "progress/AppDataSO.h"

#include <algorithm>

namespace skarn
{
namespace
{

template <class Call>
void ForEachNeighbor(const SkarnHexCell& cell, Call call)
{
    for (const auto& neighbor : cell.Neighbors())
        if (auto* beside = static_cast<SkarnHexCell*>(neighbor.Get()))
            call(*beside);
}

} // namespace

ConversionResult ConversionSearch::Run(const SkarnCells& cellsToCheck, bool force, VisionType vision)
{
    _tag = vexa::ABaseCell::IncrementCurrentSearchTag();
    for (SkarnHexCell* cell : cellsToCheck)
        if (cell->SearchTag != _tag)
        {
            cell->SearchTag = _tag;
            ProcessCell(*cell, force);
        }
    for (std::size_t i = 0; i < _spreading.size(); ++i)
        ForEachNeighbor(*_spreading[i],
                        [this](SkarnHexCell& beside)
                        {
                            if (beside.SearchTag == _tag)
                                return;
                            beside.SearchTag = _tag;
                            ProcessCell(beside, false);
                        });

    RevealObstaclesBehindObstacles();
    for (int i = 0; i < RingsInSight(vision); ++i)
        RevealRing();
    AddShadowsAround(_found.CellsToReveal, _found.ShadowsToReveal);
    return std::move(_found);
}

int ConversionSearch::RingsInSight(VisionType vision)
{
    return vision == VisionType::radiusTwo ? 1 : vision == VisionType::radiusThree ? 2 : 0;
}

bool ConversionSearch::IsConvertable(const SkarnHexCell& cell) const
{
    const vexa::BiomeTilePreset* biome = cell.Biome();
    return (biome == _targetBiome || biome == _ownBiome) && cell.TerrainHeightLevel() == _height &&
           cell.IsConvertible();
}

void ConversionSearch::ProcessCell(SkarnHexCell& cell, bool force)
{
    _found.CellsToUpdate.push_back(&cell);
    if (cell.IsOwned() || !(force || IsConvertable(cell)))
    {
        if (!cell.IsRevealed())
            return Reveal(cell);
        _found.CellsToPreUpdate.push_back(&cell);
        if (!cell.IsOwned())
            _found.NeighborCells.push_back(&cell);
        return;
    }
    if (cell.IsRevealed())
        _found.CellsToConvert.push_back(&cell);
    else
    {
        _found.CellsToRevealConvert.push_back(&cell);
        if (cell.IsShadow())
            _found.ShadowsToHide.push_back(&cell);
    }
    if (auto* object = cell.GetCellEntityOfType<ISpecialMapObject>())
        object->OnCellOwnedAction(_world);
    _spreading.push_back(&cell);
}

void ConversionSearch::Reveal(SkarnHexCell& cell)
{
    _found.CellsToReveal.push_back(&cell);
    if (cell.IsShadow())
        _found.ShadowsToHide.push_back(&cell);
}

void ConversionSearch::RevealObstaclesBehindObstacles()
{
    // Water is seen one step further, so that no lake shows only its edge. What this adds is not looked at again.
    for (std::size_t i = _found.CellsToReveal.size(); i-- > 0;)
    {
        if (_found.CellsToReveal[i]->IsConvertible())
            continue;
        ForEachNeighbor(*_found.CellsToReveal[i],
                        [this](SkarnHexCell& beside)
                        {
                            if (beside.SearchTag == _tag || beside.IsRevealed() || beside.IsOwned() ||
                                beside.IsConvertible())
                                return;
                            beside.SearchTag = _tag;
                            bool touchesLand = false;
                            ForEachNeighbor(beside, [&](const SkarnHexCell& next)
                                            { touchesLand = touchesLand || next.IsConvertible(); });
                            if (!touchesLand)
                            {
                                _found.CellsToUpdate.push_back(&beside);
                                Reveal(beside);
                            }
                            else if (!beside.IsShadow())
                                _found.ShadowsToReveal.push_back(&beside);
                        });
    }
}

void ConversionSearch::RevealRing()
{
    const std::size_t count = _found.CellsToUpdate.size();
    for (std::size_t i = 0; i < count; ++i)
        ForEachNeighbor(*_found.CellsToUpdate[i],
                        [this](SkarnHexCell& beside)
                        {
                            if (beside.SearchTag == _tag)
                                return;
                            beside.SearchTag = _tag;
                            if (beside.IsRevealed())
                                return;
                            _found.CellsToUpdate.push_back(&beside);
                            Reveal(beside);
                        });
}

void ConversionSearch::AddShadowsAround(const SkarnCells& revealed, SkarnCells& shadowsToReveal)
{
    const std::uint8_t tag = vexa::ABaseCell::CurrentSearchTag();
    for (const SkarnHexCell* cell : revealed)
        ForEachNeighbor(*cell,
                        [&](SkarnHexCell& beside)
                        {
                            if (beside.SearchTag == tag)
                                return;
                            beside.SearchTag = tag;
                            if (!beside.IsRevealed() && !beside.IsShadow())
                                shadowsToReveal.push_back(&beside);
                        });
}

} // namespace skarn
