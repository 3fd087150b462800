// Prepended to every shader. A shader defines main() under PIXEL and, if it moves vertices, projectVertex() under VERTEX.

uniform mat4 ViewProjection;
uniform vec3 Eye;
uniform float Time;
uniform float Pass;     // 0 the world, 1 menus, 2 the cover over the view, 3 what is readable on black

#ifdef VERTEX

layout(location = 0) in vec3 corner;
layout(location = 1) in vec3 cornerNormal;
layout(location = 2) in vec2 cornerPicture;
layout(location = 3) in vec4 cornerColor;
layout(location = 4) in float cornerGlow;
layout(location = 5) in float cornerBone;
layout(location = 6) in vec4 toX;
layout(location = 7) in vec4 toY;
layout(location = 8) in vec4 toZ;
layout(location = 9) in vec4 ownColor;
layout(location = 10) in vec4 ownGlow;
layout(location = 11) in vec3 ownPhase;

uniform samplerBuffer Bones;

// The depth pre-pass uses other programs and must produce identical depths.
invariant gl_Position;

out vec3 world;
out vec3 normal;
out vec2 picture;
out vec4 color;
out vec4 glow;
flat out vec2 phase;

#ifdef PLACES
vec4 place(inout vec3 at);
#else
vec4 place(inout vec3 at) { return ViewProjection * vec4(at, 1); }
#endif

void main()
{
    vec4 at = vec4(corner, 1), x = toX, y = toY, z = toZ;
#ifdef BONES
    int bone = int(ownPhase.z + cornerBone) * 3;
    x = texelFetch(Bones, bone);
    y = texelFetch(Bones, bone + 1);
    z = texelFetch(Bones, bone + 2);
#endif
    world = vec3(dot(x, at), dot(y, at), dot(z, at));
    normal = vec3(dot(x.xyz, cornerNormal), dot(y.xyz, cornerNormal), dot(z.xyz, cornerNormal));
    picture = cornerPicture;
    color = cornerColor * ownColor;
    glow = vec4(ownGlow.rgb + color.rgb * cornerGlow, ownGlow.a);
    phase = ownPhase.xy;
    gl_Position = place(world);
}

#else

in vec3 world;
in vec3 normal;
in vec2 picture;
in vec4 color;
in vec4 glow;           // light of its own; last, the flash of a hit
flat in vec2 phase;     // how far it has dissolved or aged; a number of its own

out vec4 pixel;

uniform vec3 SkyTop = vec3(0.56, 0.79, 0.91);
uniform vec3 SkyHorizon = vec3(0.99, 0.91, 0.79);
uniform vec3 SunDirection = vec3(0.43, 0.67, 0.61);
uniform vec3 SunColor = vec3(1, 0.9, 0.77);
uniform vec3 LightAbove = vec3(0.5, 0.63, 0.69);
uniform vec3 LightBelow = vec3(0.5, 0.46, 0.4);
uniform float Shadows;
uniform mat4 ToShadow;
uniform sampler2DShadow ShadowMap;
uniform sampler2D Paper;

uniform float No_Post_Effect = 1;
uniform vec4 Gradient_Up_Color;
uniform vec4 Gradient_Base_FarColor;
uniform vec4 Gradient_Base_NearColor;
uniform vec4 Gradient_Down_Color;
uniform float Gradient_Base_Distance;
uniform float Gradient_Base_FadeLength;
uniform float BaseHeight;
uniform float HeightSpread;
uniform float Gradient_Up_VScale;
uniform float Gradient_Down_VScale;
uniform mat4 ColorGradientMixerMatrix;
uniform vec4 ColorGradientContrast = vec4(1, 1, 1, 0.5);
uniform vec4 ColorGradientGamma = vec4(1, 1, 1, 0);
uniform float ColorGradientRate;

float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

