// A picture with changed colours; blended by the blend factors of the material.
#pragma queue Transparent
#pragma blend MySrcMode MyDstMode
#pragma cull None
#pragma depth Test
#pragma keywords TINT BRIGHTNESS_ADDITIVE BRIGHTNESS_MULTIPLY SATURATION CONTRAST HUE
#pragma property _Contrast 1
#pragma property _BrightnessMultiply 1
#pragma property _TexcoordAtlas 0 0 1 1
#pragma property MySrcMode 5
#pragma property MyDstMode 10
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
#pragma include ColorOperation
void main()
{
    color = ForBlending(Operate(PictureAt(uv)));
}
