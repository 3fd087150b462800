// Falling water: paper strips of foam that slide down, each at its own speed.
#ifdef PIXEL
void main()
{
    float strip = floor(worldPos.x * 2.3) + floor(worldPos.z * 2.3) * 7;
    float random = fract(sin(strip * 12.9898) * 437.585);
    float phase = fract(worldPos.y * 0.13 + Time * (0.5 + 0.4 * random) + random * 9);
    writeColor(mix(color.rgb * (0.88 + 0.2 * random), vec3(1), 0.75 * step(phase, 0.3)), 1);
}
#endif
