// Warp arc: a line with travelling sparks, or red dashes when the target is blocked.
uniform float _Length = 1;
uniform float BARRED;

#ifdef PIXEL
void main()
{
    float far = picture.x * _Length;
    float off = abs(picture.y * 2 - 1);
    float start = smoothstep(0, 0.12, far);
    if (BARRED != 0)
    {
        if (fract(far * 3) > 0.5 || off > 0.6) discard;
        show(vec3(0.88, 0.27, 0.18), 0.9 * start);
        return;
    }
    float spark = pow(fract(far * 1.2 - Time * 2.5), 4);
    float core = 1 - smoothstep(0.25 + 0.6 * spark, 0.45 + 0.6 * spark, off);
    show(mix(color.rgb, vec3(1), 0.7 * spark), clamp(core + 0.4 * (1 - off), 0, 1) * start);
}
#endif
