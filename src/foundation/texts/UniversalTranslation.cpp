#include "foundation/texts/UniversalTranslation.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void ColorStylePreset::Describe(engine::TypeDescription<ColorStylePreset>& type)
{
    type.Field("Color", &ColorStylePreset::Color);
}

void SpriteStylePreset::Describe(engine::TypeDescription<SpriteStylePreset>& type)
{
    type.Field("Sprite", &SpriteStylePreset::Sprite);
}

void UniversalTranslation::Describe(engine::TypeDescription<UniversalTranslation>& type)
{
    type.Field("Term", &UniversalTranslation::Term);
    type.Field("ChangeColor", &UniversalTranslation::ChangeColor);
    type.Field("TextColor", &UniversalTranslation::TextColor);
    type.Field("Priority", &UniversalTranslation::Priority);
}

UniversalTranslation UniversalTranslationPreset::GetUniversalTranslation(std::int32_t overridePriority) const
{
    UniversalTranslation translation(Term, overridePriority);
    translation.ChangeColor = ChangeColor;
    translation.TextColor = ColorStyle ? ColorStyle->Color : TextColor;
    return translation;
}

void UniversalTranslationPreset::Describe(engine::TypeDescription<UniversalTranslationPreset>& type)
{
    type.Field("Term", &UniversalTranslationPreset::Term);
    type.Field("ChangeColor", &UniversalTranslationPreset::ChangeColor);
    type.Field("ColorStyle", &UniversalTranslationPreset::ColorStyle);
    type.Field("TextColor", &UniversalTranslationPreset::TextColor);
    type.Field("Priority", &UniversalTranslationPreset::Priority);
}

} // namespace vexa
