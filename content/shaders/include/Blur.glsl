// One direction of a bell-shaped blur: REACH pixels to both sides.
in vec2 uv;
out vec4 color;

vec4 Read(vec2 at)
{
    vec4 c = texture(_MainTex, at);
#ifdef GAMMA_CORRECTION
    c.rgb *= c.rgb;
#endif
    return c;
}

void main()
{
    vec2 pixel = vec2(ACROSS, 1.0 - ACROSS) * _Radius / vec2(textureSize(_MainTex, 0));
    color = vec4(0.0);
    float all = 0.0;
    for (int i = -REACH; i <= REACH; ++i)
    {
        float x = float(i) / float(REACH), weight = exp(-2.5 * x * x);
        color += weight * Read(uv + pixel * float(i));
        all += weight;
    }
    color /= all;
#ifdef GAMMA_CORRECTION
    color.rgb = sqrt(color.rgb);
#endif
}
