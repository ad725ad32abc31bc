#pragma once

#include "hexmap/entities/Buildables.h"

namespace skarn
{

/// Trees on a cell, in the colours of its land.
class SkarnForest : public vexa::Forest
{
public:
    vexa::IMapEntityGraphic* CreateGraphic(vexa::AWorldGraphics* worldGraphics) override;
};

class SkarnForestPreset : public vexa::ForestPreset
{
public:
    std::uint8_t TreeCount = 1;

    std::shared_ptr<vexa::IBuildableMapObject>
    LoadMapObject(vexa::ABaseCell& cell, std::shared_ptr<vexa::IMapEntityData> record) const override;

    static void Describe(engine::TypeDescription<SkarnForestPreset>& type);

protected:
    std::shared_ptr<vexa::ForestPersistentData> GetPersistentData(vexa::Direction direction) const override;
};

} // namespace skarn
