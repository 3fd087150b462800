// Cuff: additive sparks circling a ring.
uniform float _Drift;

#ifdef PIXEL
void main()
{
    float angle = atan(uv.y, uv.x) / 6.2831853;
    float chase = fract(angle * 2 + _Drift / 8);
    writeAdditive(color.rgb * (0.1 + 0.6 * pow(chase, 5) + 0.3 * pow(fract(angle * 3 - _Drift / 4), 10)));
}
#endif
