#pragma once

#include "hexmap/graphics/MapGraphics.h"
#include "hexmap/records/OwnerRecords.h"

#include <array>

namespace vexa
{

class BaseCity;
class Player;

/// Marks a cell as part of a city's land; the city owns it.
class OwnedLand : public AOwnedEntity, public virtual IVisualMapEntity, public std::enable_shared_from_this<OwnedLand>
{
public:
    /// Null after Destroy, like the cell.
    std::shared_ptr<OwnedLandPersistentData> Data;
    engine::Ref<ABaseCell> BaseCell;

    OwnedLand(std::shared_ptr<OwnedLandPersistentData> data, ABaseCell& cell);

    std::int32_t EntityID() const override { return Data->EntityID(); }
    OwnedLandPersistentData* PersistentData() const override { return Data.get(); }
    IMapEntityLocation* EntityLocation() const override;
    glm::vec3 GetPosition() const override;
    std::span<const std::string> Tags() const override { return {}; }

    IMapEntityGraphic* Graphic() const override { return _graphic.get(); }
    void SetGraphic(std::unique_ptr<IMapEntityGraphic> graphic) { _graphic = std::move(graphic); }

    void RemoveFromGameWorld() override;
    void Destroy() override;
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

protected:
    /// The border shows whose land it is.
    void DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override;

private:
    std::unique_ptr<IMapEntityGraphic> _graphic;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
};

/// The city whose land the cell is, and the player at the top; null on free land.
BaseCity* GetLandCity(const ABaseCell& cell);
Player* GetLandPlayer(const ABaseCell& cell);

/// A piece of border on each side where the land of the city ends, in the colour of its player.
class OwnedLandGraphic : public AMapEntityGraphic<OwnedLand>
{
public:
    using BorderObjects = std::vector<engine::Ref<engine::SceneObject>>;
    /// Takes the pieces that an update would have given back, for whoever wants to animate them.
    struct BorderChangeData
    {
        BorderObjects AddedBorders;
        BorderObjects RemovedBorders;
        BorderObjects RemainingBorders;
    };

    explicit OwnedLandGraphic(AWorldGraphics* worldGraphics) : WorldGraphics(worldGraphics) {}

    engine::Ref<AWorldGraphics> WorldGraphics;

    using AMapEntityGraphic::UpdateState;
    void UpdateState(OwnedLand& ownedLand) override;
    /// Nothing while the land is hidden.
    void UpdateBorder(const OwnedLand& ownedLand, BorderChangeData* borderChangeData);
    /// False when there was none.
    bool RemoveBorder(Direction direction, BorderChangeData* borderChangeData);
    void Destroy() override;

private:
    bool IsVisible(const OwnedLand& ownedLand) const;
    void AddBorder(Direction direction, const engine::Color& color, BorderChangeData* borderChangeData);
    engine::Ref<engine::SceneObject>& BorderAt(Direction direction)
    {
        return _borders.at(static_cast<std::size_t>(direction));
    }

    /// By direction.
    std::array<engine::Ref<engine::SceneObject>, DirectionCount> _borders;
};

} // namespace vexa
