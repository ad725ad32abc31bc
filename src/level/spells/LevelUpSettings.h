#pragma once

#include "engine/content/Asset.h"

#include <string>

namespace skarn
{

/// A number in a text.
struct LevelUpParam
{
    std::string Name;
    std::string Value;
    bool operator==(const LevelUpParam&) const = default;
};

/// Something that a spell gains from a certain level of the hero on.
class ABaseLevelUpSettings : public engine::Asset
{
public:
    std::int32_t RequiredLevel = 0;
    /// What the upgrade is called, as a term.
    std::string UpgradeTerm;

    virtual std::string LocParamValue() const = 0;
    LevelUpParam ParamValue() const { return {_locParamNameUpgrade, LocParamValue()}; }

    static void Describe(engine::TypeDescription<ABaseLevelUpSettings>& type);

private:
    std::string _locParamNameUpgrade = "bonusParam";
};

class AdditionalConvertedAreaLevelUp : public ABaseLevelUpSettings
{
public:
    std::int32_t AdditionalArea = 0;
    std::string LocParamValue() const override { return std::to_string(AdditionalArea); }
    static void Describe(engine::TypeDescription<AdditionalConvertedAreaLevelUp>& type);
};

/// Only shown: fireballs are counted by AdditionalProjectilesLevelUp.
class AdditionalFireballProjectileLevelUp : public ABaseLevelUpSettings
{
public:
    std::int32_t AdditionalFireballs = 0;
    std::string LocParamValue() const override { return std::to_string(AdditionalFireballs); }
    static void Describe(engine::TypeDescription<AdditionalFireballProjectileLevelUp>& type);
};

class AdditionalGeyserRangeLevelUp : public ABaseLevelUpSettings
{
public:
    std::int32_t AdditionalRange = 0;
    std::string LocParamValue() const override { return std::to_string(AdditionalRange); }
    static void Describe(engine::TypeDescription<AdditionalGeyserRangeLevelUp>& type);
};

class AdditionalObjectsSpawnedLevelUp : public ABaseLevelUpSettings
{
public:
    std::int32_t Count = 0;
    std::string LocParamValue() const override { return std::to_string(Count); }
    static void Describe(engine::TypeDescription<AdditionalObjectsSpawnedLevelUp>& type);
};

class AdditionalProjectilesLevelUp : public ABaseLevelUpSettings
{
public:
    std::int32_t AdditionalProjectiles = 0;
    std::string LocParamValue() const override { return std::to_string(AdditionalProjectiles); }
    static void Describe(engine::TypeDescription<AdditionalProjectilesLevelUp>& type);
};

/// What the spell puts on the map acts at once. That it is there counts, whatever its value.
class AutomaticallyTriggerAfterSpawnLevelUp : public ABaseLevelUpSettings
{
public:
    bool ShouldTrigger = true;
    std::string LocParamValue() const override { return ShouldTrigger ? "True" : "False"; }
    static void Describe(engine::TypeDescription<AutomaticallyTriggerAfterSpawnLevelUp>& type);
};

} // namespace skarn
