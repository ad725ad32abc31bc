#pragma once

#include "engine/ui/Image.h"

namespace vexa
{

/// Shows a picture with a pixel per cell as tiles, seen a little from the south. Pixels without opacity are left out.
class HexMapImage : public engine::RawImage
{
public:
    /// Off for a picture that lies over another one.
    bool HasSides = true;

    static void Describe(engine::TypeDescription<HexMapImage>& type);

private:
    void Fill(engine::GraphicMesh& mesh) override;
};

} // namespace vexa
