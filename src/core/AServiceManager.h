#pragma once

#include "core/AGame.h"
#include "engine/object/SceneObject.h"

namespace vexa
{

/// Base of components that are the service T whenever they exist. T is an interface that the component implements or
/// its own class: `class GameTimers : public AService<GameTimers>`.
template <class T>
class AService : public engine::Component
{
protected:
    virtual void RegisterOnCreate() { AGame::RegisterService(TypeKey::Of<T>(), this); }
    virtual void UnregisterOnTeardown() { AGame::UnregisterService(TypeKey::Of<T>(), this); }

private:
    void OnCreated() final { RegisterOnCreate(); }
    void OnDestroyed() final { UnregisterOnTeardown(); }
};

/// Base of components that are the service T when a designer says so.
template <class T>
class AServiceManager : public engine::Component
{
public:
    /// Register as the service T when created.
    bool RegInGlobalManager = false;
    /// Move this object under the game root first, so that the service outlives the scene it came in.
    bool MoveUnderGlobalManager = true;

    static void Describe(engine::TypeDescription<AServiceManager>& type)
    {
        type.Field("RegInGlobalManager", &AServiceManager::RegInGlobalManager);
        type.Field("MoveUnderGlobalManager", &AServiceManager::MoveUnderGlobalManager);
    }

protected:
    // A derived manager that extends one of these calls the base.

    virtual void RegisterOnCreate()
    {
        if (!RegInGlobalManager)
            return;
        if (AGame* root = AGame::Instance(); root && MoveUnderGlobalManager)
            GetSceneObject().SetParent(&root->GetSceneObject());
        AGame::RegisterService(TypeKey::Of<T>(), this);
    }
    virtual void UnregisterOnTeardown() { AGame::UnregisterService(TypeKey::Of<T>(), this); }

private:
    void OnCreated() final { RegisterOnCreate(); }
    void OnDestroyed() final { UnregisterOnTeardown(); }
};

} // namespace vexa
