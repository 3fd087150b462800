// A dark lake: slow paper-cut ripples, the horizon's colour at a grazing angle, and a streak under each point light.
#ifdef PIXEL
void main()
{
    vec3 ray = normalize(worldPos - Eye);
    vec2 p = worldPos.xz;
    float wave = sin(p.x * 0.9 + Time * 0.5 + 2 * sin(p.y * 0.45)) * sin(p.y * 1.3 - Time * 0.4 + 1.5 * sin(p.x * 0.37));
    float grazing = 1 + min(ray.y, 0);
    grazing *= grazing; grazing *= grazing;
    float crest = clamp((wave - 0.8) / max(fwidth(wave), 0.02), 0, 1);
    vec3 c = mix(color.rgb, SkyHorizon, 0.4 * grazing * grazing + 0.12 * crest);

#ifdef LAMPS
    // Compares the mirrored ray with the direction of each light, tightly in azimuth and loosely in elevation.
    vec4 x = LightX - p.x, y = LightY - worldPos.y, z = LightZ - p.y;
    vec4 scale = inversesqrt(x * x + y * y + z * z);
    vec4 across = (x * ray.z - z * ray.x) * scale + 0.03 * wave;
    vec4 along = y * scale + ray.y;
    vec4 streak = max(1 - across * across * 160 - along * along * 9, 0) * step(0, x * ray.x + z * ray.z);
    streak *= streak;
    c += vec3(dot(streak, LightRed), dot(streak, LightGreen), dot(streak, LightBlue)) * 0.45;
#endif
    writeColor(c, 1);
}
#endif
