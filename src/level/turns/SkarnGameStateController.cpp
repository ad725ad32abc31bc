#include "level/turns/SkarnGameStateController.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Input.h"
#include "engine/input/Taps.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "hexmap/camera/CameraController.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "level/SkarnGame.h"
#include "level/turns/LevelFinishedSAction.h"
#include "level/turns/SkarnWaitForSequenceActions.h"
#include "level/waves/PlayerMoveWave.h"
#include "progress/GlobalData.h"
#include "view/screens/ScreenManager.h"
#include "view/toasts/InGameNotification.h"
#include "view/toasts/InGameNotificationManager.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace skarn
{

namespace
{

constexpr int MostBonusMoves = 3;

float SpeedFactor(GameSpeed speed)
{
    return speed == GameSpeed::Fast ? 1.5f : speed == GameSpeed::Fastest ? 3.0f : 1.0f;
}

/// Each cell more is worth more than the last one.
int ScoreFor(int cells)
{
    return cells * (cells + 1) / 2;
}

} // namespace

void SkarnGameStateController::OnStarted()
{
    ABaseSkarnGameStateController::OnStarted();
    auto* bus = MapEventAggregator();
    if (!bus)
        return;
    bus->Register(this, &SkarnGameStateController::HandlePlayerChangedBiomeEvent);
    bus->Register(this, &SkarnGameStateController::HandlePlayerChangedHeightEvent);
    bus->Register(this, &SkarnGameStateController::HandleSetObserverEvent);
    bus->Register(this, &SkarnGameStateController::HandleAddCurrencyToPlayerEvent);
    bus->Register(this, &SkarnGameStateController::HandleMovesChangedEvent);
    bus->Register(this, &SkarnGameStateController::HandleRestartLevelEvent);
    bus->Register(this, &SkarnGameStateController::HandleNextLevelEvent);
    bus->Register(this, &SkarnGameStateController::HandleQuitMapEvent);
    bus->Register(this, &SkarnGameStateController::HandleAddBonusMovesEvent);
    bus->Register(this, &SkarnGameStateController::HandleLevelEndedEvent);
    bus->Register(this, &SkarnGameStateController::HandleCellClickedEvent);
    bus->Register(this, &SkarnGameStateController::HandleComboCounterEvent);
    bus->Register(this, &SkarnGameStateController::HandleActShownEvent);
    bus->Register(this, &SkarnGameStateController::HandleChangeGameSpeedEvent);
}

// --- The start ---

void SkarnGameStateController::StartGame()
{
    StartingGame = true;
    PrepareGame();
    HandleChangeGameSpeedEvent(ChangeGameSpeedEvent(GlobalData::ApplicationData().LevelAnimationSpeed));
    StartingGame = false;
    // Once everything that was just made has its place.
    MapSequencer()->AppendMapEvent(
        std::make_shared<vexa::CallbackSequenceAction>(this, &SkarnGameStateController::ShowStart, std::uint16_t{2}));
    MapSequencer()->AppendMapEvent(
        std::make_shared<vexa::CallbackSequenceAction>(this, &SkarnGameStateController::AddStartingMana));
}

void SkarnGameStateController::ShowStart()
{
    MapEventAggregator()->Trigger(ToggleAutoCameraEvent(true));
    engine::Audio::Get().Play("Level_Initial_Focus_Whoosh");
    MapEventAggregator()->Trigger(PlayerMovesChangedEvent(CurrentPlayer(), 0, true));
}

void SkarnGameStateController::AddStartingMana()
{
    MapEventAggregator()->Trigger(ToggleControlButtonsEvent(false));
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const int mana = heroes ? heroes->GetCurrentHeroLevel() : 1;
    MapSequencer()->AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(
        this,
        [this, mana]
        {
            const int ownedCountBefore = static_cast<int>(LevelWorld->OwnedCells().size());
            MapEventAggregator()->Trigger(ComboCounterEvent(ComboEventType::Reset, 0));
            LevelWorld->PlayerMana->AddPlayerMana(mana, {this, [this, ownedCountBefore]
                                                         {
                                                             FinishActions(ownedCountBefore);
                                                             MapEventAggregator()->Trigger(UpdateUIEvent());
                                                         }});
        }));
    WaitForActions();
}

