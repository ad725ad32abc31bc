#include "core/AGame.h"

#include "core/GameVersion.h"
#include "engine/base/Context.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"

#include <algorithm>

namespace vexa
{

namespace
{

struct RootState
{
    engine::Ref<AGame> Instance;
    /// Once a root is gone, nothing registers or finds a service any more: the rest of the run is taking apart.
    bool ApplicationIsQuitting = false;
};

RootState& Root()
{
    return engine::Context::Get<RootState>();
}

/// Calls each handler, in place. One that is appended meanwhile is still called; when one leaves during its own call,
/// the next one moves into its place and waits for the next walk.
template <class Handler, class Call>
void Walk(std::vector<engine::Ref<Handler>>& handlers, Call call)
{
    for (std::size_t i = 0; i < handlers.size();)
    {
        if (Handler* handler = handlers[i].Get())
        {
            call(*handler);
            ++i;
        }
        else
            handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

template <class Handler>
void RemoveFirst(std::vector<engine::Ref<Handler>>& handlers, const Handler* handler)
{
    const auto found = std::find(handlers.begin(), handlers.end(), handler);
    if (found != handlers.end())
        handlers.erase(found);
}

} // namespace

AGame::AGame()
{
    // At once, not in the created hook: every service that is created with the root's scene already finds the root.
    Root().Instance = this;
}

AGame* AGame::Instance()
{
    return Root().Instance.Get();
}

AGame* AGame::OpenRoot()
{
    const RootState& root = Root();
    return root.ApplicationIsQuitting ? nullptr : root.Instance.Get();
}

engine::Object* AGame::Service(TypeKey type)
{
    const AGame* root = OpenRoot();
    return root ? root->GetService(type) : nullptr;
}

void AGame::RegisterService(TypeKey type, engine::Object* service)
{
    if (Root().ApplicationIsQuitting)
        return;
    if (!service)
        throw std::invalid_argument("[AGame] RegisterService<>() - Service is null");
    if (AGame* root = OpenRoot())
        root->RegisterGameService(type, service);
    else
        throw std::logic_error("[AGame] RegisterService<>() - There is no game root");
}

bool AGame::UnregisterService(TypeKey type, engine::Object* service)
{
    AGame* root = OpenRoot();
    return root && root->UnregisterGameService(type, service);
}

engine::Object* AGame::UnregisterService(TypeKey type)
{
    AGame* root = OpenRoot();
    return root ? root->UnregisterGameService(type) : nullptr;
}

engine::Object* AGame::GetService(TypeKey type) const
{
    const ServiceEntry* entry = FindEntry(type);
    return entry ? entry->Service.Get() : nullptr;
}

void AGame::RegisterGameService(TypeKey type, engine::Object* service)
{
    if (type.Index() >= _services.size())
        _services.resize(type.Index() + 1);
    // The one that is replaced can no longer leave the handler lists by itself.
    if (engine::Object* earlier = GetService(type); earlier && earlier != service)
        UnregisterHandlers(*earlier);
    _services[type.Index()] = {service};
    RegisterHandlers(*service);
    OnServiceRegistered(type, service);
}

bool AGame::UnregisterGameService(TypeKey type, engine::Object* service)
{
    return service && GetService(type) == service && UnregisterGameService(type);
}

engine::Object* AGame::UnregisterGameService(TypeKey type)
{
    engine::Object* service = GetService(type);
    if (!service)
        return nullptr;
    UnregisterHandlers(*service);
    _services[type.Index()] = {};
    OnServiceUnregistered(type, service);
    return service;
}

void AGame::RegisterHandlers(engine::Object& service)
{
    if (auto* handler = dynamic_cast<IApplicationPauseHandler*>(&service))
        _onPauseHandlers.push_back(handler);
    if (auto* handler = dynamic_cast<IUpdateHandler*>(&service))
        _onUpdateHandlers.push_back(handler);
    if (auto* handler = dynamic_cast<IOnEndOfFrameHandler*>(&service))
        RegisterEndOfFrameHandler(handler);
    if (auto* handler = dynamic_cast<IApplicationQuitHandler*>(&service))
        _onQuitHandlers.push_back(handler);
}

void AGame::UnregisterHandlers(engine::Object& service)
{
    if (auto* handler = dynamic_cast<IApplicationPauseHandler*>(&service))
        RemoveFirst(_onPauseHandlers, handler);
    if (auto* handler = dynamic_cast<IUpdateHandler*>(&service))
        RemoveFirst(_onUpdateHandlers, handler);
    if (auto* handler = dynamic_cast<IOnEndOfFrameHandler*>(&service))
        UnregisterEndOfFrameHandler(handler);
    if (auto* handler = dynamic_cast<IApplicationQuitHandler*>(&service))
        RemoveFirst(_onQuitHandlers, handler);
}

void AGame::RegisterEndOfFrameHandler(IOnEndOfFrameHandler* handler)
{
    handler->OnEndOfFrameCallbackChange().Add(this, &AGame::OnEndOfFrameHandleChange);
    if (handler->EndOfFrameCallbackEnabled())
        OnEndOfFrameHandleChange(handler, true);
}

void AGame::UnregisterEndOfFrameHandler(IOnEndOfFrameHandler* handler)
{
    RemoveFirst(_onEndOfFrameActiveHandlers, handler);
    handler->OnEndOfFrameCallbackChange().Remove(this, &AGame::OnEndOfFrameHandleChange);
}

void AGame::OnEndOfFrameHandleChange(IOnEndOfFrameHandler* sender, bool callbackEnabled)
{
    if (!callbackEnabled)
    {
        RemoveFirst(_onEndOfFrameActiveHandlers, sender);
        return;
    }
    if (std::find(_onEndOfFrameActiveHandlers.begin(), _onEndOfFrameActiveHandlers.end(), sender) ==
        _onEndOfFrameActiveHandlers.end())
        _onEndOfFrameActiveHandlers.push_back(sender);
    if (!_endOfFrameRoutine || _endOfFrameRoutine->Done())
        _endOfFrameRoutine = StartRoutine(EndOfFrameRoutine());
}

engine::Routine AGame::EndOfFrameRoutine()
{
    do
    {
        co_await engine::EndOfFrame();
        // Saves are written here: one that fails must not keep the others, or those of the next frames, from it.
        Walk(_onEndOfFrameActiveHandlers, [](IOnEndOfFrameHandler& handler)
             { engine::Guard("OnEndOfFrame of a service", [&] { handler.OnEndOfFrame(); }); });
    } while (!_onEndOfFrameActiveHandlers.empty());
    _endOfFrameRoutine = nullptr;
}

void AGame::SetupOnCreate()
{
    RootState& root = Root();
    if (root.Instance != this)
        engine::Destroy(root.Instance.Get());
    if (KeepAcrossScenes())
        engine::Scenes::Get().KeepAcrossScenes(GetSceneObject());
    Initialize();
}

void AGame::Teardown()
{
    Root() = {nullptr, true};
    _services.clear();
}

void AGame::OnFrame()
{
    Walk(_onUpdateHandlers, [](IUpdateHandler& handler) { handler.OnUpdate(); });
}

void AGame::OnApplicationPause(bool paused)
{
    Walk(_onPauseHandlers, [paused](IApplicationPauseHandler& handler) { handler.OnPauseChanged(paused); });
}

void AGame::OnApplicationQuit()
{
    Walk(_onQuitHandlers, [](IApplicationQuitHandler& handler) { handler.OnQuit(); });
}

glm::vec3 AGame::TransformPositionToUISpace(const glm::vec3& worldPosition, const engine::Camera& worldCamera,
                                            const engine::Canvas& canvas)
{
    const glm::vec2 screen = worldCamera.WorldToScreen(worldPosition);
    return canvas.ScreenToWorld(screen).value_or(canvas.GetTransform().Position());
}

void AGame::Describe(engine::TypeDescription<AGame>& type)
{
    type.Field("GameVersion", &AGame::GameVersion);
}

std::string AGame::GetNameForInstanceCreation() const
{
    const std::string full = engine::TypeRegistry::Get().NameOf(typeid(*this));
    return full.substr(full.rfind(':') + 1);
}

} // namespace vexa
