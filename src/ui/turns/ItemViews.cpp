#include "ui/turns/ItemViews.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"

namespace skarn
{
namespace
{

bool SetTerm(const engine::Ref<engine::Localize>& text, const std::string& term)
{
    if (text)
        text->SetTerm(term);
    return static_cast<bool>(text);
}

} // namespace

bool BaseItemView::SetIcon(const engine::Ref<engine::Sprite>& icon) const
{
    if (IconImage)
        IconImage->SetSprite(icon);
    return static_cast<bool>(IconImage);
}

bool BaseItemView::SetTitleTerm(const std::string& term) const
{
    return SetTerm(TitleLocalize, term);
}

bool BaseItemView::SetDescriptionTerm(const std::string& term) const
{
    return SetTerm(DescriptionLocalize, term);
}

void BaseItemView::Describe(engine::TypeDescription<BaseItemView>& type)
{
    type.Field("IconImage", &BaseItemView::IconImage);
    type.Field("TitleLocalize", &BaseItemView::TitleLocalize);
    type.Field("DescriptionLocalize", &BaseItemView::DescriptionLocalize);
}

bool ClickableBaseItemView::Interactable() const
{
    return Button && Button->Interactable();
}

void ClickableBaseItemView::SetInteractable(bool on) const
{
    if (Button)
        Button->SetInteractable(on);
}

bool ClickableBaseItemView::AddListener(const engine::Delegate<>& action) const
{
    if (!Button || !action)
        return false;
    Button->OnClick.Add(action);
    return true;
}

bool ClickableBaseItemView::RemoveListener(const engine::Delegate<>& action) const
{
    if (!Button || !action)
        return false;
    Button->OnClick.Remove(action);
    return true;
}

void ClickableBaseItemView::Describe(engine::TypeDescription<ClickableBaseItemView>& type)
{
    type.Field("Button", &ClickableBaseItemView::Button);
}

void ClosableUIView::Describe(engine::TypeDescription<ClosableUIView>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("CloseBtn", &ClosableUIView::CloseBtn);
}

} // namespace skarn
