#pragma once

#include "foundation/sounds/SoundPlayer.h"

namespace engine
{
class Button;
}

namespace vexa
{

/// Plays its sound when the button on the same object is clicked, while enabled.
class ButtonSound : public SoundPlayer
{
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnClicked() { PlaySoundAndForget(); }

    engine::Ref<engine::Button> _button;
};

} // namespace vexa
