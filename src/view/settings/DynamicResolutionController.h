#pragma once

#include "view/screens/ABaseViewBehaviour.h"

#include <string>

namespace engine
{
class Button;
class Label;
} // namespace engine

namespace vexa
{

/// A button that steps the resolution from full to half to a quarter and back, and a label that says where it is.
class DynamicResolutionController : public AViewBehaviour
{
public:
    enum class DynamicScale
    {
        Unavailable,
        Full,
        Half,
        Quarter
    };

    engine::Ref<engine::Label> StateText;
    /// What the terms for the states begin with, when the label has a Localize: "Settings/Picture" for
    /// "Settings/PictureHalf".
    std::string StateTerms;
    engine::Ref<engine::Button> Button;

    static DynamicScale GetCurrentScale();
    void SwitchDynamicResolution();

    static void Describe(engine::TypeDescription<DynamicResolutionController>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void UpdateGraphic();
};

} // namespace vexa
