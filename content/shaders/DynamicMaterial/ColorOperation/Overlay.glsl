// A picture with changed colours; lightens and darkens what is behind.
#pragma queue Transparent
#pragma blend TargetColor SourceColor
#pragma cull None
#pragma depth Test
#pragma keywords TINT BRIGHTNESS_ADDITIVE BRIGHTNESS_MULTIPLY SATURATION CONTRAST HUE
#pragma property _Contrast 1
#pragma property _BrightnessMultiply 1
#pragma property _TexcoordAtlas 0 0 1 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
#pragma include ColorOperation
void main()
{
    color = Fading(Operate(PictureAt(uv)), 0.5);
}
