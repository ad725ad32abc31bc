#include "hexmap/research/TechnologyInfo.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/research/ResearchTree.h"

namespace vexa
{

UniversalTranslation TechnologyLockedInfoPreset::GetUniversalTranslation(const std::string& requiredResearchTerm,
                                                                         std::int32_t overridePriority) const
{
    UniversalTranslation translation = UniversalTranslationPreset::GetUniversalTranslation(overridePriority);
    if (SetResearchColor)
        translation.LocalizeParams = {std::make_shared<ColoredTermLocalizeParam>(
            ResearchParamName, requiredResearchTerm, ResearchColorStyle ? ResearchColorStyle->Color : ResearchColor)};
    else
        translation.LocalizeParams = {std::make_shared<TermLocalizeParam>(ResearchParamName, requiredResearchTerm)};
    return translation;
}

void TechnologyLockedInfoPreset::Describe(engine::TypeDescription<TechnologyLockedInfoPreset>& type)
{
    type.Extends<UniversalTranslationPreset>();
    type.Field("ResearchParamName", &TechnologyLockedInfoPreset::ResearchParamName);
    type.Field("SetResearchColor", &TechnologyLockedInfoPreset::SetResearchColor);
    type.Field("ResearchColorStyle", &TechnologyLockedInfoPreset::ResearchColorStyle);
    type.Field("ResearchColor", &TechnologyLockedInfoPreset::ResearchColor);
}

const UniversalTranslation& ITechnologyInfo::GetRelevantInfo() const
{
    if (RelevantInfo.LocalizeParams.empty())
        if (const auto reward = InfoReward())
            RelevantInfo.LocalizeParams = {
                std::make_shared<CurrencyAmountLocalizeParam>("Reward", *reward, true, true, true)};
    return RelevantInfo;
}

bool ITechnologyInfo::HasInfoAbout(const Technology& technology) const
{
    return HasInfo || (LockedInfo && !technology.IsUnlocked());
}

void ITechnologyInfo::AddInfo(const Research* research, std::int32_t lockedPriority,
                              PriorityList<UniversalTranslation>& infoList) const
{
    if (HasInfo)
        infoList.Add(GetRelevantInfo());
    if (LockedInfo && research && !research->IsUnlocked())
        infoList.Add(LockedInfo->GetUniversalTranslation(research->Preset->TitleTerm, lockedPriority));
}

} // namespace vexa
