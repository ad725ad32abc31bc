#include "engine/ui/widgets/InputField.h"

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Utf8.h"
#include "engine/graphics/Sprite.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{

/// The caret is seen for so long and then not.
constexpr float BlinkTime = 0.5f;

struct Keyboard
{
    Ref<InputField> Owner;
};

bool Suits(InputKind kind, char32_t character, std::size_t place)
{
    if (character < ' ' || character == 0x7F)
        return false;
    if (kind == InputKind::Anything)
        return true;
    return (character >= '0' && character <= '9') || (kind == InputKind::WholeNumber && character == '-' && place == 0);
}

} // namespace

InputField* InputField::Focused()
{
    return Context::Get<Keyboard>().Owner.Get();
}

void InputField::SetText(const std::string& text)
{
    std::u32string characters;
    for (const char32_t character : FromUtf8(text))
        if (Suits(Kind, character, characters.size()))
            characters += character;
    Replace(characters, characters.size());
}

void InputField::Replace(std::u32string characters, std::size_t caret)
{
    if (CharacterLimit > 0 && characters.size() > static_cast<std::size_t>(CharacterLimit))
        characters.resize(static_cast<std::size_t>(CharacterLimit));
    _caret = std::min(caret, characters.size());
    const std::string text = ToUtf8(characters);
    const bool isNew = text != _text;
    _text = text;
    _blink = 0;
    if (IsActiveAndEnabled())
        ShowText();
    if (isNew)
        OnValueChanged.Invoke("Input field " + Name(), _text);
}

void InputField::Focus()
{
    if (IsFocused() || !IsActiveAndEnabled() || !IsInteractable())
        return;
    if (InputField* other = Focused())
        other->Leave();
    Context::Get<Keyboard>().Owner = this;
    Pointers::Get().Pressed.Add(this, &InputField::OnPressedElsewhere);
    Input::Get().Arrived.Add(this, &InputField::OnInput);
    _blink = 0;
    Refresh(true);
    ShowText();
}

void InputField::Leave()
{
    if (!IsFocused())
        return;
    Context::Get<Keyboard>().Owner = nullptr;
    Pointers::Get().Pressed.Remove(this, &InputField::OnPressedElsewhere);
    Input::Get().Arrived.Remove(this, &InputField::OnInput);
    Refresh(true);
    ShowCaret();
}

void InputField::OnPressedElsewhere(SceneObject* pressed)
{
    if (!pressed || !pressed->IsWithin(GetSceneObject()))
        Leave();
}

void InputField::OnPointerClick(const PointerEvent& pointer)
{
    // First, because a long text moves when the field gets the keyboard.
    PutCaretAt(pointer);
    // Whoever taps a number wants another one, and deletes this first.
    if (Kind != InputKind::Anything && !IsFocused())
        _caret = _text.size();
    Focus();
}

bool InputField::WantsDrag(const glm::vec2& direction) const
{
    return IsFocused() && std::abs(direction.x) > std::abs(direction.y);
}

void InputField::OnDrag(const PointerEvent& pointer)
{
    PutCaretAt(pointer);
}

void InputField::PutCaretAt(const PointerEvent& pointer)
{
    const auto point = Display ? Display->Area().ScreenToLocal(pointer.Position) : std::nullopt;
    if (!point)
        return;
    _caret = Display->Layout().CharacterAt(point->x - Display->Area().GetRect().x);
    _blink = 0;
    ShowText();
}

void InputField::OnEnabled()
{
    Selectable::OnEnabled();
    if (Display)
    {
        // What is typed is shown as it is.
        Display->SetUsesMarkup(false);
        Display->SetWraps(false);
        _displayStart = Display->Area().AnchoredPosition().x - _shift;
    }
    ShowText();
}

void InputField::OnDisabled()
{
    Leave();
    Selectable::OnDisabled();
}

void InputField::ShowState(SelectableState state, bool atOnce)
{
    Selectable::ShowState(state, atOnce);
    if (auto* image = dynamic_cast<Image*>(TargetGraphic()); image && FocusedSprite && IsActiveAndEnabled())
        image->SetStateSprite(IsFocused() ? FocusedSprite : Ref<Sprite>());
}

void InputField::OnFrame()
{
    if (!IsFocused())
        return;
    _blink += Clock::Get().UnscaledDeltaTime();
    ShowCaret();
}

void InputField::OnInput()
{
    if (!IsInteractable())
        Leave();
    const std::vector<Keystroke> typed = Input::Get().Typed();
    for (std::size_t i = 0; i < typed.size() && IsFocused(); ++i)
        if (typed[i].Pressed)
            Obey(*typed[i].Pressed);
        else
            Type(typed[i].Text);
}

void InputField::Type(const std::string& typed)
{
    std::u32string characters = FromUtf8(_text);
    std::size_t caret = std::min(_caret, characters.size());
    for (const char32_t character : FromUtf8(typed))
        if (Suits(Kind, character, caret) &&
            (CharacterLimit <= 0 || characters.size() < static_cast<std::size_t>(CharacterLimit)))
            characters.insert(caret++, 1, character);
    Replace(std::move(characters), caret);
}

void InputField::Obey(Key key)
{
    std::u32string characters = FromUtf8(_text);
    const std::size_t caret = std::min(_caret, characters.size());
    if (key == Key::Backspace && caret > 0)
        Replace(characters.erase(caret - 1, 1), caret - 1);
    else if (key == Key::Delete && caret < characters.size())
        Replace(characters.erase(caret, 1), caret);
    else if (key == Key::Left && caret > 0)
        Replace(characters, caret - 1);
    else if (key == Key::Right)
        Replace(characters, caret + 1);
    else if (key == Key::Home)
        Replace(characters, 0);
    else if (key == Key::End)
        Replace(characters, characters.size());

    if (key == Key::Enter)
    {
        Leave();
        OnSubmitted.Invoke("Input field " + Name(), _text);
    }
    else if (key == Key::Back)
    {
        Leave();
        Input::Get().Take(key);
    }
}

void InputField::ShowText()
{
    if (Display)
        Display->SetText(_text);
    if (Placeholder)
        Placeholder->SetActive(_text.empty());
    ShowCaret();
}

void InputField::ShowCaret()
{
    if (Caret)
        Caret->GetSceneObject().SetActive(IsFocused() && std::fmod(_blink, 2 * BlinkTime) < BlinkTime);
    RectTransform* view = Display ? Display->Area().ParentRect() : nullptr;
    if (!view)
        return;

    // A long text moves under the caret instead of leaving the field, and shows its start when it is left alone.
    RectTransform& area = Display->Area();
    const TextLayout& layout = Display->Layout();
    const float along = layout.CaretAt(_caret);
    const float start = area.LocalPosition().x + area.GetRect().x - _shift;
    const Rect seen = view->GetRect();
    const float width = Caret ? Caret->Size().x : 0;
    const float textLeft = layout.Lines().empty() ? 0 : layout.Lines().front().Left;
    _shift = std::min(_shift, seen.x + seen.width - width - start - along);
    _shift = std::min(std::max(_shift, seen.x - start - along), std::max(seen.x - start - textLeft, 0.0f));
    if (!IsFocused())
        _shift = 0;
    area.SetAnchoredPosition({_displayStart + _shift, area.AnchoredPosition().y});
    if (Caret)
    {
        // Between two letters, but never half outside of the field.
        const float left =
            std::clamp(start + _shift + along - width / 2, seen.x, seen.x + std::max(seen.width - width, 0.0f));
        Caret->SetLocalPosition({left + Caret->Pivot().x * width, Caret->LocalPosition().y, 0});
    }
}

} // namespace engine
