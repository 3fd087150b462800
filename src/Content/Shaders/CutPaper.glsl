// The cut-outs of a movie: flat colour with paper fibres, clipped to the screen, under a wash of ink that bleeds in between shots.

uniform vec4 MovieScreen;   // xy: the screen's centre in world space, zw: half its size
uniform float MovieWash;    // 0 clear, 1 covered

#ifdef PIXEL
void main()
{
    vec2 p = (worldPos.xy - MovieScreen.xy) / MovieScreen.zw;
    vec3 c = color.rgb * (0.92 + 0.16 * texture(Paper, uv * 0.16).r);
    c *= 1 - 0.08 * dot(p * p, vec2(1));
    float blot = 0.45 * texture(Paper, p * vec2(0.05, 0.03)).r + 0.4 * (1 - length(p) * 0.7) + 0.1;
    if (max(abs(p.x), abs(p.y)) > 1) discard;
    writeColor(mix(c, Ink * 0.3, smoothstep(blot - 0.1, blot + 0.1, MovieWash * 1.2 - 0.1)), color.a);
}
#endif
