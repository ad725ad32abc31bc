#include "level/turns/ABaseSkarnGameStateController.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/camera/CameraShake.h"
#include "level/SkarnGame.h"
#include "level/turns/SkarnWaitForSequenceActions.h"
#include "level/turns/StarTurns.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>
#include <utility>
#include <vector>

namespace skarn
{

namespace
{

constexpr float FocusSeconds = 0.8f;
constexpr float TurnSeconds = 0.5f;
/// How high the mana bar reaches over the hero's cell, in radii of a cell.
constexpr float ManaBarRadii = 4.7f;

constexpr glm::vec2 Phone{360, 780};

/// Pixels for a unit of the interface.
float Unit()
{
    constexpr float LowestHeight = 640;
    const engine::Screen& screen = engine::Screen::Get();
    return std::min(screen.Width() / Phone.x, screen.Height() / LowestHeight);
}

/// From the middle of the screen to so many units below its top, in pixels.
float RoomBelow(float units)
{
    const engine::Screen& screen = engine::Screen::Get();
    return screen.SafeArea().Max().y - units * Unit() - screen.Height() / 2;
}

/// How much room there is between the middle of the screen and the bar at its top, compared to a usual phone.
float FreeHeight()
{
    constexpr float TopBar = 175;
    return std::clamp(RoomBelow(TopBar) / Unit() / (Phone.y / 2 - TopBar), 0.5f, 1.0f);
}

/// Pixels above the middle of the screen.
float HeightOf(const glm::vec3& position)
{
    return (SkarnGame::ToViewportPosition(position).y - 0.5f) * engine::Screen::Get().Height();
}

/// How high things may stand at this place to be clear of the bar at the top, whose right end hangs lower.
float RoomAt(const glm::vec3& position)
{
    constexpr float TopBar = 116, TurnsLeft = 0.6f, Turns = 156;
    const bool isUnderTurns = SkarnGame::ToViewportPosition(position).x > TurnsLeft;
    return std::max(1.0f, RoomBelow(isUnderTurns ? Turns : TopBar));
}

/// How many pixels of land lie under the buttons in the lower corners: potions at the left, heights at the right.
float HiddenByButtons(const std::vector<glm::vec3>& land)
{
    constexpr glm::vec2 Potions{86, 262}, Heights{182, 194};
    const engine::Screen& screen = engine::Screen::Get();
    const float bottom = screen.SafeArea().Min().y - screen.Height() / 2;
    float hidden = 0;
    for (const glm::vec3& position : land)
    {
        const float x = SkarnGame::ToViewportPosition(position).x * screen.Width();
        for (const auto& [distance, button] : {std::pair(x, Potions), std::pair(screen.Width() - x, Heights)})
            if (distance < button.x * Unit())
                hidden = std::max(hidden, bottom + button.y * Unit() - HeightOf(position));
    }
    return hidden;
}

/// Grows around everything that it is shown.
struct Bounds
{
    glm::vec2 Min{std::numeric_limits<float>::max()};
    glm::vec2 Max{std::numeric_limits<float>::lowest()};

