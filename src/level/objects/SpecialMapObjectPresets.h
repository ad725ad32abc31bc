#pragma once

#include "level/objects/SpecialMapObjects.h"

namespace skarn
{

class IConvertObject
{
public:
    virtual ~IConvertObject() = default;
    /// By which the statistics count what has acted.
    virtual const std::string& Id() const = 0;
};

/// For things of class T.
template <class T>
class ASkarnConvertOnOwnedMapObjectPreset
    : public vexa::ABuildableMapObjectPreset<SkarnConvertOnOwnedMOPersistentData, T>,
      public vexa::ISingleTemplateBiomeGraphic,
      public IConvertObject
{
public:
    std::string ConvertObjectId;
    engine::Ref<engine::SceneObject> Template;

    const std::string& Id() const override { return ConvertObjectId; }
    engine::SceneObject* GetTemplate(const vexa::BiomeTilePreset*) const override { return Template.Get(); }

    static void Describe(engine::TypeDescription<ASkarnConvertOnOwnedMapObjectPreset>& type)
    {
        type.template Extends<vexa::ABuildablePreset>();
        type.Field("ConvertObjectId", &ASkarnConvertOnOwnedMapObjectPreset::ConvertObjectId);
        type.Field("Template", &ASkarnConvertOnOwnedMapObjectPreset::Template);
    }

protected:
    std::shared_ptr<SkarnConvertOnOwnedMOPersistentData> GetPersistentData(vexa::Direction) const override
    {
        auto record = std::make_shared<SkarnConvertOnOwnedMOPersistentData>();
        record->Preset = this;
        return record;
    }
};

class SkarnGeyserMapObjectPreset : public ASkarnConvertOnOwnedMapObjectPreset<SkarnGeyserMapObject>
{
public:
    /// Drops.
    std::int32_t NumberToConvert = 0;
    /// Cells.
    std::int32_t Range = 0;
    engine::Ref<engine::SceneObject> GeyserProjectileTemplate;
    engine::Ref<engine::SceneObject> GeyserExplosionTemplate;

    static void Describe(engine::TypeDescription<SkarnGeyserMapObjectPreset>& type);
};

class SkarnOracleMapObjectPreset : public ASkarnConvertOnOwnedMapObjectPreset<SkarnOracleMapObject>
{
public:
    /// Places that it uncovers.
    std::int32_t NumberToConvert = 0;
    engine::Ref<engine::SceneObject> OracleRevealParticlesTemplate;

    static void Describe(engine::TypeDescription<SkarnOracleMapObjectPreset>& type);
};

class SkarnVolcanoMapObjectPreset : public ASkarnConvertOnOwnedMapObjectPreset<SkarnVolcanoMapObject>
{
};

enum class RunestoneTypeEnum
{
    AllDirections,
    Triangle,
    OneRandom
};

class SkarnRunestoneMapObjectPreset : public ASkarnConvertOnOwnedMapObjectPreset<SkarnRunestoneMapObject>
{
public:
    /// Cells that each line wins.
    std::int32_t ConvertLength = 0;
    RunestoneTypeEnum RunestoneType = RunestoneTypeEnum::AllDirections;
    engine::Ref<engine::SceneObject> RunestoneProjectileTemplate;

    static void Describe(engine::TypeDescription<SkarnRunestoneMapObjectPreset>& type);
};

} // namespace skarn
