// Procedural sky of layered paper cut-outs: bands of sky, a large sun, hills and mist.
uniform vec3 EyeRight;
uniform vec3 EyeUp;
uniform vec3 EyeForward;
uniform sampler2D Ridges;      // the edges of hills, nearer hills, mist and bands by direction

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    at = EyeForward + EyeRight * corner.x + EyeUp * corner.y;
    return vec4(corner.xy, 1, 1);
}
#else

// Composites a layer that reaches up to `edge`, with a drop shadow on the layer behind.
void sheet(inout vec3 c, float up, float edge, vec3 tone)
{
    float above = up - edge;
    c = mix(tone, c * (1 - 0.09 * max(0, 1 - above * 28)), clamp(above / fwidth(up) + 0.5, 0, 1));
}

void main()
{
    vec3 way = normalize(world);
    float flat_ = max(length(way.xz), 0.001);
    float up = way.y / flat_;
    vec4 edge = textureLod(Ridges, vec2(atan(way.x, way.z) / 6.2831853, 0.5), 0);

    vec3 c = SkyTop;
    float swell = edge.a * 0.3 - 0.15;
    sheet(c, up, 1.35 + swell, mix(SkyTop, SkyHorizon, 0.2));
    sheet(c, up, 0.34 - swell * 0.5, mix(SkyTop, SkyHorizon, 0.4));
    sheet(c, up, 0.15 + swell * 0.33, mix(SkyTop, SkyHorizon, 0.6));

    // The sun disc sits lower than the light's direction, so that it is in view.
    vec3 sun = normalize(vec3(SunDirection.x, 0.3 * length(SunDirection.xz), SunDirection.z));
    float disc = distance(way, sun);
    c = mix(c + SunColor * 0.1 * max(0, 1 - disc * 1.6), mix(SkyHorizon, vec3(1), 0.6), clamp((0.125 - disc) / fwidth(disc) + 0.5, 0, 1));

    vec3 hill = mix(SkyHorizon, SkyTop * 0.75, 0.5);
    sheet(c, up, 0.02 + 0.16 * edge.r, mix(SkyHorizon, hill, 0.6));
    sheet(c, up, -0.01 + 0.09 * edge.g, mix(SkyHorizon, hill, 0.3));
    sheet(c, up, -0.03 + 0.024 * edge.b, SkyHorizon);
    pixel = vec4(graded(c), 1);
}
#endif