float SkarnGameStateController::GetCurrentSpeed() const
{
    return SpeedFactor(CurrentSpeed);
}

void SkarnGameStateController::HandleChangeGameSpeedEvent(const ChangeGameSpeedEvent& event)
{
    CurrentSpeed = event.Speed;
    GlobalData::ApplicationData().LevelAnimationSpeed = event.Speed;
    GlobalData::ApplicationData().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    // What plays gets faster, never slower.
    const float speed = GetCurrentSpeed();
    if (auto* waiting = dynamic_cast<SkarnWaitForSequenceActions*>(GameState().get());
        waiting && event.Speed != GameSpeed::Normal && waiting->CurrentSpeed() <= speed)
        waiting->ChangeSpeedScale(speed);
}

// --- Taps and moves ---

void SkarnGameStateController::HandleCellClickedEvent(const vexa::CellClickedEvent& event)
{
    MapEventAggregator()->Trigger(SpawnClickParticlesEvent(event.Position));
    if (_isDecided || !IsInState<vexa::WaitingForInputState>())
        return;
    const bool isTap = engine::Input::Get().TouchCount() > 0;
    if (isTap && !engine::Taps::Get().AreHeard(engine::HeardTaps::Meant))
        return;
    auto& cell = dynamic_cast<SkarnHexCell&>(*event.Cell);
    if (cell.IsOwned() || !cell.IsConvertible() || !CanTap(cell))
        return;
    const int climb = cell.HeightLevel() - LevelWorld->CurrentHeightLevel();
    if (climb == 0)
        MapEventAggregator()->Trigger(PlayerChangedBiomeEvent(CurrentPlayer(), cell.Biome()));
    else
        MapEventAggregator()->Trigger(PlayerChangedHeightEvent(CurrentPlayer(), std::clamp(climb, -1, 1)));
}

bool SkarnGameStateController::IsCellPossibleToConnect(SkarnHexCell& originalCell) const
{
    const std::uint8_t tag = vexa::ABaseCell::IncrementCurrentSearchTag();
    SkarnCells open{&originalCell};
    while (!open.empty())
    {
        const SkarnHexCell& cell = *open.back();
        open.pop_back();
        for (const auto& neighbor : cell.Neighbors())
        {
            auto* beside = static_cast<SkarnHexCell*>(neighbor.Get());
            if (!beside || beside->SearchTag == tag)
                continue;
            beside->SearchTag = tag;
            if (beside->IsOwned())
                return true;
            if (beside->Biome() == originalCell.Biome() && beside->HeightLevel() == originalCell.HeightLevel())
                open.push_back(beside);
        }
    }
    return false;
}

bool SkarnGameStateController::IsReadyForMove()
{
    if (auto* waiting = dynamic_cast<SkarnWaitForSequenceActions*>(GameState().get()))
        waiting->SkipAnimation();
    return !_isDecided && AcceptsMoves() && IsInState<vexa::WaitingForInputState>();
}

void SkarnGameStateController::HandlePlayerChangedBiomeEvent(const PlayerChangedBiomeEvent& event)
{
    if (IsReadyForMove())
        PlayMove(event.Player, event.NewBiome != LevelWorld->CurrentBiomePreset(),
                 std::make_shared<ChangeBiomeSAction>(*LevelWorld, *event.NewBiome));
}

void SkarnGameStateController::HandlePlayerChangedHeightEvent(const PlayerChangedHeightEvent& event)
{
    if (!IsReadyForMove())
        return;
    const int current = LevelWorld->CurrentHeightLevel();
    const int delta = ClampedHeight(current + event.ChangeDelta) - current;
    PlayMove(event.Player, delta != 0, std::make_shared<ChangeHeightSAction>(*LevelWorld, delta));
}

