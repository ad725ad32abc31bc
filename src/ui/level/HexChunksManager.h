#pragma once

#include "foundation/variables/Variables.h"
#include "money/flyins/WalletChunks.h"
#include "ui/level/AHexChunksManager.h"

namespace skarn
{

/// Lets a chip fly from every cell that was won to the level's progress, which grows when it arrives.
class HexChunksManager : public AHexChunksManager
{
public:
    /// Where they fly to: the end of the progress.
    engine::Ref<vexa::Vector3Variable> ScreenPosition;
    /// Tells what was won, and is told what has arrived.
    engine::Ref<skarn::WalletChunksWrapper> WalletChunksWrapper;

    static void Describe(engine::TypeDescription<HexChunksManager>& type);

private:
    void OnStarted() override;
    void OnCurrencyChanged(std::int32_t count, const std::optional<glm::vec3>& position,
                           const vexa::ABaseCurrencyDefinition* currency);
    glm::vec3 FindTarget(const LevelPositionTranslator& translator) const override;
    void OnChunkArrived() override { WalletChunksWrapper->UpdateCurrency(1); }
};

} // namespace skarn
