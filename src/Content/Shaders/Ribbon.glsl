// A trail as a brush stroke, in its vertex colours.
uniform float _Fading = 1;

#ifdef PIXEL
void main()
{
    vec4 stroke = inkedStroke(abs(uv.y * 2 - 1), mix(color.rgb, vec3(1), 0.7), color.rgb);
    writeColor(stroke.rgb, stroke.a * color.a * _Fading);
}
#endif
