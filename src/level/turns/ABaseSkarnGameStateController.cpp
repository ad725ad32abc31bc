#include "level/turns/ABaseSkarnGameStateController.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Taps.h"
#include "engine/ui/RectTransform.h"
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
#include <vector>

namespace skarn
{

namespace
{

constexpr float FocusSeconds = 0.8f;
constexpr float TurnSeconds = 0.5f;
constexpr float MeasuringScale = 40;
/// How far the hero reaches to each side of the cell and over it, and how high the mana bar hangs, in radii of a cell.
constexpr glm::vec2 HeroRadii{0.9f, 3.4f};
constexpr float ManaBarRadii = 4.3f;
/// In parts of its width.
constexpr float ManaBarHeight = 0.3f;

/// In pixels. Where nothing lies over the map, all of the screen is free.
engine::Rect Pixels(const engine::Ref<engine::RectTransform>& room)
{
    if (!room)
        return {0, 0, engine::Screen::Get().Width(), engine::Screen::Get().Height()};
    const auto corners = room->WorldCorners();
    return engine::Rect::FromCorners(corners[0], corners[2]);
}

glm::vec2 ToPixels(const glm::vec3& position)
{
    return glm::vec2(SkarnGame::ToViewportPosition(position)) * engine::Screen::Get().Size();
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
    bool IsEmpty() const { return Max.x < Min.x; }
    glm::vec2 Size() const { return Max - Min; }
    glm::vec2 Center() const { return (Min + Max) / 2.0f; }
};

/// Puts what is shown, with the mana bar that may hang there, into the middle of the room. It comes no nearer, but goes
/// as far away as it takes.
void FitInto(const engine::Rect& room, const std::vector<glm::vec3>& shown, const std::optional<glm::vec3>& manaBar,
             vexa::CameraController& camera)
{
    const glm::vec2 screen = engine::Screen::Get().Size();
    const float barWidth = ABaseSkarnGameStateController::ManaBarWidth(screen.x, screen.y);
    // What is near grows more than what is far, so that one step does not hit it.
    constexpr int Steps = 3;
    for (int step = 0; step < Steps; ++step)
    {
        Bounds bounds;
        for (const glm::vec3& position : shown)
            bounds.Add(ToPixels(position));
        if (manaBar)
            for (const float side : {-0.5f, 0.5f})
                bounds.Add(ToPixels(*manaBar) + barWidth * glm::vec2(side, ManaBarHeight));
        const glm::vec2 excess = bounds.Size() / glm::max(room.Size(), glm::vec2(1));
        const glm::vec3 center = camera.LookAtPosition();
        const glm::vec2 middle = ToPixels(center);
        const glm::vec2 off = bounds.Center() - room.Center();
        camera.SetLookAtPosition(center + glm::vec3(off.x / (ToPixels(center + glm::vec3(1, 0, 0)) - middle).x, 0,
                                                    off.y / (ToPixels(center + glm::vec3(0, 0, 1)) - middle).y));
        camera.SetScale(camera.Scale() * std::max({1.0f, excess.x, excess.y}));
    }
}

} // namespace

void ABaseSkarnGameStateController::OnStarted()
{
    AGameStateController::OnStarted();
    if (auto* bus = MapEventAggregator())
    {
        bus->Register(this, &ABaseSkarnGameStateController::HandleResetViewEvent);
        bus->Register(this, &ABaseSkarnGameStateController::HandleFocusCameraEvent);
        bus->Register(this, &ABaseSkarnGameStateController::HandleShakeCameraEvent);
        bus->Register(this, &ABaseSkarnGameStateController::HandleToggleControlButtonsEvent);
    }
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
        camera->OnPlayerChangedCameraEvent.Add(this, &ABaseSkarnGameStateController::HandlePlayerMovedCameraEvent);
    engine::Screen::Get().Changed.Add(this, &ABaseSkarnGameStateController::HandleScreenChanged);
}

void ABaseSkarnGameStateController::HandleToggleControlButtonsEvent(const ToggleControlButtonsEvent& event)
{
    if (event.IsActive)
        engine::Taps::Get().LookAnew();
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

bool ABaseSkarnGameStateController::IsHurried() const
{
    const auto* move = dynamic_cast<const SkarnWaitForSequenceActions*>(GameState().get());
    return move && move->IsHurried();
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
            const int land = edge.at(biome.Get())[static_cast<std::size_t>(height)];
            moves += land > 0;
            if (land > most)
            {
                most = land;
                mostHeight = height;
            }
            // At another height the region only takes in its own kind.
            if (land > best && (height == current || biome == world.CurrentBiomePreset()))
            {
                best = land;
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

float ABaseSkarnGameStateController::HeroSizeWhileChoosing() const
{
    if (!HasTurnLimit())
        return 1;
    const auto canBeWon = [](const engine::Ref<vexa::AHexagonCell>& neighbor)
    {
        const auto* land = static_cast<const SkarnHexCell*>(neighbor.Get());
        return land && land->IsConvertible() && !land->IsOwned();
    };
    const auto* cell = LevelWorld->OriginCell();
    return cell && std::ranges::any_of(cell->Neighbors(), canBeWon) ? 0.5f : 0.72f;
}

// --- The camera ---

std::optional<ABaseSkarnGameStateController::HomeView> ABaseSkarnGameStateController::Home() const
{
    auto* camera = vexa::AGame::Service<vexa::CameraController>();
    Bounds ground;
    std::vector<glm::vec3> land;
    for (const SkarnHexCell* cell : LevelWorld->Cells())
        if (cell->IsRevealedForPlayer(LevelWorld->CurrentPlayerNumber()))
        {
            land.push_back(cell->GetTransform().Position());
            ground.Add({land.back().x, land.back().z});
        }
    if (!camera || land.empty())
        return {};

    // Measured from one place: to a camera that is near, the land would seem larger.
    const vexa::CameraPreset now = camera->GetCameraPreset();
    camera->SetLookAtPosition({ground.Center().x, 0, ground.Center().y});
    camera->SetHorizontalRotation(MapHorizontalRotation);
    camera->SetVerticalRotation(MapVerticalRotation);
    camera->SetScale(MeasuringScale);
    const float radius = LevelWorld->WorldGraphics->HexSize().OuterRadius;
    Bounds seen;
    std::vector<glm::vec3> shown;
    for (const glm::vec3& position : land)
    {
        seen.Add(glm::vec2(SkarnGame::ToViewportPosition(position)));
        for (const glm::vec2 side : {glm::vec2(-1, 0), {1, 0}, {0, -1}, {0, 1}})
            shown.push_back(position + radius * glm::vec3(side.x, 0, side.y));
    }
    const auto* hero = LevelWorld->PlayerHeroUnit.get();
    std::optional<glm::vec3> manaBar;
    if (hero && hero->Cell)
    {
        const float size = radius * hero->CharacterPreset->TemplateScale * HeroSizeWhileChoosing();
        for (const float side : {-HeroRadii.x, HeroRadii.x})
            shown.push_back(hero->GetPosition() + size * glm::vec3(side, HeroRadii.y, 0));
        if (LevelWorld->ShouldEnableMana())
            manaBar = hero->GetPosition() + size * glm::vec3(0, ManaBarRadii, 0);
    }
    const float extent = std::max(seen.Size().x, seen.Size().y * 1.15f);
    camera->SetScale((extent + 0.1f) * camera->Scale() + MapExtraScale);
    FitInto(Pixels(MapRoom), shown, manaBar, *camera);

    HomeView home{camera->GetCameraPreset(), {ground.Min, ground.Max}};
    if (hero)
        home.Sides.emplace_back(hero->GetPosition().x, hero->GetPosition().z);
    camera->SetCameraPreset(now);
    return home;
}

void ABaseSkarnGameStateController::FocusCamera()
{
    auto home = Home();
    const bool isOnItsWay =
        _animateCameraSAction && !_animateCameraSAction->IsCompleted() && home && home->Sides == _home;
    if (!home || isOnItsWay)
        return;

    vexa::AGame::Service<vexa::CameraController>()->SetVerticalRotation(MapVerticalRotation);
    auto animation = std::make_shared<vexa::AnimateCameraSAction>();
    animation->AddMoveAction(home->Camera.Position, FocusSeconds, engine::Ease::InOutQuad)
        .AddScaleAction(home->Camera.State.Scale, FocusSeconds, engine::Ease::InOutQuad)
        .AddRotateAction(MapHorizontalRotation, TurnSeconds, engine::Ease::InOutQuad);
    PlayCameraAnimation(std::move(animation));
    _home = std::move(home->Sides);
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
    _home.clear();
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
    // From nearly as far away as home the land would be no larger. The end of a level has views of its own.
    const auto home = event.ZoomSize && !IsDecided() ? Home() : std::nullopt;
    const bool isTooFar = home && event.ZoomSize > 0.9f * home->Camera.State.Scale;
    if (!event.UseCustomSetup || isTooFar)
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

void ABaseSkarnGameStateController::HandleScreenChanged()
{
    // The end of a level has views of its own.
    if (!ShouldAutoScaleCamera || IsInState<vexa::GameOverState>())
        return;
    // Where it may be going is home no more.
    CancelCameraAnimation();
    FocusCamera();
}

void ABaseSkarnGameStateController::Describe(engine::TypeDescription<ABaseSkarnGameStateController>& type)
{
    type.Field("World", &ABaseSkarnGameStateController::LevelWorld);
    type.Field("MapHorizontalRotation", &ABaseSkarnGameStateController::MapHorizontalRotation);
    type.Field("MapVerticalRotation", &ABaseSkarnGameStateController::MapVerticalRotation);
    type.Field("MapExtraScale", &ABaseSkarnGameStateController::MapExtraScale);
}

} // namespace skarn
