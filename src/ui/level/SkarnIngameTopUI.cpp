#include "ui/level/SkarnIngameTopUI.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/motion/TransformTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sounds/Sounds.h"
#include "view/controls/ProgressBars.h"
#include "view/texts/UniversalTranslation.h"

#include <utility>

namespace skarn
{

namespace
{

/// Of the currency that counts the cells won.
constexpr const char* CellsCurrency = "Hex";
/// Of the badge, by the number of stars.
constexpr const char* StarTriggers[] = {"ZeroStars", "OneStar", "TwoStars", "ThreeStars"};

void SetText(const engine::Ref<engine::Label>& label, const std::string& text)
{
    if (label)
        label->SetText(text);
}

} // namespace

void SkarnProgressController::Initialize(int cellCount, vexa::Wallet& wallet, const engine::Color& color)
{
    ProgressBar->SetFillColor(color);
    _cellCount = cellCount;
    wallet.SignalOnCurrencyDisplayValueChange.Add(this, &SkarnProgressController::ProgressChangedHandler);
    SetText(OutOfCellsText, "/" + std::to_string(cellCount));
    const auto* cells = wallet.GetIntCurrencyPocket(CellsCurrency);
    const int won = cells ? static_cast<int>(cells->Value()) : 0;
    SetText(CellsText, std::to_string(won));
    ProgressBar->JumpToProgress(cellCount > 0 ? static_cast<float>(won) / static_cast<float>(cellCount) : 0);
}

void SkarnProgressController::ProgressChangedHandler(vexa::ACurrencyPocket& changedPocket, const engine::Value&)
{
    const auto* cells = dynamic_cast<const vexa::CurrencyPocketInt*>(&changedPocket);
    if (!cells || cells->BaseDefinition()->UniqueID != CellsCurrency || !ProgressBar || _cellCount <= 0)
        return;
    vexa::Sounds::PlaySequenceWithLastRepeatingVariation("Level_Progress");
    const int shown = static_cast<int>(cells->DisplayValue());
    SetText(CellsText, std::to_string(shown));
    ProgressBar->SetProgress(static_cast<float>(shown) / static_cast<float>(_cellCount));
}

void SkarnProgressController::Describe(engine::TypeDescription<SkarnProgressController>& type)
{
    type.Field("ProgressBar", &SkarnProgressController::ProgressBar);
    type.Field("CellsText", &SkarnProgressController::CellsText);
    type.Field("OutOfCellsText", &SkarnProgressController::OutOfCellsText);
}

void SkarnIngameTopUI::Initialize(ABaseSkarnGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    auto& turns = gameStateController.World()->TrackedTurnNumber();
    turns.OnValueChange().Add(this, &SkarnIngameTopUI::HandleOnTurnChanged);
    UpdateTurn(turns.Value());
    vexa::IMapEventAggregator& bus = *gameStateController.World()->GetMapEventAggregator();
    bus.Register(this, &SkarnIngameTopUI::TurnEndedEventHandler);
    bus.Register(this, &SkarnIngameTopUI::LevelEndedEventHandler);
}

void SkarnIngameTopUI::SetTargetPlayerAndCurrency(int playerNumber, int totalCellCount)
{
    const SkarnGameWorld& world = *_gameStateController->World();
    ProgressController->Initialize(totalCellCount, *world.GetPlayerByItsNumber(playerNumber)->Wallet(),
                                   world.Data().OwnedBiome->BiomeColor());
}

void SkarnIngameTopUI::SetLevelInfo(int levelNumber, int bestTurns, int bestStars)
{
    if (LevelLabel)
        LevelLabel->SetActive(levelNumber > 0);
    if (LevelNumberText)
        LevelNumberText->SetValue(levelNumber);
    SetText(LevelBestTurns, bestTurns > 0 ? std::to_string(bestTurns) : "-");
    if (!LevelBestStarFillImage)
        return;
    LevelBestStarFillImage->GetSceneObject().SetActive(bestTurns > 0);
    LevelBestStarFillImage->SetFillAmount(static_cast<float>(bestStars) / 3);
}

void SkarnIngameTopUI::HandleOnTurnChanged(const int& currentTurn, const int& previousTurn)
{
    // A potion costs no move: what the next one has to pay stays shown.
    if (currentTurn == previousTurn)
        return;
    _hasBoughtMoves |= currentTurn < previousTurn;
    UpdateTurn(currentTurn);
}

void SkarnIngameTopUI::UpdateTurn(int currentTurn)
{
    const int stars = _gameStateController->GetStarsCount(currentTurn);
    UpdateTurnCounter(stars, stars, false);
}

void SkarnIngameTopUI::TurnEndedEventHandler(const TurnEndedEvent& event)
{
    const int turns = _gameStateController->GetTotalTurns();
    const int previous = event.AddingBonusMoves ? 0 : _gameStateController->GetStarsCount(turns);
    // What counts is what the next move can still reach.
    const bool isWon = _gameStateController->World()->ConvertedAll();
    const int current = isWon ? previous : _gameStateController->GetStarsCount(turns + 1);
    UpdateTurnCounter(previous, current, true);
}

void SkarnIngameTopUI::LevelEndedEventHandler(const LevelEndedEvent& event)
{
    if (!event.Won)
        return;
    const int won = _gameStateController->GetStarsCount();
    // A potion wins without the move that a star has paid for.
    if (won > _shownStars)
        UpdateTurnCounter(won, won, false);
    if (TurnIndicatorAnimator)
        TurnIndicatorAnimator->SetTrigger(StarTriggers[won]);
}

void SkarnIngameTopUI::UpdateTurnCounter(int previousStars, int currentStars, bool isOnTurnEnd)
{
    const bool changed = isOnTurnEnd && previousStars != currentStars;
    // Whoever has bought moves wants to see them all, not those before the next star.
    const int remaining =
        _gameStateController->GetRemainingTurns(_hasBoughtMoves ? std::min(currentStars, 1) : currentStars);
    _shownStars = currentStars;
    _shownMoves = remaining;
    if (_payment)
        std::exchange(_payment, nullptr)->Kill(true);
    if (changed && !_hasBoughtMoves && currentStars < previousStars && remaining > 0)
        PayWithStar(previousStars, remaining);
    else
        SetText(TurnText, std::to_string(remaining));
    if (TurnIndicatorAnimator)
    {
        const std::string stars = StarTriggers[std::clamp(currentStars, 0, 3)];
        if (changed)
            TurnIndicatorAnimator->SetTrigger("BreakStar");
        if (changed || currentStars == 0)
            TurnIndicatorAnimator->SetTrigger(stars);
        if (currentStars > 0 && remaining <= WarningAtRemaining && !_gameStateController->World()->ConvertedAll())
            TurnIndicatorAnimator->SetTrigger(stars + "Stressed");
    }
    if (changed)
        engine::Audio::Get().Play("UI_Game_No_Moves");
}

void SkarnIngameTopUI::PayWithStar(int star, int moves)
{
    constexpr float RiseSeconds = 0.25f, FallSeconds = 0.35f, ShowSeconds = 0.9f, BumpSeconds = 0.3f;
    const auto showMoves = [this, moves] { SetText(TurnText, std::to_string(moves)); };
    if (!PayingStar || !TurnText || star > static_cast<int>(Stars.size()))
        return showMoves();
    engine::Transform& number = TurnText->GetTransform();
    engine::Transform& falling = PayingStar->GetTransform();
    falling.SetPosition(Stars[static_cast<std::size_t>(star - 1)]->GetTransform().Position());
    falling.SetLocalScale(glm::vec3(1));
    PayingStar->SetAlpha(1);

    auto payment = engine::TweenSequence::Make();
    payment->SetOwner(this);
    payment->Insert(0, engine::TweenScale(falling, 2, RiseSeconds)->SetEase(engine::Ease::OutBack));
    payment->Insert(RiseSeconds,
                    engine::TweenPosition(falling, number.Position(), FallSeconds)->SetEase(engine::Ease::InQuad));
    payment->Insert(RiseSeconds, engine::TweenScale(falling, 1, FallSeconds));
    constexpr float Paid = RiseSeconds + FallSeconds;
    payment->InsertCallback(Paid, {this, [this, moves]
                                   {
                                       PayingStar->SetAlpha(0);
                                       SetText(TurnText, "+" + std::to_string(moves));
                                   }});
    payment->Insert(Paid, engine::TweenPunchScale(number, glm::vec3(0.3f), BumpSeconds, 1));
    payment->InsertCallback(Paid + ShowSeconds, {this, showMoves});
    _payment = payment;
}

void SkarnIngameTopUI::Describe(engine::TypeDescription<SkarnIngameTopUI>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("ProgressController", &SkarnIngameTopUI::ProgressController);
    type.Field("LevelLabel", &SkarnIngameTopUI::LevelLabel);
    type.Field("LevelNumberText", &SkarnIngameTopUI::LevelNumberText);
    type.Field("LevelBestTurns", &SkarnIngameTopUI::LevelBestTurns);
    type.Field("LevelBestStarFillImage", &SkarnIngameTopUI::LevelBestStarFillImage);
    type.Field("TurnText", &SkarnIngameTopUI::TurnText);
    type.Field("TurnIndicatorAnimator", &SkarnIngameTopUI::TurnIndicatorAnimator);
    type.Field("Stars", &SkarnIngameTopUI::Stars);
    type.Field("PayingStar", &SkarnIngameTopUI::PayingStar);
    type.Field("WarningAtRemaining", &SkarnIngameTopUI::WarningAtRemaining);
}

} // namespace skarn
