// Warp arc: a line with travelling sparks, or red dashes when the target is blocked.
uniform float _Length = 1;
uniform float BARRED;

#ifdef PIXEL
void main()
{
    float metres = uv.x * _Length;
    float offset = abs(uv.y * 2 - 1);
    float start = smoothstep(0, 0.12, metres);
    if (BARRED != 0)
    {
        if (fract(metres * 3) > 0.5 || offset > 0.6) discard;
        writeColor(vec3(0.88, 0.27, 0.18), 0.9 * start);
        return;
    }
    float spark = pow(fract(metres * 1.2 - Time * 2.5), 4);
    float core = 1 - smoothstep(0.25 + 0.6 * spark, 0.45 + 0.6 * spark, offset);
    writeColor(mix(color.rgb, vec3(1), 0.7 * spark), clamp(core + 0.4 * (1 - offset), 0, 1) * start);
}
#endif
