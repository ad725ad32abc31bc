#include "tutorial/TutorialCellHighlighter.h"

#include "core/AGame.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"

namespace skarn
{

void TutorialCellHighlighter::OnStarted()
{
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
        bus->Register(this, &TutorialCellHighlighter::HandleHighlightCellsEvent);
}

void TutorialCellHighlighter::HandleHighlightCellsEvent(const TutorialHighlightCellsEvent& event)
{
    Mark(event.ToTap ? SkarnCells() : event.CellsToHighlight, *HighlightGO, _highlights);
    Mark(event.ToTap ? event.CellsToHighlight : SkarnCells(), *TargetGO, _targets);
}

void TutorialCellHighlighter::Mark(const SkarnCells& cells, const engine::SceneObject& mark, Marks& marks)
{
    while (marks.size() < cells.size())
        marks.emplace_back(&engine::Instantiate(mark, &GetSceneObject()));
    for (std::size_t i = 0; i < marks.size(); ++i)
    {
        const bool isUsed = i < cells.size();
        if (isUsed)
            marks[i]->GetTransform().SetPosition(cells[i]->GetTransform().Position() +
                                                 mark.GetTransform().LocalPosition());
        marks[i]->SetActive(isUsed);
    }
}

void TutorialCellHighlighter::Describe(engine::TypeDescription<TutorialCellHighlighter>& type)
{
    type.Field("HighlightGO", &TutorialCellHighlighter::HighlightGO);
    type.Field("TargetGO", &TutorialCellHighlighter::TargetGO);
}

} // namespace skarn
