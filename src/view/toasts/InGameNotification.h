#pragma once

#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "view/texts/UniversalTranslation.h"

#include <variant>

namespace vexa
{

/// What a line of a toast says: a text as it is, or a term with its parameters.
using NotificationText = std::variant<std::string, UniversalTranslation>;

/// The parts of a toast: an icon, with a title and a description or with one line.
class InGameNotificationView : public engine::Component
{
public:
    struct Line
    {
        engine::Ref<engine::Label> Text;
        /// Without one the line shows plain texts only.
        engine::Ref<engine::Localize> Localize;

        /// Hides the line when there is nothing to say.
        void Show(const NotificationText* text) const;
        static void Describe(engine::TypeDescription<Line>& type);
    };

    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Image> IconBkg;
    engine::Ref<engine::SceneObject> IconTransform;
    Line Title;
    Line Description;
    Line Info;

    static void Describe(engine::TypeDescription<InGameNotificationView>& type);

private:
    /// The panel's animation fades them in.
    void OnCreated() override;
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

/// One line beside the icon.
class InGameInfoNotification : public AInGameNotification
{
public:
    InGameInfoNotification(NotificationText info, engine::Ref<engine::Sprite> icon)
        : Info(std::move(info)), Icon(std::move(icon))
    {
    }
    NotificationText Info;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

/// A title and a description.
class InGameNotification : public AInGameNotification
{
public:
    InGameNotification(NotificationText title, NotificationText description, const engine::Color& titleColor,
                       engine::Ref<engine::Sprite> icon)
        : Title(std::move(title)), Description(std::move(description)), TitleColor(titleColor), Icon(std::move(icon))
    {
    }
    NotificationText Title;
    NotificationText Description;
    engine::Color TitleColor;
    engine::Ref<engine::Sprite> Icon;
    void Apply(InGameNotificationView& view) const override;
};

} // namespace vexa
