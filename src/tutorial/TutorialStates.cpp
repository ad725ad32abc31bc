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

void Tell(const SkarnGameWorld& world, const auto& event)
{
    world.MapEventAggregator->Trigger(event);
}

void LookAt(const SkarnGameWorld& world, const glm::vec3& position, float zoom, float seconds)
{
    FocusCameraEvent focus(position, zoom);
    focus.Duration = seconds;
    Tell(world, focus);
}

void HighlightManaBar(const SkarnGameWorld& world, bool highlighted)
{
    const auto* ui = dynamic_cast<const SkarnMapUI*>(world.WorldGraphics->GetMapUI());
    if (ui && ui->CharacterUI())
        ui->CharacterUI()->HighlightManaBar(highlighted);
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

void AShowCellState::OnStateEnter(SkarnGameWorld& world) const
{
    const auto& cells = world.RevealedUnownedCells();
    const auto shown = std::ranges::find_if(cells, [&](const SkarnHexCell* cell) { return IsShown(world, *cell); });
    if (shown != cells.end())
        LookAt(world, (*shown)->GetTransform().Position(), 24, 1.3f);
}

bool ShowHeightsState::IsShown(const SkarnGameWorld& world, const SkarnHexCell& cell) const
{
    return cell.HeightLevel() != world.CurrentHeightLevel();
}

bool ShowObjectState::IsShown(const SkarnGameWorld&, const SkarnHexCell& cell) const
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
        const vexa::Position2D place = cell->OffsetCoord();
        if (!best || place.x - place.y >= best->OffsetCoord().x - best->OffsetCoord().y)
            best = cell;
    }
    return best;
}

void AMoveState::OnStateEnter(SkarnGameWorld& world) const
{
    Tell(world, FocusCameraEvent());
    SkarnHexCell* target = FindTarget(world);
    if (!target)
        return;
    Tell(world, TutorialHighlightCellsEvent({target}));
    world.MapSequencer->Append(std::make_shared<vexa::CallbackSequenceAction>(
        &world,
        [&world, cell = engine::Ref<SkarnHexCell>(target)]
        {
            // The player may have been faster.
            if (cell && !cell->IsOwned())
                Tell(world, TutorialShowTapHintEvent(cell->GetTransform().Position()));
        },
        SecondsToHint));
}

void AMoveState::OnStateExit(SkarnGameWorld& world) const
{
    Tell(world, TutorialHighlightCellsEvent());
}

bool ConvertObjectState::CanConvert(const SkarnHexCell& cell) const
{
    return cell.GetCellEntityOfType<ISpecialMapObject>();
}

void DescribeManaState::OnStateEnter(SkarnGameWorld& world) const
{
    const glm::vec3 hero = world.PlayerHeroUnit->GetPosition() + glm::vec3(0, 5, 0);
    Tell(world, FocusCameraEvent(hero, world.WorldGraphics->HexSize().OuterRadius * 10));
    HighlightManaBar(world, true);
}

void DescribeManaState::OnStateExit(SkarnGameWorld& world) const
{
    HighlightManaBar(world, false);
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
            LookAt(world, world.PlayerHeroUnit->GetPosition() + glm::vec3(0, 5, 0),
                   world.WorldGraphics->HexSize().OuterRadius * 10, 1.5f);
        },
        SecondsToCelebration));
}

} // namespace skarn
