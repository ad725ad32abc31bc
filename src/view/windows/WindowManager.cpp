#include "view/windows/WindowManager.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "engine/device/Preferences.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Taps.h"
#include "engine/ui/Canvas.h"
#include "view/windows/BaseWindowController.h"

#include <algorithm>

namespace vexa
{

using engine::SceneObject;
using engine::Value;

namespace
{

constexpr const char* PreloadTurnedOnKey = "Vexa_Window_PreloadTurnedOn";

struct WindowErrors
{
    engine::Signal<std::exception_ptr> Signal;
    bool Rethrow = false;
};

/// `callback` as a listener that nobody owns: it goes when its event is cleared.
template <class... Args>
void AddCallback(engine::Event<Args...>& event, std::function<void(Args...)> callback)
{
    if (callback)
        event.Add(engine::Delegate<Args...>(static_cast<engine::Object*>(nullptr), std::move(callback)));
}

} // namespace

// --- Life ---

void WindowManager::OnStarted()
{
    _topLayerParentView = &TopUI->GetOrAddComponent<BaseParentViewBehaviour>();
    _mainLayerViewEvents = &MainUI->GetOrAddComponent<EventBehaviour>();
    _rootLayerViewEvents = &GetSceneObject().GetOrAddComponent<EventBehaviour>();
    _topLayerParentView->AddChildBehaviour(_mainLayerViewEvents.Get());
    _rootLayerViewEvents->AddChildBehaviour(_topLayerParentView.Get());
    _topLayerParentView->OnShowView(nullptr);

    TopUI->GetOrAddComponent<engine::Canvas>();
    MainUI->GetOrAddComponent<engine::Canvas>();
    if (BottomUI)
        _bottomCanvas = &BottomUI->GetOrAddComponent<engine::Canvas>();
    OnManagerInitializedSignal.DispatchGuarded("A listener of the windows");

    if (!PreloadWindowsOnStart)
        return;
    if (PreloadInRoutine)
        PreloadWindowsAsync();
    else
        PreloadWindows();
}

void WindowManager::UnregisterOnTeardown()
{
    DestroyManager();
    AServiceManager::UnregisterOnTeardown();
}

void WindowManager::DestroyManager()
{
    CloseAllWindowsImmediately();
    for (const WindowDetailHandle& detail : _allWindows.All())
        DestroyInstance(detail);
    _openedWindows.clear();
    _windowDetailInFocus = nullptr;
    for (EventBehaviour* node : {_rootLayerViewEvents.Get(), static_cast<EventBehaviour*>(_topLayerParentView.Get()),
                                 _mainLayerViewEvents.Get()})
        if (node)
            node->RemoveFromParent();
    OnWindowEventSignal.Clear();
    OnViewOcclusionChangeSignal.Clear();
}

engine::Camera* WindowManager::RootCamera() const
{
    return GetSceneObject().GetComponent<engine::Camera>();
}

engine::Signal<std::exception_ptr>& WindowManager::OnWindowError()
{
    return engine::Context::Get<WindowErrors>().Signal;
}

bool& WindowManager::RethrowErrorInWindows()
{
    return engine::Context::Get<WindowErrors>().Rethrow;
}

bool WindowManager::DispatchException(std::exception_ptr exception, std::string_view where)
{
    engine::Guard(where, [&] { std::rethrow_exception(exception); });
    const bool heard = !OnWindowError().Empty();
    OnWindowError().DispatchGuarded("A listener of broken windows", exception);
    if (!heard && RethrowErrorInWindows())
        std::rethrow_exception(exception);
    return heard;
}

// --- Opening ---

WindowDetailHandle WindowManager::OpenWindowOnRoot(const WindowDefinition* definition, const Value& context,
                                                   WindowClosedCallback onClosed, WindowOpenedCallback onOpened)
{
    return OpenWindow(definition, WindowDetailHandle(), context, std::move(onClosed), std::move(onOpened));
}

WindowDetailHandle WindowManager::OpenWindowOnRoot(const std::string& windowID, const Value& context,
                                                   WindowClosedCallback onClosed, WindowOpenedCallback onOpened)
{
    return OpenWindow(windowID, WindowDetailHandle(), context, std::move(onClosed), std::move(onOpened));
}

WindowDetailHandle WindowManager::OpenWindow(const std::string& windowID, const WindowDetailHandle& parent,
                                             const Value& context, WindowClosedCallback onClosed,
                                             WindowOpenedCallback onOpened)
{
    const WindowDefinition* definition = GetWindowDefinitionFromID(windowID);
    if (!definition)
        engine::LogError("There is no window \"{}\"", windowID);
    return OpenWindow(definition, parent, context, std::move(onClosed), std::move(onOpened));
}

WindowDetailHandle WindowManager::OpenWindow(const WindowDefinition* definition, const WindowDetailHandle& parent,
                                             const Value& context, WindowClosedCallback onClosed,
                                             WindowOpenedCallback onOpened)
{
    return definition ? Open(*definition, parent, context, std::move(onClosed), std::move(onOpened)) : nullptr;
}

WindowDetailHandle WindowManager::OpenWindow(const WindowDefinition* definition, const BaseWindowController& parent,
                                             const Value& context, WindowClosedCallback onClosed,
                                             WindowOpenedCallback onOpened)
{
    return OpenWindow(definition, parent.GetOpenedWindowDetail(), context, std::move(onClosed), std::move(onOpened));
}

WindowDetailHandle WindowManager::OpenWindow(const std::string& windowID, const BaseWindowController& parent,
                                             const Value& context, WindowClosedCallback onClosed,
                                             WindowOpenedCallback onOpened)
{
    return OpenWindow(windowID, parent.GetOpenedWindowDetail(), context, std::move(onClosed), std::move(onOpened));
}

WindowDetailHandle WindowManager::Load(const WindowDefinition& definition)
{
    auto detail = std::make_shared<WindowDetail>();
    if (!MainUI || !detail->LoadWindow(definition, *MainUI))
        return nullptr;
    detail->WindowCloseRequest.Add(this, &WindowManager::OnCloseRequest);
    _allWindows.AddWindowDetail(detail);
    return detail;
}

WindowDetailHandle WindowManager::Open(const WindowDefinition& definition, const WindowDetailHandle& parent,
                                       const Value& context, WindowClosedCallback onClosed,
                                       WindowOpenedCallback onOpened)
{
    if (!_mainLayerViewEvents)
    {
        engine::LogError("Window \"{}\" is asked for before there can be windows", definition.ID);
        return nullptr;
    }
    WindowDetailHandle detail = GetPreloadedWindow(&definition);
    if (!detail)
        detail = Load(definition);
    if (!detail)
        return nullptr;

    AddCallback<WindowDetail&>(detail->OnOpened, std::move(onOpened));
    AddCallback<const WindowReturnData&>(detail->OnClosed, std::move(onClosed));

    BaseWindowController& controller = *detail->WindowController();
    controller.WindowWillOpen(definition.PoolingBehaviour);
    Place(*detail, parent);
    _openedWindows.push_back(detail);
    if (!controller.RunHook(&BaseWindowController::PrepareToOpenWindow, context))
    {
        controller.RemoveFromParent();
        std::erase(_openedWindows, detail);
        DestroyInstance(detail);
        return nullptr;
    }
    // It may have found nothing to show.
    if (!IsWindowOpened(detail))
        return detail;

    detail->SetState(WindowState::Opening);
    controller.RunHook(&BaseWindowController::OnWindowOpening);
    if (detail->State() == WindowState::Opening)
        OnWindowEventSignal.DispatchGuarded("A window", WindowEventType::Opening, detail);
    UpdateFocus();
    if (controller.WindowOccludesView == WindowOccludingView::SinceOpening)
        UpdateOcclusionStates();
    // A listener may have closed it again.
    if (detail->State() != WindowState::Opening)
        return detail;
    detail->OpenBehavior();
    // A window that was not active until now could not have the focus.
    UpdateFocus();
    if (detail->State() == WindowState::Opening)
        controller.WindowOpeningHandler([this, detail] { OpeningFinished(detail); });
    return detail;
}

/// Above its parent window, or above all.
void WindowManager::Place(WindowDetail& detail, const WindowDetailHandle& parent)
{
    if (parent && IsWindowOpened(parent))
    {
        parent->WindowController()->AddChildBehaviour(detail.WindowController());
        detail.RootObject()->MoveToLast();
        detail.RootObject()->SetSiblingIndex(parent->RootObject()->SiblingIndex() + 1);
    }
    else
    {
        _mainLayerViewEvents->AddChildBehaviour(detail.WindowController());
        detail.RootObject()->MoveToLast();
    }
}

void WindowManager::OpeningFinished(const WindowDetailHandle& detail)
{
    detail->SetState(WindowState::Opened);
    // Whoever heard that may have closed it already.
    if (detail->State() != WindowState::Opened)
        return;
    OnWindowEventSignal.DispatchGuarded("A window", WindowEventType::Open, detail);
    const auto* controller = detail->WindowController();
    if (controller && controller->WindowOccludesView == WindowOccludingView::SinceOpened)
    {
        UpdateOcclusionStates();
        // One that it covers may be drawn above it, and is inactive now.
        UpdateFocus();
    }
    detail->CloseIfAsked();
}

// --- Closing ---

void WindowManager::OnCloseRequest(WindowDetail& detail, bool immediately)
{
    const WindowDetailHandle handle = detail.shared_from_this();
    if (immediately)
        CloseWindowImmediately(handle);
    else
        CloseWindow(handle);
}

bool WindowManager::CloseWindow(const WindowDetailHandle& detail, const Value& result)
{
    if (!IsWindowOpened(detail) || detail->State() != WindowState::Opened)
        return false;
    if (result)
        detail->SetWindowResult(result);
    BeginClosing(detail);
    if (detail->State() == WindowState::Closing && detail->WindowController())
        detail->WindowController()->WindowClosingHandler([this, detail] { FinishClosing(detail); });
    return true;
}

bool WindowManager::CloseWindow(const std::string& windowID, const Value& result)
{
    return CloseWindow(GetOpenedWindow(windowID), result);
}

bool WindowManager::CloseWindow(const WindowDefinition* definition, const Value& result)
{
    return CloseWindow(GetOpenedWindow(definition), result);
}

bool WindowManager::CloseWindowImmediately(const WindowDetailHandle& detail)
{
    if (!IsWindowOpened(detail))
        return false;
    const auto children = detail->WindowController()->ChildEventBehaviors();
    for (const auto& child : children)
        if (auto* window = dynamic_cast<BaseWindowController*>(child.Get()))
            window->CloseWindowImmediately();
    // Whoever heard of that may have closed this one, too.
    if (!IsWindowOpened(detail))
        return true;

    if (detail->State() == WindowState::Closing)
    {
        detail->WindowController()->EndClosingInProgress();
        return true;
    }
    BeginClosing(detail);
    if (detail->State() == WindowState::Closing && detail->WindowController())
        detail->WindowController()->WindowClosingImmediatelyHandler([this, detail] { FinishClosing(detail); });
    return true;
}

bool WindowManager::CloseWindowImmediately(const std::string& windowID)
{
    return CloseWindowImmediately(GetOpenedWindow(windowID));
}

bool WindowManager::CloseWindowImmediately(const WindowDefinition* definition)
{
    return CloseWindowImmediately(GetOpenedWindow(definition));
}

void WindowManager::CloseAllWindows()
{
    const auto opened = _openedWindows;
    for (auto detail = opened.rbegin(); detail != opened.rend(); ++detail)
        CloseWindow(*detail);
}

void WindowManager::CloseAllWindowsImmediately()
{
    const auto opened = _openedWindows;
    for (auto detail = opened.rbegin(); detail != opened.rend(); ++detail)
        CloseWindowImmediately(*detail);
}

void WindowManager::BeginClosing(const WindowDetailHandle& detail)
{
    detail->SetState(WindowState::Closing);
    if (auto* controller = detail->WindowController())
        controller->RunHook(&BaseWindowController::OnWindowClosing);
    OnWindowEventSignal.DispatchGuarded("A window", WindowEventType::Closing, detail);
    UpdateOcclusionStates();
}

void WindowManager::FinishClosing(const WindowDetailHandle& detail)
{
    if (!IsWindowOpened(detail))
        return;
    BaseWindowController& controller = *detail->WindowController();
    detail->ClosedBehavior(false);
    LetGoOfChildren(controller);
    controller.RemoveFromParent();
    std::erase(_openedWindows, detail);
    UpdateFocus();

    // What the opener hears in the end. From here on a kept window may be opened again, by somebody else.
    const WindowReturnData result = detail->TakeReturnData();
    engine::Event<const WindowReturnData&> closed;
    closed.TakeFrom(detail->OnClosed);
    const bool kept = detail->GetWindowDefinition().PreloadSetting != WindowPreloadSetting::LoadAndDestroy &&
                      PreloadEnabled && PreloadUserTurnedOn();
    detail->SetState(kept ? WindowState::Pooled : WindowState::Closed);
    UpdateOcclusionStates();
    if (!kept)
    {
        controller.RunHook(&BaseWindowController::OnWindowWillBeDestroyed);
        DestroyInstance(detail);
    }

    OnWindowEventSignal.DispatchGuarded("A window", WindowEventType::Closed, detail);
    if (_openedWindows.empty())
        OnWindowEventSignal.DispatchGuarded("A window", WindowEventType::AllClosed, nullptr);
    closed.DispatchGuarded("A closed window", result);
}

/// The game events of windows that were opened from this one go on without it.
void WindowManager::LetGoOfChildren(BaseWindowController& parent)
{
    const auto children = parent.ChildEventBehaviors();
    for (const auto& child : children)
        if (auto* window = dynamic_cast<BaseWindowController*>(child.Get()))
        {
            parent.RemoveChildBehaviour(window);
            _mainLayerViewEvents->AddChildBehaviour(window);
        }
}

void WindowManager::DestroyInstance(const WindowDetailHandle& detail)
{
    if (auto* controller = detail->WindowController())
        controller->ReleaseBackground();
    _allWindows.RemoveWindowDetail(*detail);
    if (detail->RootObject())
        detail->RootObject()->SetActive(false);
    engine::Destroy(detail->RootObject());
    detail->Clear();
}

// --- Focus and occlusion ---

void WindowManager::UpdateFocus()
{
    const auto shown = OpenedFromTheTop();
    const auto at = std::ranges::find_if(
        shown, [](WindowState state) { return state == WindowState::Opening || state == WindowState::Opened; },
        &WindowDetail::State);
    const WindowDetailHandle candidate = at == shown.end() ? nullptr : *at;
    if (candidate == _windowDetailInFocus)
        return;
    engine::Taps::Get().LookAnew();
    const WindowDetailHandle former = std::exchange(_windowDetailInFocus, candidate);
    if (former)
        former->SetFocus(false);
    if (candidate && candidate == _windowDetailInFocus)
        candidate->SetFocus(true);
}

void WindowManager::UpdateOcclusionStates()
{
    const int update = ++_occlusionUpdate;
    bool covered = false;
    const auto opened = _openedWindows;
    for (auto detail = opened.rbegin(); detail != opened.rend(); ++detail)
    {
        auto* controller = (*detail)->WindowController();
        if (!controller)
            continue;
        // One that closes goes anyway.
        controller->SetIsOccluded(covered && (*detail)->State() != WindowState::Closing);
        // Its hooks may have opened or closed windows: all is up to date then.
        if (update != _occlusionUpdate)
            return;
        if (covered)
            continue;
        const WindowState state = (*detail)->State();
        covered =
            controller->WindowOccludesView == WindowOccludingView::SinceOpening
                ? state == WindowState::Opening || state == WindowState::Opened
                : controller->WindowOccludesView == WindowOccludingView::SinceOpened && state == WindowState::Opened;
    }
    SetViewOccluded(covered);
    if (HideBottomUIWhenOccluded && _bottomCanvas)
        _bottomCanvas->SetEnabled(!covered);
}

void WindowManager::SetViewOccluded(bool occluded)
{
    if (_viewOccluded == occluded)
        return;
    _viewOccluded = occluded;
    OnViewOcclusionChangeSignal.DispatchGuarded("The cover of the view", occluded);
}

// --- Questions ---

const WindowDefinition* WindowManager::GetWindowDefinitionFromID(const std::string& windowID) const
{
    const auto at = std::ranges::find_if(WindowDefinitions, [&](const auto& definition)
                                         { return definition && definition->ID == windowID; });
    return at == WindowDefinitions.end() ? nullptr : at->Get();
}

template <class Test>
WindowDetailHandle WindowManager::FindOpened(Test test) const
{
    const auto at = std::ranges::find_if(_openedWindows, test);
    return at == _openedWindows.end() ? nullptr : *at;
}

WindowDetailHandle WindowManager::GetOpenedWindow(std::int32_t uniqueID) const
{
    return FindOpened([&](const WindowDetailHandle& detail) { return detail->UniqueID() == uniqueID; });
}

WindowDetailHandle WindowManager::GetOpenedWindow(const std::string& windowID) const
{
    return FindOpened([&](const WindowDetailHandle& detail) { return detail->GetWindowDefinition().ID == windowID; });
}

WindowDetailHandle WindowManager::GetOpenedWindow(const WindowDefinition* definition) const
{
    return FindOpened([&](const WindowDetailHandle& detail) { return &detail->GetWindowDefinition() == definition; });
}

bool WindowManager::IsWindowOpened(const WindowDetailHandle& detail) const
{
    return detail && std::ranges::find(_openedWindows, detail) != _openedWindows.end();
}

/// The open windows as they are drawn, without those that are deactivated.
std::vector<WindowDetailHandle> WindowManager::OpenedFromTheTop() const
{
    std::vector<WindowDetailHandle> shown;
    for (std::size_t i = MainUI ? MainUI->ChildCount() : 0; i-- > 0;)
    {
        const SceneObject& child = MainUI->Child(i);
        const auto* controller = child.ActiveSelf() ? child.GetComponent<BaseWindowController>() : nullptr;
        if (auto detail = controller ? GetOpenedWindow(controller->UniqueWindowID) : nullptr)
            shown.push_back(std::move(detail));
    }
    return shown;
}

WindowDetailHandle WindowManager::GetTopWindow(const std::vector<std::string>& windowsToIgnore) const
{
    for (const WindowDetailHandle& detail : OpenedFromTheTop())
        if (std::ranges::find(windowsToIgnore, detail->GetWindowDefinition().ID) == windowsToIgnore.end())
            return detail;
    return nullptr;
}

WindowDetailHandle WindowManager::GetParentWindowDetail(const SceneObject& object)
{
    const auto* controller = object.GetComponentInParents<BaseWindowController>();
    return controller ? controller->GetOpenedWindowDetail() : nullptr;
}

// --- Overlays ---

void WindowManager::AddViewToTopUI(SceneObject* root, EventBehaviour* rootBehaviour)
{
    if (!root)
        return;
    root->SetParent(TopUI.Get(), false);
    _topLayerParentView->AddChildBehaviour(rootBehaviour);
    root->MoveToLast();
}

void WindowManager::RemoveViewFromTopUI(EventBehaviour* rootBehaviour)
{
    if (rootBehaviour && _topLayerParentView)
        _topLayerParentView->RemoveChildBehaviour(rootBehaviour);
}

// --- Loading ahead of time ---

bool WindowManager::PreloadUserTurnedOn()
{
    return engine::Preferences::Get().GetInt(PreloadTurnedOnKey, 1) == 1;
}

void WindowManager::SetPreloadUserTurnedOn(bool on)
{
    engine::Preferences::Get().SetInt(PreloadTurnedOnKey, on ? 1 : 0);
}

void WindowManager::KeepPreloaded(const WindowDetailHandle& detail)
{
    detail->SetState(WindowState::Pooled);
    detail->ClosedBehavior(true);
}

WindowDetailHandle WindowManager::PreloadWindow(const WindowDefinition* definition)
{
    const WindowDetailHandle detail = definition ? Load(*definition) : nullptr;
    if (detail)
        KeepPreloaded(detail);
    return detail;
}

WindowDetailHandle WindowManager::PreloadWindowOnce(const WindowDefinition* definition)
{
    const WindowDetailHandle detail = GetPreloadedWindow(definition);
    return detail ? detail : PreloadWindow(definition);
}

WindowDetailHandle WindowManager::GetPreloadedWindow(const WindowDefinition* definition) const
{
    return definition ? _allWindows.GetWindowDetail(*definition, WindowState::Pooled) : nullptr;
}

void WindowManager::PreloadWindows()
{
    if (!PreloadEnabled || !PreloadUserTurnedOn() || _windowsPreloadDone)
        return;
    for (const auto& definition : WindowDefinitions)
        if (definition && definition->PreloadSetting == WindowPreloadSetting::Preload)
            PreloadWindow(definition.Get());
    _windowsPreloadDone = true;
    OnWindowsPreloadedSignal.DispatchGuarded("Windows loaded ahead");
}

void WindowManager::PreloadWindowsAsync(std::function<void()> onFinished, std::function<void(float)> onProgress)
{
    if (!PreloadEnabled || !PreloadUserTurnedOn() || _windowsPreloadDone)
    {
        if (onFinished)
            onFinished();
        return;
    }
    StartRoutine(PreloadRoutine(std::move(onFinished), std::move(onProgress)));
}

engine::Routine WindowManager::PreloadRoutine(std::function<void()> onFinished, std::function<void(float)> onProgress)
{
    co_await engine::NextFrame();
    std::vector<engine::Ref<WindowDefinition>> wanted;
    for (const auto& definition : WindowDefinitions)
        if (definition && definition->PreloadSetting == WindowPreloadSetting::Preload)
            wanted.push_back(definition);
    for (std::size_t i = 0; i < wanted.size(); ++i)
    {
        // Once: somebody may have asked twice.
        PreloadWindowOnce(wanted[i].Get());
        if (onProgress)
            onProgress(static_cast<float>(i + 1) / static_cast<float>(wanted.size()));
        co_await engine::NextFrame();
    }
    _windowsPreloadDone = true;
    OnWindowsPreloadedSignal.DispatchGuarded("Windows loaded ahead");
    if (onFinished)
        onFinished();
}

} // namespace vexa