float noise(vec2 p)
{
    vec2 i = floor(p), f = fract(p);
    f *= f * (3 - 2 * f);
    return mix(mix(hash(i), hash(i + vec2(1, 0)), f.x), mix(hash(i + vec2(0, 1)), hash(i + vec2(1, 1)), f.x), f.y);
}

// Shadow factor, 0 to 1: four PCF taps with a slope-scaled bias, faded out at the edge of the shadow map.
float sunlight(vec3 n, float facing)
{
    if (Shadows == 0) return 1.0;
    vec3 at = (ToShadow * vec4(world + n * 0.03, 1)).xyz;
    vec3 map = at * 0.5 + 0.5;
    map.z -= min(0.0001 + 0.0005 * sqrt(1 - facing * facing) / facing, 0.003);
    const float d = 0.75 / 1536;
    float sum = texture(ShadowMap, map + vec3(-d, -d * 2, 0)) + texture(ShadowMap, map + vec3(d * 2, -d, 0))
              + texture(ShadowMap, map + vec3(d, d * 2, 0)) + texture(ShadowMap, map + vec3(-d * 2, d, 0));
    vec2 edge = abs(at.xy);
    return mix(sum / 4, 1, smoothstep(0.85, 1, max(edge.x, edge.y)));
}

// Lambert sunlight plus hemispheric ambient light.
vec3 lit(vec3 surface, vec3 n)
{
    float facing = dot(n, SunDirection);
    vec3 around = mix(LightBelow, LightAbove, n.y * 0.5 + 0.5);
    float sun = facing > 0 ? facing * sunlight(n, facing) : 0;
    return surface * (around + SunColor * (0.92 * sun));
}

// Paper grain, projected along the dominant axis of the normal.
float fibres(vec3 n)
{
    vec3 side = abs(n);
    vec2 at = side.y > 0.6 ? world.xz : side.x > side.z ? world.zy : world.xy;
    return texture(Paper, at * 0.45).r * 0.16 + 0.92;
}

vec4 over(vec4 above, vec4 below) { return above + below * (1 - above.a); }
vec4 thick(vec4 tint, float share) { return vec4(tint.rgb, 1) * clamp(tint.a * share, 0, 1); }

// Distance and height fog at a world position, with premultiplied alpha.
vec4 fog(vec3 place)
{
    float away = distance(Eye, place);
    float far = clamp((away - Gradient_Base_Distance) / max(Gradient_Base_FadeLength, 0.001), 0, 1);
    float height = place.y - BaseHeight;
    float up = clamp((height - HeightSpread) * Gradient_Up_VScale, 0, 1) * far;
    float down = clamp((-height - HeightSpread) * Gradient_Down_VScale, 0, 1) * min(away / 8, 1);
    vec4 air = mix(thick(Gradient_Base_NearColor, 1), thick(Gradient_Base_FarColor, 1), far * (2 - far));
    return over(thick(Gradient_Down_Color, down * (2 - down)), over(thick(Gradient_Up_Color, up), air));
}

vec3 graded(vec3 c)
{
#ifdef GRADED
    vec3 g = (vec4(c, 1) * ColorGradientMixerMatrix).rgb;
    g = (g - ColorGradientContrast.w) * ColorGradientContrast.rgb + ColorGradientContrast.w;
    g = pow(max(g, 0), 1 / max(ColorGradientGamma.rgb, 0.01));
    c = mix(c, g, ColorGradientRate);
#endif
    return c;
}

// Writes the pixel with premultiplied alpha; the world pass also gets fog and colour grading.
void show(vec3 c, float opacity)
{
    if (Pass == 0 && No_Post_Effect == 0)
    {
        vec4 air = fog(world);
        c = graded(c * (1 - air.a) + air.rgb);
    }
    pixel = vec4(c * opacity, opacity);
}

// Writes an additive pixel, dimmed by fog in the world pass.
void shine(vec3 c)
{
    if (Pass == 0 && No_Post_Effect == 0) c *= 1 - fog(world).a;
    pixel = vec4(c, 0);
}

#endif
