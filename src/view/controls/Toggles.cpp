#include "view/controls/Toggles.h"

#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace vexa
{

// --- States ---

void StatePresetApply::ApplyTo(engine::Object* target) const
{
    if (auto* behaviour = dynamic_cast<StatePresetBehaviour*>(target))
        behaviour->Apply();
}

namespace
{

void ApplyAll(const std::vector<std::shared_ptr<AStateValuePreset>>& presets, engine::Object* target)
{
    for (const auto& preset : presets)
        if (preset && target)
            preset->ApplyTo(target);
}

} // namespace

void ObjectStatePreset::Apply() const
{
    ApplyAll(ValuePresets, Target.Get());
}

void ObjectStatePreset::Describe(engine::TypeDescription<ObjectStatePreset>& type)
{
    type.Field("Target", &ObjectStatePreset::Target);
    type.Field("ValuePresets", &ObjectStatePreset::ValuePresets);
}

void StatePreset::Apply() const
{
    for (const ObjectStatePreset& preset : ObjectPresets)
        preset.Apply();
}

void StatePreset::Describe(engine::TypeDescription<StatePreset>& type)
{
    type.Field("Description", &StatePreset::Description);
    type.Field("ObjectPresets", &StatePreset::ObjectPresets);
}

void StatePresetBehaviour::Describe(engine::TypeDescription<StatePresetBehaviour>& type)
{
    type.Field("StatePreset", &StatePresetBehaviour::StatePreset);
    type.Method("Apply", &StatePresetBehaviour::Apply);
}

void ObjectToggleStatePreset::SetState(bool state) const
{
    ApplyAll(state ? OnStateValuePresets : OffStateValuePresets, Target.Get());
}

void ObjectToggleStatePreset::Describe(engine::TypeDescription<ObjectToggleStatePreset>& type)
{
    type.Field("Target", &ObjectToggleStatePreset::Target);
    type.Field("OnStateValuePresets", &ObjectToggleStatePreset::OnStateValuePresets);
    type.Field("OffStateValuePresets", &ObjectToggleStatePreset::OffStateValuePresets);
}

void ToggleObjectState::Describe(engine::TypeDescription<ToggleObjectState>& type)
{
    type.Field("Preset", &ToggleObjectState::Preset);
    type.Property("State", &ToggleObjectState::State, &ToggleObjectState::SetState);
}

void ToggleState::UpdateState()
{
    for (const ObjectToggleStatePreset& object : Objects)
        object.SetState(State());
}

void ToggleState::Describe(engine::TypeDescription<ToggleState>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("Description", &ToggleState::Description);
    type.Field("Objects", &ToggleState::Objects);
}

// --- Toggles ---

void AToggleableBehaviour::Describe(engine::TypeDescription<AToggleableBehaviour>& type)
{
    type.Method("SetState", &AToggleableBehaviour::SetState);
}

void ToggleBehaviour::UpdateState()
{
    if (TargetBehaviour)
        TargetBehaviour->SetEnabled(State());
}

void ToggleBehaviour::Describe(engine::TypeDescription<ToggleBehaviour>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("TargetBehaviour", &ToggleBehaviour::TargetBehaviour);
}

void ToggleAnimator::SetState(bool state)
{
    const bool turnsOn = state && !State();
    AToggleableBehaviour::SetState(state);
    if (turnsOn && RestartAnimWhenTurnedOn && TargetAnimator)
        TargetAnimator->Play(StateName);
}

void ToggleAnimator::UpdateState()
{
    if (TargetAnimator)
        TargetAnimator->SetEnabled(State());
}

void ToggleAnimator::Describe(engine::TypeDescription<ToggleAnimator>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("TargetAnimator", &ToggleAnimator::TargetAnimator);
    type.Field("RestartAnimWhenTurnedOn", &ToggleAnimator::RestartAnimWhenTurnedOn);
    type.Field("StateName", &ToggleAnimator::StateName);
}

void ToggleSceneObject::UpdateState()
{
    if (OnObject)
        OnObject->SetActive(State());
    if (OffObject)
        OffObject->SetActive(!State());
}

void ToggleSceneObject::Describe(engine::TypeDescription<ToggleSceneObject>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("OnObject", &ToggleSceneObject::OnObject);
    type.Field("OffObject", &ToggleSceneObject::OffObject);
}

void AToggleGraphic::UpdateState()
{
    if (!Graphic)
        Graphic = FindGraphic();
    if (!Graphic)
        return;
    const bool visible = State() ? VisibleOnState : VisibleOffState;
    Graphic->SetEnabled(visible);
    if (!visible)
        return;
    ShowMore(*Graphic);
    if (const engine::Color* color = ChangeColor ? LookColor() : nullptr)
        Graphic->SetColor(*color);
}

void AToggleGraphic::Describe(engine::TypeDescription<AToggleGraphic>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("VisibleOnState", &AToggleGraphic::VisibleOnState);
    type.Field("VisibleOffState", &AToggleGraphic::VisibleOffState);
    type.Field("ChangeColor", &AToggleGraphic::ChangeColor);
    type.Field("Graphic", &AToggleGraphic::Graphic);
}

void ToggleText::Describe(engine::TypeDescription<ToggleText>& type)
{
    type.Extends<AToggleGraphic>();
    type.Field("OnStateColor", &ToggleText::OnStateColor);
    type.Field("OffStateColor", &ToggleText::OffStateColor);
}

const engine::Color* ToggleTextStyle::LookColor() const
{
    const auto& style = State() ? OnColor : OffColor;
    return style ? &style->Color : nullptr;
}

void ToggleTextStyle::Describe(engine::TypeDescription<ToggleTextStyle>& type)
{
    type.Extends<AToggleGraphic>();
    type.Field("OnColor", &ToggleTextStyle::OnColor);
    type.Field("OffColor", &ToggleTextStyle::OffColor);
}

void ToggleImage::ShowMore(engine::Graphic& graphic)
{
    if (auto* image = dynamic_cast<engine::Image*>(&graphic); image && ChangeSprite)
        image->SetSprite(State() ? OnSprite : OffSprite);
}

void ToggleImage::Describe(engine::TypeDescription<ToggleImage>& type)
{
    type.Extends<ToggleText>();
    type.Field("ChangeSprite", &ToggleImage::ChangeSprite);
    type.Field("OnSprite", &ToggleImage::OnSprite);
    type.Field("OffSprite", &ToggleImage::OffSprite);
}

void ToggleImageStyle::ShowMore(engine::Graphic& graphic)
{
    const auto& style = State() ? OnSprite : OffSprite;
    if (auto* image = dynamic_cast<engine::Image*>(&graphic); image && ChangeSprite && style)
        image->SetSprite(style->Sprite);
}

void ToggleImageStyle::Describe(engine::TypeDescription<ToggleImageStyle>& type)
{
    type.Extends<ToggleTextStyle>();
    type.Field("ChangeSprite", &ToggleImageStyle::ChangeSprite);
    type.Field("OnSprite", &ToggleImageStyle::OnSprite);
    type.Field("OffSprite", &ToggleImageStyle::OffSprite);
}

// --- Several at once ---

void ToggleItems::SetToggleableAt(int index, bool state)
{
    if (const auto& item = Items.at(static_cast<std::size_t>(index)))
        item->SetState(state);
}

void ToggleItems::UpdateState()
{
    for (std::size_t i = 0; i < Items.size(); ++i)
        SetToggleableAt(static_cast<int>(i), State());
}

void ToggleSwitch::Describe(engine::TypeDescription<ToggleSwitch>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("Switch", &ToggleSwitch::Switch);
}

void ToggleItems::Describe(engine::TypeDescription<ToggleItems>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("Items", &ToggleItems::Items);
}

void ToggleItemsGroup::Setup(bool state, int startIndex, int count)
{
    StartIndex = startIndex;
    Count = count;
    SetState(state);
}

void ToggleItemsGroup::UpdateState()
{
    const int size = static_cast<int>(Items.size());
    const int end = Count < 0 ? size : StartIndex + Count;
    for (int i = 0; i < size; ++i)
        SetToggleableAt(i, i >= StartIndex && i < end);
}

void ToggleItemsGroup::Describe(engine::TypeDescription<ToggleItemsGroup>& type)
{
    type.Extends<ToggleItems>();
    type.Field("StartIndex", &ToggleItemsGroup::StartIndex);
    type.Field("Count", &ToggleItemsGroup::Count);
}

bool Togglable::SetVisibleState(VisibilityChange change) const
{
    const bool shown = change == VisibilityChange::Activate || change == VisibilityChange::Enable;
    switch (change)
    {
    case VisibilityChange::Ignore:
        return true;
    case VisibilityChange::Activate:
    case VisibilityChange::Deactivate:
        if (Object)
            Object->SetActive(shown);
        return shown;
    case VisibilityChange::Enable:
    case VisibilityChange::Disable:
        if (Image)
            Image->SetEnabled(shown);
        if (Text)
            Text->SetEnabled(shown);
        return shown;
    }
    throw std::out_of_range("change");
}

void Togglable::SetState(bool state) const
{
    if (ChangeVisibility && !SetVisibleState(state ? OnStateSet : OffStateSet))
        return;
    const auto& sprite = state ? OnSprite : OffSprite;
    const auto& color = state ? OnColor : OffColor;
    if (Image && ChangeSprite && sprite)
        Image->SetSprite(sprite->Sprite);
    if (Image && ChangeColor && color)
        Image->SetColor(color->Color);
    if (Text && ChangeColor && color)
        Text->SetColor(color->Color);
}

void Togglable::Describe(engine::TypeDescription<Togglable>& type)
{
    type.Field("Object", &Togglable::Object);
    type.Field("Image", &Togglable::Image);
    type.Field("Text", &Togglable::Text);
    type.Field("ChangeVisibility", &Togglable::ChangeVisibility);
    type.Field("OnStateSet", &Togglable::OnStateSet);
    type.Field("OffStateSet", &Togglable::OffStateSet);
    type.Field("ChangeSprite", &Togglable::ChangeSprite);
    type.Field("OnSprite", &Togglable::OnSprite);
    type.Field("OffSprite", &Togglable::OffSprite);
    type.Field("ChangeColor", &Togglable::ChangeColor);
    type.Field("OnColor", &Togglable::OnColor);
    type.Field("OffColor", &Togglable::OffColor);
}

void ToggleList::UpdateState()
{
    for (const Togglable& toggle : Toggles)
        toggle.SetState(State());
    for (const auto& toggle : ToggleableBehaviours)
        if (toggle)
            toggle->SetState(State());
}

void ToggleList::Describe(engine::TypeDescription<ToggleList>& type)
{
    type.Extends<AToggleableBehaviour>();
    type.Field("ToggleID", &ToggleList::ToggleID);
    type.Field("Toggles", &ToggleList::Toggles);
    type.Field("ToggleableBehaviours", &ToggleList::ToggleableBehaviours);
}

} // namespace vexa
