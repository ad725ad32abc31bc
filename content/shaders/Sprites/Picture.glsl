// A tinted picture whose material says how it is blended. MULTIPLY and OVERLAY tell the shader when a transparent pixel
// has to leave what is behind as it is.
#pragma queue Transparent
#pragma blend MySrcMode MyDstMode
#pragma cull None
#pragma depth Test
#pragma keywords MASK MULTIPLY OVERLAY
#pragma property MySrcMode 5
#pragma property MyDstMode 10
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
void main()
{
    vec4 c = Masked(PictureAt(uv));
#if defined(MULTIPLY)
    c = Fading(c, 1.0);
#elif defined(OVERLAY)
    c = Fading(c, 0.5);
#endif
    color = ForBlending(c);
}
