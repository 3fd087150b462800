// Cloth strips swaying in the wind: pinned at uv.y = 0 and looser further along.

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    float loose = uv.y * (0.25 + 0.35 * uv.y);
    float gust = sin(Time * 1.6 + p.x * 0.5 + p.z * 0.35) + 0.4 * sin(Time * 3.7 + p.x * 1.9 - p.y * 1.7);
    p += vec3(0.16, 0.02, 0.11) * gust * loose;
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    vec3 n = normalize(normal);
    if (dot(n, Eye - worldPos) < 0) n = -n;
    writeColor(lit(color.rgb * paperGrain(n), n), 1);
}
#endif
