// The sky over the whole picture, behind everything.
#pragma queue Background
#pragma cull None
#pragma depth None
#pragma vertex
void main()
{
    gl_Position = vec4(Uv * 2.0 - 1.0, 0.0, 1.0); // Any square will do.
}
#pragma fragment
#pragma include Sky
out vec4 color;
void main()
{
    color = vec4(Sky(), 1.0);
}
