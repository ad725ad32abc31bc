#include "view/controls/RefusedTap.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"

#include <utility>

namespace vexa
{

RefusedTap::RefusedTap()
{
    GroupName = "UI_Invalid";
    Volume = 0.5f;
}

void RefusedTap::Refuse()
{
    constexpr float Distance = 5, Seconds = 0.35f;
    constexpr int Swings = 3;
    PlaySoundAndForget();
    if (_shake)
        std::exchange(_shake, nullptr)->Kill();
    MoveTo(0);
    _shake = engine::TweenPunch([] { return glm::vec3(0); }, [this](const glm::vec3& now) { MoveTo(now.x); },
                                {Distance, 0, 0}, Seconds, Swings)
                 ->SetOwner(this)
                 ->SetUnscaledTime();
    OnRefused.Invoke("Refused tap on " + Name());
}

void RefusedTap::OnPointerUp(const engine::PointerEvent& pointer, bool inside)
{
    const auto* button = GetSceneObject().GetComponent<engine::Button>();
    _isGrey = button && !button->Interactable();
}

void RefusedTap::OnPointerClick(const engine::PointerEvent& pointer)
{
    if (pointer.Button == engine::PointerButton::Primary && _isGrey)
        Refuse();
}

void RefusedTap::MoveTo(float aside)
{
    engine::RectTransform* rect =
        Shaken ? Shaken.Get() : dynamic_cast<engine::RectTransform*>(&GetSceneObject().GetTransform());
    // Something else may move it too.
    if (rect && aside != _aside)
        rect->SetAnchoredPosition(rect->AnchoredPosition() + glm::vec2(aside - _aside, 0));
    _aside = aside;
}

void RefusedTap::Describe(engine::TypeDescription<RefusedTap>& type)
{
    type.Extends<SoundPlayer>();
    type.Field("Shaken", &RefusedTap::Shaken);
    type.Field("OnRefused", &RefusedTap::OnRefused);
    type.Method("Refuse", &RefusedTap::Refuse);
}

} // namespace vexa
