// Procedural sky of layered paper cut-outs: bands of sky, a large sun, hills and mist.
uniform vec3 EyeRight;
uniform vec3 EyeUp;
uniform vec3 EyeForward;
uniform float _Rotation;       // degrees about the vertical axis
uniform samplerCube _CubeMap;  // a coarse copy of the sky, kept on the material for reflections
uniform float SkyRoofed;       // 1 in a cave
uniform sampler2D Ridges;      // silhouette heights by azimuth; r: far hills, g: near hills, b: mist, a: sky bands

// The paper's colours, the same for all pixels.
flat VARYING vec3 highBand, middleBand, lowBand, sunDisc, farHills, nearHills, hangingFar, hangingNear;
flat VARYING vec3 toSun;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    highBand = mix(SkyTop, SkyHorizon, 0.2);
    middleBand = mix(SkyTop, SkyHorizon, 0.4);
    lowBand = mix(SkyTop, SkyHorizon, 0.6);
    sunDisc = mix(SkyHorizon, vec3(1), 0.6);
    vec3 hill = mix(SkyHorizon, SkyTop * 0.75, 0.5);
    farHills = mix(SkyHorizon, hill, 0.6);
    nearHills = mix(SkyHorizon, hill, 0.3);
    hangingFar = mix(SkyTop, SkyHorizon, 0.22);
    hangingNear = SkyTop * 0.85;
    // The sun disc sits lower than the light's direction, so that it is in view.
    toSun = normalize(vec3(SunDirection.x, 0.3 * length(SunDirection.xz), SunDirection.z));
    p = EyeForward + EyeRight * vertexPosition.x + EyeUp * vertexPosition.y;
    return vec4(vertexPosition.xy, 1, 1);
}
#else

// Pixels per unit of slope.
float sharpness;

// Composites a layer that reaches up to `edge`, with a drop shadow on the layer behind.
void sheet(inout vec3 c, float slope, float edge, vec3 tone)
{
    float above = slope - edge;
    c = mix(tone, c * (1 - 0.09 * max(0, 1 - above * 28)), clamp(above * sharpness + 0.5, 0, 1));
}

void main()
{
    vec3 direction = normalize(worldPos);
    float horizontal = max(length(direction.xz), 0.001);
    float slope = direction.y / horizontal;
    sharpness = 1 / fwidth(slope);
    vec4 edge = textureLod(Ridges, vec2(atan(direction.x, direction.z) / 6.2831853 + _Rotation / 360, 0.5), 0);

    vec3 c = SkyTop;
    float swell = edge.a * 0.3 - 0.15;
    sheet(c, slope, 1.35 + swell, highBand);
    sheet(c, slope, 0.34 - swell * 0.5, middleBand);
    sheet(c, slope, 0.15 + swell * 0.33, lowBand);

    float disc = distance(direction, toSun) + SkyRoofed;
    c = mix(c + SunColor * 0.1 * max(0, 1 - disc * 1.6), sunDisc, clamp((0.125 - disc) / fwidth(disc) + 0.5, 0, 1));

    sheet(c, slope, 0.02 + 0.16 * edge.r, farHills);
    sheet(c, slope, -0.01 + 0.09 * edge.g, nearHills);
    sheet(c, slope, -0.03 + 0.024 * edge.b, SkyHorizon);
    if (SkyRoofed > 0)
    {
        sheet(c, -slope, 0.3 * edge.r - 0.4, hangingFar);
        sheet(c, -slope, 0.42 * edge.g - 0.62 + swell * 0.5, hangingNear);
    }
    fragColor = vec4(graded(c), 1);
}
#endif
