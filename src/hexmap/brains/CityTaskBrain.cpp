#include "hexmap/brains/CityTaskBrain.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/research/TechnologyPresets.h"

#include <algorithm>

namespace vexa
{
namespace
{

Player& CurrentPlayer(AGameStateController& controller)
{
    return dynamic_cast<Player&>(*controller.World()->CurrentPlayer());
}

int PopulationOf(const TechnologyPreset& preset, IGameWorldState& world, ABaseCell& cell)
{
    const auto* source = dynamic_cast<const ICityDevelopmentSourcePreset*>(&preset);
    if (const auto* build = dynamic_cast<const ABuildStructureTechnologyPreset*>(&preset); build && !source)
        source = dynamic_cast<const ICityDevelopmentSourcePreset*>(build->BuildablePreset.Get());
    return source ? source->GetTotalPopulation(world, cell).Value : 0;
}

} // namespace

void AddTaskToOrderedList(std::vector<AIPurchaseTask>& list, AIPurchaseTask task)
{
    const auto at =
        std::ranges::find_if(list, [&](const AIPurchaseTask& each)
                             { return (task.HasPriority && !each.HasPriority) || task.Importance > each.Importance; });
    list.insert(at, std::move(task));
}

std::vector<AIPurchaseTask> BasicCityTaskBrain::GetCityTasks(AGameStateController& controller,
                                                             engine::Random& random) const
{
    std::vector<AIPurchaseTask> tasks;
    Player& player = CurrentPlayer(controller);
    IGameWorldState& world = *controller.World();
    if (!player.ResearchTree)
        return tasks;
    const auto technologies =
        player.ResearchTree->GetTechnologiesOfPresetType<OnCellTechnologyPreset>(*player.Wallet(), true, true);
    for (const BaseCity* city : GetOwnedEntitiesOfType<BaseCity>(player))
        for (ABaseCell* cell : city->GetCityLandCells())
            for (auto technology = technologies.rbegin(); technology != technologies.rend(); ++technology)
            {
                const auto& preset = dynamic_cast<const OnCellTechnologyPreset&>(*technology->Technology->Preset);
                if (!preset.IsValidFor(world, *cell))
                    continue;
                const int population = PopulationOf(preset, world, *cell);
                AIPurchaseTask task{
                    false,
                    population == 0 ? AIPurchaseTask::LowImportance : AIPurchaseTask::MediumImportance + 2 * population,
                    UseTechnologyOnCellEvent(&preset, cell, nullptr, player.PlayerNumber()), preset.UseCost()};
                task.Importance += random.Next(0, 5);
                if (population > city->GetPopulationNeededToLevelUp())
                {
                    task.Importance += 10;
                    task.HasPriority = true;
                }
                if (!task.Cost.empty())
                    task.Importance -= 2 * task.Cost.front().Value;
                AddTaskToOrderedList(tasks, std::move(task));
            }
    return tasks;
}

engine::Routine BasicCityTaskBrain::ProcessCityTasks(engine::Ref<AGameStateController> controller,
                                                     std::vector<AIPurchaseTask> aiTasks) const
{
    if (!MinimumCurrencyLeft.CurrencyDefinition)
        co_return;
    for (std::size_t i = 0; i < aiTasks.size() && static_cast<int>(i) < ProcessFirstXTasks; ++i)
    {
        const AIPurchaseTask& task = aiTasks[i];
        const CurrencyAmountInt needed =
            task.Cost.empty() ? MinimumCurrencyLeft : MinimumCurrencyLeft + task.Cost.front();
        if (!CurrentPlayer(*controller).Wallet()->HasEnoughCurrency(needed))
            continue;
        AGameStateController::MapEventAggregator()->Trigger(task.Params);
        while (AGameStateController::MapSequencer() && AGameStateController::MapSequencer()->IsPlaying())
            co_await engine::NextFrame();
    }
}

bool BasicCityTaskBrain::CheckIfCityIsInDanger(AGameStateController& controller, const BaseCity& city,
                                               int cellDistance) const
{
    const Player* owner = CastRootOwnerToPlayer(&city);
    return owner && std::ranges::any_of(controller.World()->Units(),
                                        [&](const ABaseUnit* unit)
                                        {
                                            const ABaseCell* cell = unit->Cell();
                                            return cell && cell->IsRevealedForPlayer(owner->PlayerNumber()) &&
                                                   IsUnitConsideredDangerous(*unit, city, cellDistance);
                                        });
}

bool BasicCityTaskBrain::IsUnitConsideredDangerous(const ABaseUnit& unit, const BaseCity& forCity,
                                                   int cellDistance) const
{
    return unit.GetDistanceTo(forCity.BaseCell()) <= cellDistance &&
           forCity.GetRelationTo(&unit) == EntityRelation::Enemy;
}

// --- Research ---

Research* BasicResearchTaskBrain::PickResearch(AGameStateController& controller) const
{
    const Player& player = CurrentPlayer(controller);
    if (!player.ResearchTree)
        return nullptr;
    const auto researches = player.ResearchTree->GetUnlockableResearch();
    const auto cheapest = std::ranges::min_element(
        researches, {}, [&](const Research* each) { return player.ResearchTree->GetResearchCost(*each).Value; });
    return cheapest == researches.end() ? nullptr : *cheapest;
}

void BasicResearchTaskBrain::PurchaseResearch(AGameStateController& controller, Research& research) const
{
    Player& player = CurrentPlayer(controller);
    const CurrencyAmountInt cost = player.ResearchTree->GetResearchCost(research);
    if (!player.Wallet()->HasEnoughCurrency(cost + MinimumCurrencyLeft))
        return;
    player.Wallet()->SpendCurrency(cost, DirtyFlag::Manual);
    research.Unlock();
    for (const Technology& technology : research.Technologies)
        technology.Preset->OnUnlockTechnology(player, *controller.World());
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Trigger(ResearchUnlockedEvent(&research));
}

void BasicCityTaskBrain::Describe(engine::TypeDescription<BasicCityTaskBrain>& type)
{
    type.Field("ProcessFirstXTasks", &BasicCityTaskBrain::ProcessFirstXTasks);
    type.Field("MinimumCurrencyLeft", &BasicCityTaskBrain::MinimumCurrencyLeft);
}

void BasicResearchTaskBrain::Describe(engine::TypeDescription<BasicResearchTaskBrain>& type)
{
    type.Field("MinimumCurrencyLeft", &BasicResearchTaskBrain::MinimumCurrencyLeft);
}

} // namespace vexa
