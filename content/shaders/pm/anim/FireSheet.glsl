// Flames as in a cartoon: the picture is drawn out upwards to a tip, and a noise that rises in _MainTex2 eats into it,
// more so the higher. _Value1 is how fine they are, _Value2 how fast they rise, _Value3 how bright they are, _Value4
// how far they lean.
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
    vec2 at = InPicture(uv), grain = at * _Value1 / 64.0;
    float time = Time.x * _Value2 * _TimeS;
    float sway = texture(_MainTex2, grain * vec2(0.25, 0.45) + vec2(0.1, -0.35 * time)).a - 0.5;
    float gaps = texture(_MainTex2, grain * vec2(0.9, 0.6) + vec2(0.37, -0.75 * time)).a;

    vec2 from = vec2(at.x - 0.5 - (0.45 * sway + _Value4) * at.y, at.y - 0.3);
    from *= vec2(mix(0.7, 3.2, at.y), from.y < 0.0 ? 1.5 : 0.45);
    vec4 c = PictureAt(_TexcoordAtlas.xy + clamp(from + 0.5, 0.0, 1.0) * _TexcoordAtlas.zw);
    float heat = c.a / max(tint.a, 0.001) * step(abs(from.x), 0.5) - gaps * (0.08 + 0.65 * at.y) - 0.3 * smoothstep(0.8, 1.0, at.y);

    vec3 fire = mix(vec3(0.91, 0.25, 0.12), vec3(1.0, 0.48, 0.12), smoothstep(0.08, 0.26, heat));
    fire = mix(fire, vec3(1.0, 0.79, 0.23), smoothstep(0.26, 0.48, heat));
    fire = mix(fire, vec3(1.0, 0.97, 0.82), smoothstep(0.55, 0.8, heat));
    color = vec4(c.rgb * fire * _Value3, smoothstep(0.05, 0.13, heat) * tint.a * (1.0 - _Alpha));
}
