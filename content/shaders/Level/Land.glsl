// Columns of the map and everything that stands on them. _TOP and _WALL choose the parts of a column, without them it is
// a thing. The vertex colour is data: r light from the sky, g sun, b glow, a distance from the middle of the cell,
// 0.98 trees, 1 other growth.
// _LIT: the land is at rest, and Uv1 has the light that reaches it. What moves works it out here.
#pragma keywords _TOP _WALL _LIT _OWNED _CONVERT _REVEAL _EASE_OUT_QUAD
#pragma property _CellRadius 3
#pragma property _CSpread 1
#pragma property _RSpread 1
#pragma property _TileWidth 0.125
#pragma property _OfLand 1
#pragma property _LowLand 1 1 1 1
#pragma property _GrowthDepth 1.4
#pragma property _CrestColor 1 0.9 0.53 1
#pragma property _CrestLip 1 0.604 0.18 1
#pragma property _CrestEmber 1 0.6 0.22 1
#pragma include Ground
#pragma include Light

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform float _TextureOffset, _TextureOffset2, _TileWidth, _OfLand, _LowerIsDarker;
uniform float _CTargetY, _Advanced, _RRadius, _RSpread, _GrowthDepth;
uniform vec4 _Foot; // Where a thing stands, for models whose parts reach beyond their cell.
uniform vec4 _CColor, _RColor, _CrestColor, _CrestLip, _CrestEmber;
// Only land as high as the player's has its full colour. What a step down leaves of it, and the haze of a step up with its
// strength. _OfLand: 0 for what only stands there for a moment.
uniform vec4 _LowLand, _HighLand;

#pragma vertex
#if defined(_WALL)
// How high the ground in front of a wall lies, which makes it darker, and how much sun there is.
vec2 LightThatReaches(ivec2 cell, vec3 p, vec3 n, bool grows)
{
    float ground = max(HeightAt(CellAt(p.xz + n.xz * 0.3)), -2.4);
    vec3 before = vec3(p.x + n.x * 0.02, max(ground, HeightAt(cell) - 0.5), p.z + n.z * 0.02);
    return vec2(ground, SunLight(before, _SunDirection.xyz));
}
#elif defined(_TOP)
// The shares of the sky and of the sun.
vec2 LightThatReaches(ivec2 cell, vec3 p, vec3 n, bool grows)
{
    float top = HeightAt(cell);
    vec3 over = vec3(p.x, max(p.y, top - 0.09) + 0.01, p.z);
    float sky = SkyLight(cell, over);
    if (grows) // Only dark at its foot.
        sky *= 0.7 + 0.3 * smoothstep(0.0, 0.35, p.y - top);
    else if (n.y < 0.5)
        sky *= 0.46 + 0.54 * smoothstep(-0.02, 0.7, p.y - HeightAt(CellAt(p.xz + n.xz * 0.12)));
    return vec2(sky, SunLight(over, _SunDirection.xyz));
}
#endif

out vec3 at;            // In R.
out vec3 normal;
out vec2 tile, tileNext;
out float ownShade;
#ifdef _WALL
out float layer;        // How many steps below the top.
#endif
centroid out vec4 data;
// How far the biome has changed, how near the crest is, how strong the colour is that runs ahead of it, and how much of
// its way up the land has still before it.
flat out vec4 wave;
#ifndef _OWNED
flat out vec4 shade;    // What is left of the colour, and how much haze lies over it.
#endif

