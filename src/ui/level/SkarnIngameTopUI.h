#pragma once

#include "economy/Wallet.h"
#include "engine/motion/Tween.h"
#include "level/turns/ABaseSkarnGameStateController.h"
#include "view/screens/ParentViewBehaviour.h"

namespace engine
{
class Animator;
class Image;
class Label;
} // namespace engine

namespace vexa
{
class DeltaProgressBarController;
class SingleIntParam;
} // namespace vexa

namespace skarn
{

/// The bar of the cells won. It follows what is shown of the currency that counts them, so that it fills as they
/// arrive.
class SkarnProgressController : public engine::Component
{
public:
    engine::Ref<vexa::DeltaProgressBarController> ProgressBar;
    /// "26" and "/59".
    engine::Ref<engine::Label> CellsText;
    engine::Ref<engine::Label> OutOfCellsText;

    void Initialize(int cellCount, vexa::Wallet& wallet, const engine::Color& color);

    static void Describe(engine::TypeDescription<SkarnProgressController>& type);

private:
    void ProgressChangedHandler(vexa::ACurrencyPocket& changedPocket, const engine::Value& shownBefore);

    int _cellCount = 0;
};

/// The bar over the map: the level, its progress, and the moves that are left for the stars that can still be had.
class SkarnIngameTopUI : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<skarn::SkarnProgressController> ProgressController;
    /// Where the level's number stands. A map of the player's own has none.
    engine::Ref<engine::SceneObject> LevelLabel;
    /// Languages put it before, behind or between their words.
    engine::Ref<vexa::SingleIntParam> LevelNumberText;
    /// What there is to beat: "-" and no stars in a level that was never won.
    engine::Ref<engine::Label> LevelBestTurns;
    engine::Ref<engine::Image> LevelBestStarFillImage;
    engine::Ref<engine::Label> TurnText;
    /// With a trigger for each number of stars, calm and stressed, and "BreakStar".
    engine::Ref<engine::Animator> TurnIndicatorAnimator;
    /// From the first one to be had on, and one that falls onto the moves when it pays for more of them.
    std::vector<engine::Ref<engine::Image>> Stars;
    engine::Ref<engine::Image> PayingStar;
    /// So many moves left are few.
    std::int32_t WarningAtRemaining = 2;

    void Initialize(ABaseSkarnGameStateController& gameStateController);
    void SetTargetPlayerAndCurrency(int playerNumber, int totalCellCount);
    /// `levelNumber` counts from 1; 0 best turns for a level that was never won.
    void SetLevelInfo(int levelNumber, int bestTurns, int bestStars);
    /// Still to be had, as the player sees them here.
    int ShownStars() const { return _shownStars; }
    int ShownMoves() const { return _shownMoves; }

    static void Describe(engine::TypeDescription<SkarnIngameTopUI>& type);

private:
    /// Only bonus moves take the number of the turn back.
    void HandleOnTurnChanged(const int& currentTurn, const int& previousTurn);
    void UpdateTurn(int currentTurn);
    void TurnEndedEventHandler(const TurnEndedEvent& event);
    void LevelEndedEventHandler(const LevelEndedEvent& event);
    void UpdateTurnCounter(int previousStars, int currentStars, bool isOnTurnEnd);
    void PayWithStar(int star, int moves);

    engine::Ref<ABaseSkarnGameStateController> _gameStateController;
    int _shownStars = 3;
    int _shownMoves = 0;
    bool _hasBoughtMoves = false;
    engine::TweenHandle _payment;
};

} // namespace skarn
