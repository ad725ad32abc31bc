#pragma once

#include "engine/base/Color.h"
#include "engine/content/BoundCall.h"
#include "view/windows/WindowManager.h"

namespace engine
{
class Button;
}

namespace vexa
{

class ConfirmationWindowSetup;

/// Something inside a window that can close it.
class ABaseWindowBehaviour : public ABaseViewBehaviour
{
public:
    void CloseWindow(bool immediately, const engine::Value& result = {});
};

/// Base of a window's widgets.
class AWindowBehaviour : public TSelfLinkingView<ABaseWindowBehaviour, false>
{
public:
    static void Describe(engine::TypeDescription<AWindowBehaviour>& type);
};

/// Reacts to the button beside it for as long as it is shown.
class AWindowButton : public AWindowBehaviour
{
public:
    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;

protected:
    virtual void OnClick() = 0;

private:
    engine::Ref<engine::Button> _button;
};

enum class ReturnType
{
    Nothing,
    String,
    Integer,
    Bool
};

/// Closes its window with a result that a designer chose.
class CloseWindowButton : public AWindowButton
{
public:
    bool CloseImmediately = false;
    ReturnType ReturnValue = ReturnType::Nothing;
    std::string ReturnString;
    std::int32_t ReturnInt = 0;
    bool ReturnBool = false;

    static void Describe(engine::TypeDescription<CloseWindowButton>& type);

protected:
    void OnClick() override;
};

/// Calls that a designer wired up; each is handed the window's WindowReturnData, shared.
using CloseWindowCallback = std::vector<engine::BoundCall>;

/// The button beside it opens a window.
class OpenWindowButton : public engine::Component
{
public:
    engine::Ref<vexa::WindowDefinition> WindowDefinition;
    /// Without a definition.
    std::string OrWindowID;
    CloseWindowCallback CloseCallbackEvents;

    static void Describe(engine::TypeDescription<OpenWindowButton>& type);

private:
    void OnCreated() override;
    void OnClick();
};

/// Leaves the game, if wanted after a question.
class QuitGameButton : public AWindowButton
{
public:
    bool ShowConfirmationWindow = false;
    engine::Ref<WindowDefinition> ConfirmationWindowDefinition;
    engine::Ref<vexa::ConfirmationWindowSetup> ConfirmationWindowSetup;

    static void QuitGameWithConfirmation(const WindowDefinition* definition, vexa::ConfirmationWindowSetup* setup);
    /// On Android the game goes to the background, as players expect there.
    static void QuitGame();

    static void Describe(engine::TypeDescription<QuitGameButton>& type);

protected:
    void OnClick() override;

private:
    static void OnExitConfirmation(const WindowReturnData& answer);
};

} // namespace vexa
