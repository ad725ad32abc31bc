// A picture with changed colours, a mask and a sweeping light; multiplies what is behind.
#pragma queue Transparent
#pragma blend TargetColor Zero
#pragma cull None
#pragma depth Test
#pragma keywords SHINY MASK BASIC ADVANCED
#pragma property _Contrast 1
#pragma property _BrightnessMultiply 1
#pragma property _TexcoordAtlas 0 0 1 1
#pragma property _ColorShiny 1 1 1 1
#pragma property _LightSize 0.25
#pragma property _Intensity 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
#pragma include ColorOperation
#pragma include Shiny
void main()
{
    color = Fading(Masked(Shine(Operate(PictureAt(uv)))), 1.0);
}
