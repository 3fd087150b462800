// Prepended to every shader. A shader defines main() under PIXEL and, if it moves vertices, projectVertex() under VERTEX.

uniform mat4 ViewProjection;
uniform vec3 Eye;
uniform float Time;
uniform float PixelSize;    // at a distance of 1 m; 0 in the shadow pass

uniform float _Gloss;       // strength of the specular highlight and the Fresnel sky reflection
uniform vec3 SunDirection = vec3(0.43, 0.67, 0.61);
uniform vec3 SunColor = vec3(1, 0.9, 0.77);
uniform vec3 FillDirection = vec3(-0.75, 0.3, -0.59);
uniform vec3 FillColor = vec3(0.9, 0.92, 1);
uniform vec3 LightAbove = vec3(0.5, 0.63, 0.69);
uniform vec3 LightBelow = vec3(0.5, 0.46, 0.4);
uniform vec3 SkyTop = vec3(0.56, 0.79, 0.91);
uniform vec3 SkyHorizon = vec3(0.99, 0.91, 0.79);
uniform mat4 ToShadow;
uniform float ShadowBias;
uniform float ShadowTexel;      // where the map's width is 1
uniform vec3 ShadedArea;        // xy: middle in the shadow map, z: map size / shaded size

// The four point lights, one in each component.
uniform vec4 LightX, LightY, LightZ;
uniform vec4 LightRed, LightGreen, LightBlue;
uniform vec4 LightFalloff;      // 1 / range^2
uniform float LampStrength = 1;
uniform vec3 FogScale;          // turns distance, height and height into the density of haze, fog above and below
uniform vec3 FogOffset;         // is added to that
uniform vec4 FogNear, FogFar;   // haze with premultiplied alpha
uniform vec4 FogAbove, FogBelow;
uniform vec4 GradingRed, GradingGreen, GradingBlue;     // the shares of the old red, green, blue and 1 in the new colour
uniform vec3 GradingExponent;
uniform float ColorGradientRate;

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

// What changes evenly over a triangle, or not at all, is computed per vertex. OpenGL 3.3 only guarantees 15 vectors that a pixel
// shader can read, and "Lit" reads as many.
VARYING vec3 worldPos;
VARYING vec3 normal;
VARYING vec2 uv;
VARYING vec4 color;
VARYING vec4 glow;              // rgb: emission, a: hit flash
VARYING vec3 toEye;
flat VARYING vec4 faceSunlight; // a: dot product of the face's normal and the direction of the sun
flat VARYING vec3 faceAmbient;
flat VARYING vec4 faceGlow;     // glow, where it is the same all over a face
VARYING vec2 facing;            // dot products of toEye with the face's normal and the direction of the sun
VARYING vec2 paperPos;
flat VARYING vec2 phase;        // x: dissolve phase or particle age, y: particle index
flat VARYING float gloss;
#ifdef SHADOWS
VARYING vec3 shadowMapPos;
#endif
#ifdef LAMPS
VARYING vec4 lampReach;         // see linearFalloff()
flat VARYING vec4 faceLampRed, faceLampGreen, faceLampBlue;     // the light of each lamp on the face, before its falloff
#endif
#ifdef PLAIN_LIGHT
VARYING vec4 paint;             // the finished colour, where no shadow or texture falls on the surface
#endif
#ifdef BONES
flat VARYING float figureDistance;   // from the eye to the figure's vertical axis
#endif

vec3 sunlight(vec3 n) { return SunColor * (0.72 * max(dot(n, SunDirection), 0)); }

// Hemispheric ambient light, and a fill light from the side opposite to the sun.
vec3 ambientLight(vec3 n)
{
    return mix(LightBelow, LightAbove, n.y * 0.5 + 0.5) + FillColor * (0.28 * max(dot(n, FillDirection), 0));
}

// How much each of the four point lights faces a surface. Directions are not normalised: square roots are slow in software.
vec4 facingLamps(vec3 position, vec3 n)
{
    vec4 facing = (LightX - position.x) * n.x + (LightY - position.y) * n.y + (LightZ - position.z) * n.z;
    return clamp(facing * 0.3 + 0.35, 0, 1) * LampStrength;
}

// Which part of a point light's falloff is linear in the position: all but the squared distance to the eye.
vec4 linearFalloff(vec3 toEye)
{
    vec4 x = LightX - Eye.x, y = LightY - Eye.y, z = LightZ - Eye.z;
    return 1 - (x * (x + 2 * toEye.x) + y * (y + 2 * toEye.y) + z * (z + 2 * toEye.z)) * LightFalloff;
}

