// Stars around the player: diamonds whose size is in pixels. They twinkle, each in its own time.
#pragma queue Background
#pragma blend One One
#pragma cull None
#pragma depth None
#pragma property _Color 1 0.95 0.84 1
uniform vec4 _Color;
#pragma vertex
out vec2 place;
out float light;
void main()
{
    vec3 center = mat3(ObjectToWorld) * normalize(Normal);
    place = Position.xy / max(abs(Position.x), abs(Position.y));
    light = 0.55 + 0.45 * sin(Time.x * (0.8 + 4.0 * Color.r) + 6.283 * Color.g);
    vec2 reach = vec2(Viewport.w / Viewport.z, 1.0) * 1.4;
    gl_Position = vec4(center.xy * reach + Position.xy * 2.0 / Viewport.zw * center.z, 0.0, center.z);
}
#pragma fragment
in vec2 place;
in float light;
out vec4 color;
void main()
{
    // Four points, thin at their ends.
    float inside = 1.0 - sqrt(abs(place.x)) - sqrt(abs(place.y));
    color = vec4(_Color.rgb * _Color.a * light * clamp(inside * 4.0, 0.0, 1.0), 0.0);
}
