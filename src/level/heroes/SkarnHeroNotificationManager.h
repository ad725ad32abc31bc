#pragma once

#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/object/Component.h"

#include <map>
#include <string>

namespace vexa
{
class ACurrencyPocket;
}

namespace skarn
{

class SkarnHeroManager;

/// What the player can now afford and has not looked at yet.
struct UpgradesPossible
{
    bool PossibleUpgrade = false;
    bool PossibleUnlock = false;
    bool PlayerAlreadyCheckedFlag = false;
};

/// Knows for which heroes a level or the hero itself has become affordable, so that buttons can say so until the player
/// has looked.
class SkarnHeroNotificationManager : public engine::Component
{
public:
    engine::Event<> OnChange;

    void Initialize(SkarnHeroManager& heroManager);
    /// After a change of what the player has.
    void UpdatePossibleUpgrades();
    void SetPlayerChecked(const std::string& heroId);
    /// Of any hero, then of one.
    UpgradesPossible IsPossibleNewUpgrade() const;
    UpgradesPossible IsPossibleNewUpgrade(const std::string& heroId) const;

    static void Describe(engine::TypeDescription<SkarnHeroNotificationManager>&) {}

private:
    void OnCurrencyChange(vexa::ACurrencyPocket& pocket, const engine::Value& change);
    void Refresh();

    engine::Ref<const SkarnHeroManager> _heroManager;
    std::map<std::string, UpgradesPossible> _possibleUpgrades;
};

} // namespace skarn
