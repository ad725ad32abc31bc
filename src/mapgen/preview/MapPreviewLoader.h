#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Image.h"
#include "mapgen/NodeMapGenerator.h"

namespace vexa
{

/// Shows a picture of a generated map.
class MapPreviewLoader : public engine::Component
{
public:
    engine::Ref<engine::RawImage> DestRawImage;
    /// Of the generator's preview export.
    std::string ID;

    bool PreviewShown() const { return _cachedTexture != nullptr; }

    /// Keeps the picture that is shown when there can be no new one.
    void UpdatePreview(NodeMapGenerator& generator, const MapTypeSettings& settings, std::int32_t seed);
    void UpdatePreview(NodeMapGenerator& generator, int width, int height, std::int32_t seed);
    void DisposePreview();

    /// Only makes the picture, as the generator's GenerateMapPreview.
    std::shared_ptr<engine::Texture> GetPreviewTexture(NodeMapGenerator& generator, const MapTypeSettings& settings,
                                                       std::int32_t seed, std::shared_ptr<engine::Texture> destination,
                                                       const PreviewReady& callback) const;
    std::shared_ptr<engine::Texture> GetPreviewTexture(NodeMapGenerator& generator, int width, int height,
                                                       std::int32_t seed, std::shared_ptr<engine::Texture> destination,
                                                       const PreviewReady& callback) const;

    static void Describe(engine::TypeDescription<MapPreviewLoader>& type);

private:
    void OnDestroyed() override { DisposePreview(); }
    void OnPreviewReady(bool success, const std::shared_ptr<engine::Texture>& texture);

    std::shared_ptr<engine::Texture> _cachedTexture;
};

} // namespace vexa
