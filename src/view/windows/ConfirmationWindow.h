#pragma once

#include "view/texts/UniversalTranslation.h"
#include "view/windows/BaseWindowController.h"

namespace engine
{
class Button;
class Image;
class Localize;
class Sprite;
} // namespace engine

namespace vexa
{

/// What a confirmation window asks and how its two buttons look.
class ConfirmationWindowSetup : public engine::Asset
{
public:
    enum class Position
    {
        Left,
        Right
    };

    ColoredTermSelector TitleTerm;
    engine::Ref<engine::Sprite> IconSprite;
    ColoredTermSelector MainTextTerm;
    Position YesButtonPosition = Position::Right;
    bool YesEnabled = true;
    ColoredTermSelector YesTerm;
    engine::Color YesButtonColor;
    bool NoEnabled = true;
    ColoredTermSelector NoTerm;
    engine::Color NoButtonColor;
    /// The button that the back key presses.
    Position BackPressCall = Position::Left;

    ConfirmationWindowSetup();
    static void Describe(engine::TypeDescription<ConfirmationWindowSetup>& type);
};

/// Asks the player yes or no and closes with true or false. The context of its opening is a ConfirmationWindowSetup, or
/// a plain text that replaces the question alone. Without any setup so far it closes without a result.
class ConfirmationWindowController : public BaseWindowController
{
public:
    engine::Ref<engine::Localize> TitleLocalize;
    engine::Ref<engine::Image> IconImage;
    engine::Ref<engine::Localize> MainTextLocalize;
    engine::Ref<engine::Button> LeftButton;
    engine::Ref<engine::Localize> LeftLocalize;
    engine::Ref<engine::Button> RightButton;
    engine::Ref<engine::Localize> RightLocalize;

    void PrepareToOpenWindow(const engine::Value& context) override;
    void HandleBackKeyPress() override;
    virtual void OnLeftClicked() { Answer(ConfirmationWindowSetup::Position::Left); }
    virtual void OnRightClicked() { Answer(ConfirmationWindowSetup::Position::Right); }

    static void Describe(engine::TypeDescription<ConfirmationWindowController>& type);

protected:
    void OnCreated() override;

private:
    void ShowSetup();
    void Answer(ConfirmationWindowSetup::Position pressed);

    engine::Ref<ConfirmationWindowSetup> _currentSetup;
};

} // namespace vexa
