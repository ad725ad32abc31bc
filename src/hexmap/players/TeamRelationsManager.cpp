#include "hexmap/players/TeamRelationsManager.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/players/ABasePlayer.h"

#include <algorithm>

namespace vexa
{

EntityRelation TeamRelationsManager::GetRelation(const ABasePlayer* player1, const ABasePlayer* player2) const
{
    if (!player1 || !player1->IsAlive() || !player2 || !player2->IsAlive())
        return EntityRelation::Undefined;
    if (player1 == player2)
        return EntityRelation::Owned;
    return GetRelation(dynamic_cast<const Player&>(*player1).TeamNumber(),
                       dynamic_cast<const Player&>(*player2).TeamNumber());
}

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

void TeamRelationsManager::Relation::Describe(engine::TypeDescription<Relation>& type)
{
    type.Field("T1", &Relation::Team1);
    type.Field("T2", &Relation::Team2);
    type.Field("R", &Relation::relation);
}

void TeamRelationsManager::Describe(engine::TypeDescription<TeamRelationsManager>& type)
{
    type.Field("DR", &TeamRelationsManager::DefaultRelation).WrittenAtDefault();
    type.Field("Rel", &TeamRelationsManager::Relations);
}

} // namespace vexa
