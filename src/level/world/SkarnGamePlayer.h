#pragma once

#include "level/world/LevelRecords.h"

namespace skarn
{

/// The one who plays a level.
class SkarnGamePlayer : public vexa::ABasePlayer
{
public:
    std::shared_ptr<SkarnPlayerPersistentData> Data;

    using ABasePlayer::Initialize;
    void Initialize(std::shared_ptr<SkarnPlayerPersistentData> record, vexa::ISaveObjectDirty* saveObject,
                    std::span<const engine::Ref<vexa::ABaseCurrencyDefinition>> currencies,
                    const vexa::IRelationsManager* relations)
    {
        Data = std::move(record);
        ABasePlayer::Initialize(saveObject, currencies, relations);
    }
    vexa::IPlayerPersistentData* BaseData() const override { return Data.get(); }
};

} // namespace skarn
