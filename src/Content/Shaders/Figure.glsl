// Characters: two-joint skinning, paper grain that sticks to the surface, a rim light, a procedural face, and parts that can be lost.

const int Face = 1, Skin = 2, Lacquer = 3, Leg = 4, LeftArm = 5, Heart = 6;     // FigureSurface

#ifdef VERTEX
out vec3 bindPos;
flat out int surface;

#ifdef BONES
mat3x4 joint(int part)
{
    int row = (int(instanceData.z) + part) * 3;
    return mat3x4(texelFetch(Bones, row), texelFetch(Bones, row + 1), texelFetch(Bones, row + 2));
}
#endif

vec4 projectVertex(inout vec3 p)
{
    bindPos = vertexPosition;
    surface = int(vertexUv.y);
#ifdef BONES
    int parts = int(vertexUv.x);
    float share = fract(vertexUv.y) * 2;
    mat3x4 skin = joint(parts % 128) * (1 - share) + joint(parts / 128) * share;
    p = vec4(vertexPosition, 1) * skin;
    normal = vec4(vertexNormal, 0) * skin;
#endif
    return ViewProjection * vec4(p, 1);
}
#else
in vec3 bindPos;
flat in int surface;

uniform vec4 _FaceEyes;     // lids, squint, gaze x and y
uniform vec4 _FaceBrows;    // raise, tilt, blush
uniform vec4 _FaceMouth;    // smile, opening, widening
uniform vec4 _IrisColor;
uniform vec4 _Recovered;    // feet, arm, heart, eyes: 0 is grey paper, 1 painted
uniform float _SharpFace;   // 0 draws round eyes, 1 narrow ones under strong brows
uniform float _Seams;
uniform float _Glaze;
uniform float _Pallor;
uniform float _Cracks;      // how much of the glaze is crazed

// The hit flash of a boss, which spreads from the point of impact.
uniform float _HitEffectAlpha;
uniform float _HitEffectStartTime;
uniform float _HitEffectNow;
uniform vec4 _HitPosition;
uniform vec4 _HitEffectColor;

const vec3 Gold = vec3(1, 0.78, 0.3), GreyPaper = vec3(0.6, 0.6, 0.62), Lash = vec3(0.2, 0.12, 0.16);

// The size of a pixel on the face, which is laid out in centimetres.
float pixel;

float inside(float signedDistance) { return smoothstep(pixel, -pixel, signedDistance); }

// The eye's coordinates have x pointing away from the nose; side is the sign of the model's x.
vec3 drawEye(vec3 c, vec2 p, float side)
{
    float lids = _FaceEyes.x, squint = _FaceEyes.y, closed = clamp(lids, 0, 1);
    float x = p.x / 2.9, arch = sqrt(max(1 - x * x, 0));
    float shut = (1 - x * x) * mix(-0.9, 1.3, squint) - 0.7;
    float top = mix((2.75 - 0.95 * _SharpFace) * arch - 0.25 - 0.35 * x * (_FaceBrows.y - _SharpFace), shut, lids);
    float bottom = mix(-0.3 - (2.3 - 0.5 * _SharpFace - 1.4 * squint) * arch, shut, closed * closed * closed);

    vec2 q = p - vec2(_FaceEyes.z * side * 1.1 - 0.15, _FaceEyes.w * 0.8 - 0.1);
    float radius = length(q / vec2(1.1, 1.4)) / (1 + 0.5 * min(lids, 0));
    vec3 tint = mix(vec3(0.56, 0.58, 0.66), _IrisColor.rgb, _Recovered.w);
    vec3 iris = tint * mix(1.2, 0.45, smoothstep(-1.8, 1.6, q.y));
    iris = mix(iris, Lash, max(inside(radius - 0.85) * mix(0.6, 1, _Recovered.w), 0.8 * inside(1.75 - radius)));
    vec3 eye = mix(vec3(1, 0.99, 0.97) - 0.18 * smoothstep(1, 0, top - p.y), iris, inside(radius - 2));
    vec2 glint = vec2(q.x * side, q.y);
    eye = mix(eye, vec3(1.2), max(inside(length(glint - vec2(0.7, 0.9)) - 0.55), 0.7 * inside(length(glint + vec2(0.7, 1.1)) - 0.28)));
    c = mix(c, eye, inside(max(max(p.y - top, bottom - p.y), abs(p.x) - 2.85)) * smoothstep(1, 0.9, lids));

    float lashWidth = (0.32 + 0.14 * x) * (1 + 0.8 * x * x * (1 - closed));
    c = mix(c, Lash, inside(max(abs(p.y - top - 0.1) - lashWidth, abs(p.x - 0.2) - 2.95)));
    return c + 0.45 * Gold * sin(_Recovered.w * 3.1416) * smoothstep(5, 1, length(p));
}

