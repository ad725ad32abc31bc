#include "engine/device/AdvertScreen.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Input.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

#include <cmath>

namespace engine
{

void AdvertScreen::Describe(TypeDescription<AdvertScreen>& type)
{
    type.Field("Countdown", &AdvertScreen::Countdown);
    type.Field("CountdownTerm", &AdvertScreen::CountdownTerm);
    type.Field("Progress", &AdvertScreen::Progress);
    type.Field("CloseButton", &AdvertScreen::CloseButton);
    type.Method("Close", &AdvertScreen::Close);
}

void AdvertScreen::Begin(float seconds, std::function<void(bool)> onClosed)
{
    _length = _left = seconds;
    _onClosed = std::move(onClosed);
    if (CloseButton)
        CloseButton->OnClick.Add(this, &AdvertScreen::Close);
    Input::Get().Arrived.Add(this, &AdvertScreen::OnInput);
}

void AdvertScreen::OnInput()
{
    if (!Input::Get().IsPressed(Key::Back))
        return;
    Input::Get().Take(Key::Back);
    Close();
}

std::optional<std::string> AdvertScreen::ParameterText(std::string_view name) const
{
    return name == "seconds" ? std::optional(std::to_string(_secondsShown)) : std::nullopt;
}

void AdvertScreen::OnFrame()
{
    if (!_onClosed)
        return;
    _left -= Clock::Get().UnscaledDeltaTime();
    if (_left <= 0)
        return Finish(true);
    if (Progress)
        Progress->SetFillAmount(1 - _left / _length);
    const int seconds = static_cast<int>(std::ceil(_left));
    if (seconds == std::exchange(_secondsShown, seconds))
        return;
    if (Countdown)
        Countdown->SetText(FillIn(Languages::Get().Translate(CountdownTerm), {this}));
}

void AdvertScreen::Finish(bool seenToEnd)
{
    Destroy(&GetSceneObject());
    if (const auto onClosed = std::exchange(_onClosed, nullptr))
        onClosed(seenToEnd);
}

} // namespace engine
