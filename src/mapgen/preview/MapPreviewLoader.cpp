#include "mapgen/preview/MapPreviewLoader.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Texture.h"

#include <algorithm>

namespace vexa
{

void MapPreviewLoader::UpdatePreview(NodeMapGenerator& generator, const MapTypeSettings& settings, std::int32_t seed)
{
    GetPreviewTexture(generator, settings, seed, _cachedTexture, {this, &MapPreviewLoader::OnPreviewReady});
}

void MapPreviewLoader::UpdatePreview(NodeMapGenerator& generator, int width, int height, std::int32_t seed)
{
    GetPreviewTexture(generator, width, height, seed, _cachedTexture, {this, &MapPreviewLoader::OnPreviewReady});
}

std::shared_ptr<engine::Texture> MapPreviewLoader::GetPreviewTexture(NodeMapGenerator& generator,
                                                                     const MapTypeSettings& settings, std::int32_t seed,
                                                                     std::shared_ptr<engine::Texture> destination,
                                                                     const PreviewReady& callback) const
{
    return generator.GenerateMapPreview(settings, seed, ID, callback, std::move(destination));
}

std::shared_ptr<engine::Texture> MapPreviewLoader::GetPreviewTexture(NodeMapGenerator& generator, int width, int height,
                                                                     std::int32_t seed,
                                                                     std::shared_ptr<engine::Texture> destination,
                                                                     const PreviewReady& callback) const
{
    return generator.GenerateMapPreview(width, height, seed, ID, callback, std::move(destination));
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