#if defined(PLAIN_LIGHT) || defined(DISTANT) && !defined(FINE_LIGHT)
#define HARD_SHADOWS
#elif defined(SOFTWARE) && !defined(FINE_LIGHT) && !defined(BONES)
#define QUAD_SHADOWS
#endif

// Where to look up the shadow of a point, with a slope-scaled bias. The filter in softShadow() follows the slope itself.
vec3 toShadowMap(vec3 position, vec3 n)
{
#if defined(HARD_SHADOWS) || defined(QUAD_SHADOWS)
    const float biasTexels = 0.77;
#else
    const float biasTexels = 0.3;
#endif
    // The sun also lights a sheet from behind its normal, so the point always moves towards the sun.
    float facing = dot(n, SunDirection);
    vec3 offset = n * (facing < 0 ? -ShadowBias : ShadowBias);
    facing = max(abs(facing), 0.0001);
    vec3 map = (ToShadow * vec4(position + offset, 1)).xyz * 0.5 + 0.5;
    map.z -= 0.0001 + biasTexels * ShadowTexel * min(sqrt(max(1 - facing * facing, 0)) / facing, 5.8);
    return map;
}

// The paper's texture is projected along the dominant axis of the normal.
vec2 toPaper(vec3 position, vec3 n)
{
    vec3 side = abs(n);
    return 0.45 * (side.y > 0.6 ? position.xz : side.x > side.z ? position.zy : position.xy);
}

#ifdef LAMPS
// How near each of the four point lights is, from 0 to 1.
vec4 lampFalloff()
{
    vec4 falloff = max(lampReach - dot(toEye, toEye) * LightFalloff, 0);
    return falloff * falloff * falloff;
}
#endif

// Highlights roll off instead of clipping.
vec3 lit(vec3 surface, vec3 light, vec3 lamps)
{
    // Dark stone would swallow the lamps, so they light a paler version of it.
    vec3 c = min(surface * light + (surface * 0.8 + 0.14) * lamps, 1.4);
    vec3 excess = max(c - 0.6, 0);
    return c - 0.625 * excess * excess;
}

// Adds distance and height fog. Without light of its own, fog only dims what is behind it.
vec3 fogged(vec3 c, float light)
{
    float dist = length(toEye), density = clamp(dist * FogScale.x + FogOffset.x, 0, 1);
    vec4 haze = FogFar * (density * (2 - density));
#ifdef THICK_FOG
    haze += FogNear * (1 - density) * (1 - density);
#endif
    c = c * (1 - haze.a) + haze.rgb * light;
    float height = Eye.y - toEye.y;
#ifdef THICK_FOG
    c = mix(c, FogAbove.rgb * light, density * clamp(height * FogScale.y + FogOffset.y, 0, 1) * FogAbove.a);
#endif
    float below = clamp(height * FogScale.z + FogOffset.z, 0, 1) * min(dist * 0.125, 1);
    return mix(c, FogBelow.rgb * light, below * (2 - below) * FogBelow.a);
}

vec3 graded(vec3 c)
{
#ifdef GRADED
    vec4 old = vec4(c, 1);
    vec3 g = vec3(dot(old, GradingRed), dot(old, GradingGreen), dot(old, GradingBlue));
#ifdef GAMMA
    g = mix(c, pow(max(g, 0), GradingExponent), ColorGradientRate);
#endif
    c = g;
#endif
    return c;
}

// The world pass adds fog and colour grading.
vec3 finished(vec3 c)
{
#ifdef FOGGED
    c = fogged(c, 1);
#endif
    return graded(c);
}

#ifdef VERTEX

layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexColor;
layout(location = 4) in float vertexGlow;
layout(location = 5) in float vertexBone;
layout(location = 6) in float vertexGloss;
layout(location = 7) in vec4 modelRowX;
layout(location = 8) in vec4 modelRowY;
layout(location = 9) in vec4 modelRowZ;
layout(location = 10) in vec4 instanceColor;
layout(location = 11) in vec4 instanceGlow;
layout(location = 12) in vec3 instanceData;
layout(location = 13) in vec3 vertexOutward;
layout(location = 14) in vec4 vertexJoint;

uniform samplerBuffer Bones;

// Below 1, draws in front of everything that isn't right at the eyes, as first-person games do with the player's hands.
uniform float _DepthScale = 1;

#ifdef CUSTOM_VERTEX
vec4 projectVertex(inout vec3 p);
#else
vec4 projectVertex(inout vec3 p) { return ViewProjection * vec4(p, 1); }
#endif

