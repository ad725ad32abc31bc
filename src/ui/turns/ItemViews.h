#pragma once

#include "engine/base/Delegate.h"
#include "view/screens/ParentViewBehaviour.h"

namespace engine
{
class Button;
class Image;
class Localize;
class Sprite;
} // namespace engine

namespace skarn
{

/// An item in a list: a picture, a name and some words. Each setter is false when the item shows no such thing.
class BaseItemView : public engine::Component
{
public:
    engine::Ref<engine::Image> IconImage;
    engine::Ref<engine::Localize> TitleLocalize;
    engine::Ref<engine::Localize> DescriptionLocalize;

    bool SetIcon(const engine::Ref<engine::Sprite>& icon) const;
    bool SetTitleTerm(const std::string& term) const;
    bool SetDescriptionTerm(const std::string& term) const;

    static void Describe(engine::TypeDescription<BaseItemView>& type);
};

class ClickableBaseItemView : public engine::Component
{
public:
    engine::Ref<engine::Button> Button;

    bool Interactable() const;
    void SetInteractable(bool on) const;
    /// False without a button.
    bool AddListener(const engine::Delegate<>& action) const;
    bool RemoveListener(const engine::Delegate<>& action) const;

    static void Describe(engine::TypeDescription<ClickableBaseItemView>& type);
};

/// A view with a cross. Whoever owns it says what that does.
class ClosableUIView : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<engine::Button> CloseBtn;

    static void Describe(engine::TypeDescription<ClosableUIView>& type);
};

/// For things on the map that have nothing to show.
class DefaultObjectUIView : public engine::Component
{
public:
    static void Describe(engine::TypeDescription<DefaultObjectUIView>&) {}
};

} // namespace skarn
