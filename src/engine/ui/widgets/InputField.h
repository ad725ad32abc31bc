#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/ui/widgets/Selectable.h"

#include <string>

namespace engine
{

class Label;
enum class Key;

/// What may be typed.
enum class InputKind
{
    Anything,
    WholeNumber,
    Digits
};

/// One line that the player types. A tap gives it the keyboard, which one field has at a time.
class InputField : public Selectable, public IPointerClickHandler, public IDragHandler
{
public:
    const std::string& Text() const { return _text; }
    /// Tells the listeners when it changes something.
    void SetText(const std::string& text);

    /// Shows the text; one line, not wrapped, aligned to its start. It moves inside its parent to keep the caret in
    /// sight, so put a RectMask there.
    Ref<Label> Display;
    /// Seen while there is no text.
    Ref<SceneObject> Placeholder;
    /// Lies beside the text.
    Ref<RectTransform> Caret;
    /// The target image while the field has the keyboard.
    Ref<Sprite> FocusedSprite;
    /// 0 for no limit.
    int CharacterLimit = 0;
    InputKind Kind = InputKind::Anything;

    void Focus();
    /// Gives the keyboard back; the text stays.
    void Leave();
    bool IsFocused() const { return Focused() == this; }
    /// The field that has the keyboard, or null: a phone shows its keyboard while there is one.
    static InputField* Focused();

    WiredEvent<std::string> OnValueChanged;
    /// Enter, or done on a phone.
    WiredEvent<std::string> OnSubmitted;

    void OnPointerClick(const PointerEvent& pointer) override;
    /// Moves the caret.
    void OnDrag(const PointerEvent& pointer) override;
    bool WantsDrag(const glm::vec2& direction) const override;

    static void Describe(TypeDescription<InputField>& type);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void ShowState(SelectableState state, bool atOnce) override;

private:
    void OnInput();
    void Type(const std::string& typed);
    void Obey(Key key);
    void Replace(std::u32string characters, std::size_t caret);
    void PutCaretAt(const PointerEvent& pointer);
    void ShowText();
    void ShowCaret();
    void OnPressedElsewhere(SceneObject* pressed);

    std::string _text;
    std::size_t _caret = 0;
    float _blink = 0;
    float _shift = 0;
    float _displayStart = 0;
};

} // namespace engine
