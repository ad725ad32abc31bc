// A picture blended with what is behind it, as painting programs do it. The mode is a keyword.
#pragma queue Transparent
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma behind
#pragma cull None
#pragma depth Test
#pragma keywords BASIC ADVANCED MASK
#pragma keywords BLENDMODES_MODE_DARKEN BLENDMODES_MODE_MULTIPLY BLENDMODES_MODE_COLORBURN BLENDMODES_MODE_LINEARBURN
#pragma keywords BLENDMODES_MODE_DARKERCOLOR BLENDMODES_MODE_LIGHTEN BLENDMODES_MODE_SCREEN BLENDMODES_MODE_COLORDODGE
#pragma keywords BLENDMODES_MODE_LINEARDODGE BLENDMODES_MODE_LIGHTERCOLOR BLENDMODES_MODE_OVERLAY
#pragma keywords BLENDMODES_MODE_SOFTLIGHT BLENDMODES_MODE_HARDLIGHT BLENDMODES_MODE_VIVIDLIGHT
#pragma keywords BLENDMODES_MODE_LINEARLIGHT BLENDMODES_MODE_PINLIGHT BLENDMODES_MODE_HARDMIX
#pragma keywords BLENDMODES_MODE_DIFFERENCE BLENDMODES_MODE_EXCLUSION BLENDMODES_MODE_SUBTRACT BLENDMODES_MODE_DIVIDE
#pragma keywords BLENDMODES_MODE_HUE BLENDMODES_MODE_SATURATION BLENDMODES_MODE_COLOR BLENDMODES_MODE_LUMINOSITY
#pragma property _Contrast 1
#pragma property _BrightnessMultiply 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
#pragma include ColorOperation
uniform sampler2D _Behind;

const float Least = 0.001;

float Grey(vec3 c)
{
    return dot(c, vec3(0.3, 0.59, 0.11));
}
float Spread(vec3 c)
{
    return max(c.r, max(c.g, c.b)) - min(c.r, min(c.g, c.b));
}
// The same colour, as light as asked for.
vec3 WithGrey(vec3 c, float grey)
{
    c += grey - Grey(c);
    float low = min(c.r, min(c.g, c.b)), high = max(c.r, max(c.g, c.b));
    if (low < 0.0)
        c = grey + (c - grey) * grey / max(grey - low, Least);
    if (high > 1.0)
        c = grey + (c - grey) * (1.0 - grey) / max(high - grey, Least);
    return c;
}
vec3 WithSpread(vec3 c, float spread)
{
    return (c - min(c.r, min(c.g, c.b))) * spread / max(Spread(c), Least);
}
vec3 HardLight(vec3 a, vec3 b)
{
    return mix(2.0 * a * b, 1.0 - 2.0 * (1.0 - a) * (1.0 - b), step(0.5, b));
}

// a is behind b.
vec3 Blended(vec3 a, vec3 b)
{
#if defined(BLENDMODES_MODE_DARKEN)
    return min(a, b);
#elif defined(BLENDMODES_MODE_MULTIPLY)
    return a * b;
#elif defined(BLENDMODES_MODE_COLORBURN)
    return 1.0 - (1.0 - a) / max(b, Least);
#elif defined(BLENDMODES_MODE_LINEARBURN)
    return a + b - 1.0;
#elif defined(BLENDMODES_MODE_DARKERCOLOR)
    return Grey(a) < Grey(b) ? a : b;
#elif defined(BLENDMODES_MODE_LIGHTEN)
    return max(a, b);
#elif defined(BLENDMODES_MODE_SCREEN)
    return 1.0 - (1.0 - a) * (1.0 - b);
#elif defined(BLENDMODES_MODE_COLORDODGE)
    return a / max(1.0 - b, Least);
#elif defined(BLENDMODES_MODE_LINEARDODGE)
    return a + b;
#elif defined(BLENDMODES_MODE_LIGHTERCOLOR)
    return Grey(a) > Grey(b) ? a : b;
#elif defined(BLENDMODES_MODE_OVERLAY)
    return HardLight(b, a);
#elif defined(BLENDMODES_MODE_SOFTLIGHT)
    return mix(2.0 * a * b + a * a * (1.0 - 2.0 * b), sqrt(a) * (2.0 * b - 1.0) + 2.0 * a * (1.0 - b), step(0.5, b));
#elif defined(BLENDMODES_MODE_HARDLIGHT)
    return HardLight(a, b);
#elif defined(BLENDMODES_MODE_VIVIDLIGHT)
    return mix(1.0 - (1.0 - a) / max(2.0 * b, Least), a / max(2.0 - 2.0 * b, Least), step(0.5, b));
#elif defined(BLENDMODES_MODE_LINEARLIGHT)
    return a + 2.0 * b - 1.0;
#elif defined(BLENDMODES_MODE_PINLIGHT)
    return mix(min(a, 2.0 * b), max(a, 2.0 * b - 1.0), step(0.5, b));
#elif defined(BLENDMODES_MODE_HARDMIX)
    return step(1.0, a + b);
#elif defined(BLENDMODES_MODE_DIFFERENCE)
    return abs(a - b);
#elif defined(BLENDMODES_MODE_EXCLUSION)
    return a + b - 2.0 * a * b;
#elif defined(BLENDMODES_MODE_SUBTRACT)
    return a - b;
#elif defined(BLENDMODES_MODE_DIVIDE)
    return a / max(b, Least);
#elif defined(BLENDMODES_MODE_HUE)
    return WithGrey(WithSpread(b, Spread(a)), Grey(a));
#elif defined(BLENDMODES_MODE_SATURATION)
    return WithGrey(WithSpread(a, Spread(b)), Grey(a));
#elif defined(BLENDMODES_MODE_COLOR)
    return WithGrey(b, Grey(a));
#elif defined(BLENDMODES_MODE_LUMINOSITY)
    return WithGrey(a, Grey(b));
#else
    return b;
#endif
}

void main()
{
    vec4 c = Masked(Operate(PictureAt(uv)));
    vec3 behind = texelFetch(_Behind, ivec2(gl_FragCoord.xy), 0).rgb;
    color = vec4(clamp(Blended(behind, c.rgb), 0.0, 1.0), c.a);
}
