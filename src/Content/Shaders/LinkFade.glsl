// Link fade: dark paper ribbons wipe across the screen from both sides, with glowing tips.
uniform float Cover;
uniform vec3 EyeRight;
uniform vec3 EyeUp;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    p = vec3(vertexPosition.xy, 0);
    return vec4(vertexPosition.xy, 0, 1);
}
#else

const float ribbons = 5;

void main()
{
    vec2 p = worldPos.xy * vec2(length(EyeRight) / length(EyeUp), 1);
    p = mat2(0.94, 0.34, -0.34, 0.94) * p;

    float row = p.y * ribbons * 0.5 + 0.12 * sin(p.x * 1.7 + p.y);
    float ribbon = floor(row), across = fract(row);
    float side = mod(ribbon, 2) * 2 - 1;
    float delay = hash(vec2(ribbon, 3)) * 0.25;
    float progress = smoothstep(-0.15, 1, (Cover - delay) / 0.7);
    float inside = mix(-2.5, 2.6, progress) - p.x * side + 0.35 * across * (1 - across);

    float grain = 0.9 + 0.2 * noise(p * vec2(9, 60));
    vec3 paper = vec3(0.085, 0.075, 0.12) * (0.55 + 0.75 * across) * grain * (1 - smoothstep(0.75, 1, Cover));
    float light = exp(-abs(inside) * 9) * smoothstep(0, 0.06, progress) * (1 - smoothstep(0.9, 1, progress));
    float seam = exp(-min(across, 1 - across) * 26) * exp(-max(inside, 0) * 1.4) * smoothstep(0, 0.02, inside) * (1 - progress);

    vec4 c = premultiply(vec4(paper, 1), smoothstep(0, 0.012, inside));
    c.rgb += color.rgb * (light + 0.8 * seam);
    fragColor = vec4(c.rgb, max(c.a, light));
}
#endif
