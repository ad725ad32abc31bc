// For effects on sprites and on pictures of the interface.
out vec2 uv;
out vec2 maskUv;
out vec4 tint;
void main()
{
    uv = Uv;
    maskUv = Uv1;
    tint = Color;
    gl_Position = WorldToClip * (ObjectToWorld * vec4(Position, 1.0));
}
