// A line of light with pulses that run from its start. The emission's red is how far it reaches, in tens of metres.
uniform vec4 _FadeCenterPosition;
uniform vec4 _LineDirection;

#ifdef PIXEL
void main()
{
    float metres = dot(worldPos - _FadeCenterPosition.xyz, _LineDirection.xyz);
    float pulse = 0.7 + 0.3 * sin(metres * 3 - Time * 6);
    vec4 stroke = inkedStroke(abs(uv.y * 2 - 1) / pulse, vec3(1), color.rgb);
    if (metres > glow.r * 10) discard;
    writeColor(stroke.rgb, stroke.a);
}
#endif
