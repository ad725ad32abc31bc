#pragma once

#include "campaign/LevelSettings.h"
#include "engine/content/Asset.h"
#include "mapgen/SkarnBiomePreset.h"

#include <optional>

namespace skarn
{

using Biomes = std::vector<engine::Ref<SkarnBiomePreset>>;

/// A page of levels.
class ALevelPageDefinition : public engine::Asset
{
public:
    /// `levelIndex` counts on the page, `levelNumber` in the world, both from 0. None when there is no such level.
    virtual std::optional<LevelSettingsStruct> GetSettingsForLevel(int levelIndex, int levelNumber) const = 0;
    /// These come first when a level chooses its biomes.
    virtual Biomes GetPreferredBiomes(int levelNumber) const = 0;

    static void Describe(engine::TypeDescription<ALevelPageDefinition>&) {}
};

/// Every level by hand.
class BaseLevelDefinition : public ALevelPageDefinition
{
public:
    std::vector<LevelSettingsStruct> BaseLevels;
    Biomes PreferredBiomes;

    std::optional<LevelSettingsStruct> GetSettingsForLevel(int levelIndex, int levelNumber) const override;
    Biomes GetPreferredBiomes(int) const override { return PreferredBiomes; }

    static void Describe(engine::TypeDescription<BaseLevelDefinition>& type);
};

enum class PreferredBiomesModificationType : std::int32_t
{
    NoChange = 0,
    Override = 1
};

struct PreferredBiomesModification
{
    PreferredBiomesModificationType PrefferedBiomesModificationType = PreferredBiomesModificationType::NoChange;
    Biomes PreferredBiomes;

    Biomes GetModifiedPreferredBiomes(Biomes biomes) const;

    static void Describe(engine::TypeDescription<PreferredBiomesModification>& type);
};

/// Levels made from those of other pages.
class AModifiedLevelDefinition : public ALevelPageDefinition
{
public:
    BaseModification GlobalModifications;
    skarn::PreferredBiomesModification PreferredBiomesModification;
    std::vector<LevelModification> LevelModifications;

    static void Describe(engine::TypeDescription<AModifiedLevelDefinition>& type);

protected:
    /// Null for a level that has none of its own.
    const LevelModification* FindLevelModification(int levelIndex) const;
};

class ModifiedLevelDefinition : public AModifiedLevelDefinition
{
public:
    engine::Ref<ALevelPageDefinition> SourcePageDefinition;

    std::optional<LevelSettingsStruct> GetSettingsForLevel(int levelIndex, int levelNumber) const override;
    Biomes GetPreferredBiomes(int levelNumber) const override;

    static void Describe(engine::TypeDescription<ModifiedLevelDefinition>& type);
};

/// All levels from a number on: its pages come round again and again, each time a step further from how they were.
class InfinityLevelDefinition : public AModifiedLevelDefinition
{
public:
    std::vector<engine::Ref<ALevelPageDefinition>> SourcePageDefinitions;
    std::int32_t MinimumLevelNumber = 0;
    std::int32_t LevelCountPerPage = 20;

    std::optional<LevelSettingsStruct> GetSettingsForLevel(int levelIndex, int levelNumber) const override;
    Biomes GetPreferredBiomes(int levelNumber) const override;

    static void Describe(engine::TypeDescription<InfinityLevelDefinition>& type);

private:
    struct Turn
    {
        int Cycle = 0;
        const ALevelPageDefinition* Page = nullptr;
    };
    Turn FindTurn(int levelNumber) const;
};

} // namespace skarn
