// What lies far below fades into the sky, which is dark where land is known. Needs Light and Sky.
#pragma property _DuskArea 0 0 1 1
uniform sampler2D _Dusk;
uniform float _DuskFaded;
uniform vec4 _DuskArea; // Its first corner and its size, in R.

// `share`: how much of it is seen, for what comes up evenly. Land fades softly.
vec3 IntoClouds(vec3 seen, vec3 p, float share)
{
    if (p.y >= _Fade.y)
        return seen;
    // The dusk follows new land slowly: what rises out of it must not be darker than what is behind.
    vec2 dark = texture(_Dusk, (p.xz - _DuskArea.xy) / _DuskArea.zw).rg;
    vec3 below = mix(Sky(), _Floor.rgb, _Floor.a * mix(dark.r, dark.g, _DuskFaded));
    return mix(below, seen, share);
}
vec3 IntoClouds(vec3 seen, vec3 p)
{
    return IntoClouds(seen, p, smoothstep(_Fade.x, _Fade.y, p.y));
}
