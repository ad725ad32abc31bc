#include "view/toasts/InGameNotification.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

// --- The panel ---

void InGameNotificationView::Show(const engine::Ref<engine::Label>& line, bool shown)
{
    if (line)
        line->GetSceneObject().SetActive(shown);
}

void InGameNotificationView::SetText(const engine::Ref<engine::Label>& line,
                                     const engine::Ref<engine::Localize>& localize, const std::string& text)
{
    if (line)
        line->SetText(text);
    // A term of an earlier toast must not come back with the next language.
    if (localize)
        localize->SetEnabled(false);
}

void InGameNotificationView::SetTerm(const engine::Ref<engine::Localize>& localize, const std::string& term)
{
    if (!localize)
        return;
    localize->SetTerm(term);
    localize->SetEnabled(true);
}

void InGameNotificationView::SetParams(const engine::Ref<engine::Localize>& localize, const LocalizeParams& params)
{
    if (auto* provider = localize ? localize->GetSceneObject().GetComponent<UniversalParamProvider>() : nullptr)
        provider->Params = params;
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
    type.Field("TitleText", &InGameNotificationView::TitleText);
    type.Field("TitleLocalize", &InGameNotificationView::TitleLocalize);
    type.Field("DescriptionText", &InGameNotificationView::DescriptionText);
    type.Field("DescriptionLocalize", &InGameNotificationView::DescriptionLocalize);
    type.Field("InfoText", &InGameNotificationView::InfoText);
    type.Field("InfoLocalize", &InGameNotificationView::InfoLocalize);
}

// --- What it shows ---

namespace
{

void ShowIcon(InGameNotificationView& view, const engine::Ref<engine::Sprite>& icon)
{
    if (!view.Icon)
        return;
    view.Icon->SetEnabled(static_cast<bool>(icon));
    view.Icon->SetSprite(icon);
}

void ShowInfo(InGameNotificationView& view, const engine::Ref<engine::Sprite>& icon)
{
    ShowIcon(view, icon);
    view.DisableTitle();
    view.DisableDescription();
    view.EnableInfo();
}

void ShowTitleAndDescription(InGameNotificationView& view, const engine::Color& titleColor,
                             const engine::Ref<engine::Sprite>& icon)
{
    ShowIcon(view, icon);
    view.DisableInfo();
    view.EnableTitle();
    view.EnableDescription();
    if (view.TitleText)
        view.TitleText->SetColor(titleColor);
}

} // namespace

void InGameInfoNotification::Apply(InGameNotificationView& view) const
{
    ShowInfo(view, Icon);
    view.SetInfoText(InfoText);
}

void LocalizedInGameInfoNotification::Apply(InGameNotificationView& view) const
{
    ShowInfo(view, Icon);
    view.SetInfoTerm(InfoTerm);
}

void UniversalInGameInfoNotification::Apply(InGameNotificationView& view) const
{
    ShowInfo(view, Icon);
    view.SetInfoUniversalParams(Translation.LocalizeParams);
    view.SetInfoTerm(Translation.Term);
}

void InGameNotification::Apply(InGameNotificationView& view) const
{
    ShowTitleAndDescription(view, TitleColor, Icon);
    view.SetTitleText(TitleText);
    view.SetDescriptionText(DescriptionText);
}

void LocalizedInGameNotification::Apply(InGameNotificationView& view) const
{
    ShowTitleAndDescription(view, TitleColor, Icon);
    view.SetTitleTerm(TitleTerm);
    view.SetDescriptionTerm(DescriptionTerm);
}

void UniversalDescInGameNotification::Apply(InGameNotificationView& view) const
{
    ShowTitleAndDescription(view, TitleColor, Icon);
    view.SetTitleTerm(TitleTerm);
    view.SetDescriptionUniversalParams(DescriptionTranslation.LocalizeParams);
    view.SetDescriptionTerm(DescriptionTranslation.Term);
}

} // namespace vexa
