#include "ui/settings/ToggleSoundButton.h"

#include "engine/describe/TypeDescription.h"
#include "engine/ui/widgets/Button.h"

namespace skarn
{

void ToggleSoundButton::OnEnabled()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        _listening.Add(button->OnClick, this, &ToggleSoundButton::OnClick);
    _listening.Add(SoundSettings::OnMuteAllChanged(), this, &ToggleSoundButton::ShowAll);
    if (MuteOption != MuteOptions::MuteAll)
        _listening.Add(SoundSettings::OnChanged(MuteOption), this, &ToggleSoundButton::ShowOwn);
    ShowAll();
}

void ToggleSoundButton::ShowAll()
{
    SoundToggle->SetState(!SoundSettings::GetMuteAll() && !SoundSettings::IsMuted(MuteOption));
}

void ToggleSoundButton::Describe(engine::TypeDescription<ToggleSoundButton>& type)
{
    type.Field("SoundToggle", &ToggleSoundButton::SoundToggle);
    type.Field("MuteOption", &ToggleSoundButton::MuteOption);
}

} // namespace skarn