    void Add(const glm::vec2& point)
    {
        Min = glm::min(Min, point);
        Max = glm::max(Max, point);
    }
    glm::vec2 Size() const { return Max - Min; }
    glm::vec2 Center() const { return (Min + Max) / 2.0f; }
};

} // namespace

void ABaseSkarnGameStateController::OnStarted()
{
    AGameStateController::OnStarted();
    if (auto* bus = MapEventAggregator())
    {
        bus->Register(this, &ABaseSkarnGameStateController::HandleResetViewEvent);
        bus->Register(this, &ABaseSkarnGameStateController::HandleFocusCameraEvent);
        bus->Register(this, &ABaseSkarnGameStateController::HandleShakeCameraEvent);
    }
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
        camera->OnPlayerChangedCameraEvent.Add(this, &ABaseSkarnGameStateController::HandlePlayerMovedCameraEvent);
}

void ABaseSkarnGameStateController::PrepareGame()
{
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
        camera->SetCameraPreset(CurrentPlayer()->LastCameraPreset);
    if (!LevelWorld->Data().MapGenerator)
        throw std::invalid_argument("The map of the level has no generator");
    MaxHeight = LevelWorld->Data().NumberOfHeights() - 1;
}

void ABaseSkarnGameStateController::EndTurn()
{
    SetNewGameState<vexa::TurnChangingState>();
}

void ABaseSkarnGameStateController::WaitForActions()
{
    SetNewGameState<SkarnWaitForSequenceActions>(true, true, GetCurrentSpeed());
}

// --- Stars ---

int ABaseSkarnGameStateController::GetTwoStarsTurns() const
{
    return StarTurns{GetCompletionTurns()}.Two();
}

int ABaseSkarnGameStateController::GetOneStarTurns() const
{
    return StarTurns{GetCompletionTurns()}.One();
}

int ABaseSkarnGameStateController::GetRemainingTurns(int targetStars) const
{
    switch (targetStars)
    {
    case 3:
        return GetCompletionTurns() - GetTotalTurns();
    case 2:
        return GetTwoStarsTurns() - GetTotalTurns();
    case 1:
        return GetOneStarTurns() - GetTotalTurns();
    default:
        return 0;
    }
}

int ABaseSkarnGameStateController::GetStarsCount(int turnNumber) const
{
    return StarTurns{GetCompletionTurns()}.StarsFor(turnNumber);
}

// --- The hint ---

void ABaseSkarnGameStateController::ProcessHint()
{
    const SkarnGameWorld& world = *LevelWorld;
    const auto& biomes = world.Data().BiomesInGame;
    const SkarnGameWorld::EdgeLand edge = world.CountEdge();
    const int current = world.CurrentHeightLevel();
    int most = 0;
    int mostHeight = 0;
    int moves = 0;
    int best = 0;
    int bestHeight = 0;
    SkarnBiomePreset* bestBiome = nullptr;
    for (int height = 0; height < world.Data().NumberOfHeights(); ++height)
        for (const auto& biome : biomes)
        {
            const int count = edge.at(biome.Get())[static_cast<std::size_t>(height)];
            moves += count > 0;
            if (count > most)
            {
                most = count;
                mostHeight = height;
            }
            // At another height the region only takes in its own kind.
            if (count > best && (height == current || biome == world.CurrentBiomePreset()))
            {
                best = count;
                bestHeight = height;
                bestBiome = biome.Get();
            }
        }

    using Type = ShowPlayHintEvent::Type;
    const int goal = best > 0 ? bestHeight : mostHeight;
    ShowPlayHintEvent hint = best > 0 && bestHeight == current
                                 ? ShowPlayHintEvent(bestBiome)
                                 : ShowPlayHintEvent(goal < current ? Type::HeightDown : Type::HeightUp);
    hint.ShowImmediately = ShouldShowHintImmediately(moves == 1);
    MapEventAggregator()->Trigger(hint);
}

// --- The camera ---

void ABaseSkarnGameStateController::FocusCamera()
{
    auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (!camera)
        return;
    // Measured as the camera will stand.
    const float rotation = camera->HorizontalRotation();
    camera->SetHorizontalRotation(MapHorizontalRotation);
    camera->SetVerticalRotation(MapVerticalRotation);
    std::vector<glm::vec3> land;
    Bounds ground;
    Bounds seen;
    const auto add = [&](const glm::vec3& position)
    {
        ground.Add({position.x, position.z});
        seen.Add(glm::vec2(SkarnGame::ToViewportPosition(position)));
    };
    for (const SkarnHexCell* cell : LevelWorld->Cells())
        if (cell->IsRevealedForPlayer(LevelWorld->CurrentPlayerNumber()))
            add(land.emplace_back(cell->GetTransform().Position()));
    const float radius = LevelWorld->WorldGraphics->HexSize().OuterRadius;
    const auto* hero = LevelWorld->PlayerHeroUnit.get();
    const SkarnHexCell* heroCell = hero ? hero->Cell.Get() : nullptr;
    // Heroes are wider than their cell: a tail at the map's edge would leave the screen.
    if (heroCell)
        for (const float side : {-radius, radius})
            add(heroCell->GetTransform().Position() + glm::vec3(side, 0, 0));
    const bool isEmpty = seen.Size().x < 0;
    glm::vec3 center(ground.Center().x, 0, ground.Center().y);
    const float extent = std::max(seen.Size().x, seen.Size().y * 1.15f) / FreeHeight();
    float scale = (extent + 0.1f) * camera->Scale() + MapExtraScale;
    if (heroCell)
    {
        // Over a hero at the upper edge there is still the mana bar.
        const vexa::CameraPreset now = camera->GetCameraPreset();
        camera->SetLookAtPosition(center);
        camera->SetScale(scale);
        const glm::vec3 top = heroCell->GetTransform().Position() + glm::vec3(0, ManaBarRadii * radius, 0);
        scale *= std::max(1.0f, HeightOf(top) / RoomAt(top));
        camera->SetScale(scale);
        if (const float up = std::clamp(RoomAt(top) - HeightOf(top), 0.0f, HiddenByButtons(land)); up > 0)
            center.z -= up / (HeightOf(center + glm::vec3(0, 0, 1)) - HeightOf(center));
        camera->SetCameraPreset(now);
    }
    camera->SetHorizontalRotation(rotation);
    if (isEmpty)
        return;

    auto animation = std::make_shared<vexa::AnimateCameraSAction>();
    animation->AddMoveAction(center, FocusSeconds, engine::Ease::InOutQuad)
        .AddScaleAction(scale, FocusSeconds, engine::Ease::InOutQuad)
        .AddRotateAction(MapHorizontalRotation, TurnSeconds, engine::Ease::InOutQuad);
    PlayCameraAnimation(std::move(animation));
}

void ABaseSkarnGameStateController::PlayCameraAnimation(std::shared_ptr<vexa::ISequenceAction> animation)
{
    CancelCameraAnimation();
    _animateCameraSAction = std::move(animation);
    MapSequencer()->AddSingleImmediate(_animateCameraSAction);
}

void ABaseSkarnGameStateController::CancelCameraAnimation()
{
    if (_animateCameraSAction && !_animateCameraSAction->IsCompleted())
        _animateCameraSAction->Kill(false);
    _animateCameraSAction = nullptr;
}

void ABaseSkarnGameStateController::HandleResetViewEvent(const ToggleAutoCameraEvent& event)
{
    if (event.IsAutoCameraOn)
        FocusCamera();
    else
        CancelCameraAnimation();
    ShouldAutoScaleCamera = event.IsAutoCameraOn;
}

void ABaseSkarnGameStateController::HandleFocusCameraEvent(const FocusCameraEvent& event)
{
    if (!ShouldAutoScaleCamera)
        return;
    if (!event.UseCustomSetup)
        return FocusCamera();
    const float seconds = event.Duration.value_or(FocusSeconds);
    auto animation = std::make_shared<vexa::AnimateCameraSAction>();
    if (event.Position)
        animation->AddMoveAction(*event.Position, seconds, engine::Ease::InOutQuad);
    if (event.ZoomSize)
        animation->AddScaleAction(*event.ZoomSize, seconds, engine::Ease::InOutQuad);
    if (event.Rotation)
        animation->AddRotateAction(event.Rotation->y, seconds, engine::Ease::InOutQuad);
    if (event.VerticalAngle)
        animation->AddVerticleAngleAction(*event.VerticalAngle, seconds, engine::Ease::InOutQuad);
    PlayCameraAnimation(std::move(animation));
}

void ABaseSkarnGameStateController::HandleShakeCameraEvent(const ShakeCameraEvent& event)
{
    switch (event.Type)
    {
    case ShakeCameraEvent::ShakeType::light:
        return vexa::CameraShake::ShakeAll(0.5f, 0.05f, 60);
    case ShakeCameraEvent::ShakeType::medium:
        return vexa::CameraShake::ShakeAll(1, 0.1f, 60);
    case ShakeCameraEvent::ShakeType::strong:
        return vexa::CameraShake::ShakeAll(2, 0.35f, 50);
    }
}

void ABaseSkarnGameStateController::HandlePlayerMovedCameraEvent()
{
    if (auto* bus = MapEventAggregator())
        bus->Trigger(ToggleAutoCameraEvent(false));
}

void ABaseSkarnGameStateController::Describe(engine::TypeDescription<ABaseSkarnGameStateController>& type)
{
    type.Field("World", &ABaseSkarnGameStateController::LevelWorld);
    type.Field("MapHorizontalRotation", &ABaseSkarnGameStateController::MapHorizontalRotation);
    type.Field("MapVerticalRotation", &ABaseSkarnGameStateController::MapVerticalRotation);
    type.Field("MapExtraScale", &ABaseSkarnGameStateController::MapExtraScale);
}

} // namespace skarn
