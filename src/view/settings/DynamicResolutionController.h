#pragma once

#include "view/screens/ABaseViewBehaviour.h"

namespace engine
{
class Button;
class Label;
} // namespace engine

namespace vexa
{

/// A button that steps the resolution from full to half to a quarter and back, and a label that says where it is.
class DynamicResolutionController : public ABaseViewBehaviour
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
