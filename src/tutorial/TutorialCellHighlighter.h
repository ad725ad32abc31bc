#pragma once

#include "tutorial/TutorialEvents.h"

namespace skarn
{

/// Lets cells shine that a lesson speaks of.
class TutorialCellHighlighter : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> HighlightGO;

    static void Describe(engine::TypeDescription<TutorialCellHighlighter>& type);

private:
    void OnStarted() override;
    void HandleHighlightCellsEvent(const TutorialHighlightCellsEvent& event);

    std::vector<engine::Ref<engine::SceneObject>> _highlights;
};

} // namespace skarn
