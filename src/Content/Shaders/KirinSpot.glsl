// The Kirin's blocks. Under its control they darken and glow in bands, and close to the gravity ball they are still part of it.
uniform float _Controlled;
uniform vec4 _GeneratorCenter;

#ifdef PIXEL
void main()
{
    const vec3 Hostile = vec3(0.95, 0.2, 0.65), Violet = vec3(0.3, 0.17, 0.55);
    vec3 n = normalize(normal);
    float band = step(0.72, fract(worldPos.y * 1.3 - Time * 1.5));
    vec3 c = lit(color.rgb * mix(vec3(1), Violet + 0.15, _Controlled), n) + glow.rgb;
    c = mix(c, Hostile, _Controlled * band);
    float emerged = smoothstep(1.8, 3.2, distance(worldPos, _GeneratorCenter.xyz));
    writeColor(mix(c, Ink, _Controlled * (1 - emerged)), 1);
}
#endif
