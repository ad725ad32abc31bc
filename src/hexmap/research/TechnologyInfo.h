#pragma once

#include "economy/CurrencyAmountText.h"
#include "hexmap/presets/AMapObjectPreset.h"

#include <optional>
#include <unordered_map>

namespace vexa
{

class IGameWorldState;
class IMapObject;
class Research;
class Technology;

/// A text that names the research which something still needs.
class TechnologyLockedInfoPreset : public UniversalTranslationPreset
{
public:
    /// The name's place in the text.
    std::string ResearchParamName = "Research";
    bool SetResearchColor = false;
    /// Counts before ResearchColor.
    engine::Ref<ColorStylePreset> ResearchColorStyle;
    engine::Color ResearchColor;

    UniversalTranslation GetUniversalTranslation(const std::string& requiredResearchTerm) const
    {
        return GetUniversalTranslation(requiredResearchTerm, Priority);
    }
    UniversalTranslation GetUniversalTranslation(const std::string& requiredResearchTerm,
                                                 std::int32_t overridePriority) const;
    static void Describe(engine::TypeDescription<TechnologyLockedInfoPreset>& type);
};

// What panels about things on the map are filled from. Both make an empty list for a preset that has none.

class MapObjectInfoDictionary
{
public:
    PriorityList<UniversalTranslation>& GetPriorityList(const AMapObjectPreset& preset) { return _lists[&preset]; }

private:
    std::unordered_map<const AMapObjectPreset*, PriorityList<UniversalTranslation>> _lists;
};

class TechnologyInfoDictionary
{
public:
    std::vector<const Technology*>& GetTechList(const AMapObjectPreset& preset) { return _lists[&preset]; }

private:
    std::unordered_map<const AMapObjectPreset*, std::vector<const Technology*>> _lists;
};

/// What a technology has to say about the things that it works on: what it gives, and which research is missing.
class ITechnologyInfo
{
public:
    bool HasInfo = false;
    /// Its parameter "Reward" is what the technology gives, made when it is first asked for.
    mutable UniversalTranslation RelevantInfo;
    engine::Ref<TechnologyLockedInfoPreset> LockedInfo;

    virtual ~ITechnologyInfo() = default;
    /// Lists the technology under the presets that it has something to say about; false when there are none.
    virtual bool GetTechnologyWithInfo(const Technology& technology, TechnologyInfoDictionary& dictionary) const = 0;
    /// What it says about this one now.
    virtual void GetCurrentInfoForObject(const IMapObject& mapObject, const Technology& technology,
                                         IGameWorldState& world,
                                         PriorityList<UniversalTranslation>& infoList) const = 0;

protected:
    virtual std::optional<CurrencyAmountInt> InfoReward() const = 0;
    const UniversalTranslation& GetRelevantInfo() const;
    bool HasInfoAbout(const Technology& technology) const;
    /// Without a research nothing is missing.
    void AddInfo(const Research* research, std::int32_t lockedPriority,
                 PriorityList<UniversalTranslation>& infoList) const;
};

} // namespace vexa
