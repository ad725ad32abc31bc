#include "campaign/SkarnLevelManager.h"

#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"
#include "level/SkarnGame.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "services/analytics/IAnalytics.h"
#include "view/screens/ScreenManager.h"
#include "view/toasts/InGameNotification.h"
#include "view/toasts/InGameNotificationManager.h"

#include <algorithm>
#include <cstdio>

namespace skarn
{

void TutorialBeforeLevel::Describe(engine::TypeDescription<TutorialBeforeLevel>& type)
{
    type.Field("Tutorial", &TutorialBeforeLevel::Tutorial);
    type.Field("WorldIndex", &TutorialBeforeLevel::WorldIndex);
    type.Field("LevelNumber", &TutorialBeforeLevel::LevelNumber);
}

void SkarnLevelManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    vexa::AGame::RegisterService<ILevelStarter>(this);
    vexa::AGame::RegisterService<IWorldSaves>(this);
}

void SkarnLevelManager::UnregisterOnTeardown()
{
    vexa::AGame::UnregisterService<ILevelStarter>(this);
    vexa::AGame::UnregisterService<IWorldSaves>(this);
    AServiceManager::UnregisterOnTeardown();
}

void SkarnLevelManager::OnStarted()
{
    if (engine::Application::Get().OpenRequest().empty())
        return;
    // Whoever asks for a level needs no lesson first.
    GlobalData::ApplicationData().TutorialPlayed = true;
    StartRoutine(OpenRequestedLevel());
}

engine::Routine SkarnLevelManager::OpenRequestedLevel()
{
    const auto isReady = []
    {
        const vexa::ScreenManager* screens = SkarnGame::ScreenManager();
        return screens && screens->ActiveScreen() && !screens->IsChanging();
    };
    co_await engine::Until(isReady);
    int world = 0;
    int level = 0;
    const std::string& request = engine::Application::Get().OpenRequest();
    const int worlds = static_cast<int>(WorldPresets.size());
    if (std::sscanf(request.c_str(), "%d-%d", &world, &level) == 2 && world > 0 && world <= worlds && level > 0)
    {
        // That is where the level leads back to.
        GlobalData::ApplicationData().CurrentWorldIndex = world - 1;
        GenerateLevel(world - 1, level - 1, false);
    }
    else if (request != "menu")
        engine::LogError("--open {}: there is no such level; 1-12 is level 12 of world 1", request);
    engine::Application::Get().SetOpenRequest({});
}

std::vector<IWorldSaves::SaveFile> SkarnLevelManager::GetWorldSaves() const
{
    std::vector<SaveFile> saves;
    for (const auto& world : WorldPresets)
        saves.push_back({world->SaveId, world->SaveKey});
    return saves;
}

const TutorialBeforeLevel* SkarnLevelManager::TryGetTutorialBeforeLevel(int worldIndex, int levelNumber) const
{
    const auto found =
        std::ranges::find_if(TutorialsBeforeLevelDefinition, [&](const auto& tutorial)
                             { return tutorial.WorldIndex == worldIndex && tutorial.LevelNumber == levelNumber; });
    return found == TutorialsBeforeLevelDefinition.end() ? nullptr : &*found;
}

bool SkarnLevelManager::WasTaught(const TutorialBeforeLevel& tutorial) const
{
    return std::ranges::any_of(TutorialsBeforeLevelDefinition,
                               [&](const TutorialBeforeLevel& other)
                               {
                                   const auto* campaign = GlobalData::GetWorldCampaignData(other.WorldIndex);
                                   return other.Tutorial == tutorial.Tutorial && campaign &&
                                          campaign->TryGetLevelData(other.LevelNumber);
                               });
}

