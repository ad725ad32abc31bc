// A tinted picture, in front of what is behind it.
// _PLAIN leaves out vertex colours, which are data in models.
#pragma keywords _PLAIN
#pragma queue Transparent
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _Color 1 1 1 1
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color;
#pragma vertex
out vec2 uv;
out vec4 tint;
void main()
{
    uv = Uv * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = _Color;
#ifndef _PLAIN
    tint *= Color;
#endif
    tint.rgb *= tint.a;
    gl_Position = WorldToClip * (ObjectToWorld * vec4(Position, 1.0));
}
#pragma fragment
in vec2 uv;
in vec4 tint;
out vec4 color;
void main()
{
    color = texture(_MainTex, uv) * tint;
}
