#pragma once

#include "campaign/AWorldDefinitionPreset.h"
#include "core/AServiceManager.h"
#include "hexmap/turns/GameMode.h"
#include "level/turns/SkarnGameStateController.h"
#include "mapgen/data/MapGenerationResult.h"
#include "progress/GlobalData.h"

namespace skarn
{

/// A lesson, as a designer makes it.
class ABaseTutorialPreset : public engine::Asset
{
public:
    /// A new copy of its little map, with this player on it.
    virtual std::shared_ptr<SkarnMapData> GetMapData(const vexa::MapGeneratedPlayer& player) const = 0;
};

/// The lesson that comes before a level, once. It may stand before levels of several worlds; the first of them counts.
struct TutorialBeforeLevel
{
    engine::Ref<ABaseTutorialPreset> Tutorial;
    std::int32_t WorldIndex = 0;
    std::int32_t LevelNumber = 0;

    static void Describe(engine::TypeDescription<TutorialBeforeLevel>& type);
};

/// Knows the worlds, and starts their levels: makes the map and opens the screen. Worlds and levels count from 0.
class SkarnLevelManager : public vexa::AServiceManager<SkarnLevelManager>, public ILevelStarter, public IWorldSaves
{
public:
    std::vector<engine::Ref<AWorldDefinitionPreset>> WorldPresets;
    engine::Ref<vexa::AGameMode> GameMode;
    /// The one on every map.
    vexa::MapGeneratedPlayer Player;
    std::string TutorialSceneName;
    /// What a new player begins with.
    engine::Ref<ABaseTutorialPreset> Tutorial1StatesPreset;
    std::vector<TutorialBeforeLevel> TutorialsBeforeLevelDefinition;
    /// Says that a level did not open.
    vexa::UniversalTranslation LevelFailedTranslation;
    engine::Ref<engine::Sprite> LevelFailedIcon;

    /// A level that was never started may have a lesson first, which comes back here with `fromTutorial`. Nothing
    /// happens while another screen is on its way.
    void GenerateLevel(int worldIndex, int levelNumber, bool fromTutorial) override;
    /// Null when there is none.
    const TutorialBeforeLevel* TryGetTutorialBeforeLevel(int worldIndex, int levelNumber) const;
    /// Gives the map of a level with all that belongs to it, at once or, when its generator works beside the game,
    /// later. False when it can't be made.
    bool MakeMapData(int worldIndex, int levelNumber,
                     std::function<void(const std::shared_ptr<SkarnMapData>&)> onMade) const;

    std::vector<SaveFile> GetWorldSaves() const override;

    static void Describe(engine::TypeDescription<SkarnLevelManager>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;

private:
    void OnStarted() override;
    /// "1-12" is the twelfth level of the first world.
    engine::Routine OpenRequestedLevel();
    /// The same lesson, before any level.
    bool WasTaught(const TutorialBeforeLevel& tutorial) const;
    void StartLevel(const std::shared_ptr<SkarnMapData>& mapData) const;
    void TellFailure() const;
};

} // namespace skarn
