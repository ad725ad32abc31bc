#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// Fades, blocks or lets through taps for everything below it.
class CanvasGroup : public Component
{
public:
    /// Multiplies with the groups above.
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    /// Off, no button below reacts.
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// Off, taps go through to what lies behind.
    bool BlocksTaps() const { return _blocksTaps; }
    void SetBlocksTaps(bool blocks) { _blocksTaps = blocks; }
    /// Groups above do not count here.
    bool IgnoresParentGroups() const { return _ignoresParentGroups; }
    void SetIgnoresParentGroups(bool ignores);

    /// What all groups from this object upwards say together.
    struct Effect
    {
        float Alpha = 1;
        bool Interactable = true;
        bool BlocksTaps = true;
    };
    static Effect On(const SceneObject& object);

    static void Describe(TypeDescription<CanvasGroup>& type);

private:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void Changed();
    void RefreshButtons();

    float _alpha = 1;
    bool _interactable = true;
    bool _blocksTaps = true;
    bool _ignoresParentGroups = false;
};

/// Lets taps reach everything below it, until it is switched off. Without one, taps get through.
class TapReceiver : public Component
{
};

} // namespace engine
