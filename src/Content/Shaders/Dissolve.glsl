// Dissolve overlay: white paper scraps cover the object (phase 0 to 1), then peel off (1 to 2).
#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    p += normalize(Eye - p) * 0.012;
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    vec3 cell = floor(worldPos * 11);
    float scrap = 0.85 * hash(cell.xy + cell.z * 7.3) + 0.15 * noise(worldPos.xy * 40 + worldPos.z * 23);
    if (phase.x < 1 ? scrap > phase.x : scrap < phase.x - 1) discard;
    vec3 n = normalize(normal);
    writeColor(lit(vec3(0.93, 0.88, 0.8) * paperGrain(n), n), 1);
}
#endif
