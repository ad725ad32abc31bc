/*
 * Keeps a label in step with a variable by listening to its OnChanged while this component is
 * enabled. Each change runs through UpdateValue, which formats the value, and SetText, which adds
 * the optional prefix and suffix.
 */
#include "view/settings/VariableDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/variables/AVariable.h"

namespace vexa
{

void VariableDisplay::OnEnabled()
{
    AViewBehaviour::OnEnabled();
    if (!TextField)
        TextField = GetSceneObject().GetComponent<engine::Label>();
    // Removed first, so that enabling twice in a row doesn't leave two subscriptions.
    PropertyToDisplay->OnChanged.Remove(this, &VariableDisplay::UpdateValue);
    PropertyToDisplay->OnChanged.Add(this, &VariableDisplay::UpdateValue);
    // Changes made while disabled were not heard, so the label has to catch up here.
    UpdateValue();
}

void VariableDisplay::OnDisabled()
{
    AViewBehaviour::OnDisabled();
    if (PropertyToDisplay)
        PropertyToDisplay->OnChanged.Remove(this, &VariableDisplay::UpdateValue);
}

void VariableDisplay::UpdateValue()
{
    SetText(PropertyToDisplay->ToString(FormatString));
}

void VariableDisplay::SetText(const std::string& text)
{
    // With additions on, "+" and " XP" turn "25" into "+25 XP".
    if (TextField)
        TextField->SetText(UseTextAdditions ? Prefix + text + Suffix : text);
}

void VariableDisplay::Describe(engine::TypeDescription<VariableDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("TextField", &VariableDisplay::TextField);
    type.Field("UseTextAdditions", &VariableDisplay::UseTextAdditions);
    type.Field("Prefix", &VariableDisplay::Prefix);
    type.Field("Suffix", &VariableDisplay::Suffix);
    type.Field("PropertyToDisplay", &VariableDisplay::PropertyToDisplay);
    type.Field("FormatString", &VariableDisplay::FormatString);
}

} // namespace vexa
