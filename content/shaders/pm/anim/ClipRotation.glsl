// A picture that turns about its middle and is cut off below a height.
#pragma queue Transparent
#pragma blend SourceAlpha OneMinusSourceAlpha
#pragma cull None
#pragma depth Test
#pragma property _TexcoordAtlas 0 0 1 1
#pragma vertex
#pragma include PictureVertex
#pragma fragment
#pragma include PictureFragment
uniform float _ClipY, _Rotation;
void main()
{
    vec2 at = InPicture(uv) - 0.5;
    vec2 turned = vec2(at.x * cos(_Rotation) - at.y * sin(_Rotation), at.x * sin(_Rotation) + at.y * cos(_Rotation)) + 0.5;
    vec2 inside = step(vec2(0.0), turned) * step(turned, vec2(1.0));
    color = PictureAt(_TexcoordAtlas.xy + clamp(turned, 0.0, 1.0) * _TexcoordAtlas.zw);
    color.a *= inside.x * inside.y * step(_ClipY, at.y + 0.5);
}
