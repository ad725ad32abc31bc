// A picture that scrolls through its own rectangle without end.
#pragma queue Transparent
#pragma blend MySrcMode MyDstMode
#pragma cull None
#pragma depth Test
#pragma keywords ALPHA_MASK
#pragma property MySrcMode 5
#pragma property MyDstMode 10
#pragma property _Brightness 1
#pragma property _TexcoordAtlas 0 0 1 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
uniform sampler2D _MainTex2;
uniform vec4 _MainTex_ST;
uniform float _Brightness;
void main()
{
    vec2 at = InPicture(uv);
    vec4 c = PictureAt(_TexcoordAtlas.xy + fract(at * _MainTex_ST.xy + _MainTex_ST.zw) * _TexcoordAtlas.zw);
    c.rgb *= _Brightness;
#ifdef ALPHA_MASK
    c.a *= texture(_MainTex2, at).a;
#endif
    color = ForBlending(c);
}
