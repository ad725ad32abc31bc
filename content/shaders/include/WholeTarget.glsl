// Lays a picture over the whole target.
out vec2 uv;
void main()
{
    uv = Uv;
    gl_Position = vec4(Position.xy, 0.0, 1.0);
}
