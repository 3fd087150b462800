// Post-process anti-aliasing (FXAA-style): blurs the rendered frame along luma edges, where EvenAreas has left it uncovered.
uniform sampler2D Frame;

#ifdef VERTEX
vec4 projectVertex(inout vec3 screenUv)
{
    screenUv = vertexPosition * 0.5 + 0.5;
    return vec4(vertexPosition.xy, 0, 1);
}
#else

float luma(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }
float luma(ivec2 texel) { return luma(texelFetch(Frame, texel, 0).rgb); }
vec3 tap(vec2 offset) { return textureLod(Frame, worldPos.xy + offset, 0).rgb; }

void main()
{
    ivec2 texel = ivec2(gl_FragCoord.xy);
    float a = luma(texel + ivec2(-1, 1)), b = luma(texel + ivec2(1, 1)), c = luma(texel - ivec2(1, 1)), d = luma(texel + ivec2(1, -1));
    float minLuma = min(min(a, b), min(c, d)), maxLuma = max(max(a, b), max(c, d));
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along /= min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.008;
    along = clamp(along, -8, 8) / vec2(textureSize(Frame, 0));
    vec3 narrow = (tap(along * -0.1667) + tap(along * 0.1667)) * 0.5;
    vec3 wide = narrow * 0.5 + (tap(along * -0.5) + tap(along * 0.5)) * 0.25;
    float wideLuma = luma(wide);
    fragColor = vec4(wideLuma < minLuma || wideLuma > maxLuma ? narrow : wide, 1);
}
#endif