vec3 drawBrow(vec3 c, vec2 p)
{
    float x = p.x / 2.3;
    float height = 0.7 * _FaceBrows.x + 0.35 * (1 - x * x) * (1 - abs(_FaceBrows.y)) - 0.75 * x * _FaceBrows.y;
    return mix(c, Lash * 1.4, inside(max(abs(p.y - height + 0.6 * _SharpFace) - 0.2 * (1 + _SharpFace) + 0.06 * x, abs(p.x) - 2.2)));
}

vec3 drawMouth(vec3 c, vec2 p)
{
    float smile = _FaceMouth.x, open = _FaceMouth.y;
    float halfWidth = (1.35 + 0.6 * abs(smile)) * (1 + 0.55 * _FaceMouth.z);
    float x = p.x / halfWidth, arch = sqrt(max(1 - x * x, 0));
    float curve = 0.75 * smile * (x * x - 0.5);
    float top = curve + open * arch * (0.9 - 0.3 * smile), bottom = curve - open * arch * (1.3 + 0.3 * smile);
    float edge = max(max(p.y - top, bottom - p.y), abs(p.x) - halfWidth + 0.1);
    vec3 mouth = mix(vec3(0.5, 0.16, 0.18), vec3(0.93, 0.48, 0.46), inside(length(p - vec2(0, -1.9 * open - 0.7)) - 1.5 * open));
    return mix(mix(c, vec3(0.55, 0.22, 0.22), inside(edge - 0.14)), mouth, inside(edge + 0.05));
}

vec3 drawFace(vec3 c, vec2 p)
{
    vec2 mirrored = vec2(abs(p.x), p.y);
    c = mix(c, vec3(0.86, 0.88, 0.92), 0.5 * _Pallor);
    float blush = 0.2 * (1 - _SharpFace) + 0.55 * _FaceBrows.z;
    c = mix(c, vec3(1, 0.52, 0.5), blush * smoothstep(3, 0.6, length((mirrored - vec2(7.4, -6.1)) * vec2(1, 1.7))));
    c = mix(c, c * vec3(0.88, 0.72, 0.68), inside(length((p - vec2(0, -5.6)) * vec2(1, 1.5)) - 0.35));

    // The seam of the mended eyes runs down one cheek like a tear.
    float crack = abs(p.x + 7.2 + 0.5 * abs(fract(p.y * 0.45) - 0.5) + 0.15 * p.y);
    c = mix(c, Gold * 0.9, _Seams * _Recovered.w * inside(max(crack - 0.14, abs(p.y + 6.4) - 1.7)));

    c = drawEye(c, (mirrored - vec2(5.6, -2.3)) * 0.93, sign(p.x));
    c = drawBrow(c, mirrored - vec2(5.4, 2.7));
    return drawMouth(c, p - vec2(0, -8.4));
}

