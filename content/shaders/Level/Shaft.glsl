// Pale light that stands over each cell that the crest of a wave lifts.
#pragma queue Transparent 10
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _CellRadius 3
#pragma property _CSpread 1
#pragma property _Color 1 0.5 0.17 0.27
#pragma include Ground
uniform vec4 _Color;
#pragma vertex
out vec3 light;
void main()
{
    ivec2 cell = CellAt(Uv1 / _CellRadius);
    int motion = MotionOf(GroundTexel(cell));
    float crest = (motion & 1) != 0 ? _Crest * (1.0 - abs(WaveAt(MiddleOf(cell)))) : 0.0;
    float bright = smoothstep(0.15, 0.6, crest) * crest;
    float up = HeightAt(cell) - 0.03 + Uv.y * (0.5 + 1.5 * crest);
    light = _Color.rgb * _Color.a * bright * (1.0 - Uv.y);
    vec3 world = vec3(Uv1.x, 0.0, Uv1.y) + vec3(Position.x, up, Position.z) * _CellRadius;
    // Nothing of it is drawn where there is no crest.
    gl_Position = bright > 0.0 ? WorldToClip * vec4(world, 1.0) : vec4(2.0, 2.0, 2.0, 1.0);
}
#pragma fragment
in vec3 light;
out vec4 color;
void main()
{
    color = vec4(light, 0.0);
}
