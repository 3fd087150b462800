// Boss bodies: lacquered paper with a rim light, and a hit flash that spreads as a ring from the point of impact.
uniform float _HitEffectAlpha;
uniform float _HitEffectStartTime;
uniform float _HitEffectNow;
uniform vec4 _HitPosition;
uniform vec4 _HitEffectColor;

// A plane behind which nothing is drawn; the cut edge glows.
uniform float _EnableClipping;
uniform vec4 _ClippingCenter;
uniform vec4 _ClippingNormal;
uniform float _ClippingEmissionIntensity;

#ifdef PIXEL
void main()
{
    float pastPlane = _EnableClipping > 0 ? dot(worldPos - _ClippingCenter.xyz, _ClippingNormal.xyz) : 1;
    vec3 n = normalize(normal);
    vec3 toEye = normalize(Eye - worldPos);
    float rim = pow(1 - max(dot(n, toEye), 0), 3);
    float specular = pow(max(dot(n, normalize(toEye + SunDirection)), 0), 16);
    // Bosses are mostly seen from below, so their shaded side lets some sunlight through, as paper does.
    vec3 translucency = color.rgb * SunColor * 0.26 * smoothstep(0.4, -0.3, dot(n, SunDirection));
    float sun = shadowFactor();
    vec3 c = lit(color.rgb, n, sun) + translucency + glow.rgb + 0.15 * SunColor * specular * sun + 0.2 * SkyHorizon * rim;
    c += _ClippingEmissionIntensity * step(pastPlane, 0.15);

    float age = clamp(_HitEffectNow - _HitEffectStartTime, 0, 1);
    float behindRing = age * 16 - distance(worldPos, _HitPosition.xyz);
    float flash = step(0, behindRing) * (behindRing < 1.5 ? 1 : 0.55 * (1 - age)) * (1 - age * age);
    if (pastPlane < 0) discard;
    writeColor(mix(c, _HitEffectColor.rgb, flash * _HitEffectAlpha), 1);
}
#endif
