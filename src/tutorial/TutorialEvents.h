#pragma once

#include "hexmap/events/MapEventAggregator.h"
#include "level/world/SkarnHexCell.h"

namespace skarn
{

class ABaseTutorialState;

struct TutorialStateChangedEvent : vexa::IEvent
{
    TutorialStateChangedEvent(const ABaseTutorialState* newState, const ABaseTutorialState* oldState)
        : NewTutorialState(newState), OldTutorialState(oldState)
    {
    }
    const ABaseTutorialState* NewTutorialState;
    /// Null at the start of a lesson.
    const ABaseTutorialState* OldTutorialState;
};

struct TutorialStepCompletedEvent : vexa::IEvent
{
};

struct TutorialHighlightCellsEvent : vexa::IEvent
{
    explicit TutorialHighlightCellsEvent(SkarnCells cells = {}, bool toTap = false)
        : CellsToHighlight(std::move(cells)), ToTap(toTap)
    {
    }
    /// None: nothing shines any more.
    SkarnCells CellsToHighlight;
    /// Else the words only speak of them.
    bool ToTap;
};

/// The hand points there.
struct TutorialShowTapHintEvent : vexa::IEvent
{
    explicit TutorialShowTapHintEvent(const glm::vec3& worldPosition) : WorldPosition(worldPosition) {}
    glm::vec3 WorldPosition;
};

} // namespace skarn