void main()
{
    vec4 p = vec4(vertexPosition, 1), x = modelRowX, y = modelRowY, z = modelRowZ;
#ifdef BONES
    figureDistance = distance(Eye.xz, vec2(modelRowX.w, modelRowZ.w));
    int bone = int(instanceData.z + vertexBone) * 3;
    x = texelFetch(Bones, bone);
    y = texelFetch(Bones, bone + 1);
    z = texelFetch(Bones, bone + 2);
#endif
    worldPos = vec3(dot(x, p), dot(y, p), dot(z, p));
    normal = vec3(dot(x.xyz, vertexNormal), dot(y.xyz, vertexNormal), dot(z.xyz, vertexNormal));
    uv = vertexUv;
    color = vertexColor;

    // Lines stay whole: thin rods keep the width of a pixel, and joints fade into the floor before they get thinner than that.
    vec3 outward = vec3(dot(x.xyz, vertexOutward), dot(y.xyz, vertexOutward), dot(z.xyz, vertexOutward));
    toEye = Eye - worldPos;
    float pixel = PixelSize * length(toEye);
    worldPos += outward * max(0.65 * pixel / max(length(outward), 0.0001) - 1, 0);
    if (vertexJoint.a != 0)
    {
        // Joints look narrower at a grazing angle to the floor or, with a negative width, to the wall.
        float facing = vertexJoint.a > 0 ? toEye.y : dot(normal, toEye);
        float pixels = abs(vertexJoint.a * facing) / max(pixel * length(toEye), 0.0001);
        color.rgb = mix(vertexJoint.rgb, color.rgb, smoothstep(0.4, 1.5, pixels));
    }
    color *= instanceColor;
    glow = vec4(instanceGlow.rgb + color.rgb * vertexGlow, instanceGlow.a);
    phase = instanceData.xy;
    gloss = max(vertexGloss, _Gloss);
    gl_Position = projectVertex(worldPos);
    toEye = Eye - worldPos;

    vec3 n = normalize(normal);
    faceSunlight = vec4(sunlight(n), dot(n, SunDirection));
    faceAmbient = ambientLight(n);
    faceGlow = glow;
    facing = vec2(dot(n, toEye), dot(SunDirection, toEye));
    paperPos = toPaper(worldPos, n);
#ifdef SHADOWS
    // What is seen through joints, at most two widths deep, is lit like the stones around it: their shadow would break up into dashes.
    shadowMapPos = toShadowMap(worldPos + n * (2 * abs(vertexJoint.a)), n);
#endif
#ifdef LAMPS
    lampReach = linearFalloff(toEye);
    vec4 lamps = facingLamps(worldPos, n);
    faceLampRed = LightRed * lamps;
    faceLampGreen = LightGreen * lamps;
    faceLampBlue = LightBlue * lamps;
#endif
#ifdef PLAIN_LIGHT
    vec3 lampLight = vec3(0);
#ifdef LAMPS
    lamps *= lampFalloff();
    lampLight = vec3(dot(lamps, LightRed), dot(lamps, LightGreen), dot(lamps, LightBlue));
#endif
    vec3 c = lit(color.rgb, faceAmbient + faceSunlight.rgb, lampLight) + glow.rgb;
    paint = vec4(finished(mix(c, vec3(1), glow.a)), color.a);
#endif
    if (_DepthScale < 1) gl_Position.z = (gl_Position.z + gl_Position.w) * _DepthScale - gl_Position.w;
}

#else

out vec4 fragColor;

uniform sampler2DShadow ShadowMap;
uniform sampler2D Paper;
uniform float FadeDistance;

const vec3 Ink = vec3(0.17, 0.16, 0.2);

float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

