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
    while (_highlights.size() < event.CellsToHighlight.size())
        _highlights.emplace_back(&engine::Instantiate(*HighlightGO, &GetSceneObject()));
    for (std::size_t i = 0; i < _highlights.size(); ++i)
    {
        const bool isUsed = i < event.CellsToHighlight.size();
        if (isUsed)
            _highlights[i]->GetTransform().SetPosition(event.CellsToHighlight[i]->GetTransform().Position() +
                                                       HighlightGO->GetTransform().LocalPosition());
        _highlights[i]->SetActive(isUsed);
    }
}

void TutorialCellHighlighter::Describe(engine::TypeDescription<TutorialCellHighlighter>& type)
{
    type.Field("HighlightGO", &TutorialCellHighlighter::HighlightGO);
}

} // namespace skarn