void SkarnLevelManager::GenerateLevel(int worldIndex, int levelNumber, bool fromTutorial)
{
    if (worldIndex < 0 || worldIndex >= static_cast<int>(WorldPresets.size()) || levelNumber < 0)
        return;
    vexa::ScreenManager* screens = SkarnGame::ScreenManager();
    // A level that is on its way goes on using the world's generator as it is.
    if (screens->IsChanging())
        return;
    MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(worldIndex);
    const bool isNew = campaign && !campaign->TryGetLevelData(levelNumber);
    const auto* tutorial = TryGetTutorialBeforeLevel(worldIndex, levelNumber);
    if (tutorial && WasTaught(*tutorial))
        tutorial = nullptr;
    // Whoever left the very first lesson finds it here again.
    const bool isFirst = worldIndex == 0 && levelNumber == 0 && !GlobalData::ApplicationData().TutorialPlayed;
    if (isNew && !fromTutorial && (tutorial || isFirst) && !TutorialSceneName.empty())
    {
        vexa::ScreenArguments lesson;
        if (tutorial)
            lesson.push_back(std::make_shared<TutorialBeforeLevel>(*tutorial));
        screens->ChangeScreen(TutorialSceneName, lesson);
        return;
    }

    if (!MakeMapData(worldIndex, levelNumber, [this](const auto& mapData) { StartLevel(mapData); }))
        TellFailure();
}

void SkarnLevelManager::StartLevel(const std::shared_ptr<SkarnMapData>& mapData) const
{
    // The player may have gone elsewhere while the map was made.
    vexa::ScreenManager* screens = SkarnGame::ScreenManager();
    if (screens->IsChanging())
        return;
    const int levelNumber = mapData->LevelNumber();
    MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(mapData->WorldIndex());
    const bool isNew = campaign && !campaign->TryGetLevelData(levelNumber);
    mapData->IsFirstTry = !campaign || isNew;
    screens->ChangeScreen(GameMode->GameModeSceneName, {mapData});

    if (auto* analytics = vexa::AGame::Service<vexa::IAnalytics>())
    {
        const std::string level = AnalyticIDs::GetFormatedLevel(mapData->WorldIndex() + 1, levelNumber + 1);
        analytics->LogEvent("level_started", "level", level);
        if (isNew)
            analytics->LogEvent("level_started_unique", "level", level);
    }
    if (campaign)
        campaign->InitializeLevelData(levelNumber);
}

bool SkarnLevelManager::MakeMapData(int worldIndex, int levelNumber,
                                    std::function<void(const std::shared_ptr<SkarnMapData>&)> onMade) const
{
    const AWorldDefinitionPreset& world = *WorldPresets[static_cast<std::size_t>(worldIndex)];
    const auto settings = world.TryGetPreparedGenerator(levelNumber);
    if (!settings)
    {
        engine::LogError("World {} has no level {}", worldIndex, levelNumber);
        return false;
    }
    const engine::Ref<SkarnNodeMapGenerator>& generator = world.GeneratorOf(*settings);
    const auto onMap = [=, this, &world, difficulty = settings->DifficultyMod, turns = settings->CompletionTurns](
                           bool success, const std::shared_ptr<vexa::MapGenerationResult>& map)
    {
        if (!success)
            return;
        map->Players = {Player};
        onMade(std::make_shared<SkarnMapData>(worldIndex, levelNumber, difficulty, turns, world.OwnedBiome.Get(),
                                              generator->GetSkarnBiomes(), generator, *map));
    };
    return generator->GenerateMap(settings->MapTypeSettings, generator->GetSeed("global"), {this, onMap});
}

void SkarnLevelManager::TellFailure() const
{
    if (auto* toasts = vexa::AGame::Service<vexa::IInGameNotificationManager>())
        toasts->ShowNotification(
            std::make_shared<vexa::UniversalInGameInfoNotification>(LevelFailedTranslation, LevelFailedIcon));
}

void SkarnLevelManager::Describe(engine::TypeDescription<SkarnLevelManager>& type)
{
    type.Extends<AServiceManager<SkarnLevelManager>>();
    type.Field("WorldPresets", &SkarnLevelManager::WorldPresets);
    type.Field("GameMode", &SkarnLevelManager::GameMode);
    type.Field("Player", &SkarnLevelManager::Player);
    type.Field("TutorialSceneName", &SkarnLevelManager::TutorialSceneName);
    type.Field("Tutorial1StatesPreset", &SkarnLevelManager::Tutorial1StatesPreset);
    type.Field("TutorialsBeforeLevelDefinition", &SkarnLevelManager::TutorialsBeforeLevelDefinition);
    type.Field("LevelFailedTranslation", &SkarnLevelManager::LevelFailedTranslation);
    type.Field("LevelFailedIcon", &SkarnLevelManager::LevelFailedIcon);
}

} // namespace skarn