void main()
{
    vec4 world = ObjectToWorld * vec4(Position, 1.0);
    vec3 n = normalize(mat3(ObjectToWorld) * Normal);
#if defined(_TOP) || defined(_WALL)
    // Just inside the cell, whatever side of it this vertex is on.
    ivec2 cell = CellAt(world.xz / _CellRadius - n.xz * 0.02);
#else
    ivec2 cell = CellAt((_Foot.w > 0.5 ? _Foot.xy : ObjectToWorld[3].xz) / _CellRadius);
#endif
    vec2 middle = MiddleOf(cell);
#ifdef _WALL
    layer = (RestHeight(GroundTexel(cell)) * _CellRadius - world.y) / max(_Region.z, 0.001);
#endif
    wave = vec4(0.0);
    tile = tileNext = Uv * _MainTex_ST.xy + _MainTex_ST.zw;

#ifdef _OWNED
    tile.x += _TextureOffset;
    tileNext.x += _TextureOffset2;
#elif defined(_CONVERT)
    // Some pieces have their place in the atlas in Uv already, others beside it.
    tile.x += Uv2.x;
    tileNext.x = mod(Uv.x, _TileWidth) + _TextureOffset2;
#endif

#if defined(_CONVERT) || (defined(_OWNED) && !defined(_LIT))
    float t = WaveAt(middle);
    wave.x = smoothstep(-0.9, 0.1, t);
    wave.y = 1.0 - abs(t);
    wave.z = smoothstep(-1.0, -0.6, t) * (1.0 - smoothstep(-0.6, -0.1, t));
#ifdef _OWNED
    float change = _CTargetY;
#else
    float change = (_CTargetY - Uv2.y) * _Advanced;
#endif
    world.y += change * (t + 1.0) * 0.5 + _WaveHeight * wave.y;
    wave.yz *= _Crest;
#endif

#if !defined(_TOP) && !defined(_WALL) && !defined(_OWNED) && !defined(_CONVERT) && !defined(_REVEAL)
    // The hero rides on the crest; the rules take him to another height.
    if ((MotionOf(GroundTexel(cell)) & 1) != 0)
        world.y += _WaveHeight * (1.0 - abs(WaveAt(middle)));
#endif

#ifdef _REVEAL
    wave.w = WayLeft(middle, _RRadius, _RSpread);
    world.y -= Sunk(wave.w, RestHeight(GroundTexel(cell))) * _CellRadius;
#if !defined(_TOP) && !defined(_WALL)
    // Things come out of land that lies in its place already; before that they would stick out of the clouds.
    world.y -= wave.w * 2.5 * _CellRadius;
#endif
#endif

#if defined(_TOP) && (defined(_OWNED) || defined(_CONVERT) || defined(_REVEAL))
    // What grows comes out of new land last. All but trees sinks into polished land.
    bool isTree = Color.a < 0.99;
    if (Color.a > 0.97)
    {
#ifdef _OWNED
        world.y -= isTree ? 0.0 : 1.4 * _CellRadius;
#else
        // One side first: a leaf that lies flat on the water would be there all at once.
        float tilt = 0.03 + 0.03 * sin(world.x / _CellRadius * 8.0);
        float sunk = max(isTree ? 0.0 : wave.x, smoothstep(0.0, 0.5, wave.w));
        world.y -= (_GrowthDepth + tilt) * _CellRadius * sunk;
#endif
    }
#endif

#ifndef _OWNED
    float above = StepsAbove(cell) * (1.0 - wave.x) * _OfLand;
    shade.rgb = pow(_LowLand.rgb * _LowLand.rgb, vec3(clamp(-above, 0.0, 2.0)));
    shade.a = 1.0 - pow(1.0 - _HighLand.a, clamp(above, 0.0, 2.0));
#endif

    at = world.xyz / _CellRadius;
    normal = n;
    data = Color;
    ownShade = fract(sin(dot(middle, vec2(12.99, 78.23))) * 4375.85) - 0.5;

#if defined(_TOP) || defined(_WALL)
#ifdef _LIT
    vec2 reaches = Uv1;
#else
    vec2 reaches;
#if !defined(_CONVERT) && !defined(_REVEAL)
    // Far from the crest, and from all that changes for good, the light is still what it was.
    float fromCrest = abs(distance(at.xz * _CellRadius, vec2(_CenterX, _CenterY)) - _CRadius);
    if (Uv1 != vec2(0.0) && fromCrest > _CSpread + 3.6 * _CellRadius && (MotionOf(GroundTexel(cell)) & 32) == 0)
        reaches = Uv1;
    else
#endif
        reaches = LightThatReaches(cell, at, n, Color.a > 0.97);
#endif
#ifdef _WALL
    data.r = reaches.x;
#else
    data.r *= reaches.x;
#endif
    data.g *= reaches.y;
#endif
    gl_Position = WorldToClip * world;
}

