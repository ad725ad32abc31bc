// For effects on sprites and on pictures of the interface. Colours here are not multiplied by their alpha; the blend
// factors do that.
uniform sampler2D _MainTex;
uniform sampler2D _Mask;
uniform vec4 _TexcoordAtlas;  // Where the picture lies in its texture: corner and size.
uniform float MySrcMode;
in vec2 uv;
in vec2 maskUv;
in vec4 tint;
out vec4 color;

// However an effect bends the picture, it reads no smaller copy than without: those mix it with its neighbours.
vec4 PictureAt(vec2 at)
{
    vec4 c = textureGrad(_MainTex, at, dFdx(uv), dFdy(uv));
    return vec4(c.rgb / max(c.a, 0.001), c.a) * tint;
}

// From 0 to 1 over the picture, wherever it lies in its texture.
vec2 InPicture(vec2 at)
{
    return _TexcoordAtlas.z > 0.0 ? (at - _TexcoordAtlas.xy) / _TexcoordAtlas.zw : at;
}

vec4 Masked(vec4 c)
{
#ifdef MASK
    c.a *= texture(_Mask, maskUv).a;
#endif
    return c;
}

// For blending that multiplies: where the picture is transparent it has the colour that changes nothing behind it.
vec4 Fading(vec4 c, float nothing)
{
    return vec4(mix(vec3(nothing), c.rgb, c.a), c.a);
}

// A source weighed by its own colour would come out squared.
vec4 ForBlending(vec4 c)
{
    return MySrcMode == 3.0 ? vec4(sqrt(max(c.rgb, 0.0)), c.a) : c;
}
