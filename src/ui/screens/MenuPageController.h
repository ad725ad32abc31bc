#pragma once

#include "view/screens/BaseScreenController.h"
#include "view/windows/ConfirmationWindow.h"

namespace skarn
{

/// A page of the menu. The back key leads to the page before it; the first one asks whether the player wants to leave.
class MenuPageController : public vexa::BaseScreenController
{
public:
    /// None on the first page.
    std::string BackScreenID;
    engine::Ref<vexa::WindowDefinition> QuitWindow;
    engine::Ref<vexa::ConfirmationWindowSetup> QuitQuestion;
    /// The picture beside what the page has to say.
    engine::Ref<engine::Sprite> ToastIcon;

    void GoBack();
    /// Says the text of this term at the top of the screen.
    void ShowToast(const std::string& term);

    static void Describe(engine::TypeDescription<MenuPageController>& type);

protected:
    void HandleBackKeyPress() override { GoBack(); }
};

} // namespace skarn
