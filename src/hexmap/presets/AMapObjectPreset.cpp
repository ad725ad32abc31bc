#include "hexmap/presets/AMapObjectPreset.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

void AMapObjectPreset::AddToTagsUnique(const std::string& tag)
{
    AddToTagsUnique(std::span(&tag, 1));
}

void AMapObjectPreset::AddToTagsUnique(std::span<const std::string> tags)
{
    const auto before = static_cast<std::ptrdiff_t>(Tags.size());
    for (const std::string& tag : tags)
        if (std::count(Tags.begin(), Tags.begin() + before, tag) == 0)
            Tags.push_back(tag);
}

void AMapObjectPreset::Describe(engine::TypeDescription<AMapObjectPreset>& type)
{
    type.Field("Tags", &AMapObjectPreset::Tags);
    type.Field("Color", &AMapObjectPreset::Color);
}

} // namespace vexa
