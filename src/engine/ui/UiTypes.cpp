#include "engine/ui/UiTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/Masks.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"

namespace engine
{

void RectTransform::Describe(TypeDescription<RectTransform>& type)
{
    type.Property("AnchorMin", &RectTransform::AnchorMin, &RectTransform::SetAnchorMin);
    type.Property("AnchorMax", &RectTransform::AnchorMax, &RectTransform::SetAnchorMax);
    type.Property("Pivot", &RectTransform::Pivot, &RectTransform::SetPivot);
    type.Property("Size", &RectTransform::SizeDelta, &RectTransform::SetSizeDelta);
    type.Property("Position", &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition);
    type.Property("Depth", &RectTransform::Depth, &RectTransform::SetDepth);
    type.Property("Rotation", &RectTransform::LocalRotation, &RectTransform::SetLocalRotation);
    type.Property("Scale", &RectTransform::LocalScale, &RectTransform::SetLocalScale);
    type.Property("Anchor", &RectTransform::NoAnchor, &RectTransform::SetAnchor);
    type.Property("Margins", &RectTransform::NoMargins, &RectTransform::SetMargins);
}

void Canvas::Describe(TypeDescription<Canvas>& type)
{
    type.Property("Mode", &Canvas::Mode, &Canvas::SetMode);
    type.Property("Camera", &Canvas::WorldCamera, &Canvas::SetWorldCamera);
    type.Property("PlaneDistance", &Canvas::PlaneDistance, &Canvas::SetPlaneDistance);
    type.Property("Order", &Canvas::Order, &Canvas::SetOrder);
    type.Property("OverridesOrder", &Canvas::OverridesOrder, &Canvas::SetOverridesOrder);
}

void CanvasScaler::Describe(TypeDescription<CanvasScaler>& type)
{
    type.Property("Fit", &CanvasScaler::Fit, &CanvasScaler::SetFit);
    type.Property("ReferenceSize", &CanvasScaler::ReferenceSize, &CanvasScaler::SetReferenceSize);
    type.Property("TabletHeight", &CanvasScaler::TabletHeight, &CanvasScaler::SetTabletHeight);
    type.Property("Match", &CanvasScaler::Match, &CanvasScaler::SetMatch);
    type.Property("PixelsPerUnit", &CanvasScaler::PixelsPerUnit, &CanvasScaler::SetPixelsPerUnit);
}

void CanvasGroup::Describe(TypeDescription<CanvasGroup>& type)
{
    type.Property("Alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
    type.Property("Interactable", &CanvasGroup::Interactable, &CanvasGroup::SetInteractable);
    type.Property("BlocksTaps", &CanvasGroup::BlocksTaps, &CanvasGroup::SetBlocksTaps);
    type.Property("IgnoresParentGroups", &CanvasGroup::IgnoresParentGroups, &CanvasGroup::SetIgnoresParentGroups);
}

void PictureMask::Describe(TypeDescription<PictureMask>& type)
{
    type.Property("ShowsPicture", &PictureMask::ShowsPicture, &PictureMask::SetShowsPicture);
}

void Graphic::Describe(TypeDescription<Graphic>& type)
{
    type.Property("Color", &Graphic::GetColor, &Graphic::SetColor);
    type.Property("Material", &Graphic::GetMaterial, &Graphic::SetMaterial);
    type.Property("TakesTaps", &Graphic::TakesTaps, &Graphic::SetTakesTaps);
}

void Image::Describe(TypeDescription<Image>& type)
{
    type.Extends<Graphic>();
    type.Property("Sprite", &Image::GetSprite, &Image::SetSprite);
    type.Property("Kind", &Image::Kind, &Image::SetKind);
    type.Property("KeepsAspect", &Image::KeepsAspect, &Image::SetKeepsAspect);
    type.Property("FillAmount", &Image::FillAmount, &Image::SetFillAmount);
    type.Property("FillMethod", &Image::GetFillMethod, &Image::SetFillMethod);
    type.Property("FillOrigin", &Image::GetFillOrigin, &Image::SetFillOrigin);
    type.Property("Clockwise", &Image::Clockwise, &Image::SetClockwise);
}

void RawImage::Describe(TypeDescription<RawImage>& type)
{
    type.Extends<Graphic>();
    type.Property("Texture", &RawImage::GetTexture, &RawImage::SetTexture);
    type.Property("UvRect", &RawImage::UvRect, &RawImage::SetUvRect);
}

void Label::Describe(TypeDescription<Label>& type)
{
    type.Extends<Graphic>();
    type.Property("Text", &Label::Text, &Label::SetText);
    type.Property("UsesMarkup", &Label::UsesMarkup, &Label::SetUsesMarkup);
    type.Property("Font", &Label::GetFont, &Label::SetFont);
    type.Property("FontSize", &Label::FontSize, &Label::SetFontSize);
    type.Property("AutoSize", &Label::AutoSize, &Label::SetAutoSize);
    type.Property("MinimumSize", &Label::MinimumSize, &Label::SetMinimumSize);
    type.Property("MaximumSize", &Label::MaximumSize, &Label::SetMaximumSize);
    type.Property("Wraps", &Label::Wraps, &Label::SetWraps);
    type.Property("Horizontal", &Label::Horizontal, &Label::SetHorizontal);
    type.Property("Vertical", &Label::Vertical, &Label::SetVertical);
    type.Property("LineSpacing", &Label::LineSpacing, &Label::SetLineSpacing);
    type.Property("LetterSpacing", &Label::LetterSpacing, &Label::SetLetterSpacing);
    type.Property("OutlineColor", &Label::OutlineColor, &Label::SetOutlineColor);
    type.Property("OutlineWidth", &Label::OutlineWidth, &Label::SetOutlineWidth);
    type.Property("ShadowColor", &Label::ShadowColor, &Label::SetShadowColor);
    type.Property("ShadowOffset", &Label::ShadowOffset, &Label::SetShadowOffset);
    type.Property("ShadowSoftness", &Label::ShadowSoftness, &Label::SetShadowSoftness);
}

void SafeArea::Describe(TypeDescription<SafeArea>& type)
{
    type.Field("Left", &SafeArea::Left);
    type.Field("Top", &SafeArea::Top);
    type.Field("Right", &SafeArea::Right);
    type.Field("Bottom", &SafeArea::Bottom);
}

void Font::Describe(TypeDescription<Font>& type)
{
    type.Field("Files", &Font::Files);
    type.Field("FirstFor", &Font::FirstFor);
    type.Field("BoldFiles", &Font::BoldFiles);
    type.Field("LineHeight", &Font::LineHeight);
    type.AfterRead(&Font::Check);
}

void LayoutElement::Describe(TypeDescription<LayoutElement>& type)
{
    type.Property("MinimumSize", &LayoutElement::MinimumSize, &LayoutElement::SetMinimumSize);
    type.Property("PreferredSize", &LayoutElement::PreferredSize, &LayoutElement::SetPreferredSize);
    type.Property("FlexibleSize", &LayoutElement::FlexibleSize, &LayoutElement::SetFlexibleSize);
    type.Property("IgnoresLayout", &LayoutElement::IgnoresLayout, &LayoutElement::SetIgnoresLayout);
}

void LayoutGroup::Describe(TypeDescription<LayoutGroup>& type)
{
    type.Property("Padding", &LayoutGroup::Padding, &LayoutGroup::SetPadding);
    type.Property("Spacing", &LayoutGroup::Spacing, &LayoutGroup::SetSpacing);
    type.Property("Alignment", &LayoutGroup::Alignment, &LayoutGroup::SetAlignment);
}

void LinearLayout::Describe(TypeDescription<LinearLayout>& type)
{
    type.Extends<LayoutGroup>();
    type.Property("SetsWidths", &LinearLayout::SetsWidths, &LinearLayout::SetSetsWidths);
    type.Property("SetsHeights", &LinearLayout::SetsHeights, &LinearLayout::SetSetsHeights);
    type.Property("FillsWidth", &LinearLayout::FillsWidth, &LinearLayout::SetFillsWidth);
    type.Property("FillsHeight", &LinearLayout::FillsHeight, &LinearLayout::SetFillsHeight);
}

void GridLayout::Describe(TypeDescription<GridLayout>& type)
{
    type.Extends<LayoutGroup>();
    type.Property("CellSize", &GridLayout::CellSize, &GridLayout::SetCellSize);
    type.Property("Columns", &GridLayout::Columns, &GridLayout::SetColumns);
}

void ContentFitter::Describe(TypeDescription<ContentFitter>& type)
{
    type.Property("FitsWidth", &ContentFitter::FitsWidth, &ContentFitter::SetFitsWidth);
    type.Property("FitsHeight", &ContentFitter::FitsHeight, &ContentFitter::SetFitsHeight);
}

void Selectable::Describe(TypeDescription<Selectable>& type)
{
    type.Property("Interactable", &Selectable::Interactable, &Selectable::SetInteractable);
    type.Property("Target", &Selectable::Target, &Selectable::SetTarget);
    type.Field("Hears", &Selectable::Hears);
    type.Field("Transition", &Selectable::Transition);
    type.Field("NormalColor", &Selectable::NormalColor);
    type.Field("PressedColor", &Selectable::PressedColor);
    type.Field("DisabledColor", &Selectable::DisabledColor);
    type.Field("FadeDuration", &Selectable::FadeDuration);
    type.Field("PressedSprite", &Selectable::PressedSprite);
    type.Field("DisabledSprite", &Selectable::DisabledSprite);
    type.Field("Content", &Selectable::Content);
    type.Field("PressedDepth", &Selectable::PressedDepth);
    type.Field("DisabledContentAlpha", &Selectable::DisabledContentAlpha);
}

void Button::Describe(TypeDescription<Button>& type)
{
    type.Extends<Selectable>();
    type.Field("OnClick", &Button::OnClick);
    type.Method("Press", &Button::Press);
}

void Toggle::Describe(TypeDescription<Toggle>& type)
{
    type.Extends<Selectable>();
    type.Field("OnVisual", &Toggle::OnVisual);
    type.Field("OffVisual", &Toggle::OffVisual);
    type.Field("Knob", &Toggle::Knob);
    type.Field("KnobTravel", &Toggle::KnobTravel);
    type.Field("Group", &Toggle::Group);
    type.Property("IsOn", &Toggle::IsOn, &Toggle::Show);
    type.Field("OnValueChanged", &Toggle::OnValueChanged);
    type.Method("SetIsOn", &Toggle::SetIsOn);
}

void ToggleGroup::Describe(TypeDescription<ToggleGroup>& type)
{
    type.Field("AllowsNone", &ToggleGroup::AllowsNone);
}

void Slider::Describe(TypeDescription<Slider>& type)
{
    type.Extends<Selectable>();
    type.Field("Minimum", &Slider::Minimum);
    type.Field("Maximum", &Slider::Maximum);
    type.Field("WholeNumbers", &Slider::WholeNumbers);
    type.Field("Vertical", &Slider::Vertical);
    type.Field("Filling", &Slider::Filling);
    type.Field("Handle", &Slider::Handle);
    type.Property("Value", &Slider::Value, &Slider::Show);
    type.Field("OnValueChanged", &Slider::OnValueChanged);
    type.Method("SetValue", &Slider::SetValue);
}

void ScrollArea::Describe(TypeDescription<ScrollArea>& type)
{
    type.Field("Content", &ScrollArea::Content);
    type.Field("View", &ScrollArea::View);
    type.Field("Horizontal", &ScrollArea::Horizontal);
    type.Field("Vertical", &ScrollArea::Vertical);
    type.Field("Elastic", &ScrollArea::Elastic);
    type.Field("Glide", &ScrollArea::Glide);
    type.Field("HorizontalBar", &ScrollArea::HorizontalBar);
    type.Field("VerticalBar", &ScrollArea::VerticalBar);
}

void InputField::Describe(TypeDescription<InputField>& type)
{
    type.Extends<Selectable>();
    type.Field("Display", &InputField::Display);
    type.Field("Placeholder", &InputField::Placeholder);
    type.Field("Caret", &InputField::Caret);
    type.Field("FocusedSprite", &InputField::FocusedSprite);
    type.Field("CharacterLimit", &InputField::CharacterLimit);
    type.Field("Kind", &InputField::Kind);
    type.Property("Text", &InputField::Text, &InputField::SetText);
    type.Field("OnValueChanged", &InputField::OnValueChanged);
    type.Field("OnSubmitted", &InputField::OnSubmitted);
    type.Method("Focus", &InputField::Focus);
}

void RegisterUiTypes(TypeRegistry& types)
{
    types.AddEnum<CanvasMode>(
        "CanvasMode", {{"Screen", CanvasMode::Screen}, {"Camera", CanvasMode::Camera}, {"World", CanvasMode::World}});
    types.AddEnum<CanvasFit>("CanvasFit", {{"Width", CanvasFit::Width},
                                           {"Height", CanvasFit::Height},
                                           {"Both", CanvasFit::Both},
                                           {"Inside", CanvasFit::Inside},
                                           {"Pixels", CanvasFit::Pixels}});
    types.AddEnum<ImageKind>("ImageKind", {{"Plain", ImageKind::Plain},
                                           {"Sliced", ImageKind::Sliced},
                                           {"Tiled", ImageKind::Tiled},
                                           {"Filled", ImageKind::Filled}});
    types.AddEnum<FillMethod>("FillMethod", {{"Horizontal", FillMethod::Horizontal},
                                             {"Vertical", FillMethod::Vertical},
                                             {"Circle", FillMethod::Circle},
                                             {"Growing", FillMethod::Growing}});
    types.AddEnum<FillOrigin>("FillOrigin", {{"Left", FillOrigin::Left},
                                             {"Right", FillOrigin::Right},
                                             {"Bottom", FillOrigin::Bottom},
                                             {"Top", FillOrigin::Top}});
    types.AddEnum<HorizontalAlignment>("HorizontalAlignment", {{"Start", HorizontalAlignment::Start},
                                                               {"Left", HorizontalAlignment::Left},
                                                               {"Center", HorizontalAlignment::Center},
                                                               {"Right", HorizontalAlignment::Right}});
    types.AddEnum<VerticalAlignment>("VerticalAlignment", {{"Top", VerticalAlignment::Top},
                                                           {"Middle", VerticalAlignment::Middle},
                                                           {"Bottom", VerticalAlignment::Bottom}});
    types.AddEnum<HeardTaps>(
        "HeardTaps", {{"Meant", HeardTaps::Meant}, {"AfterRest", HeardTaps::AfterRest}, {"All", HeardTaps::All}});
    types.AddEnum<StateTransition>("StateTransition", {{"None", StateTransition::None},
                                                       {"Tint", StateTransition::Tint},
                                                       {"Sprites", StateTransition::Sprites},
                                                       {"Animation", StateTransition::Animation}});
    types.AddEnum<InputKind>(
        "InputKind",
        {{"Anything", InputKind::Anything}, {"WholeNumber", InputKind::WholeNumber}, {"Digits", InputKind::Digits}});
    types.Add<RectTransform>("RectTransform");
    types.Add<Canvas>("Canvas");
    types.Add<CanvasScaler>("CanvasScaler");
    types.Add<CanvasGroup>("CanvasGroup");
    types.Add<TapReceiver>("TapReceiver");
    types.Add<RectMask>("RectMask");
    types.Add<PictureMask>("PictureMask");
    types.Add<SafeArea>("SafeArea");
    types.AddAbstract<Graphic>("Graphic");
    types.Add<Image>("Image");
    types.Add<RawImage>("RawImage");
    types.Add<Label>("Label");
    types.Add<TapArea>("TapArea");
    types.AddAbstract<LayoutGroup>("LayoutGroup");
    types.Add<LayoutElement>("LayoutElement");
    types.Add<RowLayout>("RowLayout");
    types.Add<ColumnLayout>("ColumnLayout");
    types.Add<GridLayout>("GridLayout");
    types.Add<ContentFitter>("ContentFitter");
    types.AddAbstract<Selectable>("Selectable");
    types.Add<Button>("Button");
    types.Add<Toggle>("Toggle");
    types.Add<ToggleGroup>("ToggleGroup");
    types.Add<Slider>("Slider");
    types.Add<ScrollArea>("ScrollArea");
    types.Add<InputField>("InputField");
    types.Add<Font>("Font");
    types.AddAbstract<Sprite>("Sprite");
}

} // namespace engine
