#pragma once

#include "economy/Wallet.h"
#include "hexmap/research/AvailableTechnology.h"
#include "hexmap/research/Technology.h"

namespace vexa
{

class ABaseCell;
class ResearchPersistentData;

class ResearchPreset : public engine::Asset
{
public:
    std::string TitleTerm;
    std::string DescriptionTerm;
    engine::Ref<engine::Sprite> Icon;

    /// A record for a player who does not know it yet.
    virtual std::shared_ptr<ResearchPersistentData> CreateResearchData() const;
    static void Describe(engine::TypeDescription<ResearchPreset>& type);
};

/// What a save keeps of a player's research.
class ResearchPersistentData
{
public:
    ResearchPersistentData() = default;
    explicit ResearchPersistentData(const ResearchPreset& preset) : Preset(&preset) {}
    virtual ~ResearchPersistentData() = default;

    bool IsUnlocked = false;
    engine::Ref<const ResearchPreset> Preset;
    std::vector<std::shared_ptr<TechnologyPersistentData>> Technologies;
    static void Describe(engine::TypeDescription<ResearchPersistentData>& type);
};

/// A step of the tree: it costs once, gives its technologies, and opens what comes after it.
class Research
{
public:
    engine::Ref<ResearchPreset> Preset;
    CurrencyAmountInt BaseCost;
    /// For each step of the tree's own increment.
    int CostIncrement = 0;
    std::vector<engine::Ref<ResearchPreset>> RevealsResearchPresets;
    std::vector<Technology> Technologies;

    /// Null until a saved game is linked.
    std::shared_ptr<ResearchPersistentData> Data;
    std::vector<Research*> RevealsResearch;
    bool IsAvailable = false;

    bool IsUnlocked() const { return Data && Data->IsUnlocked; }
    /// Never below 0.
    CurrencyAmountInt GetTotalCost(int globalIncrement) const;
    /// Neither asks for the cost nor takes it, and tells nobody.
    void Unlock();

    static void Describe(engine::TypeDescription<Research>& type);
};

enum class ResearchScope
{
    All = 0,
    OnlyAvailable = 1,
    OnlyUnlocked = 2
};

/// All that can be researched. The designer's asset is copied for each player; the copy is set up and then linked to
/// the player's saved records. Researches and technologies stay where they are from then on.
class ResearchTree : public engine::Asset
{
public:
    std::vector<Research> ResearchItems;
    std::vector<engine::Ref<ResearchPreset>> DefaultAvailableResearchPresets;
    std::vector<engine::Ref<TechnologyPreset>> DefaultUnlockedTechnologyPresets;
    /// Each city beyond the first makes research dearer.
    int CostIncrement = 0;

    void SetUp();
    /// Throws when a research or a technology has no record.
    void LinkTreePersistentData(const std::vector<std::shared_ptr<ResearchPersistentData>>& researchData);
    /// The records of a player who knows nothing yet.
    std::vector<std::shared_ptr<ResearchPersistentData>> CreateResearchData() const;
    void UpdateResearchAvailability();

    // --- Researches; null when there is none ---

    Research* GetResearch(const ResearchPreset* preset);
    Research* GetResearchWithTechnologyPreset(const TechnologyPreset& preset);
    CurrencyAmountInt GetResearchCost(const Research& research) const { return research.GetTotalCost(CostIncrement); }
    /// What is still to pay for the research of this technology; nothing, and false, when there is none to unlock.
    std::optional<CurrencyAmountInt> GetResearchCostForTechnology(const Technology& technology, const Wallet& wallet,
                                                                  bool& canAfford) const;
    /// What a player can buy next.
    std::vector<Research*> GetUnlockableResearch() const;
    std::vector<Research*> GetResearchPrerequisite(const Research& research);
    static bool IsResearchAPrerequisiteTo(const Research& research, const Research& supposedPrerequisite);
    template <class Call>
    int ExecuteOnUnlockedResearch(Call call)
    {
        int count = 0;
        for (Research& research : ResearchItems)
            if (research.IsUnlocked())
            {
                ++count;
                call(research);
            }
        return count;
    }

