#pragma once

#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"
#include "level/spells/LevelUpSettings.h"

#include <map>
#include <memory>

namespace vexa
{
class ASequenceAction;
}

namespace skarn
{

class SkarnGameWorld;

/// What a hero does when the mana bar is full.
class ASkarnHeroSpellPreset : public engine::Asset
{
public:
    /// One for each level of the hero.
    std::vector<engine::Ref<engine::Sprite>> SpellIcons;
    /// Beside the mana bar.
    engine::Ref<engine::Sprite> RoundIcon;
    std::vector<engine::Ref<ABaseLevelUpSettings>> LevelUpSettings;

    const std::string& TitleTerm() const { return _titleTerm; }
    const std::string& DescriptionTerm() const { return _desctiptionTerm; }

    /// Casts when it runs: it puts what the spell does right behind itself.
    virtual std::shared_ptr<vexa::ASequenceAction> GetSpellSAction(SkarnGameWorld& world, int level,
                                                                   const std::string& heroId) const = 0;
    virtual bool WillHaveEffect(const SkarnGameWorld& world) const = 0;
    /// For the spell's description.
    virtual std::vector<LevelUpParam> GetSpellParamValues(int level) const = 0;

    /// The next thing that a higher level adds; null when there is none.
    const ABaseLevelUpSettings* GetClosestUpgrade(int currentLevel) const;

    /// All that the levels up to this one add of one kind.
    template <class T>
    int Sum(int level, std::int32_t T::*field) const
    {
        int sum = 0;
        for (const auto& settings : LevelUpSettings)
            if (const auto* own = dynamic_cast<const T*>(settings.Get()); own && own->RequiredLevel <= level)
                sum += own->*field;
        return sum;
    }

    static void Describe(engine::TypeDescription<ASkarnHeroSpellPreset>& type);

private:
    std::string _titleTerm;
    std::string _desctiptionTerm;
};

} // namespace skarn
