#pragma once

#include "engine/base/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class Image;
class Label;
class Localize;
class Sprite;
} // namespace engine

namespace skarn
{

/// All there is to tell about a unit. What a designer leaves out is not shown.
class UnitUIView : public engine::Component
{
public:
    engine::Ref<engine::Localize> Title;
    engine::Ref<engine::Localize> Description;
    engine::Ref<engine::Localize> OwnerRaceTitle;
    engine::Ref<engine::Label> OwnerRaceText;
    engine::Ref<engine::Label> AttackRange;
    engine::Ref<engine::Label> AttackFactor;
    engine::Ref<engine::Label> DefenceFactor;
    engine::Ref<engine::Label> HitPoints;
    engine::Ref<engine::Label> ActionPoints;
    engine::Ref<engine::Label> MovementPoints;
    engine::Ref<engine::Label> MaxHitPoints;
    engine::Ref<engine::Label> MaxActionPoints;
    engine::Ref<engine::Label> MaxMovementPoints;
    engine::Ref<engine::Label> Level;
    engine::Ref<engine::Label> Killcount;
    engine::Ref<engine::Image> OwnerRaceIcon;
    engine::Ref<engine::Image> UnitBackgroundImage;
    engine::Ref<engine::Image> MainIcon;

    void SetTitle(const std::string& term) const;
    void SetDescription(const std::string& term) const;
    void SetOwner(const std::string& raceTerm, const engine::Color& color,
                  const engine::Ref<engine::Sprite>& raceIcon) const;
    void SetAttackRange(int range) const;
    void SetAttackFactor(int factor) const;
    void SetDefenceFactor(int factor) const;
    void SetHitPoints(int points, int maximum) const;
    void SetActionPoints(int points, int maximum) const;
    void SetMovementPoints(int points, int maximum) const;
    void SetMaxHitPoints(int points) const;
    void SetMaxActionPoints(int points) const;
    void SetMaxMovementPoints(int points) const;
    void SetCurrentLevel(int level) const;
    /// At the last level no number of kills leads further: then all of them count.
    void SetKillCount(int kills, int killsToNextLevel, int totalKills, bool isMaxLevel) const;
    void SetIcon(const engine::Ref<engine::Sprite>& icon) const;
    void SetUnitIconBackgroundColor(const engine::Color& color) const;

    static void Describe(engine::TypeDescription<UnitUIView>& type);
};

} // namespace skarn
