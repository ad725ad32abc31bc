// What lies far below fades into the sky. Needs Light and Sky.
vec3 IntoClouds(vec3 seen, float height)
{
    if (height < _Fade.y)
        seen = mix(mix(Sky(), _Floor.rgb, _Floor.a), seen, smoothstep(_Fade.x, _Fade.y, height));
    return seen;
}
