#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "hexmap/presets/AMapObjectPreset.h"

#include <vector>

namespace vexa
{

/// How `HexMapImage` draws the cells that have a preset's colour.
struct HexMapColumn
{
    engine::Ref<AMapObjectPreset> Preset;
    /// Pictures of one column; the box of each is the top of the column. They take turns over the map.
    std::vector<engine::Ref<engine::Sprite>> Sprites;

    static void Describe(engine::TypeDescription<HexMapColumn>& type);
};

/// Shows a picture with a pixel per cell as an island of columns. It is as large as its rectangle allows, even where a
/// `MapPreviewLoader` has squeezed that.
class HexMapImage : public engine::RawImage
{
public:
    std::vector<HexMapColumn> Columns;
    /// A second picture of the same map. Its colours darken the columns, and the more they cover the lower a column is.
    engine::Ref<engine::RawImage> Ground;

    static void Describe(engine::TypeDescription<HexMapImage>& type);

private:
    void Fill(engine::GraphicMesh& mesh) override;
    const HexMapColumn* ColumnOf(engine::Color32 color) const;
};

} // namespace vexa
