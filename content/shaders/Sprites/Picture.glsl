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
    vec4 c = PictureAt(uv);
#ifdef MASK
    c.a *= texture(_Mask, maskUv).a;
#endif
#if defined(MULTIPLY)
    c.rgb = mix(vec3(1.0), c.rgb, c.a);
#elif defined(OVERLAY)
    c.rgb = mix(vec3(0.5), c.rgb, c.a);
#endif
    color = ForBlending(c);
}
