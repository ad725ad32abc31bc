#include "level/heroes/SkarnPlayerHeroUnit.h"

#include "level/world/SkarnHexCell.h"

#include <stdexcept>

namespace skarn
{
namespace
{

[[noreturn]] void Refuse()
{
    throw std::logic_error("The hero is no saved entity of the map");
}

} // namespace

vexa::IMapEntityLocation* SkarnPlayerHeroUnit::EntityLocation() const
{
    return Cell.Get();
}

glm::vec3 SkarnPlayerHeroUnit::GetPosition() const
{
    return Cell->GetTransform().Position();
}

void SkarnPlayerHeroUnit::MoveToPosition(const glm::vec3& position)
{
    if (engine::Transform* model = _graphic ? _graphic->ModelTransform() : nullptr)
        model->SetPosition(position);
    OnMapEntityMoved.Dispatch(*this);
}

template <class... Arguments, class... Values>
void SkarnPlayerHeroUnit::Ask(void (SkarnPlayerHeroGraphic::*request)(Arguments...), Values... values)
{
    if (auto* graphic = dynamic_cast<SkarnPlayerHeroGraphic*>(_graphic.get()))
        (graphic->*request)(values...);
}

void SkarnPlayerHeroUnit::TriggerChangeBiomeAnimation()
{
    Ask(&SkarnPlayerHeroGraphic::TriggerChangeBiomeAnimation);
}

void SkarnPlayerHeroUnit::TriggerChangeHeightAnimation()
{
    Ask(&SkarnPlayerHeroGraphic::TriggerChangeHeightAnimation);
}

void SkarnPlayerHeroUnit::TriggerWinAnimation()
{
    Ask(&SkarnPlayerHeroGraphic::TriggerWinAnimation);
}

void SkarnPlayerHeroUnit::TriggerLostAnimation()
{
    Ask(&SkarnPlayerHeroGraphic::TriggerLostAnimation);
}

void SkarnPlayerHeroUnit::TriggerCastSpellAnimation()
{
    Ask(&SkarnPlayerHeroGraphic::TriggerCastSpellAnimation);
}

void SkarnPlayerHeroUnit::SetAnimationScale(float scale)
{
    Ask(&SkarnPlayerHeroGraphic::SetAnimationScale, scale);
}

void SkarnPlayerHeroUnit::Pause(bool paused)
{
    Ask(&SkarnPlayerHeroGraphic::Pause, paused);
}

vexa::IMapEntityData* SkarnPlayerHeroUnit::PersistentData() const
{
    Refuse();
}

std::span<const std::string> SkarnPlayerHeroUnit::Tags() const
{
    Refuse();
}

void SkarnPlayerHeroUnit::RemoveFromGameWorld()
{
    Refuse();
}

void SkarnPlayerHeroUnit::Destroy()
{
    Refuse();
}

} // namespace skarn