void SkarnGameStateController::PlayMove(SkarnGamePlayer* player, bool isCounted,
                                        std::shared_ptr<vexa::ASequenceAction> action)
{
    OnMoveBegins();
    auto* bus = MapEventAggregator();
    bus->Trigger(ComboCounterEvent(ComboEventType::Reset, 0));
    const int ownedCountBefore = static_cast<int>(LevelWorld->OwnedCells().size());
    bus->Trigger(ToggleControlButtonsEvent(false));
    if (isCounted)
        bus->Trigger(PlayerMovesChangedEvent(player, 1, false));
    MapSequencer()->AppendMapEvent(std::move(action));
    MapSequencer()->AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(
        this, [this, ownedCountBefore, isCounted] { PayMana(ownedCountBefore, isCounted); }));
    WaitForActions();
}

void SkarnGameStateController::PayMana(int ownedCountBefore, bool isCounted)
{
    const int gained = static_cast<int>(LevelWorld->OwnedCells().size()) - ownedCountBefore;
    const int mana = GetManaForMove(gained);
    MapEventAggregator()->Trigger(ComboCounterEvent(ComboEventType::Reset, 0));
    LevelWorld->PlayerMana->AddPlayerMana(mana, {this, [this, ownedCountBefore, isCounted]
                                                 {
                                                     FinishActions(ownedCountBefore);
                                                     MapEventAggregator()->Trigger(UpdateUIEvent());
                                                     if (isCounted)
                                                         MapEventAggregator()->Trigger(TurnEndedEvent(false));
                                                 }});
}

int SkarnGameStateController::GetManaForMove(int wonCells) const
{
    return LevelWorld->ShouldEnableMana() ? wonCells + LevelWorld->ComboCounter : 0;
}

void SkarnGameStateController::FinishActions(int ownedCountBefore)
{
    LevelWorld->Score += ScoreFor(static_cast<int>(LevelWorld->OwnedCells().size()) - ownedCountBefore);
    LevelWorld->PlayerHeroUnit->SetAnimationScale(1);
    MapEventAggregator()->Trigger(ToggleControlButtonsEvent(true));
    CheckEndGameCondition();
}

void SkarnGameStateController::HandleMovesChangedEvent(const PlayerMovesChangedEvent& event)
{
    LevelWorld->SetTurnNumber(std::max(0, LevelWorld->TurnNumber() + event.MovesCount));
    if (event.CheckEndgameCondition)
        CheckEndGameCondition();
}

void SkarnGameStateController::HandleComboCounterEvent(const ComboCounterEvent& event)
{
    if (event.Type != ComboEventType::Increment && event.Type != ComboEventType::Reset)
        throw std::out_of_range("ComboEventType");
    LevelWorld->ComboCounter = event.NewCombo;
    if (event.Type == ComboEventType::Reset)
        LevelWorld->BeginChain();
}

void SkarnGameStateController::HandleActShownEvent(const ActShownEvent&)
{
    // Without haste the camera goes home when the buttons come back.
    const auto line = MapSequencer()->GetMapEventTrack();
    if (LevelWorld->Haste == 0 || !IsInState<SkarnWaitForSequenceActions>() || !line)
        return;
    // Behind the last act only the count of what was won is left in line. Unless that brings another spell, it can go
    // now, to be there when they are.
    const auto acts = [](const auto& action)
    {
        const auto* wave = dynamic_cast<const ConversionWave*>(action.get());
        return !wave || !wave->WillDoNothing();
    };
    const SkarnPlayerMana& mana = *LevelWorld->PlayerMana;
    const int unpaid = mana.UnpaidCells();
    const bool isLast = std::count_if(std::next(line->Actions().begin()), line->Actions().end(), acts) <= 1 &&
                        (mana.IsCasting() ? unpaid : GetManaForMove(unpaid)) < mana.GetRemainingManaToCast();
    if (isLast || LevelWorld->ConvertedAll())
        MapEventAggregator()->Trigger(FocusCameraEvent());
}

void SkarnGameStateController::HandleSetObserverEvent(const vexa::SetObserverEvent& event)
{
    LevelWorld->SetObserver(event.ObserverPlayerNumber);
}