// How far into a part that can be lost this point lies, from 0 at its seam to 1 at its end (negative outside), and the part's state.
vec2 lostPart()
{
    float jag = 0.03 * abs(fract((bindPos.x + bindPos.z) * 22) - 0.5);
    if (surface == Leg) return vec2((0.2 + jag - bindPos.y) / 0.22, _Recovered.x);
    if (surface == LeftArm) return vec2((1.13 + jag - bindPos.y) / 0.52, _Recovered.y);
    if (surface == Heart) return vec2(0.5, _Recovered.z);
    return vec2(-1, 1);
}

void main()
{
    vec2 facePos = (bindPos.xy - vec2(0, 1.435)) * 100;
    pixel = 0.6 * length(fwidth(facePos));

    vec3 toEye = normalize(Eye - worldPos);
    vec3 facet = cross(dFdx(worldPos), dFdy(worldPos));
    facet *= sign(dot(facet, toEye));
    vec3 n = normalize(normal);
    if (dot(n, facet) < 0) n = -n;

    vec3 paint = color.rgb, emission = glow.rgb;
    bool isSkin = surface == Face || surface == Skin || (surface == LeftArm && bindPos.y < 0.795);
    if (surface == Face && bindPos.z > 0.02) paint = drawFace(paint, facePos);
    float grain = paperGrain((bindPos.xy + bindPos.zz * vec2(0.8, 0.3)) * 1.3);
    if (!isSkin) paint *= grain;

    // Paint spreads from the seam to the end of a returning part, behind a glowing front.
    vec2 part = lostPart();
    if (part.x > 0 && _Seams > 0)
    {
        float seamWidth = surface == Leg ? 0.05 : 0.022;
        if (part.x > part.y)
        {
            paint = GreyPaper * (0.9 + 0.2 * noise(bindPos.xy * 60));
            n = normalize(facet);
        }
        else if (part.x < seamWidth || surface == Heart)
        {
            paint = mix(paint, Gold, surface == Heart ? 0.15 : 1);
            emission += paint * (surface == Heart ? 0.35 + 0.2 * sin(Time * 5) : 0.3);
        }
        emission += Gold * sin(part.y * 3.1416) * smoothstep(0.3, 0, abs(part.x - part.y));
    }

    // Skin is lit mostly flat, so that the face reads under the hat and in dark places.
    vec3 c = lit(paint, n);
    c = isSkin ? mix(c, paint * vec3(1, 0.97, 0.95), surface == Face ? 0.68 : 0.45) : mix(c, paint, 0.22);

    float rim = 1 - clamp(dot(n, toEye), 0, 1);
    c += mix(SkyHorizon, vec3(1, 0.95, 0.85), 0.5) * (rim * rim * rim * (isSkin ? 0.08 : 0.2));
    float gloss = isSkin ? 0 : surface == Lacquer ? 0.16 + 0.2 * _Glaze : _Glaze;
    c += gloss * vec3(0.9, 0.88, 1) * smoothstep(0.93 + 0.03 * _Glaze, 0.96 + 0.03 * _Glaze, dot(n, normalize(toEye + vec3(0, 0.9, 0))));
    if (_Cracks > 0)
    {
        vec2 p = bindPos.xy + bindPos.zz * vec2(0.8, 0.3);
        float region = noise(p * 3 + 7);
        // Two families of zigzag lines that cross, as in crazed glaze.
        vec2 zigzag = abs(fract(p.yx * vec2(5, 6)) - 0.5);
        vec2 line = abs(fract(p * vec2(5, 4) + zigzag + region * 1.6) - 0.5);
        c = mix(c, vec3(0.3, 0.12, 0.3), step(min(line.x, line.y), 0.03) * step(region, _Cracks));
    }
    float hitAge = clamp(_HitEffectNow - _HitEffectStartTime, 0, 1);
    c = mix(c, _HitEffectColor.rgb, _HitEffectAlpha * (1 - hitAge) * step(distance(worldPos, _HitPosition.xyz), hitAge * 16));
    writeColor(mix(c + emission, vec3(1), glow.a), 1);
}
#endif
