#include "hexmap/brains/AIPlayerBrains.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/units/WorldUnits.h"

#include <ranges>

namespace vexa
{

void AITurnState::OnStateEnter()
{
    IGameWorld& world = *GameStateController.World();
    for (ABaseCell* cell : world.Cells())
        cell->UnMark();
    for (ABaseUnit* unit : world.Units())
        if (unit->UnitState())
            unit->SetNewState<UnitStateNormal>(unit->UnitState()->Relation());
}

// --- The computer ---

NaiveAIBrain::~NaiveAIBrain()
{
    if (_turn)
        _turn->Stop();
}

void NaiveAIBrain::Play(AGameStateController& controller, int playerNumber,
                        std::shared_ptr<engine::Random> customRandom)
{
    PlayerBrain::Play(controller, playerNumber, std::move(customRandom));
    StartPlaying();
}

void NaiveAIBrain::Stop()
{
    if (const auto turn = std::exchange(_turn, nullptr))
        turn->Stop();
    PlayerBrain::Stop();
}

void NaiveAIBrain::StartPlaying()
{
    GameStateController()->SetNewGameState<AITurnState>();
    _turn = GameStateController()->StartRoutine(PlayTurn());
}

engine::Routine NaiveAIBrain::PlayTurn()
{
    // A turn always takes a frame: two computers would else play their whole match inside one call.
    co_await engine::NextFrame();
    const engine::Ref<AGameStateController> controller = GameStateController();
    Player& player = dynamic_cast<Player&>(*controller->World()->GetPlayerByItsNumber(PlayerNumber()));
    const auto random = CustomRandom();

    if (ResearchTaskBrain)
        if (Research* research = ResearchTaskBrain->PickResearch(*controller))
            ResearchTaskBrain->PurchaseResearch(*controller, *research);
    if (CityTaskBrain)
        co_await CityTaskBrain->ProcessCityTasks(controller, CityTaskBrain->GetCityTasks(*controller, *random));

    std::vector<engine::Ref<BaseCity>> cities;
    for (BaseCity* city : GetOwnedEntitiesOfType<BaseCity>(player))
        cities.emplace_back(city);
    for (const auto& city : cities)
        co_await BuildUnit(city);

    std::vector<engine::Ref<ABaseUnit>> units;
    for (ABaseUnit* unit : GetOwnedUnits(*controller->World(), PlayerNumber()))
        units.emplace_back(unit);
    if (UnitTaskBrain)
        for (const auto& unit : units)
            co_await UnitTaskBrain->CommandUnit(unit, controller, CityTaskBrain.Get(), UnitDecisionRadius, random);

    // This routine is over; stopping the brain must not end what it still has to say.
    _turn = nullptr;
    EndTurn();
}

engine::Routine NaiveAIBrain::BuildUnit(engine::Ref<BaseCity> city)
{
    const Player* player = city ? CastRootOwnerToPlayer(city.Get()) : nullptr;
    if (!player || !player->ResearchTree || !city->CanSpawnUnit())
        co_return;
    for (const Technology* technology : player->ResearchTree->BuildUnitTechnologies() | std::views::reverse)
    {
        const auto& preset = dynamic_cast<const BuildUnitTechnologyPreset&>(*technology->Preset);
        if (!city->CanSpawnSpecificUnit(*preset.UnlockedUnitPreset) ||
            !player->Wallet()->HasEnoughCurrency(preset.UnlockedUnitPreset->BuildCost))
            continue;
        AGameStateController::MapEventAggregator()->Trigger(
            UseTechnologyOnCellEvent(&preset, city->BaseCell(), city.Get(), PlayerNumber()));
        co_await WaitForMapSequenceEnd();
        co_return;
    }
}

void NaiveAIBrain::Describe(engine::TypeDescription<NaiveAIBrain>& type)
{
    type.Extends<PlayerBrain>();
    type.Field("ResearchTaskBrain", &NaiveAIBrain::ResearchTaskBrain);
    type.Field("CityTaskBrain", &NaiveAIBrain::CityTaskBrain);
    type.Field("UnitTaskBrain", &NaiveAIBrain::UnitTaskBrain);
    type.Field("UnitDecisionRadius", &NaiveAIBrain::UnitDecisionRadius);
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
    if (state && IsPlaying() && !GameStateController()->IsInState<AITurnState>())
        NaiveAIBrain::StartPlaying();
}

} // namespace vexa
