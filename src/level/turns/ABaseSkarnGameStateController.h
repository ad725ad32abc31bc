#pragma once

#include "hexmap/turns/AGameStateController.h"
#include "level/events/LevelEvents.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{

/// What levels and lessons share: the world, the limits of the stars, the hint for the next move, and the camera that
/// follows the game until the player takes it.
class ABaseSkarnGameStateController : public vexa::AGameStateController
{
public:
    engine::Ref<SkarnGameWorld> LevelWorld;
    /// The camera follows by itself.
    bool ShouldAutoScaleCamera = true;

    SkarnGameWorld* World() const override { return LevelWorld.Get(); }
    SkarnGamePlayer* CurrentPlayer() const { return LevelWorld->CurrentPlayer(); }
    /// How fast a move plays.
    virtual float GetCurrentSpeed() const { return 1; }

    // --- Moves and stars ---

    /// So many moves give three stars.
    virtual int GetCompletionTurns() const = 0;
    int GetTwoStarsTurns() const;
    /// The limit of the level.
    int GetOneStarTurns() const;
    int GetRemainingTurns(int targetStars) const;
    int GetTotalTurns() const { return LevelWorld->TurnNumber(); }
    int GetStarsCount() const { return GetStarsCount(GetTotalTurns()); }
    int GetStarsCount(int turnNumber) const;

    bool OnBackKeyPressed() override { return false; }
    int GetTotalIncomePerTurn(int) const override { return 0; }

    static void Describe(engine::TypeDescription<ABaseSkarnGameStateController>& type);

protected:
    void StartNextTurn() override {}
    int SelectNextPlayer() override { return LevelWorld->CurrentPlayerNumber(); }
    void EndTurn() override;
    bool CheckEndGame() override { return false; }

    /// Tells which move wins most now. Whether at once is the level's decision.
    void ProcessHint();
    virtual bool ShouldShowHintImmediately(bool isOnlyMove) const = 0;

    /// Frames all that the player sees.
    void FocusCamera();
    void CancelCameraAnimation();

    void OnStarted() override;
    void OnDestroyed() override;

    int MinHeight = 0;
    int MaxHeight = 0;

private:
    void HandleResetViewEvent(const ToggleAutoCameraEvent& event);
    void HandleFocusCameraEvent(const FocusCameraEvent& event);
    void HandleShakeCameraEvent(const ShakeCameraEvent& event);
    void HandlePlayerMovedCameraEvent();

    std::shared_ptr<vexa::ISequenceAction> _animateCameraSAction;
};

} // namespace skarn
