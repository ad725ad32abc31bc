#pragma once

#include "engine/base/Signal.h"
#include "view/windows/WindowDefinition.h"

namespace engine
{
class RectTransform;
class SceneObject;
} // namespace engine

namespace vexa
{

class BaseWindowController;
class WindowDetail;

enum class WindowState
{
    Undefined,
    Closed,
    Opening,
    Opened,
    Closing,
    Pooled
};

/// Whoever opened a window holds its record by this. It stays valid after the window is gone and then reads Undefined.
using WindowDetailHandle = std::shared_ptr<WindowDetail>;
using WindowClosedCallback = std::function<void(const WindowReturnData&)>;
using WindowOpenedCallback = std::function<void(WindowDetail&)>;

/// The record of one window instance: its state, its result, and the events for the code that opened it.
class WindowDetail : public engine::Object, public std::enable_shared_from_this<WindowDetail>
{
public:
    // Each is called once, then cleared; OnStateChange when the window is closed.
    engine::Event<WindowDetail&> OnOpened;
    engine::Event<WindowDetail&, const WindowReturnData&> OnClosing;
    engine::Event<const WindowReturnData&> OnClosed;
    engine::Event<WindowDetail&> OnStateChange;

    /// The window itself asks to be closed (at once?).
    engine::Signal<WindowDetail&, bool> WindowCloseRequest;

    engine::SceneObject* RootObject() const { return _rootObject.Get(); }
    BaseWindowController* WindowController() const { return _windowController.Get(); }
    const vexa::WindowDefinition& GetWindowDefinition() const { return *_definition; }
    /// Never given out twice in a run; a kept instance keeps it.
    std::int32_t UniqueID() const { return _uniqueID; }

    WindowState State() const { return _state; }
    void SetState(WindowState state);
    bool HasFocus() const { return _hasFocus; }
    void SetFocus(bool hasFocus);

    void SetWindowResult(engine::Value result);
    /// The result, which is forgotten then; without one an empty one.
    WindowReturnData TakeReturnData();

    /// The window is open, and may have asked meanwhile to be closed.
    void CloseIfAsked();

    void OpenBehavior();
    void ClosedBehavior(bool onPreload);

    /// Makes an instance of the definition's template under `parent`; false when there is no such template or no window
    /// controller on its root.
    bool LoadWindow(const vexa::WindowDefinition& definition, engine::SceneObject& parent);
    /// Forgets the instance; definition, id and events stay.
    void Clear();

private:
    void OnCloseRequest(bool immediately, const engine::Value& result, const WindowClosedCallback& onClosed);

    engine::Ref<engine::SceneObject> _rootObject;
    engine::Ref<BaseWindowController> _windowController;
    engine::Ref<const vexa::WindowDefinition> _definition;
    std::optional<WindowReturnData> _returnData;
    std::function<void()> _closeWhenOpened;
    std::int32_t _uniqueID = 0;
    WindowState _state = WindowState::Undefined;
    bool _hasFocus = false;
};

/// Every loaded window instance.
class WindowsStorage
{
public:
    void AddWindowDetail(WindowDetailHandle detail);
    void RemoveWindowDetail(const WindowDetail& detail);
    /// The first instance of a definition in this state, or null.
    WindowDetailHandle GetWindowDetail(const WindowDefinition& definition, WindowState state) const;
    /// A copy, so that the storage may change while it is walked.
    std::vector<WindowDetailHandle> All() const { return _details; }

private:
    std::vector<WindowDetailHandle> _details;
};

} // namespace vexa
