#include "hexmap/land/OwnedLand.h"

#include "engine/graphics/ARenderer.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/players/ABasePlayer.h"

namespace vexa
{

OwnedLand::OwnedLand(std::shared_ptr<OwnedLandPersistentData> data, ABaseCell& cell)
    : Data(std::move(data)), BaseCell(&cell)
{
}

IMapEntityLocation* OwnedLand::EntityLocation() const
{
    return BaseCell.Get();
}

glm::vec3 OwnedLand::GetPosition() const
{
    return BaseCell ? BaseCell->GetTransform().LocalPosition() : glm::vec3(0);
}

void OwnedLand::RemoveFromGameWorld()
{
    // The cell lets go of it while this runs.
    const auto self = weak_from_this().lock();
    _onMapEntityRemoveFromMap.Dispatch(*this);
    _onMapEntityRemoveFromMap.Clear();
    UnregisterFromOwner(true);
    Destroy();
}

void OwnedLand::Destroy()
{
    const auto self = weak_from_this().lock();
    UnregisterFromOwnerSilently(false);
    _onMapEntityDestroy.Dispatch(*this);
    _onMapEntityDestroy.Clear();
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
    BaseCell = nullptr;
    Data = nullptr;
}

void OwnedLand::DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
{
    AOwnedEntity::DispatchOwnerChanged(newOwner, previousOwner);
    if (_graphic)
        _graphic->UpdateState(*this);
}

BaseCity* GetLandCity(const ABaseCell& cell)
{
    const OwnedLand* land = cell.GetCellEntityOfType<OwnedLand>();
    return land ? CastOwnerToCity(*land) : nullptr;
}

Player* GetLandPlayer(const ABaseCell& cell)
{
    return CastRootOwnerToPlayer(cell.GetCellEntityOfType<OwnedLand>());
}

// --- Borders ---

bool OwnedLandGraphic::IsVisible(const OwnedLand& ownedLand) const
{
    return ownedLand.BaseCell && ownedLand.BaseCell->IsRevealed() && !ForceHidden();
}

void OwnedLandGraphic::UpdateState(OwnedLand& ownedLand)
{
    const bool isVisible = IsVisible(ownedLand);
    // An object of its own: the parent is everyone's.
    if (isVisible && !ModelTransform() && WorldGraphics)
        SetModelTransform(
            &engine::SceneObject::Create("Land", WorldGraphics->GetParentTransform(ownedLand)).GetTransform());
    if (engine::Transform* model = ModelTransform())
    {
        if (isVisible)
            model->SetLocalPosition(ownedLand.GetPosition());
        model->GetSceneObject().SetActive(isVisible);
    }
    UpdateBorder(ownedLand, nullptr);
}

void OwnedLandGraphic::UpdateBorder(const OwnedLand& ownedLand, BorderChangeData* borderChangeData)
{
    const auto* cell = dynamic_cast<const AHexagonCell*>(ownedLand.BaseCell.Get());
    if (!cell || !ModelTransform() || !IsVisible(ownedLand))
        return;
    const Player* player = CastRootOwnerToPlayer(&ownedLand);
    const engine::Color color = player ? player->BaseData()->Color : engine::Color(0, 0, 0, 1);
    for (int i = 0; i < DirectionCount; ++i)
    {
        const auto direction = static_cast<Direction>(i);
        const AHexagonCell* neighbour = cell->GetCachedNeighbours()[direction];
        const OwnedLand* other = neighbour ? neighbour->GetCellEntityOfType<OwnedLand>() : nullptr;
        if (other && other->Owner() == ownedLand.Owner())
            RemoveBorder(direction, borderChangeData);
        else
            AddBorder(direction, color, borderChangeData);
    }
}

void OwnedLandGraphic::AddBorder(Direction direction, const engine::Color& color, BorderChangeData* borderChangeData)
{
    auto& border = BorderAt(direction);
    if (border)
    {
        if (auto* renderer = border->GetComponentInChildren<engine::ARenderer>(true))
            renderer->Properties().SetColor("_Color", color);
        if (borderChangeData)
            borderChangeData->RemainingBorders.push_back(border);
        return;
    }
    if (WorldGraphics)
        border = WorldGraphics->CreateBorder(ModelTransform()->GetSceneObject(), color, direction);
    if (border && borderChangeData)
        borderChangeData->AddedBorders.push_back(border);
}

bool OwnedLandGraphic::RemoveBorder(Direction direction, BorderChangeData* borderChangeData)
{
    auto& border = BorderAt(direction);
    if (!border)
        return false;
    if (borderChangeData)
        borderChangeData->RemovedBorders.push_back(border);
    else if (WorldGraphics)
        WorldGraphics->RecycleBoarderObject(*border);
    border = nullptr;
    return true;
}

void OwnedLandGraphic::Destroy()
{
    // The pieces go with it.
    if (engine::Transform* model = ModelTransform())
        engine::Destroy(&model->GetSceneObject());
    _borders.fill(nullptr);
    WorldGraphics = nullptr;
}

} // namespace vexa
