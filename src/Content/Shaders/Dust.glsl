// Dust motes around the camera. They fade towards the edge of their box, so that wrapping is not seen, and in front of the eyes.
uniform vec4 Center;
uniform float InvXZRadiusSqr;
uniform float InvHeightSqr;

#ifdef PIXEL
void main()
{
    vec3 offset = worldPos - Center.xyz;
    float inside = 1 - dot(offset.xz, offset.xz) * InvXZRadiusSqr - offset.y * offset.y * InvHeightSqr;
    vec2 corner = abs(uv * 2 - 1);
    float twinkle = 0.7 + 0.3 * sin(Time * 1.7 + phase.y * 2.4);
    float fade = clamp(inside * 3, 0, 1) * smoothstep(0.6, 1.6, length(offset));
    writeColor(color.rgb, color.a * twinkle * fade * smoothstep(1, 0.7, corner.x + corner.y));
}
#endif
