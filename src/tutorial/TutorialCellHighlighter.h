#pragma once

#include "tutorial/TutorialEvents.h"

namespace skarn
{

/// Marks the cell that is to be tapped, and lets those shine that a lesson speaks of.
class TutorialCellHighlighter : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> HighlightGO;
    engine::Ref<engine::SceneObject> TargetGO;

    static void Describe(engine::TypeDescription<TutorialCellHighlighter>& type);

private:
    void OnStarted() override;
    void HandleHighlightCellsEvent(const TutorialHighlightCellsEvent& event);

    using Marks = std::vector<engine::Ref<engine::SceneObject>>;
    void Mark(const SkarnCells& cells, const engine::SceneObject& mark, Marks& marks);

    Marks _highlights;
    Marks _targets;
};

} // namespace skarn
