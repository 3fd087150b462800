// Post-process anti-aliasing (FXAA-style): blurs the rendered frame along luma edges.
uniform sampler2D Frame;

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    at = corner * 0.5 + 0.5;
    return vec4(corner.xy, 0, 1);
}
#else

float light(vec3 c) { return dot(c, vec3(0.3, 0.59, 0.11)); }
float light(ivec2 at) { return light(texelFetch(Frame, at, 0).rgb); }
vec3 near(vec2 off) { return textureLod(Frame, world.xy + off, 0).rgb; }

void main()
{
    ivec2 at = ivec2(gl_FragCoord.xy);
    float a = light(at + ivec2(-1, 1)), b = light(at + ivec2(1, 1)), c = light(at - ivec2(1, 1)), d = light(at + ivec2(1, -1));
    float least = min(min(a, b), min(c, d)), most = max(max(a, b), max(c, d));
    // Early out where the contrast is low.
    if (most - least < 0.05) discard;

    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along /= min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.008;
    along = clamp(along, -8, 8) / vec2(textureSize(Frame, 0));
    vec3 close = (near(along * -0.1667) + near(along * 0.1667)) * 0.5;
    vec3 wide = close * 0.5 + (near(along * -0.5) + near(along * 0.5)) * 0.25;
    float reached = light(wide);
    pixel = vec4(reached < least || reached > most ? close : wide, 1);
}
#endif
