// Health gauge: a ring of ten segments, lit in proportion to _HPRate.
uniform float _HPRate = 1;

#ifdef PIXEL
void main()
{
    vec2 at = (picture * 2 - 1) * vec2(1, -1);
    float far = length(at), around = fract(atan(-at.x, -at.y) / 6.2831853);
    float share = (around - 0.12) / 0.76;
    float band = smoothstep(0.02, 0, abs(far - 0.76) - 0.17);
    float back = smoothstep(0.02, 0, abs(far - 0.76) - 0.21);

    float scale = fract(share * 10), cut = smoothstep(0.5, 0.46, abs(scale - 0.5) + 0.06 * (far - 0.6));
    float inside = step(0, share) * step(share, 1) * band * cut;
    float full = step(share, _HPRate);
    vec3 tint = _HPRate > 0.5 ? mix(vec3(0.95, 0.7, 0.2), vec3(0.24, 0.84, 0.71), _HPRate * 2 - 1) : mix(vec3(1, 0.3, 0.18), vec3(0.95, 0.7, 0.2), _HPRate * 2);
    float beat = _HPRate < 0.25 ? 0.75 + 0.25 * sin(Time * 7) : 1;

    vec3 c = mix(vec3(0.09, 0.08, 0.12), mix(vec3(0.2, 0.18, 0.25), tint * beat, full), inside);
    show(c, back * 0.92);
}
#endif