void SkarnGameStateController::HandleAddCurrencyToPlayerEvent(const vexa::AddCurrencyToPlayerEvent& event)
{
    const int number = event.ToPlayerNumber == -1 ? LevelWorld->CurrentPlayerNumber() : event.ToPlayerNumber;
    const SkarnGamePlayer* player = LevelWorld->GetPlayerByItsNumber(number);
    if (!player)
        return;
    const glm::vec3 from =
        event.SourceEntity ? event.SourceEntity->GetPosition() : event.Param.AsVector().value_or(glm::vec3(0));
    for (const vexa::CurrencyAmountInt& amount : event.CurrencyAmountsInt)
        player->Wallet()->AddCurrencySilent(amount, vexa::DirtyFlag::Manual).Animate(from, 0);
}

// --- The end ---

void SkarnGameStateController::CheckEndGameCondition()
{
    if (_hasEnded)
        return;
    if (auto* check = vexa::AGame::Service<ITurnEndedCheck>())
        check->DoOnTurnEndedCheck();
    if (LevelWorld->ConvertedAll())
        MapEventAggregator()->Trigger(LevelEndedEvent(true));
    else if (GetTotalTurns() < GetOneStarTurns())
        ProcessHint();
    else if (!_isDecided)
        OnGameLost();
}

bool SkarnGameStateController::ShouldShowHintImmediately(bool isOnlyMove) const
{
    const bool isFirstLevel = LevelWorld->Data().WorldIndex() == 0 && LevelWorld->Data().LevelNumber() <= 2;
    return isFirstLevel && (isOnlyMove || GetTotalTurns() == 0);
}

void SkarnGameStateController::OnGameLost()
{
    _isDecided = true;
    MapEventAggregator()->Trigger(ToggleControlButtonsEvent(false));
    auto offer = std::make_shared<vexa::CallbackSequenceAction>(this, &SkarnGameStateController::OfferMoves, 1.0f);
    if (IsHurried())
        offer->SetLocalTimeScale(LevelWorld->SpeedUpScale);
    MapSequencer()->Append(std::move(offer));
}

void SkarnGameStateController::OfferMoves()
{
    const bool isPossible = std::exchange(LevelWorld->BonusTurnsAvailable, false);
    MapEventAggregator()->Trigger(OutOfTurnsEvent(isPossible, std::min(MostBonusMoves, GetCompletionTurns() - 1)));
    if (!isPossible)
        MapEventAggregator()->Trigger(LevelEndedEvent(false));
}

void SkarnGameStateController::HandleAddBonusMovesEvent(const AddBonusMovesEvent& event)
{
    // Once for each time that they ran out.
    if (_hasEnded || !_isDecided)
        return;
    _isDecided = false;
    auto* bus = MapEventAggregator();
    bus->Trigger(ToggleControlButtonsEvent(true));
    bus->Trigger(PlayerMovesChangedEvent(CurrentPlayer(), -event.BonusMovesAdded, true));
    bus->Trigger(TurnEndedEvent(true));
    TurnsAddedTranslation.LocalizeParams = {std::make_shared<vexa::IntLocalizeParam>("turns", event.BonusMovesAdded)};
    if (auto* toasts = vexa::AGame::Service<vexa::IInGameNotificationManager>())
        toasts->ShowNotification(
            std::make_shared<vexa::UniversalInGameInfoNotification>(TurnsAddedTranslation, TurnsAddedIcon));
}

