// Sheets of cut paper, one behind the other: bands of sky, a large sun, hills, and mist below.
uniform vec3 EyeRight;
uniform vec3 EyeUp;
uniform vec3 EyeForward;

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    at = EyeForward + EyeRight * corner.x + EyeUp * corner.y;
    return vec4(corner.xy, 1, 1);
}
#else

/// Lays a sheet whose upper edge is at a height, with the shadow that it casts on the one behind.
void sheet(inout vec3 c, float up, float edge, vec3 tone)
{
    c = up < edge ? tone : c * (1 - 0.09 * max(0, 1 - (up - edge) * 28));
}

void main()
{
    vec3 way = normalize(world);
    float up = way.y / max(length(way.xz), 0.001);
    float around = atan(way.x, way.z);
    vec3 c = SkyTop;
    float swell = sin(around * 3 + 1) + 0.5 * sin(around * 7 + 2.3);
    for (int i = 1; i < 5; i++)
        sheet(c, up, 1.35 / (i * i) + 0.1 / i * swell * (i % 2 == 0 ? 1 : -1), mix(SkyTop, SkyHorizon, i * 0.2));

    vec2 sun = normalize(SunDirection.xz);
    float off = 1 - dot(normalize(way.xz), sun);
    float disc = sqrt(2 * off + (up - 0.3) * (up - 0.3));
    c = mix(c + SunColor * 0.1 * max(0, 1 - disc * 1.6), mix(SkyHorizon, vec3(1), 0.6), smoothstep(0.125, 0.122, disc));

    vec3 hill = mix(SkyHorizon, SkyTop * 0.75, 0.5);
    float ridge = abs(sin(around * 4 + 0.7)) + 0.5 * abs(sin(around * 9 + 4)) + 0.2 * abs(sin(around * 23));
    sheet(c, up, 0.02 + 0.09 * ridge, mix(SkyHorizon, hill, 0.6));
    ridge = abs(sin(around * 5 + 2.1)) + 0.4 * abs(sin(around * 13 + 1));
    sheet(c, up, -0.01 + 0.06 * ridge, mix(SkyHorizon, hill, 0.3));
    sheet(c, up, -0.02 + 0.012 * sin(around * 11), SkyHorizon);
    pixel = vec4(graded(c), 1);
}
#endif
