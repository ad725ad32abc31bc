#include "hexmap/entities/AMapObject.h"

#include "hexmap/cells/ABaseCell.h"

namespace vexa
{

ABaseCell* CastToBaseCell(IMapEntityLocation* location)
{
    return dynamic_cast<ABaseCell*>(location);
}

const AMapObjectPreset* IMapObject::Preset() const
{
    const IMapObjectData* data = PersistentData();
    return data ? data->GetMapObjectPreset() : nullptr;
}

std::span<const std::string> IMapObject::Tags() const
{
    const AMapObjectPreset* preset = Preset();
    return preset ? std::span<const std::string>(preset->Tags) : std::span<const std::string>();
}

glm::vec3 AMapObjectBase::GetPosition() const
{
    const ABaseCell* cell = BaseCell();
    return cell ? cell->GetTransform().LocalPosition() : glm::vec3(0);
}

void AMapObjectBase::RemoveFromGameWorld()
{
    // The cell lets go of it while this runs.
    const auto self = shared_from_this();
    _onMapEntityRemoveFromMap.Dispatch(*this);
    _onMapEntityRemoveFromMap.Clear();
    // Off the map before anybody hears of its end.
    SetEntityLocation(nullptr);
    Destroy();
}

void AMapObjectBase::Destroy()
{
    const auto self = weak_from_this().lock();
    _onMapEntityDestroy.Dispatch(*this);
    _onMapEntityDestroy.Clear();
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
    SetEntityLocation(nullptr);
    DropData();
}

} // namespace vexa
