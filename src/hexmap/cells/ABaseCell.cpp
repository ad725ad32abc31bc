#include "hexmap/cells/ABaseCell.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "engine/graphics/MeshCollider.h"
#include "hexmap/units/ABaseUnit.h"

namespace vexa
{
namespace
{

struct SearchTags
{
    std::uint8_t Current = 0;
    engine::Event<> OnOverflow;
};

SearchTags& Tags()
{
    return engine::Context::Get<SearchTags>();
}

IMapEventAggregator* Bus()
{
    return AGame::Service<IMapEventAggregator>();
}

} // namespace

// --- Life ---

void ABaseCell::InitializeMapEntities(std::unique_ptr<IMapEntitiesContainer> container)
{
    _mapEntities = std::move(container);
    _mapEntities->OnMapEntityAdded().Add(this, &ABaseCell::HandleMapEntityAddedEvent);
    _mapEntities->OnMapEntityRemove().Add(this, &ABaseCell::HandleMapEntityRemoveEvent);
    UpdateCellTags();
}

void ABaseCell::OnDestroyed()
{
    UnMark();
    // Out of the cell first: what ends with it may still ask the cell what is on it.
    const auto mapEntities = std::move(_mapEntities);
    if (mapEntities)
    {
        mapEntities->OnMapEntityAdded().Clear();
        mapEntities->OnMapEntityRemove().Clear();
    }
    Data = nullptr;
    OnCellChangeEvent.Clear();
}

// --- Entities ---

std::vector<ABaseUnit*> ABaseCell::Units() const
{
    std::vector<ABaseUnit*> units;
    if (_mapEntities)
        for (IMapEntity* entity : _mapEntities->All())
            if (ABaseUnit* unit = entity->AsUnit())
                units.push_back(unit);
    return units;
}

void ABaseCell::UpdateCellTags()
{
    _allTags.clear();
    if (Data && Data->Terrain.TerrainTilePreset)
    {
        const auto& tags = Data->Terrain.TerrainTilePreset->Tags;
        _allTags.insert(tags.begin(), tags.end());
    }
    _mapEntities->CollectTags(_allTags);
}

void ABaseCell::HandleMapEntityAddedEvent(IMapEntity& entity)
{
    _allTags.insert(entity.Tags().begin(), entity.Tags().end());
    RaiseChange(CellChangeEvent::ChangeType::EntityAdded, entity);
}

void ABaseCell::HandleMapEntityRemoveEvent(IMapEntity& entity)
{
    UpdateCellTags();
    RaiseChange(CellChangeEvent::ChangeType::EntityRemove, entity);
}

void ABaseCell::RaiseChange(CellChangeEvent::ChangeType change, IMapEntity& entity)
{
    // It may have made them stronger.
    for (ABaseUnit* unit : Units())
        unit->UpdateUnitStatBonuses();
    const CellChangeEvent event(this, change, &entity);
    OnCellChangeEvent.Dispatch(event);
    if (auto* bus = Bus())
        bus->Trigger(event);
}

// --- Revealed ---

void ABaseCell::SetIsRevealed(bool revealed)
{
    if (_isRevealed != revealed)
        SetRevealedState(revealed, true);
}

void ABaseCell::SetRevealedState(bool revealed, bool notify)
{
    _isRevealed = revealed;
    if (!notify)
        return;
    OnRevealedChange();
    OnRevealedChangeEvent.Dispatch(*this);
}

void ABaseCell::OnRevealedChange()
{
    if (!_mapEntities)
        return;
    for (IMapEntity* entity : _mapEntities->All())
        if (auto* visual = dynamic_cast<IVisualMapEntity*>(entity); visual && visual->Graphic())
            visual->Graphic()->UpdateState(*visual);
}

// --- Taps and selection ---

void ABaseCell::OnTap(const glm::vec2&, const engine::RayHit& hit)
{
    if (auto* bus = Bus(); bus && _isRevealed)
        bus->Trigger(CellClickedEvent(this, hit.Point));
}

void ABaseCell::OnClicked()
{
    if (auto* bus = Bus())
        bus->Trigger(CellClickedEvent(this, GetTransform().Position()));
}

void ABaseCell::CellSelectedHandler()
{
    MarkAsSelected();
    _isSelected = true;
    if (auto* bus = Bus())
        bus->Trigger(CellSelectedEvent(this));
}

void ABaseCell::CellDeselectedHandler()
{
    UnMark();
    _isSelected = false;
    if (auto* bus = Bus())
        bus->Trigger(CellDeselectedEvent(this));
}

int ABaseCell::GetDistance(const IGraphNode& other) const
{
    return GetDistance(dynamic_cast<const ABaseCell*>(&other));
}

// --- Searches ---

std::uint8_t ABaseCell::CurrentSearchTag()
{
    return Tags().Current;
}

void ABaseCell::SetCurrentSearchTag(std::uint8_t tag)
{
    Tags().Current = tag;
}

std::uint8_t ABaseCell::IncrementCurrentSearchTag()
{
    SearchTags& tags = Tags();
    if (++tags.Current == 0)
        tags.OnOverflow.Dispatch();
    return tags.Current;
}

engine::Event<>& ABaseCell::OnSearchTagOverflow()
{
    return Tags().OnOverflow;
}

} // namespace vexa
