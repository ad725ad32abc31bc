// Copies a picture over the whole target, as it is.
#pragma cull None
#pragma depth None
uniform sampler2D _MainTex;
#pragma vertex
#pragma include WholeTarget
#pragma fragment
in vec2 uv;
out vec4 color;
void main()
{
    color = texture(_MainTex, uv);
}
