// Light that is added to what lies behind it: a soft spot, or the shape of a line.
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
