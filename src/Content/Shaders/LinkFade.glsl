// Link fade: dark paper ribbons wipe across the screen from both sides, with glowing tips.
uniform float Cover;
uniform vec3 EyeRight;
uniform vec3 EyeUp;

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    at = vec3(corner.xy, 0);
    return vec4(corner.xy, 0, 1);
}
#else

const float ribbons = 5;

void main()
{
    vec2 at = world.xy * vec2(length(EyeRight) / length(EyeUp), 1);
    at = mat2(0.94, 0.34, -0.34, 0.94) * at;

    float row = at.y * ribbons * 0.5 + 0.12 * sin(at.x * 1.7 + at.y);
    float ribbon = floor(row), across = fract(row);
    float side = mod(ribbon, 2) * 2 - 1;
    float late = hash(vec2(ribbon, 3)) * 0.25;
    float way = smoothstep(-0.15, 1, (Cover - late) / 0.7);
    float inside = mix(-2.5, 2.6, way) - at.x * side + 0.35 * across * (1 - across);

    float grain = 0.9 + 0.2 * noise(at * vec2(9, 60));
    vec3 paper = vec3(0.085, 0.075, 0.12) * (0.55 + 0.75 * across) * grain * (1 - smoothstep(0.75, 1, Cover));
    float light = exp(-abs(inside) * 9) * smoothstep(0, 0.06, way) * (1 - smoothstep(0.9, 1, way));
    float seam = exp(-min(across, 1 - across) * 26) * exp(-max(inside, 0) * 1.4) * smoothstep(0, 0.02, inside) * (1 - way);

    vec4 c = thick(vec4(paper, 1), smoothstep(0, 0.012, inside));
    c.rgb += color.rgb * (light + 0.8 * seam);
    pixel = vec4(c.rgb, max(c.a, light));
}
#endif
