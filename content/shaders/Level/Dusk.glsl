// The dusk on the clouds around the land that is known.
#pragma queue Background 500
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _Color 0.2 0.125 0.42 0.62
uniform sampler2D _Dusk;
uniform float _DuskFaded;
uniform vec4 _Color;
#pragma vertex
out vec2 uv;
void main()
{
    uv = Uv;
    gl_Position = WorldToClip * (ObjectToWorld * vec4(Position, 1.0));
}
#pragma fragment
in vec2 uv;
out vec4 color;
void main()
{
    vec2 dark = texture(_Dusk, uv).rg;
    float a = mix(dark.r, dark.g, _DuskFaded) * _Color.a;
    color = vec4(_Color.rgb * a, a);
}