#pragma fragment
#pragma include Sky
#pragma include Clouds
in vec3 at;
in vec3 normal;
in vec2 tile, tileNext;
in float ownShade;
#ifdef _WALL
in float layer;
#endif
centroid in vec4 data;
flat in vec4 wave;
#ifndef _OWNED
flat in vec4 shade;
#endif
out vec4 color;

void main()
{
    if (at.y < _Fade.x)
        discard;
    vec3 n = normalize(normal), paint = texture(_MainTex, tile).rgb;
    float a = data.a, crest = wave.y, glow = data.b, open = clamp(data.r, 0.0, 1.0), owned = 0.0;
#ifdef _OWNED
    owned = 1.0;
#elif defined(_CONVERT)
    owned = wave.x;
#endif

#if defined(_OWNED) || defined(_CONVERT)
    paint = mix(paint, texture(_MainTex, tileNext).rgb, wave.x);
#ifdef _TOP
    // The crest is the only thing that is both warm and nearly white.
    if (a < 0.92)
    {
        vec3 hot = mix(_CrestColor.rgb, _CrestLip.rgb, smoothstep(0.78, 0.835, a));
        // Land heats up through embers: half way between violet and cream lies the colour of dust.
        // The last ring stays too cool to colour it.
        float heat = smoothstep(0.05, 0.6, crest) * smoothstep(0.5, 0.8, _Crest) * 0.95;
        // And half way between blue and embers lies grey: blue land turns violet first.
        float blue = paint.g * (1.0 - paint.r) * smoothstep(0.0, 0.2, paint.b - paint.g);
        paint = mix(mix(paint, _CrestEmber.rgb, heat), mix(_CrestEmber.rgb, hot, heat), heat);
        paint.g -= 1.8 * blue * heat * (1.0 - heat);
        glow += 0.16 * smoothstep(0.1, 0.85, crest);
    }
#endif
#endif
#ifdef _REVEAL
    // Seen through a veil of this colour. Mixed with violet, brown land would look like grey stone.
    vec3 veil = _RColor.rgb / max(max(_RColor.r, max(_RColor.g, _RColor.b)), 0.01);
    paint *= mix(vec3(1.0), veil, 0.5 * wave.w * _RColor.a);
#endif

    vec3 albedo = paint * paint;
#ifdef _WALL
    open = (0.46 + 0.54 * smoothstep(-0.02, 0.7, at.y - data.r)) * 0.88;
#endif
    open *= open * 0.35 + 0.65;

#ifdef _TOP
    bool top = a < 0.87;
    if (top)
    {
#if defined(_OWNED) || defined(_CONVERT)
        // The way from the middle to the nearest side, from how the distance changes over the screen.
        vec3 px = dFdx(at), py = dFdy(at), r1 = cross(py, n), r2 = cross(n, px);
        vec3 g = (dFdx(a) * r1 + dFdy(a) * r2) * sign(dot(px, r1));
        vec2 s = length(g.xz) > 1e-9 ? normalize(g.xz) : vec2(0.0);
        float rim = smoothstep(0.655, 0.665, a) * (1.0 - smoothstep(0.755, 0.768, a));
        float bowl = 1.0 - smoothstep(0.585, 0.60, a);
        n = normalize(n + vec3(s.x, 0.0, s.y) * (0.34 * rim * n.y + 0.07 * bowl) * owned);
#endif
        albedo *= mix(1.10, 0.93, smoothstep(0.0, 0.86, a));
        vec3 hotter = mix(albedo * vec3(1.06, 1.1, 1.5), albedo * vec3(1.0, 0.80, 0.45), smoothstep(0.05, 0.62, a));
        albedo = mix(albedo, hotter, min(1.0, glow * 7.0));
    }
#endif
#if defined(_TOP) || defined(_WALL)
    albedo *= 1.0 + ownShade * 0.09;
#endif
#ifdef _WALL
    // Columns are stacks of plates, one for each step: a light edge below a dark joint.
    float joint = layer - floor(layer + 0.5), seen = smoothstep(-0.25, -0.1, at.y) * step(0.5, layer);
    float below = smoothstep(0.0, 0.02, joint);
    albedo *= 1.0 + seen * (0.7 * below * (1.0 - smoothstep(0.10, 0.16, joint)) -
                            0.5 * smoothstep(-0.14, 0.0, joint) * (1.0 - below) -
                            0.12 * _LowerIsDarker * floor(layer));
#endif
#ifndef _OWNED
    // Thicker along the edges of a top: without its light rim land looks dull to those who can't tell the colours, too.
    float edge = 0.0;
#ifdef _TOP
    edge = top ? smoothstep(0.35, 0.80, a) : 0.0;
#endif
    float dulled = 1.0 - min(1.0, data.b * 2.5); // Neither lies over what glows: lava, runes, an eye.
    albedo *= mix(vec3(1.0), shade.rgb * mix(vec3(1.0), shade.rgb, edge * 0.6), dulled);
    float pale = min(albedo.r, min(albedo.g, albedo.b)); // Haze over white needs to be thicker to be seen.
    float haze = shade.a * (1.0 + (1.0 - shade.a) * (edge * 0.4 + pale * 0.8));
    albedo = mix(albedo, _HighLand.rgb * _HighLand.rgb, dulled * haze);
#endif

#if defined(_OWNED) || defined(_CONVERT)
    vec3 called = _CColor.rgb * _CColor.rgb * _CColor.a * wave.z;
#endif
    vec3 light = LightAt(at, n, open, data.g);
    light += CrestLightAt(at, n) * _Crest * (1.0 - min(1.0, glow * 9.0) * owned);
#ifdef _TOP
    if (top)
    {
#if defined(_OWNED) || defined(_CONVERT)
        // The white hexagon of owned land.
        float soft = max(fwidth(a) * 0.7, 0.0075); // At least a pixel, however small the cell.
        float ring = smoothstep(0.5925 - soft, 0.5925 + soft, a) * owned;
        ring *= 1.0 - smoothstep(0.6625 - soft, 0.6625 + soft, a);
        vec3 white = mix(albedo * 1.25, vec3(1.0), 0.5);
        // Pale land deepens beside it, or nobody would see it there.
        float pale = smoothstep(0.3, 0.7, min(albedo.r, min(albedo.g, albedo.b))) * owned;
        float beside = smoothstep(0.34, 0.58, a) * (1.0 - smoothstep(0.67, 0.80, a)) * pale;
        albedo = mix(albedo, albedo * albedo * albedo * 0.6, beside * 0.7);
        albedo = mix(albedo, white, ring);
        light += ring * glow * 3.0;
        albedo += called * ring * 0.8;
#endif
        if (owned < 1.0) // The grain of wild land.
            albedo *= 1.0 + (0.09 * (Noise(at.xz * 5.0) - 0.5) + 0.07 * (Noise(at.zx * 11.0 + 3.0) - 0.5)) * (1.0 - owned);
    }
#endif

    vec3 toEye = normalize(CameraPosition / _CellRadius - at), half0 = normalize(toEye + _SunDirection.xyz);
    vec3 c = albedo * light + _SunColor.rgb * 0.12 * pow(max(dot(n, half0), 0.0), 36.0) * data.g;
    float away = 1.0 - max(dot(n, toEye), 0.0);
    c += away * away * away * open * open * _Rim * min(vec3(1.0), albedo * 1.3 + 0.12) *
         mix(_SkyLight.rgb, _SunColor.rgb * vec3(1.0, 0.8, 0.6), step(0.11, _Rim));
    c += albedo * glow;
#if defined(_OWNED) || defined(_CONVERT)
    // The colour that the player called for runs ahead of the crest, brightest in the hexagons.
    c += called * 0.1;
#endif
#ifdef _TOP
    if (a > 0.92 && a < 0.97)
        c = albedo * 0.10; // The dark core takes no light.
#endif
    color = vec4(IntoClouds(ToScreen(c), at), 1.0);
}