    // --- Technologies. T is a kind of preset. Researches come in the tree's order, what is there from the start last.
    // ---

    /// Calls with the preset and the technology, for those that the player has.
    template <class T, class Call>
    int ExecuteOnUnlockedTechnologyOfType(Call call)
    {
        int count = 0;
        const auto consider = [&](Technology& technology)
        {
            if (const T* preset = dynamic_cast<const T*>(technology.Preset.Get()))
            {
                ++count;
                call(*preset, technology);
            }
        };
        ExecuteOnUnlockedResearch(
            [&](Research& research)
            {
                for (Technology& technology : research.Technologies)
                    consider(technology);
            });
        for (Technology& technology : _defaultUnlockedTechnologies)
            consider(technology);
        return count;
    }
    template <class T>
    std::vector<const T*> GetUnlockedTechnologyPresets()
    {
        std::vector<const T*> presets;
        ExecuteOnUnlockedTechnologyOfType<T>([&](const T& preset, Technology&) { presets.push_back(&preset); });
        return presets;
    }
    template <class T>
    std::vector<AvailableTechnology> GetTechnologiesOfPresetType(const Wallet& wallet, bool onlyUnlocked,
                                                                 bool onlyAvailable)
    {
        std::vector<AvailableTechnology> found;
        const auto consider = [&](Technology& technology)
        {
            if (dynamic_cast<const T*>(technology.Preset.Get()))
                found.push_back(GetAvailableTechnology(technology, wallet));
        };
        for (Research& research : ResearchItems)
            if ((!onlyUnlocked || research.IsUnlocked()) && (!onlyAvailable || research.IsAvailable))
                for (Technology& technology : research.Technologies)
                    consider(technology);
        for (Technology& technology : _defaultUnlockedTechnologies)
            consider(technology);
        return found;
    }
    /// With what it costs to use it, and what its research still costs.
    AvailableTechnology GetAvailableTechnology(Technology& technology, const Wallet& wallet) const;

    /// Those that build units, by the order of their presets.
    const std::vector<Technology*>& BuildUnitTechnologies() const { return _buildUnitTechnologies; }
    std::vector<AvailableTechnology> GetBuildUnitTechnologies(const Wallet& wallet, ResearchScope scope) const;
    std::vector<AvailableTechnology> GetBuildUnitAvailableTechnologies(const Wallet& wallet) const
    {
        return GetBuildUnitTechnologies(wallet, ResearchScope::OnlyUnlocked);
    }
    std::vector<UnlockedTechnology>& DefaultUnlockedTechnologies() { return _defaultUnlockedTechnologies; }
    const std::vector<Research*>& DefaultAvailableResearches() const { return _defaultAvailableResearches; }

    static void Describe(engine::TypeDescription<ResearchTree>& type);

private:
    void AddBuildUnitTechnology(Technology& technology);

    std::vector<Technology*> _buildUnitTechnologies;
    std::vector<UnlockedTechnology> _defaultUnlockedTechnologies;
    std::vector<Research*> _defaultAvailableResearches;
};

bool IsInScope(const Research& research, ResearchScope scope);

/// Free ones first, then what can be bought, cheapest first, then what has yet to be researched.
void InsertNewValidTech(std::vector<AvailableTechnology>& list, AvailableTechnology newTechnology);
/// What can be done on the cell, in that order. What is there from the start is always listed.
std::vector<AvailableTechnology> GetSortedValidCellTechnologies(ResearchTree& tree, const Wallet& wallet,
                                                                IGameWorldState& world, ABaseCell& cell,
                                                                ResearchScope scope);
std::vector<AvailableTechnology> GetSortedBuildUnitTechnologies(const ResearchTree& tree, const Wallet& wallet,
                                                                ResearchScope scope);
/// Can a unit do something on its cell?
bool IsAnyCellUnitTechnologyAvailable(ResearchTree& tree, IGameWorldState& world, ABaseCell& cell);

} // namespace vexa
