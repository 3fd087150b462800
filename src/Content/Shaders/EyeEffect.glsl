// Full-screen overlays, composited back to front: tint, vignette, low health, hit, link noise, death, fade.
uniform vec4 _ScreenColor;

uniform float MOVE_EYE_COVER;
uniform float MoveEyeCover;

uniform float HIT_EFFECT_ON;
uniform float HitStrength = 1;
uniform vec4 HitColor = vec4(0.9, 0.22, 0.14, 1);   // alpha: the share that also covers the middle of the view

uniform float HP_EFFECT_ON;
uniform float PlayerHP = 1;

uniform float LINK_EFFECT_ON;
uniform float _DigitalStyleNoiseIntensity;

uniform float DEATH_EFFECT_ON;
uniform float DeathEffectAlpha;

uniform float BLACK_OUT_FADE;
uniform float BlackOutFade;
uniform vec4 _ScreenFadeColor;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    p = vec3(vertexPosition.xy, 0);
    return vec4(vertexPosition.xy, 0, 1);
}
#else

const vec3 vermilion = vec3(0.9, 0.22, 0.14);
const vec3 ink = vec3(0.05, 0.045, 0.07);

// Coverage of a torn-paper vignette that extends inwards by `reach`.
float torn(vec2 p, float reach, float seed)
{
    float angle = atan(p.y, p.x);
    float radius = 1.5 - reach, frayed = 0.05 * sin(angle * 9 + seed) + 0.035 * sin(angle * 23 - seed * 2) + 0.012 * sin(angle * 61);
    float edge = radius + frayed * min(radius, 1);
    return smoothstep(edge, edge + 0.025, length(p));
}

void main()
{
    vec2 p = worldPos.xy;
    vec4 c = premultiply(_ScreenColor, 1);

    if (MOVE_EYE_COVER != 0)
        c = over(premultiply(vec4(ink, 1), MoveEyeCover * smoothstep(1.15 - 0.75 * MoveEyeCover, 1.45 - 0.6 * MoveEyeCover, length(p))), c);

    if (HP_EFFECT_ON != 0)
    {
        // Only the tips of the corners down to half health. Close to death they grow together along the border, and pulse.
        float missing = 1 - PlayerHP, danger = max(2 * missing - 1, 0);
        float reach = 0.14 * smoothstep(0, 0.3, missing) + 0.1 * danger + (0.4 + 0.04 * sin(Time * 5)) * danger * danger * danger;
        c = over(premultiply(vec4(vermilion * 0.45, 1), 0.3 * torn(p, reach + 0.04, 2)), c);
        c = over(premultiply(vec4(vermilion * 0.7, 1), 0.6 * torn(p, reach, 5)), c);
    }

    if (HIT_EFFECT_ON != 0)
    {
        c = over(premultiply(vec4(HitColor.rgb, 1), 0.25 * HitStrength * HitColor.a), c);
        c = over(premultiply(vec4(HitColor.rgb, 1), 0.8 * HitStrength * torn(p, 0.5 * HitStrength, 1)), c);
    }

    if (LINK_EFFECT_ON != 0)
    {
        float tension = _DigitalStyleNoiseIntensity, outside = smoothstep(0.15, 1.25, length(p));
        float thread = p.y * 60 + 2.5 * sin(p.x * 2 + Time * 0.5), row = floor(thread);
        float thin = 1 - abs(fract(thread) * 2 - 1);

        // Each thread fades in and out with its own time offset; in sync they would flicker.
        float life = Time * 0.9 + hash(vec2(row, 7)) * 9, cycle = floor(life), age = fract(life);
        float fade = smoothstep(0, 0.3, age) * (1 - smoothstep(0.7, 1, age));
        float torn = smoothstep(0.35, 0.5, noise(vec2(p.x * 3 + hash(vec2(row, cycle)) * 40 + age * 4, row)));
        float on = step(1 - tension * (0.3 + 0.9 * outside), hash(vec2(cycle, row))) * torn * thin * fade;
        vec3 jade = mix(vec3(0.24, 0.84, 0.71), vec3(0.97), hash(vec2(row, cycle + 3)) * 0.7);
        c = over(premultiply(vec4(0.1, 0.45, 0.4, 1), 0.55 * tension * outside), c);
        c = over(premultiply(vec4(jade, 1), on * (0.4 + 0.5 * tension)), c);
    }

    if (DEATH_EFFECT_ON != 0)
    {
        c = over(premultiply(vec4(ink, 1), DeathEffectAlpha * 0.75), c);
        c = over(premultiply(vec4(ink, 1), torn(p, 1.55 * DeathEffectAlpha, 3)), c);
    }

    if (BLACK_OUT_FADE != 0) c = over(premultiply(vec4(_ScreenFadeColor.rgb, 1), BlackOutFade), c);
    fragColor = c;
}
#endif
