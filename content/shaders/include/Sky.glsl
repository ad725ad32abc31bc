// The sky behind a point of the picture; land fades into it. Colours from bottom to top, with a glow somewhere.
uniform vec4 _Sky0, _Sky1, _Sky2, _Sky3, _SkyGlowColor;
uniform vec4 _SkyGlow; // x, y in fractions of the picture, radius in widths, strength
vec3 Sky()
{
    vec2 uv = (gl_FragCoord.xy - Viewport.xy) / Viewport.zw;
    vec3 c = mix(_Sky0.rgb, _Sky1.rgb, smoothstep(0.0, 0.34, uv.y));
    c = mix(c, _Sky2.rgb, smoothstep(0.30, 0.68, uv.y));
    c = mix(c, _Sky3.rgb, smoothstep(0.62, 1.0, uv.y));
    vec2 d = (uv - _SkyGlow.xy) * vec2(1.0, Viewport.w / Viewport.z);
    return mix(c, _SkyGlowColor.rgb, _SkyGlow.w * exp(-dot(d, d) / (_SkyGlow.z * _SkyGlow.z)));
}
