// A picture of the interface in the colours of the sky, so that land comes out of it. Of its own colour only the alpha
// counts.
#pragma queue Transparent
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma vertex
out float cover;
void main()
{
    cover = Color.a;
    gl_Position = WorldToClip * (ObjectToWorld * vec4(Position, 1.0));
}
#pragma fragment
#pragma include Sky
in float cover;
out vec4 color;
void main()
{
    color = vec4(Sky(), 1.0) * cover;
}
