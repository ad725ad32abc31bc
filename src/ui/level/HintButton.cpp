#include "ui/level/HintButton.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/Routine.h"
#include "engine/object/SceneObject.h"

#include <stdexcept>

namespace skarn
{

namespace
{

void SetActive(const engine::Ref<engine::SceneObject>& object, bool active)
{
    if (object)
        object->SetActive(active);
}

} // namespace

void HintButton::SetHintState(Type hintType, int hintDelay)
{
    if (hintType < Type::None || hintType > Type::Large)
        throw std::out_of_range("hintType");
    SetActive(LargeHint, hintType == Type::Large);
    if (hintType == Type::Small)
        return StartSmallHintDelay(hintDelay);
    StopSmallHintDelay();
    SetActive(SmallHint, false);
}

void HintButton::StartSmallHintDelay(int hintDelay)
{
    StopSmallHintDelay();
    if (SmallHint && GetSceneObject().ActiveInHierarchy())
        _smallHintDelay = StartRoutine(ShowSmallHintLater(hintDelay));
}

void HintButton::StopSmallHintDelay()
{
    if (_smallHintDelay)
        _smallHintDelay->Stop();
}

engine::Routine HintButton::ShowSmallHintLater(int hintDelay)
{
    co_await engine::RealSeconds(hintDelay);
    SetActive(SmallHint, true);
}

void HintButton::Describe(engine::TypeDescription<HintButton>& type)
{
    type.Field("SmallHint", &HintButton::SmallHint);
    type.Field("LargeHint", &HintButton::LargeHint);
}

} // namespace skarn
