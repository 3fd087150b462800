// Particles as paper scraps with an ink edge, which shows against both pale and dark backgrounds.
#ifdef PIXEL
void main()
{
    vec2 offset = abs(uv * 2 - 1);
    float edge = offset.x * 1.35 + offset.y, feather = fwidth(edge);
    vec3 c = mix(color.rgb + glow.rgb, Ink, smoothstep(0.78 - feather, 0.78 + feather, edge) * 0.8);
    writeColor(c, color.a * smoothstep(1, 1 - feather, edge));
}
#endif
