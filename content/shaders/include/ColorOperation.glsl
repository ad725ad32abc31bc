// Saturation, contrast, hue and brightness of a picture, each behind its keyword or behind that of its group.
uniform float _Saturation, _Contrast, _Hue, _BrightnessAdditive, _BrightnessMultiply;

vec4 Operate(vec4 picture)
{
    vec3 c = picture.rgb;
#if defined(SATURATION) || defined(ADVANCED)
    c = mix(c, vec3(dot(c, vec3(0.299, 0.587, 0.114))), _Saturation);
#endif
#if defined(CONTRAST) || defined(ADVANCED)
    c = (c - 0.5) * _Contrast + 0.5;
#endif
#if defined(HUE) || defined(ADVANCED)
    // A turn about the grey axis.
    vec3 grey = vec3(0.57735);
    c = c * cos(_Hue) + cross(grey, c) * sin(_Hue) + grey * dot(grey, c) * (1.0 - cos(_Hue));
#endif
#if defined(BRIGHTNESS_MULTIPLY) || defined(BASIC)
    c *= _BrightnessMultiply;
#endif
#if defined(BRIGHTNESS_ADDITIVE) || defined(BASIC)
    c += _BrightnessAdditive;
#endif
    return vec4(clamp(c, 0.0, 1.0), picture.a);
}
