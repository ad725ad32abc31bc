#include "mapgen/preview/MapPreviewLoader.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Texture.h"

#include <algorithm>

namespace vexa
{

void MapPreviewLoader::UpdatePreview(NodeMapGenerator& generator, const MapTypeSettings& settings, std::int32_t seed)
{
    generator.GenerateMapPreview(settings, seed, ID, {this, &MapPreviewLoader::OnPreviewReady}, _cachedTexture);
}

void MapPreviewLoader::UpdatePreview(NodeMapGenerator& generator, int width, int height, std::int32_t seed)
{
    generator.GenerateMapPreview(width, height, seed, ID, {this, &MapPreviewLoader::OnPreviewReady}, _cachedTexture);
}

void MapPreviewLoader::OnPreviewReady(bool success, const std::shared_ptr<engine::Texture>& texture)
{
    if (!success)
        return;
    _cachedTexture = texture;
    // It may be the same texture with new pixels, which an image looks at when it gets another one.
    DestRawImage->SetTexture(nullptr);
    DestRawImage->SetTexture(texture.get());
    // The longer side fills the image's rectangle.
    const glm::vec2 size = texture->Size();
    DestRawImage->GetTransform().SetLocalScale(glm::vec3(size / std::max(size.x, size.y), 1));
}

void MapPreviewLoader::DisposePreview()
{
    if (_cachedTexture && DestRawImage)
        DestRawImage->SetTexture(nullptr);
    _cachedTexture = nullptr;
}

void MapPreviewLoader::Describe(engine::TypeDescription<MapPreviewLoader>& type)
{
    type.Field("DestRawImage", &MapPreviewLoader::DestRawImage);
    type.Field("ID", &MapPreviewLoader::ID);
}

} // namespace vexa
