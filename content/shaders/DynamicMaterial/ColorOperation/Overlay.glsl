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
    vec4 c = PictureAt(uv);
    c.rgb = Operate(c.rgb);
    color = vec4(mix(vec3(0.5), c.rgb, c.a), c.a);
}
