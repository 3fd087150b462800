// A lit surface that is cut away behind a plane, with a glowing seam along the cut.
uniform vec4 _ObjectRingClippingDirection;
uniform vec4 _ObjectRingClippingCenter;
uniform float _EnableObjectRingClipping;

#ifdef PIXEL
void main()
{
    float ahead = _EnableObjectRingClipping > 0 ? dot(worldPos - _ObjectRingClippingCenter.xyz, _ObjectRingClippingDirection.xyz) : 1;
    vec3 n = normalize(normal);
    vec3 c = lit(color.rgb * paperGrain(n), n) + glow.rgb;
    if (ahead < 0) discard;
    writeColor(ahead < 0.05 ? vec3(1, 0.85, 0.5) : c, 1);
}
#endif
