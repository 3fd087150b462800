// A curtain of diamond panes, which shrink away one by one as _Fade falls to 0.
uniform float _Fade = 1;

#ifdef PIXEL
void main()
{
    vec2 grid = mat2(1, 1, -1, 1) * uv * 5;
    vec2 offset = abs(fract(grid) * 2 - 1);
    float size = clamp(_Fade * 2 - hash(floor(grid)), 0, 1), edge = max(offset.x, offset.y);
    if (edge >= size) discard;
    float shimmer = 0.55 + 0.15 * sin(Time * 2 + hash(floor(grid)) * 9);
    writeColor(edge > size - 0.1 ? Ink : color.rgb, edge > size - 0.1 ? 0.85 : shimmer);
}
#endif
