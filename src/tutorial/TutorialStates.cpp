#include "tutorial/TutorialStates.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/events/LevelEvents.h"
#include "tutorial/TutorialEvents.h"
#include "ui/level/SkarnMapUI.h"

#include <algorithm>

namespace skarn
{
namespace
{

/// For the camera to come to rest.
constexpr float SecondsToHint = 0.8f;
constexpr float SecondsToCelebration = 0.5f;
/// Where the hand touches a cell: it hides nothing that stands there.
constexpr glm::vec3 NearEdge(0, 0, -1.2f);

void Tell(const SkarnGameWorld& world, const auto& event)
{
    world.MapEventAggregator->Trigger(event);
}

glm::vec3 OverHero(const SkarnGameWorld& world)
{
    return world.PlayerHeroUnit->GetPosition() + glm::vec3(0, 5, 0);
}

CharacterMapUIController* ManaBar(const SkarnGameWorld& world)
{
    const auto* ui = dynamic_cast<const SkarnMapUI*>(world.WorldGraphics->GetMapUI());
    return ui ? ui->CharacterUI() : nullptr;
}

} // namespace

void ABaseTutorialState::Describe(engine::TypeDescription<ABaseTutorialState>& type)
{
    type.Field("DescriptionTerm", &ABaseTutorialState::DescriptionTerm);
    type.Field("Ends", &ABaseTutorialState::Ends);
    type.Field("OnboardingID", &ABaseTutorialState::OnboardingID);
    type.Field("MoveOnboardingID", &ABaseTutorialState::MoveOnboardingID);
}

void ShowOwnedLandState::OnStateEnter(SkarnGameWorld& world) const
{
    Tell(world, TutorialHighlightCellsEvent(world.OwnedCells()));
}

void ShowOwnedLandState::OnStateExit(SkarnGameWorld& world) const
{
    Tell(world, TutorialHighlightCellsEvent());
}

void AShowWildLandState::OnStateEnter(SkarnGameWorld& world) const
{
    const SkarnCells& cells = world.RevealedUnownedCells();
    const auto shown = std::ranges::find_if(cells, [&](const SkarnHexCell* cell) { return IsMeant(world, *cell); });
    if (shown == cells.end())
        return;
    constexpr float Zoom = 12, Seconds = 1.3f;
    FocusCameraEvent comeNear((*shown)->GetTransform().Position(), Zoom);
    comeNear.Duration = Seconds;
    Tell(world, comeNear);
}

bool ShowHeightsState::IsMeant(const SkarnGameWorld& world, const SkarnHexCell& cell) const
{
    return cell.HeightLevel() != world.CurrentHeightLevel();
}

bool ShowObjectState::IsMeant(const SkarnGameWorld&, const SkarnHexCell& cell) const
{
    return cell.GetCellEntityOfType<ISpecialMapObject>();
}

SkarnHexCell* AMoveState::FindTarget(const SkarnGameWorld& world) const
{
    SkarnHexCell* best = nullptr;
    for (SkarnHexCell* cell : world.RevealedUnownedCells())
    {
        if (!cell->IsConvertible() || !CanConvert(*cell) || !cell->IsNeighbouringCell())
            continue;
        const vexa::CubeCoordinates& place = cell->CubeCoord();
        if (!best || (place.x >= best->CubeCoord().x && place.z <= best->CubeCoord().z))
            best = cell;
    }
    return best;
}

void AMoveState::OnStateEnter(SkarnGameWorld& world) const
{
    Tell(world, FocusCameraEvent());
    ShowTarget(world, SecondsToHint);
}

void AMoveState::ShowTarget(SkarnGameWorld& world, float secondsToHint) const
{
    SkarnHexCell* target = FindTarget(world);
    if (!target)
        return;
    Tell(world, TutorialHighlightCellsEvent({target}, true));
    world.MapSequencer->Append(std::make_shared<vexa::CallbackSequenceAction>(
        &world,
        [&world, cell = engine::Ref<SkarnHexCell>(target)]
        {
            // The player may have been faster.
            if (cell && !cell->IsOwned())
                Tell(world, TutorialShowTapHintEvent(cell->GetTransform().Position() + NearEdge));
        },
        secondsToHint));
}

void AMoveState::OnStateExit(SkarnGameWorld& world) const
{
    Tell(world, TutorialHighlightCellsEvent());
}

void ChangeHeightState::OnStateEnter(SkarnGameWorld& world) const
{
    ShowTarget(world, 0);
}

void ConvertUsingButton::OnStateEnter(SkarnGameWorld& world) const
{
    // The arrows say what lies there, as in a level.
    Tell(world, ToggleControlButtonsEvent(true));
}

bool ConvertObjectState::CanConvert(const SkarnHexCell& cell) const
{
    return cell.GetCellEntityOfType<ISpecialMapObject>();
}

void DescribeManaState::OnStateEnter(SkarnGameWorld& world) const
{
    Tell(world, FocusCameraEvent(OverHero(world), 4 * world.WorldGraphics->HexSize().OuterRadius));
    if (CharacterMapUIController* bar = ManaBar(world))
        bar->HighlightManaBar(true);
}

void DescribeManaState::OnStateExit(SkarnGameWorld& world) const
{
    if (CharacterMapUIController* bar = ManaBar(world))
        bar->HighlightManaBar(false);
}

void UseManaPotionState::OnStateEnter(SkarnGameWorld& world) const
{
    Tell(world, FocusCameraEvent());
}

void FinalTutorialState::OnStateEnter(SkarnGameWorld& world) const
{
    world.MapSequencer->Append(std::make_shared<vexa::CallbackSequenceAction>(
        &world,
        [&world]
        {
            engine::Audio::Get().Play("UI_Game_Win_01");
            world.PlayerHeroUnit->TriggerWinAnimation();
            if (CharacterMapUIController* bar = ManaBar(world))
                bar->HideCharacterMapUI();
            FocusCameraEvent comeNear(OverHero(world), 3 * world.WorldGraphics->HexSize().OuterRadius);
            comeNear.Duration = 1.5f;
            comeNear.Rotation = glm::vec3(0, -20, 0);
            comeNear.VerticalAngle = 10.0f;
            Tell(world, comeNear);
        },
        SecondsToCelebration));
}

} // namespace skarn
