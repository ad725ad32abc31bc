#include "ui/screens/MenuPageController.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "view/screens/ScreenManager.h"
#include "view/toasts/InGameNotificationManager.h"
#include "view/windows/WindowWidgets.h"

using namespace vexa;

namespace skarn
{

void MenuPageController::GoBack()
{
    if (BackScreenID.empty())
        QuitGameButton::QuitGameWithConfirmation(QuitWindow.Get(), QuitQuestion.Get());
    else if (auto* screens = AGame::Service<ScreenManager>())
        screens->ChangeScreen(BackScreenID);
}

void MenuPageController::ShowToast(const std::string& term)
{
    if (auto* toasts = AGame::Service<IInGameNotificationManager>())
        toasts->ShowNotification(std::make_shared<LocalizedInGameInfoNotification>(term, ToastIcon));
}

void MenuPageController::Describe(engine::TypeDescription<MenuPageController>& type)
{
    type.Extends<BaseScreenController>();
    type.Field("BackScreenID", &MenuPageController::BackScreenID);
    type.Field("QuitWindow", &MenuPageController::QuitWindow);
    type.Field("QuitQuestion", &MenuPageController::QuitQuestion);
    type.Field("ToastIcon", &MenuPageController::ToastIcon);
    type.Method("GoBack", &MenuPageController::GoBack);
    type.Method("ShowToast", &MenuPageController::ShowToast);
}

} // namespace skarn
