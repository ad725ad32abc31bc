#pragma once

#include "engine/object/Component.h"
#include "engine/ui/Pointers.h"

namespace vexa
{

class BaseWindowController;

/// Beside a button of a window that opens where thumbs still tap: the button hears only taps that are meant for it.
class TapGuard : public engine::Component, public engine::ITapGuard
{
public:
    bool TakesTap() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override { BeginToBeSeen(); }
    void OnFrame() override;

    /// As `engine::Taps` asks.
    double SeenSince() const { return _seenSince; }

private:
    void BeginToBeSeen();

    engine::Ref<BaseWindowController> _window;
    double _seenSince = 0;
};

} // namespace vexa
