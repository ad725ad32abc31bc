#include "foundation/sounds/ButtonSound.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/widgets/Button.h"

namespace vexa
{

void ButtonSound::OnCreated()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        button->OnClick.Add(this, &ButtonSound::OnClicked);
    else
        engine::LogError("ButtonSound of {} has no button", Name());
}

void ButtonSound::OnClicked()
{
    // The click may have hidden the button by now.
    if (Enabled())
        PlaySoundAndForget();
}

} // namespace vexa
