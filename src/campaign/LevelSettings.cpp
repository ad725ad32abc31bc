/*
 * Applies changes to a level's settings in place: a number is replaced, added to or multiplied,
 * and special objects are replaced or extended. LevelModification sets seed and turns itself and
 * leaves the rest to BaseModification, which uses IntModifier for each number. Nothing here
 * remembers earlier calls, so applying the same change twice adds or multiplies twice, which
 * InfinityLevelDefinition uses to go further each cycle.
 */
#include "campaign/LevelSettings.h"

#include "engine/describe/TypeDescription.h"

#include <cmath>
#include <stdexcept>

namespace skarn
{

// Override takes NewValue and ignores Modifier and Rounding; the other two ignore NewValue.
// Modifier may be a fraction: 3 plus 2.5 is 5.5, which Ceil makes 6.
std::int32_t IntModifier::GetModifiedValue(std::int32_t value) const
{
    switch (Type)
    {
    case ModificationType::Override:
        return NewValue;
    case ModificationType::Addition:
        return GetRoundedValue(Modifier + static_cast<float>(value));
    case ModificationType::Multiplication:
        return GetRoundedValue(Modifier * static_cast<float>(value));
    }
    // Reached only when Type holds a number that is none of the enumerators.
    throw std::out_of_range("ModificationType");
}

std::int32_t IntModifier::GetRoundedValue(float value) const
{
    switch (Rounding)
    {
    // The member Rounding hides the enumeration of the same name, hence the namespace.
    case skarn::Rounding::Ceil:
        return static_cast<std::int32_t>(std::ceil(value));
    case skarn::Rounding::Closest:
        // Halves go to the even neighbour in the default rounding mode: 2.5 gives 2 and 3.5 gives
        // 4.
        return static_cast<std::int32_t>(std::nearbyint(value));
    case skarn::Rounding::Floor:
        return static_cast<std::int32_t>(std::floor(value));
    }
    throw std::out_of_range("Rounding");
}

// A flag that is set with its modifier left at the defaults writes 0, since those are Override and
// NewValue 0.
void BaseModification::Apply(LevelSettingsStruct& settings) const
{
    if (ModifyBiomes)
        settings.NumberOfBiomes = BiomesMod.GetModifiedValue(settings.NumberOfBiomes);
    if (ModifyHeights)
        settings.NumberOfHeights = HeightsMod.GetModifiedValue(settings.NumberOfHeights);
    vexa::Size& size = settings.MapTypeSettings.RectSize;
    if (ModifyX)
        size.Width = Width.GetModifiedValue(size.Width);
    if (ModifyY)
        size.Height = Height.GetModifiedValue(size.Height);
    // Override only empties the list here and shares the step below with Add, so with no objects
    // of its own it removes them all. Add doesn't look for duplicates: applied three times, it
    // leaves three copies, and each one's ratio lowers the turns in GetExactTurns.
    if (ModificationType == ObjectModificationType::Override)
        settings.SpecialObjects.clear();
    if (ModificationType != ObjectModificationType::NoChange)
        settings.SpecialObjects.insert(settings.SpecialObjects.end(), SpecialObjects.begin(), SpecialObjects.end());
}

void LevelModification::Apply(LevelSettingsStruct& settings) const
{
    if (OverrideSeed)
        settings.Seed = NewSeed;
    // Without this flag, turns that the source page set by hand stay in force.
    if (OverrideCompletionTurns)
    {
        settings.CompletionTurns = NewCompletionTurns;
        // Keeps GetLevelSettings from working out the turns and writing over these.
        settings.OverrideCompletionTurns = true;
    }
    Modification.Apply(settings);
}

// --- Content ---

void LevelSettingsStruct::Describe(engine::TypeDescription<LevelSettingsStruct>& type)
{
    // LevelNumber and DifficultyMod are not described: the pages and GetLevelSettings fill them in
    // for each level.
    type.Field("MapTypeSettings", &LevelSettingsStruct::MapTypeSettings);
    type.Field("Seed", &LevelSettingsStruct::Seed);
    type.Field("NumberOfBiomes", &LevelSettingsStruct::NumberOfBiomes);
    type.Field("NumberOfHeights", &LevelSettingsStruct::NumberOfHeights);
    type.Field("OverrideCompletionTurns", &LevelSettingsStruct::OverrideCompletionTurns);
    type.Field("CompletionTurns", &LevelSettingsStruct::CompletionTurns);
    type.Field("SpecialObjects", &LevelSettingsStruct::SpecialObjects);
    type.Field("WaterObstaclesEnabled", &LevelSettingsStruct::WaterObstaclesEnabled);
    type.Field("WaterObstacleType", &LevelSettingsStruct::WaterObstacleType);
}

void IntModifier::Describe(engine::TypeDescription<IntModifier>& type)
{
    type.Field("Type", &IntModifier::Type);
    type.Field("NewValue", &IntModifier::NewValue);
    type.Field("Modifier", &IntModifier::Modifier);
    type.Field("Rounding", &IntModifier::Rounding);
}

void BaseModification::Describe(engine::TypeDescription<BaseModification>& type)
{
    type.Field("ModifyBiomes", &BaseModification::ModifyBiomes);
    type.Field("BiomesMod", &BaseModification::BiomesMod);
    type.Field("ModifyHeights", &BaseModification::ModifyHeights);
    type.Field("HeightsMod", &BaseModification::HeightsMod);
    type.Field("ModifyX", &BaseModification::ModifyX);
    type.Field("Width", &BaseModification::Width);
    type.Field("ModifyY", &BaseModification::ModifyY);
    type.Field("Height", &BaseModification::Height);
    type.Field("ModificationType", &BaseModification::ModificationType);
    type.Field("SpecialObjects", &BaseModification::SpecialObjects);
}

void LevelModification::Describe(engine::TypeDescription<LevelModification>& type)
{
    // Counts on the page, not in the world: 0 is the page's first level.
    type.Field("LevelNumber", &LevelModification::LevelNumber);
    type.Field("OverrideSeed", &LevelModification::OverrideSeed);
    type.Field("NewSeed", &LevelModification::NewSeed);
    type.Field("OverrideCompletionTurns", &LevelModification::OverrideCompletionTurns);
    type.Field("NewCompletionTurns", &LevelModification::NewCompletionTurns);
    type.Field("Modification", &LevelModification::Modification);
}

} // namespace skarn
