#pragma once

#include "hexmap/graphics/MapGraphics.h"

namespace skarn
{

/// A thing that keeps its own colours, on the player's land.
class SkarnMapObjectGraphic : public vexa::MapObjectSingleTemplateGraphic
{
public:
    using MapObjectSingleTemplateGraphic::MapObjectSingleTemplateGraphic;

protected:
    void UpdateOnVisible(const vexa::IMapObject& mapObject) override;
};

} // namespace skarn
