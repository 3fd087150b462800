// Additive glow: a soft round spot or, with Spot = 0, a soft line.
uniform float Spot = 1;

#ifdef PIXEL
void main()
{
    vec2 from = picture * 2 - 1;
    float far = Spot > 0 ? dot(from, from) : from.y * from.y;
    float core = max(1 - far, 0);
    shine((color.rgb + glow.rgb + core * core * core * 0.5) * core * core * color.a);
}
#endif
