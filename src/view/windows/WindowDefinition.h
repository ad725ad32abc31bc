#pragma once

#include "engine/base/Value.h"
#include "engine/content/Asset.h"

#include <string>

namespace vexa
{

enum class WindowPreloadSetting
{
    Preload,       ///< Loaded ahead of time and kept after closing.
    LoadAndStore,  ///< Loaded at the first opening and kept after closing.
    LoadAndDestroy ///< Loaded at each opening and destroyed after closing.
};

/// What becomes of a kept window while it is closed.
enum class WindowHidingBehaviour
{
    Hide,      ///< Stays active and is hidden through its controller.
    Deactivate ///< Its root object is deactivated.
};

/// A kind of window: its name, its template and how instances are kept.
class WindowDefinition : public engine::Asset
{
public:
    std::string ID;
    /// Name of the window's template.
    std::string ResourcePath;
    WindowPreloadSetting PreloadSetting = WindowPreloadSetting::LoadAndDestroy;
    WindowHidingBehaviour PoolingBehaviour = WindowHidingBehaviour::Hide;

    static void Describe(engine::TypeDescription<WindowDefinition>& type);
};

/// A fixed result that a designer gives a window, for the back key.
class ACustomReturnValue : public engine::Asset
{
public:
    virtual engine::Value GetValue() const = 0;
};

template <class T>
class TCustomReturnValue : public ACustomReturnValue
{
public:
    T Value{};
    engine::Value GetValue() const override { return Value; }
    static void Describe(engine::TypeDescription<TCustomReturnValue>& type)
    {
        type.Field("Value", &TCustomReturnValue::Value);
    }
};
using BoolReturnValue = TCustomReturnValue<bool>;
using IntReturnValue = TCustomReturnValue<std::int32_t>;
using StringReturnValue = TCustomReturnValue<std::string>;

/// What a closed window leaves to the one who opened it.
struct WindowReturnData
{
    engine::Ref<const vexa::WindowDefinition> WindowDefinition;
    std::int32_t UniqueID = 0;
    engine::Value Result;
};

} // namespace vexa
