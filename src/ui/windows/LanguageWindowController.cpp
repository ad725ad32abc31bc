#include "ui/windows/LanguageWindowController.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/text/Languages.h"
#include "engine/text/Localize.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"

#include <algorithm>

namespace skarn
{

void LanguageWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    if (Selection)
        Selection->GetSceneObject().SetActive(false);
}

void LanguageWindowController::OnWindowOpened()
{
    WindowControllerExtended::OnWindowOpened();
    if (Selection)
        Selection->GetSceneObject().SetActive(true);
    UpdateSelection();
}

void LanguageWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    const std::vector<std::string> known = engine::Languages::Get().Names();
    // They hear it after the SetLanguage beside them, which was there first.
    for (const auto& language : LanguageButtons)
    {
        if (const auto* choice = language->GetComponent<engine::SetLanguage>())
            language->SetActive(std::ranges::find(known, choice->Language) != known.end());
        if (auto* button = language->GetComponent<engine::Button>())
            _clicks.Add(button->OnClick, this, &LanguageWindowController::OnLanguageSet);
    }
}

void LanguageWindowController::OnHide()
{
    WindowControllerExtended::OnHide();
    _clicks.Clear();
}

void LanguageWindowController::OnLanguageSet()
{
    if (!SelectionSoundName.empty())
        engine::Audio::Get().Play(SelectionSoundName);
    UpdateSelection();
}

void LanguageWindowController::UpdateSelection()
{
    for (const auto& language : LanguageButtons)
    {
        const auto* choice = language->GetComponent<engine::SetLanguage>();
        if (!Selection || !choice || choice->Language != engine::Languages::Get().Current())
            continue;
        Selection->SetPosition(language->GetTransform().Position());
        return;
    }
}

void LanguageWindowController::Describe(engine::TypeDescription<LanguageWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("LanguageButtons", &LanguageWindowController::LanguageButtons);
    type.Field("Selection", &LanguageWindowController::Selection);
    type.Field("SelectionSoundName", &LanguageWindowController::SelectionSoundName);
}

} // namespace skarn
