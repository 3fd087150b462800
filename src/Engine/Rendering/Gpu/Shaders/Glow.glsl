// Additive glow: a soft round spot or, with Spot = 0, a soft line.
uniform float Spot = 1;

#ifdef PIXEL
void main()
{
    vec2 offset = uv * 2 - 1;
    float distanceSquared = Spot > 0 ? dot(offset, offset) : offset.y * offset.y;
    float core = max(1 - distanceSquared, 0);
    writeAdditive((color.rgb + glow.rgb + core * core * core * 0.5) * core * core * color.a);
}
#endif
