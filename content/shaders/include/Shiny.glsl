// A light that sweeps over a picture. _MainTex2 says by its alpha when the light reaches a point.
uniform sampler2D _MainTex2;
uniform float _Distortion, _LightSize, _Intensity, _OnlyLight, _LightBump;
uniform vec4 _ColorShiny;

vec4 Shine(vec4 c)
{
#ifdef SHINY
    // Not beyond its outermost pixels: there it begins anew.
    vec2 edge = 0.5 / vec2(textureSize(_MainTex2, 0));
    float d = abs(texture(_MainTex2, mix(edge, 1.0 - edge, InPicture(uv))).a - _Distortion) / max(_LightSize * 0.5, 0.001);
    float light = pow(clamp(1.0 - d, 0.0, 1.0), 1.0 + _LightBump * 4.0) * _Intensity * _ColorShiny.a;
    c.rgb = mix(c.rgb + _ColorShiny.rgb * light, _ColorShiny.rgb, _OnlyLight);
    c.a *= mix(1.0, light, _OnlyLight);
#endif
    return c;
}
