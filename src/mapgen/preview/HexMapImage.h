#pragma once

#include "engine/ui/Image.h"

namespace vexa
{

/// Shows a picture with a pixel per cell as columns, seen a little from the south.
class HexMapImage : public engine::RawImage
{
public:
    /// A second picture of the same map. Its colours lie over the columns, and the more they cover the lower a column
    /// is.
    engine::Ref<engine::RawImage> Ground;

    static void Describe(engine::TypeDescription<HexMapImage>& type);

private:
    void Fill(engine::GraphicMesh& mesh) override;
};

} // namespace vexa
