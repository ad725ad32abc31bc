#pragma once

#include "foundation/sounds/SoundPlayer.h"

namespace vexa
{

/// Plays its sound when the button on the same object is clicked, while enabled.
class ButtonSound : public SoundPlayer
{
private:
    void OnCreated() override;
    void OnClicked();
};

} // namespace vexa
