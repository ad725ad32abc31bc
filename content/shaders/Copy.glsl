// Copies a picture over the whole target, as it is.
#pragma cull None
#pragma depth None
uniform sampler2D _MainTex;
#pragma vertex
out vec2 uv;
void main()
{
    uv = Uv;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
#pragma fragment
in vec2 uv;
out vec4 color;
void main()
{
    color = texture(_MainTex, uv);
}
