// Cloth and grass in the wind: pinned at uv.y = 0 and looser further along.
uniform vec4 WindDirection;     // xyz: direction, w: force
uniform vec4 WindTimeData;      // x: time, z: gust strength from 0 to 1

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    float loose = uv.y * (0.3 + 0.3 * uv.y) + 0.6 * min(uv.y, 0.4);
    float downwind = dot(p, WindDirection.xyz);
    float wave = sin(WindTimeData.x * 1.8 - downwind * 0.6) + 0.4 * sin(WindTimeData.x * 4.1 - downwind * 1.9 - p.y * 1.7);
    p += WindDirection.xyz * (WindDirection.w * WindTimeData.z * (0.08 + 0.16 * wave) * loose);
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
