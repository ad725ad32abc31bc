#include "view/windows/WindowDetail.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/WindowManager.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

using engine::Value;

namespace
{

/// Calls listeners for the last time. They are gone before the first of them runs, which may open this window again.
template <class... Args>
void CallOnce(engine::Event<Args...>& event, std::string_view where, std::type_identity_t<Args>... args)
{
    engine::Event<Args...> listeners;
    listeners.TakeFrom(event);
    listeners.DispatchGuarded(where, args...);
}

} // namespace

void WindowDetail::SetState(WindowState state)
{
    if (_state == state)
        return;
    _state = state;
    if (auto* controller = WindowController())
        controller->SetState(state);

    if (state == WindowState::Closed || state == WindowState::Pooled)
        CallOnce(OnStateChange, "A window's state", *this);
    else
        OnStateChange.DispatchGuarded("A window's state", *this);
    if (state == WindowState::Opened)
        CallOnce(OnOpened, "An opened window", *this);
    if (state == WindowState::Closing)
    {
        // Whoever waits for one that is closed while it opens would hear of it when somebody else opens it.
        OnOpened.Clear();
        _closeWhenOpened = nullptr;
        CallOnce(OnClosing, "A closing window", *this,
                 _returnData.value_or(WindowReturnData{_definition, _uniqueID, {}}));
    }
}

void WindowDetail::SetFocus(bool hasFocus)
{
    _hasFocus = hasFocus;
    if (auto* controller = WindowController())
        controller->SetHasFocus(hasFocus);
}

void WindowDetail::SetWindowResult(Value result)
{
    _returnData = WindowReturnData{_definition, _uniqueID, std::move(result)};
}

WindowReturnData WindowDetail::TakeReturnData()
{
    return std::exchange(_returnData, std::nullopt).value_or(WindowReturnData{_definition, _uniqueID, {}});
}

void WindowDetail::OnCloseRequest(bool immediately, const Value& result, const WindowClosedCallback& onClosed)
{
    const bool opens =
        _state != WindowState::Opened && _state != WindowState::Closing && WindowController()->GetOpenedWindowDetail();
    if (opens && !immediately)
    {
        if (!_closeWhenOpened)
            _closeWhenOpened = [=, this] { OnCloseRequest(false, result, onClosed); };
        return;
    }
    // A window that is on its way already keeps the result that it was closed with.
    const bool accepted = opens || _state == WindowState::Opened;
    if (accepted)
    {
        SetWindowResult(result);
        if (onClosed)
            OnClosed.Add(engine::Delegate<const WindowReturnData&>(static_cast<WindowDetail*>(nullptr), onClosed));
    }
    if (accepted || immediately)
        WindowCloseRequest.Dispatch(*this, immediately);
}

void WindowDetail::CloseIfAsked()
{
    if (const auto close = std::exchange(_closeWhenOpened, nullptr))
        close();
}

void WindowDetail::OpenBehavior()
{
    auto* controller = WindowController();
    if (!controller)
        return;
    if (_definition->PoolingBehaviour == WindowHidingBehaviour::Deactivate)
        controller->RunHook(&BaseWindowController::ActivateWindow);
    else
        controller->ShowWindowInternal();
}

void WindowDetail::ClosedBehavior(bool onPreload)
{
    auto* controller = WindowController();
    if (!controller)
        return;
    if (_definition->PoolingBehaviour == WindowHidingBehaviour::Deactivate)
        controller->RunHook(&BaseWindowController::DeactivateWindow);
    else
        controller->HideWindowInternal();
    controller->RunHook(&BaseWindowController::OnWindowClosed, onPreload);
}

bool WindowDetail::LoadWindow(const WindowDefinition& definition, engine::SceneObject& parent)
{
    struct LastId
    {
        std::int32_t Value = 0;
    };

    engine::SceneObject* original = engine::Content::Get().FindTemplate(definition.ResourcePath);
    if (!original)
    {
        engine::LogError("Window \"{}\": there is no template \"{}\"", definition.ID, definition.ResourcePath);
        return false;
    }
    engine::SceneObject& root = engine::Instantiate(*original, &parent, {.Inactive = true});
    auto* controller = root.GetComponent<BaseWindowController>();
    if (!controller)
    {
        engine::LogError("Window \"{}\": template \"{}\" has no window controller on its root", definition.ID,
                         definition.ResourcePath);
        engine::DestroyNow(&root);
        return false;
    }
    _rootObject = &root;
    _windowController = controller;
    _definition = &definition;
    _uniqueID = ++engine::Context::Get<LastId>().Value;
    controller->UniqueWindowID = _uniqueID;
    controller->OnCloseRequestSignal.Add(this, &WindowDetail::OnCloseRequest);
    if (definition.PoolingBehaviour == WindowHidingBehaviour::Hide)
        root.SetActive(true);
    return true;
}

void WindowDetail::Clear()
{
    if (auto* controller = WindowController())
        controller->OnCloseRequestSignal.Remove(this, &WindowDetail::OnCloseRequest);
    _rootObject = nullptr;
    _windowController = nullptr;
    _hasFocus = false;
    _state = WindowState::Undefined;
}

void WindowsStorage::AddWindowDetail(WindowDetailHandle detail)
{
    if (std::ranges::find(_details, detail) == _details.end())
        _details.push_back(std::move(detail));
}

void WindowsStorage::RemoveWindowDetail(const WindowDetail& detail)
{
    std::erase_if(_details, [&](const WindowDetailHandle& each) { return each.get() == &detail; });
}

WindowDetailHandle WindowsStorage::GetWindowDetail(const WindowDefinition& definition, WindowState state) const
{
    const auto at =
        std::ranges::find_if(_details, [&](const WindowDetailHandle& each)
                             { return &each->GetWindowDefinition() == &definition && each->State() == state; });
    return at == _details.end() ? nullptr : *at;
}

} // namespace vexa
