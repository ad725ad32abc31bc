#include "hexmap/players/TeamRelationsManager.h"

#include <algorithm>

namespace vexa
{

EntityRelation TeamRelationsManager::GetRelation(std::int32_t team1, std::int32_t team2) const
{
    if (team1 == team2)
        return EntityRelation::Friendly;
    const auto [low, high] = std::minmax(team1, team2);
    for (const Relation& each : Relations)
        if (each.Team1 == low && each.Team2 == high)
            return each.relation;
    return DefaultRelation;
}

} // namespace vexa
