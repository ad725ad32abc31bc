#pragma once

#include "level/turns/ABaseSkarnGameStateController.h"
#include "level/turns/LevelRewards.h"
#include "progress/AppDataSO.h"
#include "view/texts/UniversalTranslation.h"

#include <functional>

namespace skarn
{

/// Wants to know when a move is over, to look at what the player has reached. A service.
class ITurnEndedCheck
{
public:
    virtual ~ITurnEndedCheck() = default;
    virtual void DoOnTurnEndedCheck() = 0;
};

/// Starts levels: this one again, or the next. A service.
class ILevelStarter
{
public:
    virtual ~ILevelStarter() = default;
    virtual void GenerateLevel(int worldIndex, int levelNumber, bool fromTutorial) = 0;
};

/// The rules of a level: taps become moves, moves pay mana, full bars cast spells, and the level is won or lost.
class SkarnGameStateController : public ABaseSkarnGameStateController
{
public:
    GameSpeed CurrentSpeed = GameSpeed::Normal;
    /// The toast for granted moves, with "turns" in its text.
    vexa::UniversalTranslation TurnsAddedTranslation;
    engine::Ref<engine::Sprite> TurnsAddedIcon;
    LevelRewards Rewards;
    std::string MenuScreen = "SkarnMenu";
    std::string CampaignScreen = "SkarnCampaignMenu";

    float GetCurrentSpeed() const override;
    int GetCompletionTurns() const override { return LevelWorld->CompletionTurns; }
    /// Can the region reach this cell over cells like it?
    bool IsCellPossibleToConnect(SkarnHexCell& originalCell) const;
    /// Coins for a star of a level that counts from 1.
    int GetRewardPerStar(int levelNumber) const;
    bool IsDecided() const override { return _isDecided; }

    static void Describe(engine::TypeDescription<SkarnGameStateController>& type);

protected:
    void StartGame() override;
    bool ShouldShowHintImmediately(bool isOnlyMove) const override;
    void OnStarted() override;

    // What lessons do in their own way.

    /// May the player win it with a tap now?
    virtual bool CanTap(SkarnHexCell& cell) const { return IsCellPossibleToConnect(cell); }
    virtual bool AcceptsMoves() const { return true; }
    /// A move was accepted.
    virtual void OnMoveBegins() {}
    /// For so many cells.
    virtual int GetManaForMove(int wonCells) const;
    /// After everything that a move brings, and at the start.
    virtual void CheckEndGameCondition();
    virtual void HandleLevelEndedEvent(const LevelEndedEvent& event);
    virtual void HandleRestartLevelEvent(const SkarnRestartLevelEvent& event);
    virtual void HandleNextLevelEvent(const SkarnNextLevelEvent& event);
    void ShowStart();

private:
    void HandleCellClickedEvent(const vexa::CellClickedEvent& event);
    void HandlePlayerChangedBiomeEvent(const PlayerChangedBiomeEvent& event);
    void HandlePlayerChangedHeightEvent(const PlayerChangedHeightEvent& event);
    void HandleMovesChangedEvent(const PlayerMovesChangedEvent& event);
    void HandleComboCounterEvent(const ComboCounterEvent& event);
    void HandleActShownEvent(const ActShownEvent& event);
    void HandleSetObserverEvent(const vexa::SetObserverEvent& event);
    void HandleAddCurrencyToPlayerEvent(const vexa::AddCurrencyToPlayerEvent& event);
    void HandleChangeGameSpeedEvent(const ChangeGameSpeedEvent& event);
    void HandleAddBonusMovesEvent(const AddBonusMovesEvent& event);
    void HandleQuitMapEvent(const QuitMapEvent& event);

    /// May the player begin a move? While one plays, asking only makes it faster.
    bool IsReadyForMove();
    /// A move, with the mana that it pays and the spells of that.
    void PlayMove(SkarnGamePlayer* player, bool isCounted, std::shared_ptr<vexa::ASequenceAction> action);
    void PayMana(int ownedCountBefore, bool isCounted);
    void FinishActions(int ownedCountBefore);
    void AddStartingMana();
    void OnGameLost();
    void OfferMoves();
    void GenerateLevel(int levelNumber) const;
    /// Takes the result into the player's records, and says there what it beats.
    void RecordResult(ShowAfterLevelWindowEvent& result) const;

    bool _isDecided = false;
    bool _hasEnded = false;
};

} // namespace skarn
