#pragma once

#include "foundation/sequencing/ISequenceAction.h"
#include "hexmap/camera/CameraPreset.h"
#include "hexmap/turns/AGameStateController.h"
#include "level/events/LevelEvents.h"
#include "level/world/SkarnGameWorld.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace engine
{
class RectTransform;
}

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
    /// How the camera stands when it shows the whole map, in degrees, and how much it shows beyond.
    float MapHorizontalRotation = -10;
    float MapVerticalRotation = 35;
    float MapExtraScale = 4;
    /// What the interface leaves free for the map.
    engine::Ref<engine::RectTransform> MapRoom;

    /// The mana bar is always as wide on the screen, however near the camera is; tablets only see more to the sides.
    static float ManaBarWidth(float screenWidth, float screenHeight)
    {
        return 0.2f * std::min(screenWidth, screenHeight / 2);
    }

    SkarnGameWorld* World() const override { return LevelWorld.Get(); }
    SkarnGamePlayer* CurrentPlayer() const { return LevelWorld->CurrentPlayer(); }
    /// How fast a move plays.
    virtual float GetCurrentSpeed() const { return 1; }
    /// A tap has hurried the move that plays.
    bool IsHurried() const;
    /// The level is won or lost, though it may still play: no further move counts.
    virtual bool IsDecided() const { return false; }

    // --- Moves and stars ---

    virtual bool HasTurnLimit() const { return true; }
    /// Then land behind the hero can be seen, most of all what is still to be won right beside it.
    float HeroSizeWhileChoosing() const;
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

    /// Counts the heights of the map and puts the camera over the hero.
    void PrepareGame();
    /// The region after a step, held to the heights of the map.
    int ClampedHeight(int height) const { return std::clamp(height, 0, MaxHeight); }
    /// Tells which move wins most now. Whether at once is the level's decision.
    void ProcessHint();
    virtual bool ShouldShowHintImmediately(bool isOnlyMove) const = 0;
    /// A move plays, with all that follows: nobody may act until it is over.
    void WaitForActions();

    /// Frames all that the player sees.
    void FocusCamera();
    void CancelCameraAnimation();

    void OnStarted() override;

    int MaxHeight = 0;

private:
    struct HomeView
    {
        vexa::CameraPreset Camera;
        /// Of the land, and the hero: home is elsewhere only when these are.
        std::vector<glm::vec2> Sides;
    };
    /// From where the camera shows all that the player sees. None while there is nothing to see.
    std::optional<HomeView> Home() const;
    void PlayCameraAnimation(std::shared_ptr<vexa::ISequenceAction> animation);
    void HandleResetViewEvent(const ToggleAutoCameraEvent& event);
    void HandleFocusCameraEvent(const FocusCameraEvent& event);
    void HandleShakeCameraEvent(const ShakeCameraEvent& event);
    void HandlePlayerMovedCameraEvent();
    void HandleScreenChanged();
    void HandleToggleControlButtonsEvent(const ToggleControlButtonsEvent& event);

    std::shared_ptr<vexa::ISequenceAction> _animateCameraSAction;
    /// The sides of what it goes to show, when that is home.
    std::vector<glm::vec2> _home;
};

} // namespace skarn
