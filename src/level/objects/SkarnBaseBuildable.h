#pragma once

#include "hexmap/entities/Buildables.h"

namespace skarn
{

class SkarnBaseBuildableMapObjectPreset;

class SkarnBaseBuildableMOPersistentData : public vexa::ABuildableMOPersistentData
{
public:
    engine::Ref<const SkarnBaseBuildableMapObjectPreset> Preset;

    const vexa::ABuildablePreset* BuildablePreset() const override;
    static void Describe(engine::TypeDescription<SkarnBaseBuildableMOPersistentData>& type);
};

/// A thing on a level's cell that only stands there.
class SkarnBaseBuildableMapObject : public vexa::BuildableMapObjectTemplate<SkarnBaseBuildableMOPersistentData>
{
public:
    vexa::IMapEntityGraphic* CreateGraphic(vexa::AWorldGraphics* worldGraphics) override;
};

class SkarnBaseBuildableMapObjectPreset
    : public vexa::ABuildableMapObjectPreset<SkarnBaseBuildableMOPersistentData, SkarnBaseBuildableMapObject>,
      public vexa::ISingleTemplateGraphic
{
public:
    engine::Ref<engine::SceneObject> Template;

    engine::SceneObject* GetTemplate() const override { return Template.Get(); }
    static void Describe(engine::TypeDescription<SkarnBaseBuildableMapObjectPreset>& type);

protected:
    std::shared_ptr<SkarnBaseBuildableMOPersistentData> GetPersistentData(vexa::Direction direction) const override;
};

} // namespace skarn