void SkarnGameStateController::HandleLevelEndedEvent(const LevelEndedEvent& event)
{
    if (std::exchange(_hasEnded, true))
        return;
    _isDecided = true;
    auto* bus = MapEventAggregator();
    bus->Trigger(ToggleControlButtonsEvent(false));
    bus->Trigger(ToggleAutoCameraEvent(true));
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
        camera->EnablePlayerControls(false);
    bus->Trigger(ComboCounterEvent(ComboEventType::Reset, 0));

    const SkarnMapData& data = LevelWorld->Data();
    ShowAfterLevelWindowEvent result;
    result.Won = event.Won;
    result.Stars = event.Won ? GetStarsCount() : 0;
    result.Score = event.Won ? LevelWorld->Score : 0;
    result.Turns = event.Won ? GetTotalTurns() : LevelData::NoTurns;
    result.MaxTurns = GetOneStarTurns();
    result.TargetTurns = GetCompletionTurns();
    result.LevelNumber = data.LevelNumber() + 1;
    result.WorldIndex = data.WorldIndex();
    RecordResult(result);

    MapSequencer()->Append(std::make_shared<LevelFinishedSAction>(*this, event.Won));
    MapSequencer()->Append(std::make_shared<vexa::CallbackSequenceAction>(this, [this, result]
                                                                          { MapEventAggregator()->Trigger(result); }));
}

void SkarnGameStateController::RecordResult(ShowAfterLevelWindowEvent& result) const
{
    result.FirstTry = LevelWorld->Data().IsFirstTry;
    MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(result.WorldIndex);
    if (!campaign)
        return;
    const int levelNumber = LevelWorld->Data().LevelNumber();
    const auto turns = static_cast<std::int16_t>(result.Turns);
    const auto stars = static_cast<std::uint8_t>(result.Stars);
    if (auto level = campaign->TryGetCampaignLevelData(levelNumber))
    {
        LevelData& best = level->Data;
        result.IsNewTurns = turns < best.BestTurns;
        result.IsNewScore = result.Score > best.BestScore;
        result.OldStars = best.Stars;
        best = {std::max(best.Stars, stars), std::min(best.BestTurns, turns), std::max(best.BestScore, result.Score)};
        campaign->SetCampaignLevelData(*level);
    }
    else
    {
        result.IsNewTurns = result.IsNewScore = result.Won;
        campaign->SetCampaignLevelData({levelNumber, {stars, turns, result.Score}});
    }
    GlobalData::ApplicationData().NewGiftStars += std::max(0, result.Stars - result.OldStars);
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    Rewards.Earn(result, GetRewardPerStar(result.LevelNumber));
}

int SkarnGameStateController::GetRewardPerStar(int levelNumber) const
{
    return LevelRewards::PerStar(LevelWorld->Data().WorldIndex(), levelNumber);
}

// --- The ways out ---

void SkarnGameStateController::GenerateLevel(int levelNumber) const
{
    if (auto* levels = vexa::AGame::Service<ILevelStarter>())
        levels->GenerateLevel(LevelWorld->Data().WorldIndex(), levelNumber, false);
}

void SkarnGameStateController::HandleRestartLevelEvent(const SkarnRestartLevelEvent&)
{
    const SkarnMapData& data = LevelWorld->Data();
    if (vexa::ScreenManager* screens = SkarnGame::ScreenManager(); data.MakeAgain && screens)
        screens->ChangeScreen(screens->CurrentScreenID(), {data.MakeAgain()});
    else
        GenerateLevel(data.LevelNumber());
}

void SkarnGameStateController::HandleNextLevelEvent(const SkarnNextLevelEvent&)
{
    GenerateLevel(LevelWorld->Data().LevelNumber() + 1);
}

void SkarnGameStateController::HandleQuitMapEvent(const QuitMapEvent& event)
{
    const std::string& behind = LevelWorld->Data().ScreenBehind;
    if (auto* screens = SkarnGame::ScreenManager())
        screens->ChangeScreen(event.QuitToMenu ? MenuScreen : behind.empty() ? CampaignScreen : behind);
}

void SkarnGameStateController::Describe(engine::TypeDescription<SkarnGameStateController>& type)
{
    type.Extends<ABaseSkarnGameStateController>();
    type.Field("TurnsAddedTranslation", &SkarnGameStateController::TurnsAddedTranslation);
    type.Field("TurnsAddedIcon", &SkarnGameStateController::TurnsAddedIcon);
    type.Field("Rewards", &SkarnGameStateController::Rewards);
    type.Field("MenuScreen", &SkarnGameStateController::MenuScreen);
    type.Field("CampaignScreen", &SkarnGameStateController::CampaignScreen);
}

} // namespace skarn
