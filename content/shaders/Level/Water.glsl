// A lake: deep blue, light at the shore, with a line of foam along all land.
#pragma keywords _REVEAL
#pragma property _CellRadius 3
#pragma property _RSpread 1
#pragma property _CSpread 1
#pragma include Ground
#pragma include Light

uniform float _RRadius, _RSpread;

#pragma vertex
out vec3 at;     // In R.
out float height;
out vec3 data;   // Distance to the nearest land, sun, light from the sky.

// Distance to the hexagon of a cell whose middle is at 0; negative inside.
float ToCell(vec2 p, float radius)
{
    p = abs(p);
    float side = radius * Inner, a = p.y - side, b = p.x * Inner + p.y * 0.5 - side;
    if (a <= 0.0 && b <= 0.0)
        return max(a, b);
    vec2 corner = vec2(radius * 0.5, side), end = vec2(radius, 0.0);
    vec2 level = p - vec2(clamp(p.x, -corner.x, corner.x), side);
    vec2 edge = end - corner, way = p - corner;
    vec2 slanted = way - edge * clamp(dot(way, edge) / dot(edge, edge), 0.0, 1.0);
    return min(length(level), length(slanted));
}

// Land that a wave lifts out of a lake parts the water from its middle to its sides.
float StillUnder(ivec2 cell, vec4 texel, float surface)
{
    float bottom = RestHeight(texel);
    if (texel.a < 0.5 || (MotionOf(texel) & 16) == 0 || bottom > -0.5)
        return 0.0;
    float deep = clamp((surface - HeightAt(cell)) / max(surface - bottom, 0.01), 0.0, 1.0);
    return 1.2 * deep + 1.0 * smoothstep(0.6, 1.0, deep);
}

void main()
{
    vec4 world = ObjectToWorld * vec4(Position, 1.0);
#ifdef _REVEAL
    // Every cell of a lake comes up by itself.
    ivec2 own = CellAt(Uv1 / _CellRadius);
    world.y -= Sunk(WayLeft(MiddleOf(own), _RRadius, _RSpread), 0.0) * _CellRadius;
#endif
    at = world.xyz / _CellRadius;
    ivec2 cell = CellAt(at.xz);
    float shore = 1.2;
    for (int k = -1; k < 6; ++k)
    {
        ivec2 near = k < 0 ? cell : Neighbour(cell, k);
        vec4 texel = GroundTexel(near);
        float away = ToCell(at.xz - MiddleOf(near), 0.95);
        // Where the map ends is a shore too; it draws back while more water comes up behind it.
        if (texel.a == 0.0 || texel.a > 0.5)
            shore = min(shore, away + StillUnder(near, texel, at.y));
        else if (away > 0.0)
            shore = min(shore, away + 1.2 * (1.0 - StillToRise(near, texel)));
    }
    data = vec3(shore, SunLight(at, _SunDirection.xyz), SkyLight(cell, at + vec3(0.0, 0.01, 0.0)));
    height = world.y / _CellRadius;
    gl_Position = WorldToClip * world;
}

#pragma fragment
#pragma include Sky
#pragma include Clouds
in vec3 at;
in float height;
in vec3 data;
out vec4 color;

float Waves(vec2 q)
{
    return sin(q.x * 2.1 + sin(q.y * 1.7 + 0.6 + Time.x * 0.5) * 1.3) +
           sin(q.y * 2.9 - q.x * 1.3 + sin(q.x * 2.3 + Time.x * 0.4) * 1.1) * 0.7;
}

void main()
{
    if (height < _Fade.x || data.x < -0.1)
        discard;
    float s = data.x - 0.1, n = Waves(at.xz * 1.6), f = s + n * 0.022;
    vec3 c = mix(vec3(0.16, 0.72, 0.80), vec3(0.055, 0.36, 0.62), smoothstep(0.05, 0.95, s + n * 0.05));
    c = mix(c, vec3(0.92, 1.0, 1.0), (smoothstep(0.035, 0.05, f) - smoothstep(0.095, 0.115, f)) * 0.95);
    c = mix(c, vec3(0.05, 0.30, 0.45), 1.0 - smoothstep(0.02, 0.045, f));
    float thinner = smoothstep(0.20, 0.215, f) - smoothstep(0.235, 0.25, f);
    c = mix(c, vec3(0.75, 0.97, 1.0), thinner * 0.55 * step(-0.35, Waves(at.xz * 2.3 + 4.0)));
    float glint = smoothstep(1.42, 1.52, Waves(vec2(at.x * 1.7 + 3.0, at.z * 6.2)));
    c = mix(c, vec3(0.80, 0.98, 1.0), glint * smoothstep(0.35, 0.6, s) * 0.7);
    // Evenly: its foam would flash.
    float up = max((height - _Fade.x) / (_Fade.y - _Fade.x), 0.0);
    color = vec4(IntoClouds(c * mix(0.62, 1.0, data.z) * mix(0.72, 1.0, data.y), at, up), 1.0);
}
