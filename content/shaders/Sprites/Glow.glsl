// A tinted picture that adds its light to what is behind it.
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
    tint = Color * _Color;
    tint = vec4(tint.rgb * tint.a, 0.0);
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
