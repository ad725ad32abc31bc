#pragma once

#include "engine/base/Described.h"

#include <cstdint>
#include <vector>

namespace vexa
{

/// What one side of a match is to another.
enum class EntityRelation : std::int32_t
{
    Undefined = -1,
    Neutral = 0,
    Owned = 1,
    Friendly = 2,
    Enemy = 3
};

/// Knows how teams stand to each other.
class TeamRelationsManager
{
public:
    /// `Team1` is the lower number.
    struct Relation
    {
        std::int32_t Team1 = -1;
        std::int32_t Team2 = -1;
        EntityRelation relation = EntityRelation::Undefined;

        static void Describe(engine::TypeDescription<Relation>& type);
    };

    explicit TeamRelationsManager(EntityRelation defaultRelation = EntityRelation::Undefined)
        : DefaultRelation(defaultRelation)
    {
    }

    /// Between teams that nothing is said about.
    EntityRelation DefaultRelation;
    std::vector<Relation> Relations;

    EntityRelation GetRelation(std::int32_t team1, std::int32_t team2) const;

    static void Describe(engine::TypeDescription<TeamRelationsManager>& type);
};

} // namespace vexa
