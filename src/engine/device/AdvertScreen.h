#pragma once

#include "engine/base/Described.h"
#include "engine/base/Ref.h"
#include "engine/object/Component.h"
#include "engine/text/Languages.h"

#include <functional>

namespace engine
{

class Button;
class Image;
class Label;

/// What stands in for an advert on a device that has none: it fills the screen, counts down, and can be closed.
class AdvertScreen : public Component, public ITextParameters
{
public:
    /// Says how long it still takes. Optional, like the others.
    Ref<Label> Countdown;
    /// What it says, with {seconds}.
    std::string CountdownTerm;
    /// Filled as far as the advert has come.
    Ref<Image> Progress;
    Ref<Button> CloseButton;

    /// Closes after so many real seconds. `onClosed` hears whether it was seen to its end.
    void Begin(float seconds, std::function<void(bool seenToEnd)> onClosed);
    void Close() { Finish(false); }

    std::optional<std::string> ParameterText(std::string_view name) const override;

    static void Describe(TypeDescription<AdvertScreen>& type);

private:
    void OnFrame() override;
    /// The back key is the advert's as long as it is there.
    void OnInput();
    void Finish(bool seenToEnd);

    float _length = 0;
    float _left = 0;
    int _secondsShown = 0;
    std::function<void(bool)> _onClosed;
};

} // namespace engine
