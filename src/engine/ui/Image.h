#pragma once

#include "engine/base/Described.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layouts.h"

namespace engine
{

class Sprite;
class Texture;

enum class ImageKind
{
    /// Stretched over the rectangle.
    Plain,
    /// The sprite's borders keep their size.
    Sliced,
    /// Repeated.
    Tiled,
    /// Shown up to the fill amount.
    Filled
};

enum class FillMethod
{
    Horizontal,
    Vertical,
    Circle,
    /// The picture gets wider instead of being cut, so that a bar keeps its round end.
    Growing
};

/// Where a filling begins. A horizontal one knows left and right, a vertical one bottom and top, a circle all four.
enum class FillOrigin
{
    Left,
    Right,
    Bottom,
    Top
};

/// A sprite in a rectangle; without one, the bare colour.
class Image : public Graphic, public ILayoutElement
{
public:
    const Ref<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(const Ref<Sprite>& sprite) { SetRoom(_sprite, sprite); }
    /// Shown instead until it is none again; buttons show their state with it.
    void SetStateSprite(const Ref<Sprite>& sprite) { SetLook(_stateSprite, sprite); }
    ImageKind Kind() const { return _kind; }
    void SetKind(ImageKind kind) { SetRoom(_kind, kind); }
    /// Keeps the sprite's proportions inside the rectangle; for plain and filled images.
    bool KeepsAspect() const { return _keepsAspect; }
    void SetKeepsAspect(bool keeps) { SetLook(_keepsAspect, keeps); }

    /// 0 to 1; what lies outside is kept and shows as the nearer end.
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { SetLook(_fillAmount, amount); }
    FillMethod GetFillMethod() const { return _fillMethod; }
    void SetFillMethod(FillMethod method) { SetLook(_fillMethod, method); }
    FillOrigin GetFillOrigin() const { return _fillOrigin; }
    void SetFillOrigin(FillOrigin origin) { SetLook(_fillOrigin, origin); }
    bool Clockwise() const { return _clockwise; }
    void SetClockwise(bool clockwise) { SetLook(_clockwise, clockwise); }

    LayoutSizes SizesAlong(int axis) const override;

    static void Describe(TypeDescription<Image>& type);

private:
    /// A part of the sprite and where it is drawn.
    struct Piece
    {
        Rect Area;
        Rect Uv;
    };

    void Fill(GraphicMesh& mesh) override;
    void Slice(std::vector<Piece>& pieces, const Rect& area) const;
    void FillTiles(GraphicMesh& mesh, const Rect& area, Color32 tint) const;
    void FillPart(GraphicMesh& mesh, const Piece& piece, float amount, Color32 tint) const;

    const Ref<Sprite>& Shown() const { return _stateSprite ? _stateSprite : _sprite; }

    Ref<Sprite> _sprite;
    Ref<Sprite> _stateSprite;
    ImageKind _kind = ImageKind::Plain;
    FillMethod _fillMethod = FillMethod::Horizontal;
    FillOrigin _fillOrigin = FillOrigin::Left;
    float _fillAmount = 1;
    bool _clockwise = true;
    bool _keepsAspect = false;
};

/// A texture as it is: render textures, downloaded pictures.
class RawImage : public Graphic
{
public:
    const Ref<Texture>& GetTexture() const { return _texture; }
    void SetTexture(const Ref<Texture>& texture) { SetLook(_texture, texture); }
    /// The part of the texture that is shown, in fractions of it; beyond 1 it repeats.
    const Rect& UvRect() const { return _uvRect; }
    void SetUvRect(const Rect& part) { SetLook(_uvRect, part); }

    static void Describe(TypeDescription<RawImage>& type);

private:
    void Fill(GraphicMesh& mesh) override;

    Ref<Texture> _texture;
    Rect _uvRect{0, 0, 1, 1};
};

} // namespace engine
