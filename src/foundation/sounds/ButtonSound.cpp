#include "foundation/sounds/ButtonSound.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/widgets/Button.h"

namespace vexa
{

void ButtonSound::OnCreated()
{
    _button = GetSceneObject().GetComponent<engine::Button>();
    if (!_button)
        engine::LogError("ButtonSound of {} has no button", Name());
}

void ButtonSound::OnEnabled()
{
    if (_button)
        _button->OnClick.Add(this, &ButtonSound::OnClicked);
}

void ButtonSound::OnDisabled()
{
    if (_button)
        _button->OnClick.Remove(this, &ButtonSound::OnClicked);
}

} // namespace vexa
