// Covers what needs no anti-aliasing, so that the depth test spares it the AntiAlias shader. An early return would save nothing in
// software, which runs both sides of every branch.
uniform sampler2D Frame;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p) { return vec4(vertexPosition.xy, -1, 1); }
#else

float luma(ivec2 texel) { return dot(texelFetch(Frame, texel, 0).rgb, vec3(0.3, 0.59, 0.11)); }

void main()
{
    ivec2 texel = ivec2(gl_FragCoord.xy);
    float a = luma(texel + ivec2(-1, 1)), b = luma(texel + ivec2(1, 1)), c = luma(texel - ivec2(1, 1)), d = luma(texel + ivec2(1, -1));
    if (max(max(a, b), max(c, d)) - min(min(a, b), min(c, d)) >= 0.08) discard;
}
#endif
