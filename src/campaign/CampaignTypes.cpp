/*
 * Gives the registry the campaign's enumerations and classes, each under a name written out as
 * text: first those of level pages and worlds, then those of achievements and daily rewards.
 */
#include "campaign/CampaignTypes.h"

#include "campaign/achievements/DailyRewards.h"
#include "campaign/achievements/SkarnAchievementManager.h"
#include "campaign/SkarnLevelManager.h"
#include "engine/describe/TypeRegistry.h"

namespace skarn
{

void RegisterCampaignTypes(engine::TypeRegistry& types)
{
    // Enumerators are paired with their names by hand, so one that is added to an enumeration
    // needs a pair here as well.
    types.AddEnum<ModificationType>("ModificationType", {{"Override", ModificationType::Override},
                                                         {"Addition", ModificationType::Addition},
                                                         {"Multiplication", ModificationType::Multiplication}});
    types.AddEnum<Rounding>("Rounding",
                            {{"Ceil", Rounding::Ceil}, {"Closest", Rounding::Closest}, {"Floor", Rounding::Floor}});
    types.AddEnum<ObjectModificationType>("ObjectModificationType", {{"NoChange", ObjectModificationType::NoChange},
                                                                     {"Override", ObjectModificationType::Override},
                                                                     {"Add", ObjectModificationType::Add}});
    types.AddEnum<PreferredBiomesModificationType>("PreferredBiomesModificationType",
                                                   {{"NoChange", PreferredBiomesModificationType::NoChange},
                                                    {"Override", PreferredBiomesModificationType::Override}});
    // BaseLevelDefinition holds these by value in its list of levels; they are no assets of their
    // own.
    types.Add<LevelSettingsStruct>("LevelSettingsStruct");
    // Only pages that can be created are added. ALevelPageDefinition and AModifiedLevelDefinition
    // leave GetSettingsForLevel without a body, so no object can be made of them.
    types.Add<BaseLevelDefinition>("BaseLevelDefinition");
    types.Add<ModifiedLevelDefinition>("ModifiedLevelDefinition");
    types.Add<InfinityLevelDefinition>("InfinityLevelDefinition");
    // Both worlds have the same fields, inherited from AWorldDefinitionPreset. They differ only in
    // GetCompletionTurns, so the name chosen in content decides whether ponds lower the turns.
    types.Add<BasicWorldPreset>("BasicWorldPreset");
    types.Add<WaterWorldPreset>("WaterWorldPreset");
    types.Add<SkarnLevelManager>("SkarnLevelManager");

    RegisterRequirements(types);
    types.Add<AchievementDefinitions>("AchievementDefinitions");
    types.Add<CurrencyStatisticsCounter>("CurrencyStatisticsCounter");
    types.Add<SkarnAchievementManager>("SkarnAchievementManager");
    types.AddEnum<ResetModes>("ResetModes", {{"Timeout", ResetModes::Timeout},
                                             {"SpecificLocalTime", ResetModes::SpecificLocalTime},
                                             {"SpecificGlobalTime", ResetModes::SpecificGlobalTime}});
    types.Add<DailyRewardNotificationButton>("DailyRewardNotificationButton");
}

} // namespace skarn
