#include "level/SkarnGame.h"

#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/WindowManager.h"

namespace skarn
{

void LevelPositionTranslator::Describe(engine::TypeDescription<LevelPositionTranslator>& type)
{
    type.Extends<CameraPositionTranslator>();
}

SkarnGame::~SkarnGame() = default;

SkarnGame* SkarnGame::Instance()
{
    vexa::AGame* root = AGame::Instance();
    return root ? &dynamic_cast<SkarnGame&>(*root) : nullptr;
}

const vexa::MapServices& SkarnGame::Map()
{
    static const vexa::MapServices none;
    const auto* root = dynamic_cast<const SkarnGame*>(AGame::Instance());
    return root ? root->_map : none;
}

vexa::WindowManager* SkarnGame::WindowManager()
{
    return Service<vexa::WindowManager>();
}

vexa::ScreenManager* SkarnGame::ScreenManager()
{
    return Service<vexa::ScreenManager>();
}

glm::vec3 SkarnGame::ToScreenPosition(const glm::vec3& worldPosition)
{
    const auto* translator = Service<LevelPositionTranslator>();
    return translator ? translator->WorldToScreen(worldPosition) : worldPosition;
}

glm::vec3 SkarnGame::ToViewportPosition(const glm::vec3& worldPosition)
{
    const auto* translator = Service<LevelPositionTranslator>();
    return translator ? translator->WorldToViewport(worldPosition) : worldPosition;
}

bool SkarnGame::TryShowPreregistrationNotification()
{
    const SkarnGame* root = Instance();
    if (!root || !root->PreregistrationWindow || !WindowManager())
        return false;
    AppDataSO& data = GlobalData::ApplicationData();
    if (!data.PreregRewardReceived || data.PreregRewardNotificationShown)
        return false;
    data.PreregRewardNotificationShown = true;
    WindowManager()->OpenWindowOnRoot(root->PreregistrationWindow.Get());
    data.SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    return true;
}

void SkarnGame::SetupOnCreate()
{
    AGame::SetupOnCreate();
    _pools = std::make_unique<vexa::SceneObjectPools>();
    _sequencer = std::make_unique<vexa::Sequencer>();
    RegisterService<vexa::SceneObjectPools>(_pools.get());
    RegisterService<vexa::ISequencer>(_sequencer.get());
}

void SkarnGame::OnServiceRegistered(vexa::TypeKey type, engine::Object* service)
{
    AGame::OnServiceRegistered(type, service);
    _map.OnServiceRegistered(service);
}

void SkarnGame::OnServiceUnregistered(vexa::TypeKey type, engine::Object* service)
{
    AGame::OnServiceUnregistered(type, service);
    _map.OnServiceUnregistered(service);
}

void SkarnGame::Describe(engine::TypeDescription<SkarnGame>& type)
{
    type.Extends<AGame>();
    type.Field("PreregistrationWindow", &SkarnGame::PreregistrationWindow);
}

} // namespace skarn
