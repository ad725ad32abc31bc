#include "engine/text/Localize.h"

#include "engine/describe/TypeDescription.h"
#include "engine/device/Preferences.h"
#include "engine/object/SceneObject.h"
#include "engine/text/Languages.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace engine
{

void Localize::Describe(TypeDescription<Localize>& type)
{
    type.Property("Term", &Localize::Term, &Localize::SetTerm);
    type.Method("Refresh", &Localize::Refresh);
}

void Localize::SetTerm(std::string term)
{
    _term = std::move(term);
    if (IsActiveAndEnabled())
        Refresh();
}

void Localize::Refresh()
{
    Label* label = GetSceneObject().GetComponent<Label>();
    if (label && !_term.empty())
        label->SetText(FillIn(Languages::Get().Translate(_term), GetSceneObject().GetComponents<ITextParameters>()));
}

void Localize::OnEnabled()
{
    Languages::Get().Changed.Add(this, &Localize::Refresh);
    Refresh();
}

void Localize::OnDisabled()
{
    Languages::Get().Changed.Remove(this, &Localize::Refresh);
}

void SetLanguage::Describe(TypeDescription<SetLanguage>& type)
{
    type.Field("Language", &SetLanguage::Language);
    type.Method("Choose", &SetLanguage::Choose);
}

void SetLanguage::Choose()
{
    Languages::Get().SetCurrent(Language);
    Preferences::Get().SetText(LanguagePreference, Languages::Get().Current());
}

void SetLanguage::OnEnabled()
{
    if (Button* button = GetSceneObject().GetComponent<Button>())
        button->OnClick.Add(this, &SetLanguage::Choose);
}

void SetLanguage::OnDisabled()
{
    if (Button* button = GetSceneObject().GetComponent<Button>())
        button->OnClick.Remove(this, &SetLanguage::Choose);
}

} // namespace engine
