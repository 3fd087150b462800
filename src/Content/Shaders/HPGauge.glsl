// Health gauge: an arc of ten segments, lit in proportion to _HPRate.
uniform float _HPRate = 1;

#ifdef PIXEL
void main()
{
    vec2 p = (uv * 2 - 1) * vec2(1, -1);
    float radius = length(p), angle = fract(atan(-p.x, -p.y) / 6.2831853);
    float fill = (angle - 0.12) / 0.76;
    float band = smoothstep(0.02, 0, abs(radius - 0.76) - 0.17);
    // The backing ends with the segments; a closed ring would look partly drained.
    float back = smoothstep(0.02, 0, abs(radius - 0.76) - 0.21) * smoothstep(0.517, 0.51, abs(fill - 0.5));

    float segment = fract(fill * 10), cut = smoothstep(0.5, 0.46, abs(segment - 0.5) + 0.06 * (radius - 0.6));
    float inside = step(0, fill) * step(fill, 1) * band * cut;
    float full = step(fill, _HPRate);
    vec3 red = vec3(1, 0.3, 0.18), amber = vec3(0.95, 0.7, 0.2), jade = vec3(0.24, 0.84, 0.71);
    vec3 tint = _HPRate > 0.5 ? mix(amber, jade, _HPRate * 2 - 1) : mix(red, amber, _HPRate * 2);
    float beat = _HPRate < 0.25 ? 0.75 + 0.25 * sin(Time * 7) : 1;

    vec3 c = mix(vec3(0.09, 0.08, 0.12), mix(vec3(0.2, 0.18, 0.25), tint * beat, full), inside);
    writeColor(c, back * 0.92);
}
#endif
