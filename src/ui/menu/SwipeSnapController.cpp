#include "ui/menu/SwipeSnapController.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <cmath>

namespace skarn
{
namespace
{

/// A swipe turns the page from this share of half the viewport on.
constexpr float ShortestSwipe = 0.2f;
constexpr float SnapSeconds = 1;

/// On a button: passes swipes on to the strip. One that still moves goes on, so that the next tap counts too.
class StripButton : public engine::Component, public engine::IDragHandler
{
public:
    engine::Ref<SwipeSnapController> Strip;

    bool OnMayStartDrag(const engine::PointerEvent&) override
    {
        Strip->OnTouched();
        return false;
    }
    void OnStartDrag(const engine::PointerEvent& pointer) override { Strip->OnStartDrag(pointer); }
    void OnDrag(const engine::PointerEvent& pointer) override { Strip->OnDrag(pointer); }
    void OnEndDrag(const engine::PointerEvent& pointer) override { Strip->OnEndDrag(pointer); }
    bool WantsDrag(const glm::vec2& direction) const override { return Strip->WantsDrag(direction); }
};

} // namespace

SwipeSnapController::SwipeSnapController()
    : SelectedPage([this] { return _currentPage; }, [this](int page) { _currentPage = page; })
{
    SelectedPage.OnValueChange().Add(this, &SwipeSnapController::PageChanged);
}

void SwipeSnapController::OnStarted()
{
    if (NextButton)
        NextButton->OnClick.Add(this, &SwipeSnapController::ShowNext);
    if (PrevButton)
        PrevButton->OnClick.Add(this, &SwipeSnapController::ShowPrevious);
    for (const auto& button : {NextButton, PrevButton})
        if (button)
            button->GetSceneObject().AddComponent<StripButton>().Strip = this;
    // The middle is somewhere else when the window or the way that the device is held changes.
    engine::Screen::Get().Changed.Add(this, &SwipeSnapController::OnScreenChanged);
    JumpToPage();
}

float SwipeSnapController::PagePosition() const
{
    return NumberOfItems() == 0 ? FirstItemOffset()
                                : FirstItemOffset() - ItemWidth() * static_cast<float>(_currentPage);
}

void SwipeSnapController::JumpToPage()
{
    if (_snapTween)
        _snapTween->Kill();
    ChangeContentPosition(PagePosition());
}

void SwipeSnapController::ChangeContentPosition(float x)
{
    Content->SetAnchoredPosition({x, Content->AnchoredPosition().y});
    _relativePosition = NumberOfItems() == 0 ? 0 : (FirstItemOffset() - x) / ItemWidth();
}

void SwipeSnapController::ChangePageSmooth()
{
    if (_snapTween)
        _snapTween->Kill();
    _snapTween =
        engine::TweenValue<float>([this] { return Content->AnchoredPosition().x; },
                                  [this](const float& x) { ChangeContentPosition(x); }, PagePosition(), SnapSeconds)
            ->SetEase(engine::Ease::OutCubic)
            ->SetOwner(this);
}

void SwipeSnapController::PageChanged(int newPage, int)
{
    ChangePageSmooth();
    if (NextButton)
        NextButton->SetInteractable(newPage < NumberOfItems() - 1);
    if (PrevButton)
        PrevButton->SetInteractable(newPage > 0);
}

void SwipeSnapController::StepTo(int page)
{
    if (page >= 0 && page < NumberOfItems())
        SelectedPage.SetValue(page);
}

float SwipeSnapController::PointerX(const glm::vec2& point) const
{
    return Viewport->ScreenToLocal(point).value_or(glm::vec2(0)).x;
}

bool SwipeSnapController::OnMayStartDrag(const engine::PointerEvent& pointer)
{
    OnTouched();
    if (!_snapTween || !_snapTween->Active())
        return false;
    _snapTween->Kill();
    _holder = pointer.Id;
    return true;
}

/// A finger that stopped the strip and did not drag it lets it go on.
void SwipeSnapController::OnFrame()
{
    if (!_holder || engine::Pointers::Get().IsTaken(*_holder))
        return;
    _holder.reset();
    ChangePageSmooth();
}

void SwipeSnapController::OnStartDrag(const engine::PointerEvent& pointer)
{
    _holder.reset();
    if (_snapTween)
        _snapTween->Kill();
    _startDragContentPos = Content->AnchoredPosition().x;
    _startDragPosition = PointerX(pointer.Position);
}

void SwipeSnapController::OnDrag(const engine::PointerEvent& pointer)
{
    ChangeContentPosition(_startDragContentPos + PointerX(pointer.Position) - _startDragPosition);
}

void SwipeSnapController::OnEndDrag(const engine::PointerEvent& pointer)
{
    const float way = (PointerX(pointer.PressPosition) - PointerX(pointer.Position)) / (Viewport->Size().x * 0.5f);
    if (TakesSwipes && std::abs(way) >= ShortestSwipe && NumberOfItems() > 0)
    {
        const float page = std::nearbyint(way + static_cast<float>(_currentPage) + std::copysign(0.5f, way));
        const int target = std::clamp(static_cast<int>(page), 0, NumberOfItems() - 1);
        if (target != _currentPage)
            return SelectedPage.SetValue(target);
    }
    ChangePageSmooth();
}

void SwipeSnapController::Describe(engine::TypeDescription<SwipeSnapController>& type)
{
    type.Field("NextButton", &SwipeSnapController::NextButton);
    type.Field("PrevButton", &SwipeSnapController::PrevButton);
    type.Field("Content", &SwipeSnapController::Content);
    type.Field("Viewport", &SwipeSnapController::Viewport);
    type.Field("ChildWidth", &SwipeSnapController::ChildWidth);
}

} // namespace skarn
