// The dark shapes of cells that are not known yet. They come and go with the wave. Drawn after the land: the feet of
// columns behind them vanish in them.
#pragma queue Geometry 400
#pragma keywords _REVEAL _HIDE
#pragma blend One OneMinusSourceAlpha
#pragma cull Back
#pragma depth Test
#pragma property _Spread 1
uniform vec4 _Params; // Middle of the wave: x and z in the world.
uniform float _Radius, _Spread;
#pragma vertex
out vec4 tint;
void main()
{
    vec4 world = ObjectToWorld * vec4(Position, 1.0);
    float passed = clamp((_Radius - distance(world.xz, _Params.xy)) / max(_Spread, 0.001), 0.0, 1.0);
    tint = Color;
#if defined(_REVEAL)
    tint.a *= passed;
#elif defined(_HIDE)
    tint.a *= 1.0 - passed;
#endif
    gl_Position = WorldToClip * world;
}
#pragma fragment
in vec4 tint;
out vec4 color;
void main()
{
    color = vec4(tint.rgb * tint.a, tint.a);
}
