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
void main()
{
    vec3 way = normalize(world);
    float up = max(way.y, 0);
    vec3 c = mix(SkyHorizon, SkyTop, 1 - pow(1 - up, 3));
    float sun = max(dot(way, SunDirection), 0);
    c += SunColor * (pow(sun, 12) * 0.16 + smoothstep(0.9975, 0.9985, sun) * 0.5);
    pixel = vec4(graded(c), 1);
}
#endif
