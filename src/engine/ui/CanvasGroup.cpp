#include "engine/ui/CanvasGroup.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine
{

void CanvasGroup::SetAlpha(float alpha)
{
    if (alpha == _alpha)
        return;
    const bool appears = (alpha > 0) != (_alpha > 0);
    _alpha = alpha;
    Changed();
    if (appears)
        RefreshButtons();
}

void CanvasGroup::SetInteractable(bool interactable)
{
    if (interactable == _interactable)
        return;
    _interactable = interactable;
    RefreshButtons();
}

void CanvasGroup::RefreshButtons()
{
    for (Selectable* selectable : GetSceneObject().GetComponentsInChildren<Selectable>())
        if (selectable->IsActiveAndEnabled())
            selectable->Refresh();
}

void CanvasGroup::SetIgnoresParentGroups(bool ignores)
{
    _ignoresParentGroups = ignores;
    Changed();
}

void CanvasGroup::Changed()
{
    Canvas::RegatherAt(GetSceneObject());
}

CanvasGroup::Effect CanvasGroup::On(const SceneObject& object)
{
    Effect effect;
    for (const SceneObject* at = &object; at; at = at->Parent())
    {
        const auto* group = at->GetComponent<CanvasGroup>();
        if (!group || !group->Enabled())
            continue;
        effect.Alpha *= group->_alpha;
        effect.Interactable = effect.Interactable && group->_interactable;
        effect.BlocksTaps = effect.BlocksTaps && group->_blocksTaps;
        if (group->_ignoresParentGroups)
            break;
    }
    return effect;
}

} // namespace engine
