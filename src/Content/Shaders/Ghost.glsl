// An after-image: a tinted silhouette that is densest at its rim.
uniform float _GhostAlpha = 1;

#ifdef PIXEL
void main()
{
    float rim = 1 - abs(dot(normalize(normal), normalize(Eye - worldPos)));
    writeColor(mix(color.rgb, Ink, 0.6 * rim * rim), color.a * _GhostAlpha * (0.45 + 0.4 * rim));
}
#endif
