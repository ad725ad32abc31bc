#pragma once

#include "view/screens/BaseScreenController.h"
#include "view/screens/ScreenDetail.h"

namespace vexa
{

class ScreenManager;

/// Runs one change of screens. The manager uses one object for many changes.
class AScreenChangeController
{
public:
    explicit AScreenChangeController(vexa::ScreenManager& manager) : ScreenManager(manager) {}
    virtual ~AScreenChangeController() = default;

    /// Unload the old screen before the new one is loaded: there is none in between.
    bool WaitForUnloadBeforeLoad = false;
    /// Did the last change end on its new screen?
    bool LoadedOk = false;

    /// `arguments` must outlive the change.
    engine::Routine Run(std::string nextScreenName, const ScreenArguments& arguments);

protected:
    // What a kind of change adds. By default nothing.

    virtual engine::Routine OldScreenClosing(ScreenDetail* oldScreen);
    virtual engine::Routine NewScreenShown(ScreenDetail& newScreen);
    virtual engine::Routine OldScreenGone();
    /// Whatever happened, the change is over.
    virtual void Clear();

    vexa::ScreenManager& ScreenManager;

private:
    BaseScreenController* OldController() const { return _oldScreen ? _oldScreen->ScreenController() : nullptr; }
    engine::Routine LoadNewScreen();
    void InitializeNewScreen(const ScreenArguments& arguments);
    void GoBack();
    void HideOldScreen();
    void ActivateNewScreen();

    /// Frames to wait after loading: the first change of a run settles down behind the loader.
    int _loadDelay = 2;
    ScreenDetailHandle _oldScreen;
    ScreenDetailHandle _newScreen;
};

/// A change without any show.
class DefaultScreenChangeController : public AScreenChangeController
{
public:
    using AScreenChangeController::AScreenChangeController;
};

/// What is shown while screens change. A designer's asset is copied for every change.
class IScreenTransition
{
public:
    virtual ~IScreenTransition() = default;
    virtual engine::Routine OnOldScreenClosing(ScreenDetail* oldScreen) = 0;
    virtual engine::Routine OnNewScreenLoaded(ScreenDetail& newScreen) = 0;
    virtual void EnableTransitionOverlay() = 0;
    virtual bool DisposeOldScreenBeforeAnimation() const = 0;
    virtual engine::Routine Animate(bool deactivateOnComplete) = 0;
    /// Takes away what is still shown; also after a change that failed.
    virtual void End() = 0;
};

class IScreenChangeControllerProvider
{
public:
    virtual ~IScreenChangeControllerProvider() = default;
    /// Null: the default one will do.
    virtual AScreenChangeController* GetCustomController(ScreenManager& manager) = 0;
};

class IScreenTransitionManager
{
public:
    virtual ~IScreenTransitionManager() = default;
    /// Is there a transition between these two?
    virtual bool PrepareTransition(const std::string& oldScreen, const std::string& newScreen) = 0;
    virtual bool WaitForUnloadBeforeLoad() const = 0;
};

/// A change with a transition around it.
class DefaultTransitionScreenChangeController : public AScreenChangeController
{
public:
    using AScreenChangeController::AScreenChangeController;
    std::shared_ptr<IScreenTransition> ScreenTransition;

protected:
    engine::Routine OldScreenClosing(ScreenDetail* oldScreen) override;
    engine::Routine NewScreenShown(ScreenDetail& newScreen) override;
    engine::Routine OldScreenGone() override;
    void Clear() override;
};

} // namespace vexa
