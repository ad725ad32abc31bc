#include "level/HexGame.h"

#include "view/screens/ScreenManager.h"
#include "view/windows/WindowManager.h"

namespace vexa
{

HexGame* HexGame::Instance()
{
    AGame* root = AGame::Instance();
    return root ? &dynamic_cast<HexGame&>(*root) : nullptr;
}

void HexGame::OnServiceRegistered(TypeKey type, engine::Object* service)
{
    AGame::OnServiceRegistered(type, service);
    Map.OnServiceRegistered(service);
    if (auto* windows = dynamic_cast<vexa::WindowManager*>(service))
        WindowManager = windows;
    if (auto* screens = dynamic_cast<vexa::ScreenManager*>(service))
        ScreenManager = screens;
}

void HexGame::OnServiceUnregistered(TypeKey type, engine::Object* service)
{
    AGame::OnServiceUnregistered(type, service);
    Map.OnServiceUnregistered(service);
}

} // namespace vexa
