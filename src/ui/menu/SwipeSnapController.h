#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/values/TrackedValue.h"

#include <cmath>
#include <optional>

namespace skarn
{

/// A strip of equally wide items, of which one stands in the middle. Swipes and two buttons bring the next one; a swipe
/// may begin on a button.
class SwipeSnapController : public engine::Component, public engine::IDragHandler
{
public:
    /// Writing it moves the strip there.
    vexa::ReferencedTrackedInt SelectedPage;

    engine::Ref<engine::Button> NextButton;
    engine::Ref<engine::Button> PrevButton;
    /// The strip. It hangs on the left side of the viewport and is placed by its own left side.
    engine::Ref<engine::RectTransform> Content;
    engine::Ref<engine::RectTransform> Viewport;
    float ChildWidth = 0;
    /// Off, no swipe brings another item.
    bool TakesSwipes = true;

    SwipeSnapController();

    virtual int NumberOfItems() const = 0;
    /// Where the strip is, in items: 0.5 is half way from the first to the second.
    float RelativePosition() const { return _relativePosition; }
    /// For a strip that nobody has seen yet: the selected item stands in the middle at once.
    void JumpToPage();

    /// A finger is on the strip or on one of its buttons. Time to get ready what it may bring.
    virtual void OnTouched() {}
    bool OnMayStartDrag(const engine::PointerEvent& pointer) override;
    void OnStartDrag(const engine::PointerEvent& pointer) override;
    void OnDrag(const engine::PointerEvent& pointer) override;
    void OnEndDrag(const engine::PointerEvent& pointer) override;
    bool WantsDrag(const glm::vec2& direction) const override
    {
        return TakesSwipes && std::abs(direction.x) > std::abs(direction.y);
    }

    static void Describe(engine::TypeDescription<SwipeSnapController>& type);

protected:
    void OnStarted() override;
    virtual void ChangeContentPosition(float x);

private:
    void OnFrame() override;
    void PageChanged(int newPage, int oldPage);
    void ChangePageSmooth();
    void ShowNext() { StepTo(_currentPage + 1); }
    void ShowPrevious() { StepTo(_currentPage - 1); }
    void StepTo(int page);
    void OnScreenChanged() { JumpToPage(); }
    float FirstItemOffset() const { return (Viewport->Size().x - ChildWidth) * 0.5f; }
    float ItemWidth() const { return Content->Size().x / static_cast<float>(NumberOfItems()); }
    float PagePosition() const;
    float PointerX(const glm::vec2& point) const;

    int _currentPage = 0;
    float _relativePosition = 0;
    float _startDragContentPos = 0;
    float _startDragPosition = 0;
    engine::TweenHandle _snapTween;
    /// The finger that holds the strip still.
    std::optional<int> _holder;
};

} // namespace skarn
