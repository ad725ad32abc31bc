// How high every cell of the map stands, from a small picture with one texel a cell. Lengths in here are in R, the
// outer radius of a cell; cells are named by column and row, odd columns lie half a row further.
// r, g: height at rest; b: how it moves; a: 0 where there is no cell, 1 water, else land. Phones read pictures roughly
// unless they are told that each bit counts.
uniform highp sampler2D _Ground;
uniform vec4 _GroundArea;      // first column and row, number of columns and rows
uniform float _GroundTop;      // how high the highest cell stands
uniform float _CellRadius;
uniform float _CenterX, _CenterY, _CRadius, _CSpread; // The wave, in world units.
uniform float _WaveHeight, _Crest; // How high the crest lifts land, and the share that is left of its light.
uniform vec4 _RisingWave;      // How far land has come up that is only seen, and that is won; how wide; and for water.
uniform vec4 _Region;          // Height of the player's land, how far it moves, and the height of a step.

const float Inner = 0.8660254;
const float NoGround = -9.0;

ivec2 CellAt(vec2 p)
{
    // Rounded along the three axes of the hexagons; the one that was rounded most follows from the others.
    float q = p.x / 1.5, r = (p.y / Inner - p.x / 1.5) * 0.5;
    float s = -q - r;
    vec3 whole = floor(vec3(q, r, s) + 0.5), off = abs(whole - vec3(q, r, s));
    if (off.x > off.y && off.x > off.z)
        whole.x = -whole.y - whole.z;
    else if (off.y > off.z)
        whole.y = -whole.x - whole.z;
    int column = int(whole.x);
    return ivec2(column, int(whole.y) + (column - (column & 1)) / 2);
}

vec2 MiddleOf(ivec2 cell)
{
    return vec2(1.5 * float(cell.x), 2.0 * Inner * (float(cell.y) + 0.5 * float(cell.x & 1)));
}

// How far the wave has come at a cell: -1 before it, 0 on its crest, 1 behind it.
float WaveAt(vec2 middle)
{
    vec2 center = vec2(_CenterX, _CenterY) / _CellRadius;
    return clamp((_CRadius / _CellRadius - distance(middle, center)) / max(_CSpread / _CellRadius, 0.001), -1.0, 1.0);
}

vec4 GroundTexel(ivec2 cell)
{
    ivec2 place = cell - ivec2(_GroundArea.xy);
    if (place.x < 0 || place.y < 0 || place.x >= int(_GroundArea.z) || place.y >= int(_GroundArea.w))
        return vec4(0.0);
    return texelFetch(_Ground, place, 0);
}

// The share of its way up that a cell still has before it.
float WayLeft(vec2 middle, float radius, float spread)
{
    float away = distance(middle, vec2(_CenterX, _CenterY) / _CellRadius);
    return 1.0 - clamp((radius / _CellRadius - away) / max(spread / _CellRadius, 0.001), 0.0, 1.0);
}

// How deep it lies below its place: it rises out of the clouds, a little too far, and settles.
float Sunk(float wayLeft, float height)
{
    float deep = 2.5 + max(height, 0.0);
#ifdef _EASE_OUT_QUAD
    return wayLeft * wayLeft * deep;
#else
    return wayLeft * wayLeft * (2.7 * wayLeft - 1.7) * deep;
#endif
}

float RestHeight(vec4 texel)
{
    return (texel.r * 255.0 * 256.0 + texel.g * 255.0) / 1024.0 - 32.0;
}

// The bits of GroundMotion.
int MotionOf(vec4 texel)
{
    return int(texel.b * 255.0 + 0.5);
}

// The same for a cell that comes up with the wave that runs now; 0 for all others.
float StillToRise(ivec2 cell, vec4 texel)
{
    int motion = MotionOf(texel);
    if ((motion & 6) == 0)
        return 0.0;
    float radius = (motion & 4) != 0 ? _RisingWave.y : texel.a > 0.5 ? _RisingWave.x : _RisingWave.w;
    return WayLeft(MiddleOf(cell), radius, _RisingWave.z);
}

// Where it is now.
float HeightAt(ivec2 cell)
{
    vec4 texel = GroundTexel(cell);
    if (texel.a == 0.0)
        return NoGround;
    float height = RestHeight(texel);
    int motion = MotionOf(texel);
    if (motion == 0)
        return height;
    vec2 middle = MiddleOf(cell);
    float t = WaveAt(middle), done = (t + 1.0) * 0.5, now = height;
    if ((motion & 1) != 0)
        now += _WaveHeight / _CellRadius * (1.0 - abs(t));
    if ((motion & 8) != 0)
        now += _Region.y / _CellRadius * done;
    if ((motion & 16) != 0)
        now += (_Region.x / _CellRadius - height) * done;
    if ((motion & 6) != 0)
        now -= Sunk(StillToRise(cell, texel), height);
    return now;
}

// How many steps higher than the player's land a cell lies, as far as the wave has brought that land; 0 for land that is
// part of it.
float StepsAbove(ivec2 cell)
{
    vec4 texel = GroundTexel(cell);
    if (texel.a < 0.5 || (MotionOf(texel) & 8) != 0)
        return 0.0;
    float region = _Region.x + _Region.y * (WaveAt(MiddleOf(cell)) + 1.0) * 0.5;
    return (RestHeight(texel) * _CellRadius - region) / max(_Region.z, 0.001);
}

ivec2 Neighbour(ivec2 cell, int k)
{
    int odd = cell.x & 1;
    if (k == 0) return cell + ivec2(0, 1);
    if (k == 1) return cell + ivec2(1, odd);
    if (k == 2) return cell + ivec2(1, odd - 1);
    if (k == 3) return cell + ivec2(0, -1);
    if (k == 4) return cell + ivec2(-1, odd - 1);
    return cell + ivec2(-1, odd);
}

// The middle of side k, seen from the middle of the cell.
vec2 SideDirection(int k)
{
    float angle = float(k) * 1.0471976;
    return vec2(sin(angle), cos(angle));
}

// The share of the sky that the higher neighbours leave free: each hides as much as it rises, as wide as it looks.
float SkyLight(ivec2 cell, vec3 p)
{
    vec2 at = p.xz - MiddleOf(cell);
    float hidden = 0.0;
    for (int k = 0; k < 6; ++k)
    {
        float rise = HeightAt(Neighbour(cell, k)) - p.y;
        if (rise <= 0.0)
            continue;
        vec2 side = SideDirection(k), along = vec2(side.y, -side.x);
        float away = max(Inner - dot(at, side), 0.06), t = dot(at, along);
        float width = atan((0.5 - t) / away) + atan((0.5 + t) / away);
        hidden += width / 6.2831853 * rise / length(vec2(rise, away * 1.2));
    }
    return 1.0 - hidden;
}

// A walk towards the sun: what stands in the way takes light, softly and more so from afar.
float SunLight(vec3 p, vec3 toSun)
{
    float level = length(toSun.xz), light = 1.0;
    vec2 way = toSun.xz / max(level, 0.001);
    float climb = toSun.y / max(level, 0.001);
    // Nothing stands higher than the highest cell on the crest.
    float far = min(2.6, (_GroundTop + _WaveHeight / _CellRadius - p.y) / max(climb, 0.001) + 0.4);
    for (float d = 0.08; d < far; d += 0.18)
    {
        float over = HeightAt(CellAt(p.xz + way * d)) - p.y - climb * d;
        light = min(light, clamp(0.5 - over / (0.1 + 0.16 * d), 0.0, 1.0));
    }
    return light;
}
