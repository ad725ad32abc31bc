// The soft dark disc under a thing. It lies on the thing's cell, wherever a wave has lifted that, and on neighbours that
// are as high. It fades under a hero who leaps.
#pragma queue Transparent -10
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _CellRadius 3
#pragma property _CSpread 1
#pragma property _Color 0.165 0.078 0.345 0.62
#pragma include Ground
uniform sampler2D _MainTex;
uniform vec4 _Color;

// How far the crest has lifted a cell, from 0 to 1.
float Lifted(ivec2 cell)
{
    return (MotionOf(GroundTexel(cell)) & 1) != 0 ? _Crest * (1.0 - abs(WaveAt(MiddleOf(cell)))) : 0.0;
}

#pragma vertex
out vec2 uv;
out vec2 at;
flat out ivec2 own;
flat out float height;
flat out float strength;
void main()
{
    vec4 world = ObjectToWorld * vec4(Position, 1.0);
    // Merged ones know where the thing stands.
    vec2 foot = Uv1 == vec2(0.0) ? ObjectToWorld[3].xz : Uv1;
    own = CellAt(foot / _CellRadius);
    height = HeightAt(own);
    strength = Uv1 == vec2(0.0) ? 1.0 - smoothstep(0.6, 4.0, ObjectToWorld[3].y / _CellRadius - height) : 1.0;
    vec4 texel = GroundTexel(own);
    int motion = MotionOf(texel);
    // It comes with the trees, which come last, or with the cell.
    if ((motion & 6) != 0)
    {
        float left = WayLeft(MiddleOf(own), (motion & 4) != 0 ? _RisingWave.y : _RisingWave.x, _RisingWave.z);
        strength *= 1.0 - smoothstep(0.0, 0.5, left);
    }
    world.y = (height + 0.015) * _CellRadius;
    uv = Uv;
    at = world.xz / _CellRadius;
    gl_Position = WorldToClip * world;
}
#pragma fragment
in vec2 uv;
in vec2 at;
flat in ivec2 own;
flat in float height;
flat in float strength;
out vec4 color;
void main()
{
    ivec2 cell = CellAt(at);
    float a = texture(_MainTex, uv).a * _Color.a * strength;
    // In a wave neighbours are as high for a moment only: what is lifted takes no shadow from beside it.
    if (cell != own)
        a *= 1.0 - smoothstep(0.02, 0.2, abs(HeightAt(cell) - height) + max(Lifted(cell), Lifted(own)));
    color = vec4(_Color.rgb * a, a);
}
