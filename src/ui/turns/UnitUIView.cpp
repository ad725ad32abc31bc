#include "ui/turns/UnitUIView.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <fmt/format.h>

namespace skarn
{
namespace
{

void SetTerm(const engine::Ref<engine::Localize>& text, const std::string& term)
{
    if (text)
        text->SetTerm(term);
}

void SetText(const engine::Ref<engine::Label>& label, const std::string& text)
{
    if (label)
        label->SetText(text);
}

void SetNumber(const engine::Ref<engine::Label>& label, int number)
{
    SetText(label, std::to_string(number));
}

void SetPart(const engine::Ref<engine::Label>& label, int number, int of)
{
    SetText(label, fmt::format("{}/{}", number, of));
}

} // namespace

void UnitUIView::SetTitle(const std::string& term) const
{
    SetTerm(Title, term);
}

void UnitUIView::SetDescription(const std::string& term) const
{
    SetTerm(Description, term);
}

void UnitUIView::SetOwner(const std::string& raceTerm, const engine::Color& color,
                          const engine::Ref<engine::Sprite>& raceIcon) const
{
    SetTerm(OwnerRaceTitle, raceTerm);
    if (OwnerRaceText)
        OwnerRaceText->SetColor(color);
    if (!OwnerRaceIcon)
        return;
    OwnerRaceIcon->SetSprite(raceIcon);
    OwnerRaceIcon->SetColor(color);
}

void UnitUIView::SetAttackRange(int range) const
{
    SetNumber(AttackRange, range);
}

void UnitUIView::SetAttackFactor(int factor) const
{
    SetNumber(AttackFactor, factor);
}

void UnitUIView::SetDefenceFactor(int factor) const
{
    SetNumber(DefenceFactor, factor);
}

void UnitUIView::SetHitPoints(int points, int maximum) const
{
    SetPart(HitPoints, points, maximum);
}

void UnitUIView::SetActionPoints(int points, int maximum) const
{
    SetPart(ActionPoints, points, maximum);
}

void UnitUIView::SetMovementPoints(int points, int maximum) const
{
    SetPart(MovementPoints, points, maximum);
}

void UnitUIView::SetMaxHitPoints(int points) const
{
    SetNumber(MaxHitPoints, points);
}

void UnitUIView::SetMaxActionPoints(int points) const
{
    SetNumber(MaxActionPoints, points);
}

void UnitUIView::SetMaxMovementPoints(int points) const
{
    SetNumber(MaxMovementPoints, points);
}

void UnitUIView::SetCurrentLevel(int level) const
{
    SetNumber(Level, level);
}

void UnitUIView::SetKillCount(int kills, int killsToNextLevel, int totalKills, bool isMaxLevel) const
{
    if (isMaxLevel)
        SetText(Killcount, "(total) " + std::to_string(totalKills));
    else
        SetPart(Killcount, kills, killsToNextLevel);
}

void UnitUIView::SetIcon(const engine::Ref<engine::Sprite>& icon) const
{
    if (MainIcon)
        MainIcon->SetSprite(icon);
}

void UnitUIView::SetUnitIconBackgroundColor(const engine::Color& color) const
{
    if (UnitBackgroundImage)
        UnitBackgroundImage->SetColor(color);
}

void UnitUIView::Describe(engine::TypeDescription<UnitUIView>& type)
{
    type.Field("Title", &UnitUIView::Title);
    type.Field("Description", &UnitUIView::Description);
    type.Field("OwnerRaceTitle", &UnitUIView::OwnerRaceTitle);
    type.Field("OwnerRaceText", &UnitUIView::OwnerRaceText);
    type.Field("AttackRange", &UnitUIView::AttackRange);
    type.Field("AttackFactor", &UnitUIView::AttackFactor);
    type.Field("DefenceFactor", &UnitUIView::DefenceFactor);
    type.Field("HitPoints", &UnitUIView::HitPoints);
    type.Field("ActionPoints", &UnitUIView::ActionPoints);
    type.Field("MovementPoints", &UnitUIView::MovementPoints);
    type.Field("MaxHitPoints", &UnitUIView::MaxHitPoints);
    type.Field("MaxActionPoints", &UnitUIView::MaxActionPoints);
    type.Field("MaxMovementPoints", &UnitUIView::MaxMovementPoints);
    type.Field("Level", &UnitUIView::Level);
    type.Field("Killcount", &UnitUIView::Killcount);
    type.Field("OwnerRaceIcon", &UnitUIView::OwnerRaceIcon);
    type.Field("UnitBackgroundImage", &UnitUIView::UnitBackgroundImage);
    type.Field("MainIcon", &UnitUIView::MainIcon);
}

} // namespace skarn
