// Cuff: additive sparks circling a ring.
uniform float _Drift;

#ifdef PIXEL
void main()
{
    float round = atan(picture.y, picture.x) / 6.2831853;
    float chase = fract(round * 2 + _Drift / 8);
    shine(color.rgb * (0.1 + 0.6 * pow(chase, 5) + 0.3 * pow(fract(round * 3 - _Drift / 4), 10)));
}
#endif
