#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "hexmap/coordinates/Direction.h"
#include "hexmap/presets/AMapObjectPreset.h"

namespace vexa
{

/// Marks the presets that a selection panel can show.
class ISelectableMapObjectPreset
{
public:
    virtual ~ISelectableMapObjectPreset() = default;
};

/// Something that stands on a cell and has a model.
class MapObjectPreset : public AMapObjectPreset, public ISelectableMapObjectPreset
{
public:
    /// The model; a preset without one only marks cells.
    engine::Ref<engine::SceneObject> Template;

    /// What it is called, as a term of the language files.
    virtual const std::string& TitleTerm() const { return _titleTerm; }
    virtual const std::string& DescriptionTerm() const { return _descriptionTerm; }
    virtual const engine::Ref<engine::Sprite>& Icon() const { return _icon; }

    /// A live copy of the model at that place in the world, turned from the way the template looks by the direction.
    virtual engine::Transform& Instantiate(engine::SceneObject* parent, const glm::vec3& position,
                                           Direction direction) const;
    virtual engine::Ref<engine::SceneObject> GetTemplate() const { return Template; }

    static void Describe(engine::TypeDescription<MapObjectPreset>& type);

private:
    std::string _titleTerm;
    std::string _descriptionTerm;
    engine::Ref<engine::Sprite> _icon;
};

/// A resource that lies hidden in the ground until it is found.
class HiddenResourcePreset : public MapObjectPreset
{
public:
    static void Describe(engine::TypeDescription<HiddenResourcePreset>& type);

private:
    void AddOwnTags();
};

} // namespace vexa
