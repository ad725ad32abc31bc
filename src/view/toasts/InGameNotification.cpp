#include "view/toasts/InGameNotification.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{
namespace
{

void ShowIcon(const InGameNotificationView& view, const engine::Ref<engine::Sprite>& icon)
{
    if (!view.Icon)
        return;
    view.Icon->SetEnabled(static_cast<bool>(icon));
    view.Icon->SetSprite(icon);
}

} // namespace

void InGameNotificationView::Line::Show(const NotificationText* text) const
{
    if (!Text)
        return;
    Text->GetSceneObject().SetActive(text != nullptr);
    if (!text)
        return;
    if (const auto* plain = std::get_if<std::string>(text))
    {
        // A term of an earlier toast must not come back with the next language.
        if (Localize)
            Localize->SetEnabled(false);
        Text->SetText(*plain);
        return;
    }
    if (Localize)
        std::get<UniversalTranslation>(*text).ShowOn(*Localize);
}

void InGameNotificationView::Line::Describe(engine::TypeDescription<Line>& type)
{
    type.Field("Text", &Line::Text);
    type.Field("Localize", &Line::Localize);
}

void InGameNotificationView::OnCreated()
{
    for (const auto& image : {Icon, IconBkg})
        if (image)
            image->SetAlpha(0);
}

void InGameNotificationView::Describe(engine::TypeDescription<InGameNotificationView>& type)
{
    type.Field("Icon", &InGameNotificationView::Icon);
    type.Field("IconBkg", &InGameNotificationView::IconBkg);
    type.Field("IconTransform", &InGameNotificationView::IconTransform);
    type.Field("Title", &InGameNotificationView::Title);
    type.Field("Description", &InGameNotificationView::Description);
    type.Field("Info", &InGameNotificationView::Info);
}

void InGameInfoNotification::Apply(InGameNotificationView& view) const
{
    ShowIcon(view, Icon);
    view.Title.Show(nullptr);
    view.Description.Show(nullptr);
    view.Info.Show(&Info);
}

void InGameNotification::Apply(InGameNotificationView& view) const
{
    ShowIcon(view, Icon);
    view.Info.Show(nullptr);
    view.Title.Show(&Title);
    view.Description.Show(&Description);
    if (view.Title.Text)
        view.Title.Text->SetColor(TitleColor);
}

} // namespace vexa
