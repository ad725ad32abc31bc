// Flames from a moving noise in _MainTex2, shaped by the picture. _Value1 is how fine they are, _Value2 how fast they
// rise, _Value3 how bright they are, _Value4 how far they lean.
#pragma queue Transparent
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _TexcoordAtlas 0 0 1 1
#pragma property _Value1 64
#pragma property _Value2 1
#pragma property _Value3 1
#pragma property _TimeS 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
uniform sampler2D _MainTex2;
uniform float _Alpha, _Value1, _Value2, _Value3, _Value4, _TimeS;
void main()
{
    vec2 at = InPicture(uv);
    float fine = _Value1 / 64.0, time = Time.x * _Value2 * _TimeS;
    vec2 lean = vec2(_Value4 * at.y, 0.0);
    float flame = texture(_MainTex2, fract(at * fine + lean - vec2(0.0, time * 0.6))).a *
                  texture(_MainTex2, fract(at * fine * 0.7 + lean + vec2(0.37, -time * 0.4))).a;
    float heat = clamp(flame * 2.4 + (1.0 - at.y) * 0.9 - 0.45, 0.0, 1.0);
    vec4 c = PictureAt(uv);
    c.rgb *= mix(vec3(0.95, 0.25, 0.08), vec3(1.0, 0.93, 0.55), heat) * _Value3;
    c.a *= smoothstep(0.08, 0.45, heat) * (1.0 - _Alpha);
    color = c;
}
