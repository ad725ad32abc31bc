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
    // Colours this soft show as bands unless each pixel rounds by chance.
    float chance = fract(52.9829 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))));
    color = vec4(Sky() + (chance - 0.5) / 255.0, 1.0);
}
