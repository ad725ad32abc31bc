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
// What is read: 0 nothing, 1 a picture, from 2 on a channel of the letters. Then where in the field the letter's edge
// lies, and how soft it is.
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

// Half the way from where a field ends on one side of an edge to the other, in pixels of the atlas.
const float Spread = 12.0;

float letter()
{
    vec2 pixel = uv * vec2(textureSize(_Letters, 0));
    vec2 right = dFdx(pixel), up = dFdy(pixel);
    float perPixel = sqrt(0.5 * (dot(right, right) + dot(up, up))) * 0.5 / Spread;
    float inside = dot(texture(_Letters, uv), vec4(equal(vec4(reading.x - 2.0), vec4(0.0, 1.0, 2.0, 3.0))));
    float width = max(perPixel, reading.z * 2.0);
    float cover = clamp((inside - reading.y) / width + 0.5, 0.0, 1.0);
    return reading.z > perPixel ? cover * cover * (3.0 - 2.0 * cover) : cover;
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
