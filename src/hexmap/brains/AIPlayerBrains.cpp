#include "hexmap/brains/AIPlayerBrains.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/units/WorldUnits.h"

#include <ranges>

namespace vexa
{
namespace
{

template <class T>
std::vector<engine::Ref<T>> Hold(const std::vector<T*>& all)
{
    return {all.begin(), all.end()};
}

} // namespace

// --- A turn ---

AComputerAIBrain::~AComputerAIBrain()
{
    if (_turn)
        _turn->Stop();
}

void AComputerAIBrain::Play(AGameStateController& controller, int playerNumber,
                            std::shared_ptr<engine::Random> customRandom)
{
    PlayerBrain::Play(controller, playerNumber, std::move(customRandom));
    StartPlaying();
}

void AComputerAIBrain::Stop()
{
    if (const auto turn = std::exchange(_turn, nullptr))
        turn->Stop();
    PlayerBrain::Stop();
}

void AComputerAIBrain::StartPlaying()
{
    GameStateController()->SetNewGameState<AITurnState>();
    _turn = GameStateController()->StartRoutine(PlayAndEndTurn());
}

engine::Routine AComputerAIBrain::PlayAndEndTurn()
{
    // A turn always takes a frame: two computers would else play their whole match inside one call.
    co_await engine::NextFrame();
    co_await PlayTurn();
    // This routine is over; stopping the brain must not end what it still has to say.
    _turn = nullptr;
    EndTurn();
}

// --- Defence ---

engine::Routine BasicDefensiveAIBrain::PlayTurn()
{
    const auto units = Hold(GetOwnedUnits(*GameStateController()->World(), PlayerNumber()));
    for (const auto& unit : units)
        co_await CommandUnit(unit);
}

engine::Routine BasicDefensiveAIBrain::CommandUnit(engine::Ref<ABaseUnit> unit)
{
    if (!unit)
        co_return;
    const auto targets = unit->GetTargets(*GameStateController()->World());
    if (targets.empty())
        co_return;
    const auto which = _random.Next(static_cast<std::int32_t>(targets.size()));
    Bus()->Trigger(UnitAttackEvent(unit.Get(), targets[static_cast<std::size_t>(which)], PlayerNumber(), false));
    co_await WaitForMapSequenceEnd();
}

// --- Strategy ---

engine::Routine AStrategicAIBrain::PlayTurn()
{
    const engine::Ref<AGameStateController> controller = GameStateController();
    const Player& player = dynamic_cast<const Player&>(*controller->World()->GetPlayerByItsNumber(PlayerNumber()));
    if (ResearchTaskBrain)
        if (Research* research = ResearchTaskBrain->PickResearch(*controller))
            ResearchTaskBrain->PurchaseResearch(*controller, *research);
    if (CityTaskBrain)
        co_await CityTaskBrain->ProcessCityTasks(controller, CityTaskBrain->GetCityTasks(*controller, *CustomRandom()));
    const auto cities = Hold(GetOwnedEntitiesOfType<BaseCity>(player));
    for (const auto& city : cities)
        co_await BuildUnit(city);
    const auto units = Hold(GetOwnedUnits(*controller->World(), PlayerNumber()));
    for (const auto& unit : units)
        co_await CommandUnit(unit);
}

engine::Routine AStrategicAIBrain::BuildUnit(engine::Ref<BaseCity> city)
{
    const Player* player = city ? CastRootOwnerToPlayer(city.Get()) : nullptr;
    if (!player || !city->CanSpawnUnit())
        co_return;
    const auto technologies = player->GetUnitTechnologies();
    for (const Technology* technology : technologies | std::views::reverse)
    {
        const auto& preset = dynamic_cast<const BuildUnitTechnologyPreset&>(*technology->Preset);
        if (!city->CanSpawnSpecificUnit(*preset.UnlockedUnitPreset) || !WouldBuild(*player, *preset.UnlockedUnitPreset))
            continue;
        Bus()->Trigger(UseTechnologyOnCellEvent(&preset, city->BaseCell(), city.Get(), PlayerNumber()));
        co_await WaitForMapSequenceEnd();
        co_return;
    }
}

bool NaiveAIBrain::WouldBuild(const Player& player, const BaseUnitPreset& unitPreset) const
{
    return player.Wallet()->HasEnoughCurrency(unitPreset.BuildCost);
}

engine::Routine NaiveAIBrain::CommandUnit(engine::Ref<ABaseUnit> unit)
{
    if (UnitTaskBrain)
        co_await UnitTaskBrain->CommandUnit(unit, GameStateController(), CityTaskBrain.Get(), UnitDecisionRadius,
                                            CustomRandom());
}

engine::Routine AdvancedAIBrain::CommandUnit(engine::Ref<ABaseUnit> unit)
{
    return _units.CommandUnit(unit, GameStateController(), nullptr, UnitDecisionRadius, CustomRandom());
}

void AStrategicAIBrain::Describe(engine::TypeDescription<AStrategicAIBrain>& type)
{
    type.Extends<PlayerBrain>();
    type.Field("ResearchTaskBrain", &AStrategicAIBrain::ResearchTaskBrain);
    type.Field("CityTaskBrain", &AStrategicAIBrain::CityTaskBrain);
    type.Field("UnitDecisionRadius", &AStrategicAIBrain::UnitDecisionRadius);
}

void NaiveAIBrain::Describe(engine::TypeDescription<NaiveAIBrain>& type)
{
    type.Extends<AStrategicAIBrain>();
    type.Field("UnitTaskBrain", &NaiveAIBrain::UnitTaskBrain);
}

// --- A person with a computer beside ---

void HumanWithNaiveAIAutoplayBrain::StartPlaying()
{
    if (_autoplay)
        return NaiveAIBrain::StartPlaying();
    GameStateController()->SetNewGameState<WaitingForInputState>();
    if (auto* bus = Bus())
        bus->Register(this, &HumanWithNaiveAIAutoplayBrain::HandleEndTurnClickedEvent);
}

void HumanWithNaiveAIAutoplayBrain::Stop()
{
    if (auto* bus = Bus())
        bus->Unregister(this, &HumanWithNaiveAIAutoplayBrain::HandleEndTurnClickedEvent);
    NaiveAIBrain::Stop();
}

void HumanWithNaiveAIAutoplayBrain::SetAutoplay(bool state)
{
    if (_autoplay == state)
        return;
    _autoplay = state;
    if (state)
        PlayTurnWithAI();
}

void HumanWithNaiveAIAutoplayBrain::PlayTurnWithAI()
{
    if (IsPlaying() && !GameStateController()->IsInState<AITurnState>())
        NaiveAIBrain::StartPlaying();
}

} // namespace vexa
