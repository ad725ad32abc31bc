// A mask that repeats and moves over a picture.
#pragma queue Transparent
#pragma blend MySrcMode MyDstMode
#pragma cull None
#pragma depth Test
#pragma property MySrcMode 5
#pragma property MyDstMode 10
#pragma property _TexcoordAtlas 0 0 1 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
uniform sampler2D _MainTex2;
uniform float _OffestX, _OffestY;
void main()
{
    vec4 c = PictureAt(uv);
    c.a *= texture(_MainTex2, fract(InPicture(uv) + vec2(_OffestX, _OffestY))).a;
    color = ForBlending(c);
}
