// Ground warning: an inked rim around a tinted disc, with rings that run outwards.
#ifdef PIXEL
void main()
{
    float radius = length(uv * 2 - 1), feather = fwidth(radius);
    float rim = smoothstep(0.86 - feather, 0.86, radius), outline = smoothstep(0.96 - feather, 0.96, radius);
    float ripple = step(0.75, fract(radius * 2.5 - Time * 1.8));
    writeColor(mix(color.rgb, Ink, outline), max(rim, 0.22 + 0.3 * ripple) * smoothstep(1, 1 - feather, radius) * color.a);
}
#endif
