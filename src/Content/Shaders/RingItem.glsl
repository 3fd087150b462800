// A lit surface that is cut away behind a plane, with a glowing seam along the cut.
uniform vec4 _ObjectRingClippingDirection;
uniform vec4 _ObjectRingClippingCenter;
uniform float _EnableObjectRingClipping;

#ifdef PIXEL
void main()
{
    float ahead = _EnableObjectRingClipping > 0 ? dot(worldPos - _ObjectRingClippingCenter.xyz, _ObjectRingClippingDirection.xyz) : 1;
    if (ahead < 0) discard;
    vec3 n = normalize(normal);
    writeColor(ahead < 0.05 ? vec3(1, 0.85, 0.5) : lit(color.rgb * paperGrain(n), n) + glow.rgb, 1);
}
#endif
