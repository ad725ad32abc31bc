#include "view/windows/ConfirmationWindow.h"

#include "engine/describe/TypeDescription.h"
#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace vexa
{

namespace
{

engine::Color Hex(const char* digits)
{
    return *engine::Color::FromHex(digits);
}

/// A text without a term leaves no gap, nor what another question said there.
void ShowText(engine::Localize* text, const ColoredTermSelector& term)
{
    term.ApplyTo(text);
    if (text)
        text->GetSceneObject().SetActive(!term.Term.empty());
}

void ShowButton(engine::Button* button, engine::Localize* label, const ColoredTermSelector& term, engine::Color color,
                bool enabled)
{
    term.ApplyTo(label);
    if (!button)
        return;
    if (auto* image = button->GetSceneObject().GetComponent<engine::Image>())
        image->SetColor(color);
    button->GetSceneObject().SetActive(enabled);
}

} // namespace

ConfirmationWindowSetup::ConfirmationWindowSetup()
    : MainTextTerm(false, engine::Color::Black(), false, Hex("CACACAFF")),
      YesTerm(true, Hex("325800FF"), true, Hex("D7FF7CDA")), YesButtonColor(Hex("98E800FF")),
      NoTerm(true, Hex("4F1500FF"), true, Hex("FFAA7CDA")), NoButtonColor(Hex("FF6400FF"))
{
}

void ConfirmationWindowSetup::Describe(engine::TypeDescription<ConfirmationWindowSetup>& type)
{
    type.Field("TitleTerm", &ConfirmationWindowSetup::TitleTerm);
    type.Field("IconSprite", &ConfirmationWindowSetup::IconSprite);
    type.Field("MainTextTerm", &ConfirmationWindowSetup::MainTextTerm);
    type.Field("YesButtonPosition", &ConfirmationWindowSetup::YesButtonPosition);
    type.Field("YesEnabled", &ConfirmationWindowSetup::YesEnabled);
    type.Field("YesTerm", &ConfirmationWindowSetup::YesTerm);
    type.Field("YesButtonColor", &ConfirmationWindowSetup::YesButtonColor);
    type.Field("NoEnabled", &ConfirmationWindowSetup::NoEnabled);
    type.Field("NoTerm", &ConfirmationWindowSetup::NoTerm);
    type.Field("NoButtonColor", &ConfirmationWindowSetup::NoButtonColor);
    type.Field("BackPressCall", &ConfirmationWindowSetup::BackPressCall);
}

void ConfirmationWindowController::OnCreated()
{
    BaseWindowController::OnCreated();
    // Taps reach them only while the window is shown.
    if (LeftButton)
        LeftButton->OnClick.Add(this, &ConfirmationWindowController::OnLeftClicked);
    if (RightButton)
        RightButton->OnClick.Add(this, &ConfirmationWindowController::OnRightClicked);
}

void ConfirmationWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    if (auto* setup = context.As<ConfirmationWindowSetup>())
    {
        _currentSetup = setup;
        ShowSetup();
    }
    else if (const auto text = context.AsText(); text && MainTextLocalize)
    {
        // Else it would write its own term again.
        MainTextLocalize->SetEnabled(false);
        engine::SceneObject& object = MainTextLocalize->GetSceneObject();
        object.SetActive(true);
        if (auto* label = object.GetComponent<engine::Label>())
            label->SetText(*text);
    }
}

void ConfirmationWindowController::ShowSetup()
{
    const ConfirmationWindowSetup& setup = *_currentSetup;
    if (IconImage)
    {
        IconImage->SetSprite(setup.IconSprite);
        IconImage->SetEnabled(static_cast<bool>(setup.IconSprite));
    }
    ShowText(TitleLocalize.Get(), setup.TitleTerm);
    ShowText(MainTextLocalize.Get(), setup.MainTextTerm);

    const bool yesIsLeft = setup.YesButtonPosition == ConfirmationWindowSetup::Position::Left;
    auto* yes = yesIsLeft ? LeftButton.Get() : RightButton.Get();
    auto* no = yesIsLeft ? RightButton.Get() : LeftButton.Get();
    ShowButton(yes, (yesIsLeft ? LeftLocalize : RightLocalize).Get(), setup.YesTerm, setup.YesButtonColor,
               setup.YesEnabled);
    ShowButton(no, (yesIsLeft ? RightLocalize : LeftLocalize).Get(), setup.NoTerm, setup.NoButtonColor,
               setup.NoEnabled);
}

void ConfirmationWindowController::Answer(ConfirmationWindowSetup::Position pressed)
{
    if (_currentSetup)
        CloseWindow(pressed == _currentSetup->YesButtonPosition);
    else
        CloseWindow();
}

void ConfirmationWindowController::HandleBackKeyPress()
{
    if (_currentSetup && _currentSetup->BackPressCall == ConfirmationWindowSetup::Position::Right)
        OnRightClicked();
    else
        OnLeftClicked();
}

void ConfirmationWindowController::Describe(engine::TypeDescription<ConfirmationWindowController>& type)
{
    type.Extends<BaseWindowController>();
    type.Field("TitleLocalize", &ConfirmationWindowController::TitleLocalize);
    type.Field("IconImage", &ConfirmationWindowController::IconImage);
    type.Field("MainTextLocalize", &ConfirmationWindowController::MainTextLocalize);
    type.Field("LeftButton", &ConfirmationWindowController::LeftButton);
    type.Field("LeftLocalize", &ConfirmationWindowController::LeftLocalize);
    type.Field("RightButton", &ConfirmationWindowController::RightButton);
    type.Field("RightLocalize", &ConfirmationWindowController::RightLocalize);
}

} // namespace vexa
