#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"

#include <optional>

namespace engine
{

/// Moves content that is larger than its view: follows the finger, runs on when it is let go, and gives a little beyond
/// the ends. Put a RectMask on the view, and something that takes taps.
class ScrollArea : public Component, public IDragHandler, public IWheelHandler
{
public:
    Ref<RectTransform> Content;
    /// The rectangle that the content is seen through; its own when none is set.
    Ref<RectTransform> View;
    bool Horizontal = false;
    bool Vertical = true;
    /// Gives way beyond the ends; else it stops there.
    bool Elastic = true;
    /// The share of its speed that is left after a second.
    float Glide = 0.135f;
    /// The moving parts of scroll bars: each covers as much of its parent, the track, as is seen of the content. The
    /// track hides while there is nothing to scroll.
    Ref<RectTransform> HorizontalBar;
    Ref<RectTransform> VerticalBar;

    /// How far it is scrolled: (0, 1) shows the upper left, (1, 0) the lower right.
    glm::vec2 Position() const;
    /// Stops what still moves.
    void SetPosition(const glm::vec2& position);
    /// Moves as little as is needed to see this part of the content whole.
    void Show(const RectTransform& part);
    bool IsMoving() const { return _finger || _speed != glm::vec2(0); }

    /// Where it stands now, as `Position` tells it.
    Event<glm::vec2> OnScrolled;

    bool OnMayStartDrag(const PointerEvent& pointer) override;
    void OnStartDrag(const PointerEvent& pointer) override;
    void OnDrag(const PointerEvent& pointer) override;
    void OnEndDrag(const PointerEvent& pointer) override;
    bool WantsDrag(const glm::vec2& direction) const override;
    void OnWheel(const PointerEvent& pointer) override;

    static void Describe(TypeDescription<ScrollArea>& type);

private:
    void OnFrame() override;
    void OnDisabled() override;

    RectTransform& Window() const;
    /// The content's box as the view sees it.
    Rect ContentBox() const;
    /// How far the content would have to go for no gap to be seen.
    glm::vec2 Gap(const glm::vec2& shift = glm::vec2(0)) const;
    void Move(const glm::vec2& shift);
    void PlaceBars();

    glm::vec2 _speed{0};
    glm::vec2 _grip{0};
    glm::vec2 _start{0};
    glm::vec2 _last{0};
    glm::vec2 _told{-1};
    /// How much of the content the view shows.
    glm::vec2 _share{0};
    /// The pointer that drags it; of several the last one.
    std::optional<int> _finger;
};

} // namespace engine