float noise(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f *= f * (3 - 2 * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}

#ifdef SHADOWS
// Percentage-closer filtering with a tent 3 texels wide, or 5 at the highest quality. Each tap lies between texels, so that the hardware's
// own filter weights them.
float softShadow(vec3 map)
{
    vec2 texel = map.xy / ShadowTexel + 0.5, f = fract(texel);
#ifdef FINE_LIGHT
    const int taps = 3;
    vec2 weights[taps] = vec2[](4 - 3 * f, vec2(7), 1 + 3 * f);
    vec2 offsets[taps] = vec2[]((3 - 2 * f) / weights[0] - 2, (3 + f) / 7, f / weights[2] + 2);
    const float total = 144;
#else
    const int taps = 2;
    vec2 weights[taps] = vec2[](3 - 2 * f, 1 + 2 * f);
    vec2 offsets[taps] = vec2[]((2 - f) / weights[0] - 1, f / weights[1] + 1);
    const float total = 16;
#endif
    // How the surface's depth changes over the map.
    vec3 dx = dFdx(map), dy = dFdy(map);
    float area = dx.x * dy.y - dx.y * dy.x;
    vec2 slope = area == 0 ? vec2(0) : clamp(vec2(dx.z * dy.y - dy.z * dx.y, dy.z * dx.x - dx.z * dy.x) / area, -4, 4);

    vec2 centre = texel - f - 0.5;
    float shade = 0;
    for (int y = 0; y < taps; y++)
        for (int x = 0; x < taps; x++)
        {
            vec2 tap = (centre + vec2(offsets[x].x, offsets[y].y)) * ShadowTexel;
            shade += weights[x].x * weights[y].y * texture(ShadowMap, vec3(tap, map.z + dot(slope, tap - map.xy)));
        }
    return shade / total;
}
#endif

// The share of sunlight that arrives, with soft edges where they can be seen. Shadows fade out at the edge of the shaded area.
float shadowFactor()
{
#ifndef SHADOWS
    return 1.0;
#else
    vec3 map = shadowMapPos;
#if defined(HARD_SHADOWS)
    float shade = texture(ShadowMap, map);
#elif defined(QUAD_SHADOWS)
    // Lookups are slow in software: each of 2 x 2 pixels takes one, and their derivatives give the average.
    vec2 side = 1 - 2 * fract(gl_FragCoord.xy * 0.5);
    float shade = texture(ShadowMap, map + vec3(side * 1.6 + vec2(side.y, -side.x) * 0.8, 0) * ShadowTexel);
    shade += dFdx(shade) * side.x;
    shade += dFdy(shade) * side.y;
#else
    float shade = softShadow(map);
#endif
    vec2 fromMiddle = abs(map.xy * 2 - 1 - ShadedArea.xy) * ShadedArea.z;
    return mix(shade, 1, smoothstep(0.85, 1, max(fromMiddle.x, fromMiddle.y)));
#endif
}

// Light on a smooth surface and on a flat face, from the share of sunlight that arrives.
vec3 lit(vec3 surface, vec3 n, float sun)
{
    vec3 lamps = vec3(0);
#ifdef LAMPS
    vec4 strength = lampFalloff() * facingLamps(worldPos, n);
    lamps = vec3(dot(strength, LightRed), dot(strength, LightGreen), dot(strength, LightBlue));
#endif
    return lit(surface, ambientLight(n) + sunlight(n) * sun, lamps);
}

vec3 lit(vec3 surface, vec3 n) { return lit(surface, n, shadowFactor()); }

vec3 litFace(vec3 surface, float sun)
{
    vec3 lamps = vec3(0);
#ifdef LAMPS
    vec4 falloff = lampFalloff();
    lamps = vec3(dot(falloff, faceLampRed), dot(falloff, faceLampGreen), dot(falloff, faceLampBlue));
#endif
    return lit(surface, faceAmbient + faceSunlight.rgb * sun, lamps);
}

// A stroke with a core, a body and an ink edge. The offset runs from 0 in its middle to 1 at its edge.
vec4 inkedStroke(float offset, vec3 core, vec3 body)
{
    float feather = min(fwidth(offset), 0.5);
    vec3 c = mix(core, body, smoothstep(0.35 - feather, 0.35 + feather, offset));
    return vec4(mix(c, Ink, 0.8 * smoothstep(0.8 - feather, 0.8 + feather, offset)), smoothstep(1 + feather, 1 - feather, offset));
}

float paperGrain(vec2 p)
{
#ifdef GRAINLESS
    return 1.0;
#else
    return texture(Paper, p).r * 0.16 + 0.92;
#endif
}

float paperGrain(vec3 n) { return paperGrain(toPaper(worldPos, n)); }

vec4 over(vec4 above, vec4 below) { return above + below * (1 - above.a); }
vec4 premultiply(vec4 tint, float amount) { return vec4(tint.rgb, 1) * clamp(tint.a * amount, 0, 1); }

// Ordered dithering: true for the pixels to discard from something that is this solid, from 0 to 1.
bool isDissolved(float solidity)
{
    const float thresholds[16] = float[](0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5);
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    return 16 * solidity <= thresholds[cell.y * 4 + cell.x];
}

// Dissolves what is about to fill the view.
// A figure dissolves evenly: otherwise the inside of its head would show through the nearer face.
void fadeNear()
{
#ifdef FADES_NEAR
    float viewDepth = 1 / gl_FragCoord.w;
#ifdef BONES
    viewDepth = min(viewDepth + 0.5 * FadeDistance, figureDistance);
#endif
    if (isDissolved(2 * viewDepth / FadeDistance - 1)) discard;
#endif
}

// Writes the finished pixel with premultiplied alpha.
void writeColor(vec3 c, float opacity)
{
    fadeNear();
    fragColor = vec4(finished(c) * opacity, opacity);
}

// Writes an additive pixel, dimmed by fog in the world pass.
void writeAdditive(vec3 c)
{
    fadeNear();
#ifdef FOGGED
    c = fogged(c, 0);
#endif
    fragColor = vec4(c, 0);
}

#endif
