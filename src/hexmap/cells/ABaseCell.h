#pragma once

#include "engine/object/Component.h"
#include "hexmap/entities/MapEntitiesContainer.h"
#include "hexmap/events/MapEvents.h"

#include <glm/vec2.hpp>

namespace engine
{
struct RayHit;
}

namespace vexa
{

/// Hears a tap that met the collider on its object.
class ITapHandler
{
public:
    virtual ~ITapHandler() = default;
    virtual void OnTap(const glm::vec2& screenPosition, const engine::RayHit& hit) = 0;
};

/// What path searches ask of a place.
class IGraphNode
{
public:
    virtual ~IGraphNode() = default;
    virtual int GetDistance(const IGraphNode& other) const = 0;
};

/// A key of its own for every place: tables of a whole map find nothing twice in one slot.
constexpr std::uint64_t PositionToLongHash(Position2D position)
{
    return static_cast<std::uint64_t>(static_cast<std::uint32_t>(position.x)) << 32 |
           static_cast<std::uint32_t>(position.y);
}

/// One place of the map: its saved record, what stands on it, whether the player sees it, and its marks.
class ABaseCell : public engine::Component, public IMapEntityLocation, public IGraphNode, public ITapHandler
{
public:
    static constexpr int FarthestDistance = INT32_MAX;

    /// Null once the cell is destroyed.
    std::shared_ptr<BaseCellPersistentData> Data;
    /// The search that last came by.
    std::uint8_t SearchTag = 0;

    engine::Event<const CellChangeEvent&> OnCellChangeEvent;
    engine::Event<ABaseCell&> OnRevealedChangeEvent;

    // Set up by the world, in this order.

    virtual void InitializeData(std::shared_ptr<BaseCellPersistentData> data) { Data = std::move(data); }
    virtual void InitializeMapEntities(std::unique_ptr<IMapEntitiesContainer> container);

    Position2D OffsetCoord() const { return Data->OffsetPosition; }
    virtual void SetOffsetCoord(Position2D position) { Data->OffsetPosition = position; }
    /// Shared by all cells of the same terrain.
    int MovementCost() const { return Data->Terrain.TerrainTilePreset->MovementCost; }
    void SetMovementCost(int cost) { Data->Terrain.TerrainTilePreset->MovementCost = cost; }
    /// Of the terrain and of everything on the cell.
    const std::set<std::string>& AllTags() const { return _allTags; }

    // --- What stands here ---

    IMapEntitiesContainer* MapEntities() const override { return _mapEntities.get(); }
    void AddMapEntity(std::shared_ptr<IMapEntity> entity) { _mapEntities->Add(std::move(entity)); }
    bool RemoveMapEntity(IMapEntity& entity) { return _mapEntities->Remove(entity); }
    template <class T>
    T* GetCellEntityOfType() const
    {
        return _mapEntities ? _mapEntities->GetCellEntityOfType<T>() : nullptr;
    }
    template <class T>
    std::vector<T*> GetCellEntitiesOfType() const
    {
        return _mapEntities ? _mapEntities->GetCellEntitiesOfType<T>() : std::vector<T*>();
    }
    template <class T>
    int GetCellEntityCountOfType() const
    {
        return _mapEntities ? _mapEntities->GetCellEntityCountOfType<T>() : 0;
    }
    /// Does a unit stand here?
    bool IsTaken() const { return !Units().empty(); }
    std::vector<ABaseUnit*> Units() const;
    virtual bool CanSpawnUnit() const { return !IsTaken(); }

    // --- Who sees it ---

    bool IsRevealedForPlayer(int player) const { return Data->IsRevealedForPlayer(player); }
    void SetRevealedForPlayer(int player, bool revealed) { Data->SetRevealedForPlayer(player, revealed); }
    /// Through the eyes of the player at this screen.
    bool IsRevealed() const { return _isRevealed; }
    void SetIsRevealed(bool revealed);
    virtual void SetRevealedState(bool revealed, bool notify);

    // --- Taps, selection, marks ---

    void OnTap(const glm::vec2& screenPosition, const engine::RayHit& hit) override;
    /// As if its middle had been tapped, seen or not.
    virtual void OnClicked();
    bool IsSelected() const { return _isSelected; }
    virtual void CellSelectedHandler();
    virtual void CellDeselectedHandler();
    virtual void MarkAsReachable() = 0;
    virtual void MarkAsPath() = 0;
    virtual void MarkAsHighlighted() = 0;
    virtual void MarkAsSelected() = 0;
    virtual void UnMark() = 0;

    // --- Neighbours ---

    int GetDistance(const IGraphNode& other) const override;
    /// FarthestDistance when there is no way to tell.
    virtual int GetDistance(const ABaseCell* other) const = 0;
    virtual glm::vec3 GetCellDimensions() const = 0;

    bool operator==(const ABaseCell& other) const { return OffsetCoord() == other.OffsetCoord(); }

    // --- Searches. A search takes a fresh tag and marks cells with it; when the tags run out, all cells are cleared.
    // One search must end before the next begins. ---

    static std::uint8_t CurrentSearchTag();
    static void SetCurrentSearchTag(std::uint8_t tag);
    static std::uint8_t IncrementCurrentSearchTag();
    static engine::Event<>& OnSearchTagOverflow();
    template <class Cells>
    static void ResetSearchTags(const Cells& cells)
    {
        for (ABaseCell* cell : cells)
            cell->SearchTag = 0;
        SetCurrentSearchTag(1);
    }

protected:
    void OnDestroyed() override;
    virtual void OnRevealedChange();
    virtual void HandleMapEntityAddedEvent(IMapEntity& entity);
    virtual void HandleMapEntityRemoveEvent(IMapEntity& entity);

private:
    void UpdateCellTags();
    void RaiseChange(CellChangeEvent::ChangeType change, IMapEntity& entity);

    std::unique_ptr<IMapEntitiesContainer> _mapEntities;
    std::set<std::string> _allTags;
    bool _isRevealed = false;
    bool _isSelected = false;
};

} // namespace vexa
