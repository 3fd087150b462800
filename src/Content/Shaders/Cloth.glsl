// Cloth strips swaying in the wind: pinned at uv.y = 0 and looser further along.

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    float loose = picture.y * (0.25 + 0.35 * picture.y);
    float gust = sin(Time * 1.6 + at.x * 0.5 + at.z * 0.35) + 0.4 * sin(Time * 3.7 + at.x * 1.9 - at.y * 1.7);
    at += vec3(0.16, 0.02, 0.11) * gust * loose;
    return ViewProjection * vec4(at, 1);
}
#else
void main()
{
    vec3 n = normalize(normal);
    if (dot(n, Eye - world) < 0) n = -n;
    show(lit(color.rgb * fibres(n), n), 1);
}
#endif
