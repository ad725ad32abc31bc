#pragma once

#include "view/screens/ABaseViewBehaviour.h"

namespace engine
{
class Label;
}

namespace vexa
{

class AVariable;

/// Shows a shared variable on a label, always as it is now.
class VariableDisplay : public AViewBehaviour
{
public:
    /// The one on the same object when none is set.
    engine::Ref<engine::Label> TextField;
    bool UseTextAdditions = false;
    std::string Prefix;
    std::string Suffix;
    engine::Ref<AVariable> PropertyToDisplay;
    /// As for NumberText; empty for the variable's own way.
    std::string FormatString;

    void UpdateValue();
    void SetText(const std::string& text);

    static void Describe(engine::TypeDescription<VariableDisplay>& type);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace vexa
