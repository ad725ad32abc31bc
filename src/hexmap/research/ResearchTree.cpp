#include "hexmap/research/ResearchTree.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/research/TechnologyPresets.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace vexa
{

// --- Technologies and researches ---

TechnologyPersistentData::TechnologyPersistentData(const TechnologyPreset& preset) : Preset(&preset) {}

std::shared_ptr<TechnologyPersistentData> TechnologyPreset::CreateTechnologyData() const
{
    return std::make_shared<TechnologyPersistentData>(*this);
}

std::shared_ptr<ResearchPersistentData> ResearchPreset::CreateResearchData() const
{
    return std::make_shared<ResearchPersistentData>(*this);
}

void Technology::Unlock()
{
    if (Data)
        Data->IsUnlocked = true;
}

CurrencyAmountInt Research::GetTotalCost(int globalIncrement) const
{
    return BaseCost.CopySet(std::max(BaseCost.Value + globalIncrement * CostIncrement, 0));
}

void Research::Unlock()
{
    if (Data)
        Data->IsUnlocked = true;
    for (Technology& technology : Technologies)
        technology.Unlock();
    for (Research* research : RevealsResearch)
        research->IsAvailable = true;
}

bool IsInScope(const Research& research, ResearchScope scope)
{
    return scope == ResearchScope::All ||
           (scope == ResearchScope::OnlyAvailable ? research.IsAvailable : research.IsUnlocked());
}

// --- The tree ---

void ResearchTree::SetUp()
{
    const auto find = [this](const std::vector<engine::Ref<ResearchPreset>>& presets)
    {
        std::vector<Research*> researches;
        for (const auto& preset : presets)
            if (Research* research = GetResearch(preset.Get()))
                researches.push_back(research);
        return researches;
    };
    _buildUnitTechnologies.clear();
    _defaultAvailableResearches = find(DefaultAvailableResearchPresets);
    for (Research& research : ResearchItems)
    {
        research.RevealsResearch = find(research.RevealsResearchPresets);
        for (Technology& technology : research.Technologies)
        {
            technology.ParentResearch = &research;
            AddBuildUnitTechnology(technology);
        }
    }
    UpdateResearchAvailability();

    _defaultUnlockedTechnologies.assign(DefaultUnlockedTechnologyPresets.size(), {});
    for (std::size_t i = 0; i < _defaultUnlockedTechnologies.size(); ++i)
    {
        _defaultUnlockedTechnologies[i].Preset = DefaultUnlockedTechnologyPresets[i];
        AddBuildUnitTechnology(_defaultUnlockedTechnologies[i]);
    }
}

void ResearchTree::AddBuildUnitTechnology(Technology& technology)
{
    const auto order = [](const Technology* each)
    { return dynamic_cast<const BuildUnitTechnologyPreset&>(*each->Preset).Order; };
    if (!dynamic_cast<const BuildUnitTechnologyPreset*>(technology.Preset.Get()))
        return;
    const auto behind = std::ranges::upper_bound(_buildUnitTechnologies, order(&technology), std::less<>(), order);
    _buildUnitTechnologies.insert(behind, &technology);
}

std::vector<std::shared_ptr<ResearchPersistentData>> ResearchTree::CreateResearchData() const
{
    std::vector<std::shared_ptr<ResearchPersistentData>> all;
    for (const Research& research : ResearchItems)
    {
        all.push_back(research.Preset->CreateResearchData());
        for (const Technology& technology : research.Technologies)
            all.back()->Technologies.push_back(technology.Preset->CreateTechnologyData());
    }
    return all;
}

void ResearchTree::LinkTreePersistentData(const std::vector<std::shared_ptr<ResearchPersistentData>>& researchData)
{
    const auto find = [](const auto& records, const auto& preset, const char* error)
    {
        const auto at = std::ranges::find_if(records, [&](const auto& each) { return each && each->Preset == preset; });
        if (at == records.end())
            throw std::runtime_error(error);
        return *at;
    };
    for (Research& research : ResearchItems)
    {
        research.Data = find(researchData, research.Preset, "Loaded research tree is missing research data");
        for (Technology& technology : research.Technologies)
            technology.Data =
                find(research.Data->Technologies, technology.Preset, "Loaded research tree is missing technology data");
    }
    UpdateResearchAvailability();
}

void ResearchTree::UpdateResearchAvailability()
{
    for (Research& research : ResearchItems)
        research.IsAvailable = research.IsUnlocked();
    for (Research* research : _defaultAvailableResearches)
        research->IsAvailable = true;
    ExecuteOnUnlockedResearch(
        [](Research& research)
        {
            for (Research* revealed : research.RevealsResearch)
                revealed->IsAvailable = true;
        });
}

// --- Look-ups ---

Research* ResearchTree::GetResearch(const ResearchPreset* preset)
{
    const auto at = std::ranges::find_if(ResearchItems, [&](const Research& each) { return each.Preset == preset; });
    return at == ResearchItems.end() ? nullptr : &*at;
}

Research* ResearchTree::GetResearchWithTechnologyPreset(const TechnologyPreset& preset)
{
    for (Research& research : ResearchItems)
        for (const Technology& technology : research.Technologies)
            if (technology.Preset == &preset)
                return &research;
    return nullptr;
}

std::vector<Research*> ResearchTree::GetUnlockableResearch() const
{
    std::vector<Research*> found;
    // Researches may reveal each other in a circle.
    std::set<const Research*> seen;
    const auto walk = [&](const auto& self, const std::vector<Research*>& researches) -> void
    {
        for (Research* research : researches)
            if (!research->IsUnlocked())
                found.push_back(research);
            else if (seen.insert(research).second)
                self(self, research->RevealsResearch);
    };
    walk(walk, _defaultAvailableResearches);
    return found;
}

bool ResearchTree::IsResearchAPrerequisiteTo(const Research& research, const Research& supposedPrerequisite)
{
    return std::ranges::find(supposedPrerequisite.RevealsResearch, &research) !=
           supposedPrerequisite.RevealsResearch.end();
}

std::vector<Research*> ResearchTree::GetResearchPrerequisite(const Research& research)
{
    std::vector<Research*> found;
    for (Research& each : ResearchItems)
        if (IsResearchAPrerequisiteTo(research, each))
            found.push_back(&each);
    return found;
}

std::optional<CurrencyAmountInt> ResearchTree::GetResearchCostForTechnology(const Technology& technology,
                                                                            const Wallet& wallet, bool& canAfford) const
{
    const Research* research = technology.ParentResearch;
    const bool isLocked = research && !research->IsUnlocked();
    const auto cost = isLocked ? std::optional(GetResearchCost(*research)) : std::nullopt;
    canAfford = cost && wallet.HasEnoughCurrency(*cost);
    return cost;
}

AvailableTechnology ResearchTree::GetAvailableTechnology(Technology& technology, const Wallet& wallet) const
{
    AvailableTechnology available{.Technology = &technology, .CanAffordPurchase = true};
    if (const auto costs = technology.Preset->UseCost(); !costs.empty())
    {
        available.PurchaseCost = costs.front();
        available.CanAffordPurchase = wallet.HasEnoughCurrency(costs.front());
    }
    available.ResearchCost = GetResearchCostForTechnology(technology, wallet, available.CanAffordResearch);
    return available;
}

std::vector<AvailableTechnology> ResearchTree::GetBuildUnitTechnologies(const Wallet& wallet, ResearchScope scope) const
{
    std::vector<AvailableTechnology> found;
    for (Technology* technology : _buildUnitTechnologies)
        if (technology->IsUnlocked() || (technology->ParentResearch && IsInScope(*technology->ParentResearch, scope)))
            found.push_back(GetAvailableTechnology(*technology, wallet));
    return found;
}

// --- Sorted lists ---

void InsertNewValidTech(std::vector<AvailableTechnology>& list, AvailableTechnology newTechnology)
{
    using Cost = std::optional<CurrencyAmountInt>;
    const auto isLower = [](const Cost& a, const Cost& b) { return a && b && a->CompareTo(*b) < 0; };
    const auto comesBefore = [&](const AvailableTechnology& listed)
    {
        if (newTechnology.ResearchCost.has_value() != listed.ResearchCost.has_value())
            return listed.ResearchCost.has_value();
        if (listed.ResearchCost)
            return (newTechnology.CanAffordResearch || !listed.CanAffordResearch) &&
                   isLower(newTechnology.ResearchCost, listed.ResearchCost);
        return (newTechnology.CanAffordPurchase || !listed.CanAffordPurchase) &&
               isLower(newTechnology.PurchaseCost, listed.PurchaseCost);
    };
    const bool isFree =
        !newTechnology.ResearchCost && (!newTechnology.PurchaseCost || newTechnology.PurchaseCost->IsFree());
    const auto at = isFree ? list.begin() : std::ranges::find_if(list, comesBefore);
    list.insert(at, std::move(newTechnology));
}

std::vector<AvailableTechnology> GetSortedValidCellTechnologies(ResearchTree& tree, const Wallet& wallet,
                                                                IGameWorldState& world, ABaseCell& cell,
                                                                ResearchScope scope)
{
    std::vector<AvailableTechnology> list;
    for (Research& research : tree.ResearchItems)
        if (IsInScope(research, scope))
            for (Technology& technology : research.Technologies)
                if (const auto* onCell = dynamic_cast<const IOnCellTechnology*>(technology.Preset.Get());
                    onCell && onCell->IsValidFor(world, cell))
                    InsertNewValidTech(list, tree.GetAvailableTechnology(technology, wallet));
    for (Technology& technology : tree.DefaultUnlockedTechnologies())
        if (dynamic_cast<const IOnCellTechnology*>(technology.Preset.Get()))
            InsertNewValidTech(list, tree.GetAvailableTechnology(technology, wallet));
    return list;
}

std::vector<AvailableTechnology> GetSortedBuildUnitTechnologies(const ResearchTree& tree, const Wallet& wallet,
                                                                ResearchScope scope)
{
    std::vector<AvailableTechnology> list;
    for (AvailableTechnology& technology : tree.GetBuildUnitTechnologies(wallet, scope))
        InsertNewValidTech(list, std::move(technology));
    return list;
}

bool IsAnyCellUnitTechnologyAvailable(ResearchTree& tree, IGameWorldState& world, ABaseCell& cell)
{
    return std::ranges::any_of(tree.ResearchItems,
                               [&](const Research& research)
                               {
                                   return research.IsUnlocked() &&
                                          std::ranges::any_of(research.Technologies,
                                                              [&](const Technology& technology)
                                                              {
                                                                  const auto* onCell =
                                                                      dynamic_cast<const IOnCellUnitTechnology*>(
                                                                          technology.Preset.Get());
                                                                  return onCell && onCell->IsValidFor(world, cell);
                                                              });
                               });
}

// --- Files ---

void TechnologyPersistentData::Describe(engine::TypeDescription<TechnologyPersistentData>& type)
{
    type.Tag("_TechDBase");
    type.Field("ULck", &TechnologyPersistentData::IsUnlocked);
    type.Field("PSet", &TechnologyPersistentData::Preset);
}

void ResearchPersistentData::Describe(engine::TypeDescription<ResearchPersistentData>& type)
{
    type.Tag("_ResDBase");
    type.Field("ULck", &ResearchPersistentData::IsUnlocked);
    type.Field("PSet", &ResearchPersistentData::Preset);
    type.Field("Tech", &ResearchPersistentData::Technologies).TypeAlways();
}

void Technology::Describe(engine::TypeDescription<Technology>& type)
{
    type.Field("Preset", &Technology::Preset);
}

void ResearchPreset::Describe(engine::TypeDescription<ResearchPreset>& type)
{
    type.Field("TitleTerm", &ResearchPreset::TitleTerm);
    type.Field("DescriptionTerm", &ResearchPreset::DescriptionTerm);
    type.Field("Icon", &ResearchPreset::Icon);
}

void Research::Describe(engine::TypeDescription<Research>& type)
{
    type.Field("Preset", &Research::Preset);
    type.Field("BaseCost", &Research::BaseCost);
    type.Field("CostIncrement", &Research::CostIncrement);
    type.Field("RevealsResearchPresets", &Research::RevealsResearchPresets);
    type.Field("Technologies", &Research::Technologies);
}

void ResearchTree::Describe(engine::TypeDescription<ResearchTree>& type)
{
    type.Field("ResearchItems", &ResearchTree::ResearchItems);
    type.Field("DefaultAvailableResearchPresets", &ResearchTree::DefaultAvailableResearchPresets);
    type.Field("DefaultUnlockedTechnologyPresets", &ResearchTree::DefaultUnlockedTechnologyPresets);
    type.Field("CostIncrement", &ResearchTree::CostIncrement);
}

} // namespace vexa
