#pragma once

#include "core/GameHandlers.h"
#include "core/TypeKey.h"
#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <glm/vec3.hpp>

namespace engine
{
class Camera;
class Canvas;
} // namespace engine

namespace vexa
{

class GameVersion;

/// The game root: one lives from the start scene to the end of the run. It knows the services, each under one type, and
/// passes frames, ends of frames, pauses and the end of the application on to those that want them (GameHandlers.h).
///
/// `AGame::Service<ISequencer>()` finds what was registered under exactly that type. Services are Objects; the root
/// owns none of them and forgets one that is destroyed. Once a root has been destroyed the registry is closed for the
/// rest of the run: look-ups find nothing, registrations are ignored. Main thread only.
class AGame : public engine::Component
{
public:
    engine::Ref<vexa::GameVersion> GameVersion;

    AGame();

    /// The current root; none before the first one is constructed and after one was destroyed.
    static AGame* Instance();

    template <class T>
    static T* Service()
    {
        const AGame* root = OpenRoot();
        return root ? root->GetService<T>() : nullptr;
    }
    static engine::Object* Service(TypeKey type);

    /// Puts the service in the place of an earlier one of this type. Name the type: `RegisterService<ISequencer>(x)`.
    template <class T>
    static void RegisterService(std::type_identity_t<T>* service)
    {
        RegisterService(TypeKey::Of<T>(), AsObject(service));
    }
    static void RegisterService(TypeKey type, engine::Object* service);

    /// Removes exactly this service; false when it is not the registered one.
    template <class T>
    static bool UnregisterService(std::type_identity_t<T>* service)
    {
        return UnregisterService(TypeKey::Of<T>(), AsObject(service));
    }
    static bool UnregisterService(TypeKey type, engine::Object* service);

    /// Removes whatever is registered under the type and is one, and gives it back.
    template <class T>
    static T* UnregisterService()
    {
        T* service = Service<T>();
        if (service)
            UnregisterService(TypeKey::Of<T>());
        return service;
    }
    static engine::Object* UnregisterService(TypeKey type);

    template <class T>
    static bool IsServiceRegistered()
    {
        return IsServiceRegistered(TypeKey::Of<T>());
    }
    static bool IsServiceRegistered(TypeKey type) { return Service(type) != nullptr; }
    template <class T>
    static bool IsServiceRegisteredWith(std::type_identity_t<T>* service)
    {
        return IsServiceRegisteredWith(TypeKey::Of<T>(), AsObject(service));
    }
    static bool IsServiceRegisteredWith(TypeKey type, const engine::Object* service)
    {
        return service && Service(type) == service;
    }

    /// Where something on `canvas` has to be to lie over a place in the world that `worldCamera` sees.
    static glm::vec3 TransformPositionToUISpace(const glm::vec3& worldPosition, const engine::Camera& worldCamera,
                                                const engine::Canvas& canvas);

    void RegisterEndOfFrameHandler(IOnEndOfFrameHandler* handler);
    void UnregisterEndOfFrameHandler(IOnEndOfFrameHandler* handler);
    void OnEndOfFrameHandleChange(IOnEndOfFrameHandler* sender, bool callbackEnabled);

    /// Name for a root that is made by code.
    virtual std::string GetNameForInstanceCreation() const;

    static void Describe(engine::TypeDescription<AGame>& type);

protected:
    /// Does the root's object survive scene changes?
    virtual bool KeepAcrossScenes() const = 0;
    /// When the root is created. Derived roots call this first, then register the services that they own.
    virtual void SetupOnCreate();
    /// When the root is destroyed: closes the registry.
    virtual void Teardown();
    virtual void Initialize() {}
    /// Roots keep direct references to the services that they use most. `service` may be looked at by its kind.
    virtual void OnServiceRegistered(TypeKey type, engine::Object* service) {}
    virtual void OnServiceUnregistered(TypeKey type, engine::Object* service) {}

    engine::Object* GetService(TypeKey type) const;
    template <class T>
    T* GetService() const
    {
        ServiceEntry* entry = FindEntry(TypeKey::Of<T>());
        if (!entry)
            return nullptr;
        if (!entry->Cast)
        {
            entry->AsKeyType = dynamic_cast<T*>(entry->Service.Get());
            entry->Cast = true;
        }
        return static_cast<T*>(entry->AsKeyType);
    }

    void RegisterGameService(TypeKey type, engine::Object* service);
    bool UnregisterGameService(TypeKey type, engine::Object* service);
    engine::Object* UnregisterGameService(TypeKey type);

private:
    struct ServiceEntry
    {
        engine::Ref<engine::Object> Service;
        /// The service as the type that it is registered under, worked out at the first look-up.
        void* AsKeyType = nullptr;
        bool Cast = false;
    };
    template <class Handler>
    using HandlerList = std::vector<engine::Ref<Handler>>;

    void OnCreated() final { SetupOnCreate(); }
    void OnDestroyed() final { Teardown(); }
    void OnFrame() final;
    void OnApplicationPause(bool paused) final;
    void OnApplicationQuit() final;

    template <class T>
    static engine::Object* AsObject(T* service)
    {
        if constexpr (std::derived_from<T, engine::Object>)
            return service;
        else
            return dynamic_cast<engine::Object*>(service);
    }
    /// The current root while the registry is open.
    static AGame* OpenRoot();

    ServiceEntry* FindEntry(TypeKey type) const
    {
        if (type.Index() >= _services.size() || !_services[type.Index()].Service)
            return nullptr;
        return &_services[type.Index()];
    }
    void RegisterHandlers(engine::Object& service);
    void UnregisterHandlers(engine::Object& service);
    engine::Routine EndOfFrameRoutine();

    HandlerList<IApplicationPauseHandler> _onPauseHandlers;
    HandlerList<IApplicationQuitHandler> _onQuitHandlers;
    HandlerList<IUpdateHandler> _onUpdateHandlers;
    HandlerList<IOnEndOfFrameHandler> _onEndOfFrameActiveHandlers;
    engine::RoutineHandle _endOfFrameRoutine;
    /// By the index of the type's key.
    mutable std::vector<ServiceEntry> _services;
};

} // namespace vexa
