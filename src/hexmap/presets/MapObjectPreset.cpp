#include "hexmap/presets/MapObjectPreset.h"

#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "hexmap/coordinates/HeadingExtensions.h"

#include <stdexcept>

namespace vexa
{

engine::Transform& MapObjectPreset::Instantiate(engine::SceneObject* parent, const glm::vec3& position,
                                                Direction direction) const
{
    const engine::Ref<engine::SceneObject> model = GetTemplate();
    if (!model)
        throw std::logic_error("The map object preset " + Name() + " has no template");
    const glm::quat rotation = ToQuaternion(direction, model->GetTransform().EulerAngles());
    return engine::Instantiate(*model, parent, {.Position = position, .Rotation = rotation}).GetTransform();
}

void MapObjectPreset::Describe(engine::TypeDescription<MapObjectPreset>& type)
{
    type.Extends<AMapObjectPreset>();
    type.Field("TitleTerm", &MapObjectPreset::_titleTerm);
    type.Field("DescriptionTerm", &MapObjectPreset::_descriptionTerm);
    type.Field("Icon", &MapObjectPreset::_icon);
    type.Field("Template", &MapObjectPreset::Template);
}

void HiddenResourcePreset::AddOwnTags()
{
    AddToTagsUnique("_Res");
    AddToTagsUnique("_PhObj");
}

void HiddenResourcePreset::Describe(engine::TypeDescription<HiddenResourcePreset>& type)
{
    type.Extends<MapObjectPreset>();
    type.AfterRead(&HiddenResourcePreset::AddOwnTags);
}

} // namespace vexa
