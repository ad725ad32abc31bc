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

class ABasePlayer;

/// Knows how the sides of a match stand to each other.
class IRelationsManager
{
public:
    virtual ~IRelationsManager() = default;
    virtual EntityRelation GetRelation(const ABasePlayer* player1, const ABasePlayer* player2) const = 0;
    virtual EntityRelation GetRelation(std::int32_t team1, std::int32_t team2) const = 0;
};

/// By their teams. Only a Player has one.
class TeamRelationsManager : public IRelationsManager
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

    /// Owned by itself, friendly within a team; undefined when one is missing.
    EntityRelation GetRelation(const ABasePlayer* player1, const ABasePlayer* player2) const override;
    EntityRelation GetRelation(std::int32_t team1, std::int32_t team2) const override;

    static void Describe(engine::TypeDescription<TeamRelationsManager>& type);
};

} // namespace vexa
