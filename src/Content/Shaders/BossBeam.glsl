// A boss's beam or lock-on line: an inked stroke with pulses that run towards its target.
uniform float _Length = 1;
uniform float _Dashes;      // 1 cuts gaps between the pulses

#ifdef PIXEL
void main()
{
    float pulse = fract(uv.x * _Length * 0.4 - Time * 3);
    vec4 stroke = inkedStroke(abs(uv.y * 2 - 1) * (1.2 - 0.2 * pulse), mix(color.rgb, vec3(1), 0.85), color.rgb);
    if (_Dashes > 0 && pulse < 0.3) discard;
    writeColor(stroke.rgb, stroke.a * color.a);
}
#endif
