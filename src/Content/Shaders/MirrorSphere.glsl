// The Rival's sphere: panes of mirror glass that reflect a horizon, clear in the middle so that he can be seen. Golden cracks spread
// from each arrow. Panes drop out as _MirrorStrength falls, and all of them crack as _MirrorBreak rises.
uniform float _MirrorStrength = 1;
uniform float _MirrorBreak;
uniform vec4 _ArrowPosition0;
uniform vec4 _ArrowPosition1;
uniform vec4 _ArrowPosition2;
uniform vec4 _ArrowData0;   // squared radius, strength
uniform vec4 _ArrowData1;
uniform vec4 _ArrowData2;

#ifdef PIXEL
float arrowCracks(vec4 position, vec4 data)
{
    vec3 offset = worldPos - position.xyz;
    float reach = sqrt(dot(offset, offset) / max(data.x, 1e-4));
    if (reach > 1) return 0.0;
    float spoke = abs(fract(atan(offset.y, offset.x - offset.z * sign(position.x)) * 1.43 + 0.3 * noise(offset.xy * 3)) - 0.5);
    return data.y * step(spoke * reach, 0.07 * (1 - reach));
}

void main()
{
    vec3 n = normalize(normal), toEye = normalize(Eye - worldPos);
    float rim = 1 - clamp(dot(n, toEye), 0, 1);
    vec2 grid = mat2(1, 1, -1, 1) * vec2(atan(n.x, -n.z) * 7 / 3.1416, asin(n.y) * 2);
    vec2 inPane = abs(fract(grid) * 2 - 1);
    float pane = hash(floor(grid)), seam = max(inPane.x, inPane.y);
    float present = step(pane, _MirrorStrength * 1.01 - 0.005);

    vec3 ray = reflect(-toEye, n);
    float horizon = smoothstep(0.16, 0.1, abs(ray.y + 0.15 + 0.25 * (pane - 0.5)));
    float glint = smoothstep(0.975, 0.985, dot(ray, normalize(vec3(-0.6, 0.7, -0.4))));
    vec3 c = mix(color.rgb * (0.7 + 0.4 * pane), vec3(1), max(glint, horizon));
    float shimmer = 0.05 * sin(Time * 1.5 + pane * 20);
    float alpha = 0.06 + rim * (0.75 * rim + 0.35 * horizon + shimmer + 0.4 * step(0.95, seam)) + 0.6 * glint;
    alpha = mix(0.15 * step(0.72, rim), alpha, present);

    float cracks = arrowCracks(_ArrowPosition0, _ArrowData0) + arrowCracks(_ArrowPosition1, _ArrowData1)
        + arrowCracks(_ArrowPosition2, _ArrowData2) + step(1 - 0.2 * _MirrorBreak, seam) * step(pane + 0.01, _MirrorBreak * 2);
    writeColor(mix(c, vec3(1, 0.78, 0.3) * max(cracks, 1), min(cracks, 1)), clamp(alpha + cracks, 0, 1));
}
#endif
