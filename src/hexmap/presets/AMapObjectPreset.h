#pragma once

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/content/Asset.h"

#include <span>
#include <string>
#include <vector>

namespace vexa
{

/// What can stand on the map, or be its ground: the base of every map preset. Presets are told apart by identity.
class AMapObjectPreset : public engine::Asset
{
public:
    /// Cells collect the tags of everything on them.
    std::vector<std::string> Tags;
    /// In pictures of a map.
    engine::Color Color;

    /// Adds a tag that is not there yet.
    void AddToTagsUnique(const std::string& tag);
    void AddToTagsUnique(std::span<const std::string> tags);

    static void Describe(engine::TypeDescription<AMapObjectPreset>& type);

protected:
    AMapObjectPreset() = default;
};

} // namespace vexa
