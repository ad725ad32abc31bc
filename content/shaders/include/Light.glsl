// The light of the level: a warm sun, violet from above and below, and the golden crest that shines on its neighbours.
uniform vec4 _SunDirection, _SunColor, _SkyLight, _GroundLight;
uniform vec4 _CrestLight;      // Added near the crest of the wave.
uniform vec4 _CrestAt;         // Its middle, x and z, and its radius, in world units.
uniform vec4 _Floor;           // What land fades into far below, and how much of it covers the sky.
uniform vec2 _Fade;            // Heights where nothing and where all is left of the land.
uniform float _CloudShadows, _Rim;

float Noise(vec2 p)
{
    return 0.5 + 0.25 * (sin(p.x + 1.3 * sin(p.y * 0.7 + 1.0)) + sin(p.y * 1.1 + 1.7 * sin(p.x * 0.6 + 2.0)));
}

// p in R, n the normal, open the share of the sky, sunny the share of the sun.
vec3 LightAt(vec3 p, vec3 n, float open, float sunny)
{
    float facing = dot(n, _SunDirection.xyz);
    float sun = max(facing, 0.0) * 0.85 + 0.15 * max(facing * 0.5 + 0.5, 0.0);
    vec3 light = mix(_GroundLight.rgb, _SkyLight.rgb, n.y * 0.5 + 0.5) * open;
    light += _SunColor.rgb * sun * sunny * mix(0.75, 1.0, open);
    return light * (1.0 - _CloudShadows * smoothstep(0.52, 0.78, Noise(p.xz * 0.55)));
}

vec3 CrestLightAt(vec3 p, vec3 n)
{
    vec2 outwards = p.xz - _CrestAt.xy / _CellRadius;
    float d = (length(outwards) - _CrestAt.z / _CellRadius) / 1.15;
    if (abs(d) > 2.8)
        return vec3(0.0);
    float turned = max(dot(n.xz, normalize(outwards + 0.001)) * clamp(-2.5 * d, -1.0, 1.0), 0.0);
    return _CrestLight.rgb * exp(-d * d) * (0.35 + 0.65 * max(n.y, 0.0) + 0.8 * turned);
}

// From light to the screen: what is too bright turns white instead of lemon.
vec3 ToScreen(vec3 c)
{
    float m = max(c.r, max(c.g, c.b));
    if (m > 0.92)
        c = mix(c * (0.92 + (m - 0.92) / (1.0 + (m - 0.92) * 2.2)) / m, vec3(1.0), clamp((m - 1.0) * 0.2, 0.0, 0.5));
    return sqrt(max(c, 0.0));
}
