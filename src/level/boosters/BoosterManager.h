#pragma once

#include "core/AServiceManager.h"
#include "level/boosters/ABaseBoosterPreset.h"

namespace skarn
{

/// The boosters that there are, and how many of each the player has.
class BoosterManager : public vexa::AServiceManager<BoosterManager>
{
public:
    std::vector<engine::Ref<ABaseBoosterPreset>> Boosters;

    int GetBoosterRemaining(const ABaseBoosterPreset& booster) const;
    bool WillHaveEffect(const ABaseBoosterPreset& booster, const SkarnGameWorld& world) const
    {
        return booster.WillHaveEffect(world);
    }
    /// `boostCompletedCallback` is called once: when all has played, or at once when none is left.
    void UseBooster(const ABaseBoosterPreset& booster, SkarnGameWorld& world,
                    engine::Delegate<> boostCompletedCallback) const;

    static void Describe(engine::TypeDescription<BoosterManager>& type);
};

} // namespace skarn
