#pragma once

#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "view/texts/UniversalTranslation.h"

namespace vexa
{

/// The parts of a toast: an icon, with a title and a description or with one line. A line without a Localize shows
/// plain texts only, and parameters need a UniversalParamProvider beside it.
class InGameNotificationView : public engine::Component
{
public:
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Image> IconBkg;
    engine::Ref<engine::SceneObject> IconTransform;
    engine::Ref<engine::Label> TitleText;
    engine::Ref<engine::Localize> TitleLocalize;
    engine::Ref<engine::Label> DescriptionText;
    engine::Ref<engine::Localize> DescriptionLocalize;
    engine::Ref<engine::Label> InfoText;
    engine::Ref<engine::Localize> InfoLocalize;

    // Parameters come before their term: the text asks for them as soon as the term is there.

    void EnableTitle() { Show(TitleText, true); }
    void DisableTitle() { Show(TitleText, false); }
    void SetTitleText(const std::string& text) { SetText(TitleText, TitleLocalize, text); }
    void SetTitleTerm(const std::string& term) { SetTerm(TitleLocalize, term); }
    void SetTitleUniversalParams(const LocalizeParams& params) { SetParams(TitleLocalize, params); }

    void EnableDescription() { Show(DescriptionText, true); }
    void DisableDescription() { Show(DescriptionText, false); }
    void SetDescriptionText(const std::string& text) { SetText(DescriptionText, DescriptionLocalize, text); }
    void SetDescriptionTerm(const std::string& term) { SetTerm(DescriptionLocalize, term); }
    void SetDescriptionUniversalParams(const LocalizeParams& params) { SetParams(DescriptionLocalize, params); }

    void EnableInfo() { Show(InfoText, true); }
    void DisableInfo() { Show(InfoText, false); }
    void SetInfoText(const std::string& text) { SetText(InfoText, InfoLocalize, text); }
    void SetInfoTerm(const std::string& term) { SetTerm(InfoLocalize, term); }
    void SetInfoUniversalParams(const LocalizeParams& params) { SetParams(InfoLocalize, params); }

    static void Describe(engine::TypeDescription<InGameNotificationView>& type);

private:
    /// The panel's animation fades them in.
    void OnCreated() override;

    static void Show(const engine::Ref<engine::Label>& line, bool shown);
    static void SetText(const engine::Ref<engine::Label>& line, const engine::Ref<engine::Localize>& localize,
                        const std::string& text);
    static void SetTerm(const engine::Ref<engine::Localize>& localize, const std::string& term);
    static void SetParams(const engine::Ref<engine::Localize>& localize, const LocalizeParams& params);
};

class IInGameNotification
{
public:
    virtual ~IInGameNotification() = default;
};

/// A toast that is asked for: knows how to fill a panel.
class AInGameNotification : public IInGameNotification
{
public:
    virtual void Apply(InGameNotificationView& view) const = 0;
};

// One line beside the icon: a text as it is, a term, or a term with its parameters.

class InGameInfoNotification : public AInGameNotification
{
public:
    InGameInfoNotification(std::string infoText, engine::Ref<engine::Sprite> icon)
        : InfoText(std::move(infoText)), Icon(std::move(icon))
    {
    }
    std::string InfoText;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

class LocalizedInGameInfoNotification : public AInGameNotification
{
public:
    LocalizedInGameInfoNotification(std::string infoTerm, engine::Ref<engine::Sprite> icon)
        : InfoTerm(std::move(infoTerm)), Icon(std::move(icon))
    {
    }
    std::string InfoTerm;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

class UniversalInGameInfoNotification : public AInGameNotification
{
public:
    UniversalInGameInfoNotification(UniversalTranslation translation, engine::Ref<engine::Sprite> icon)
        : Translation(std::move(translation)), Icon(std::move(icon))
    {
    }
    UniversalTranslation Translation;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

// A title and a description, in the same three ways.

class InGameNotification : public AInGameNotification
{
public:
    InGameNotification(std::string titleText, std::string descriptionText, const engine::Color& titleColor,
                       engine::Ref<engine::Sprite> icon)
        : TitleText(std::move(titleText)), DescriptionText(std::move(descriptionText)), TitleColor(titleColor),
          Icon(std::move(icon))
    {
    }
    std::string TitleText;
    std::string DescriptionText;
    engine::Color TitleColor;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

class LocalizedInGameNotification : public AInGameNotification
{
public:
    LocalizedInGameNotification(std::string titleTerm, std::string descriptionTerm, const engine::Color& titleColor,
                                engine::Ref<engine::Sprite> icon)
        : TitleTerm(std::move(titleTerm)), DescriptionTerm(std::move(descriptionTerm)), TitleColor(titleColor),
          Icon(std::move(icon))
    {
    }
    std::string TitleTerm;
    std::string DescriptionTerm;
    engine::Color TitleColor;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

class UniversalDescInGameNotification : public AInGameNotification
{
public:
    UniversalDescInGameNotification(std::string titleTerm, UniversalTranslation descriptionTranslation,
                                    const engine::Color& titleColor, engine::Ref<engine::Sprite> icon)
        : DescriptionTranslation(std::move(descriptionTranslation)), TitleTerm(std::move(titleTerm)),
          TitleColor(titleColor), Icon(std::move(icon))
    {
    }
    UniversalTranslation DescriptionTranslation;
    std::string TitleTerm;
    engine::Color TitleColor;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

} // namespace vexa
