// Everything on a canvas: plain colours, pictures, and letters from distance fields.
#pragma queue Transparent
#pragma blend One OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma keywords _MASKED
uniform sampler2D _MainTex;
uniform sampler2D _Letters;
uniform sampler2D _Mask;
#pragma vertex
out vec2 uv;
out vec2 maskUv;
out vec4 tint;
// What is read: 0 nothing, 1 a picture, from 2 on a channel of the letters. Then how far the letter's edge is moved out
// and how soft it is, in pixels of the atlas.
flat out vec3 reading;
void main()
{
    uv = Uv;
    maskUv = Uv1;
    tint = vec4(Color.rgb * Color.a, Color.a);
    reading = Extra.xyz;
    gl_Position = WorldToClip * (ObjectToWorld * vec4(Position, 1.0));
}
#pragma fragment
in vec2 uv;
in vec2 maskUv;
in vec4 tint;
flat in vec3 reading;
out vec4 color;

// How many pixels of the atlas a point lies inside of the letter. One half is the edge. The two pixels on both sides of
// it take half of the values, so that large letters get smooth edges; the other ten take the rest.
float inside(float value)
{
    float way = abs(value - 0.5);
    return sign(value - 0.5) * (way < 0.25 ? way * 8.0 : 2.0 + (way - 0.25) * 40.0);
}

float letter()
{
    vec2 pixel = uv * vec2(textureSize(_Letters, 0));
    vec2 right = dFdx(pixel), up = dFdy(pixel);
    float screenPixel = sqrt(0.5 * (dot(right, right) + dot(up, up)));
    float value = dot(texture(_Letters, uv), vec4(equal(vec4(reading.x - 2.0), vec4(0.0, 1.0, 2.0, 3.0))));
    float cover = clamp((inside(value) + reading.y) / max(screenPixel, reading.z * 2.0) + 0.5, 0.0, 1.0);
    return reading.z > screenPixel ? cover * cover * (3.0 - 2.0 * cover) : cover;
}

void main()
{
    color = tint;
    if (reading.x > 1.5)
        color *= letter();
    else if (reading.x > 0.5)
        color *= texture(_MainTex, uv);
#ifdef _MASKED
    color *= texture(_Mask, maskUv).a;
#endif
}
