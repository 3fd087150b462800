// Puffs of mist that thin out towards the ground plane, so that their billboards show no edge where they cut it.
uniform vec4 Center;
uniform vec4 UpVector = vec4(0, 1, 0, 0);
uniform vec4 _MapTime;

#ifdef PIXEL
void main()
{
    float height = dot(worldPos - Center.xyz, UpVector.xyz);
    float edge = length(uv * 2 - 1) + 0.25 * noise(worldPos.xz * 1.5 + worldPos.y * 2 + _MapTime.x * 6);
    writeColor(color.rgb, color.a * smoothstep(1, 0.55, edge) * smoothstep(0, 0.15, height) * smoothstep(0.9, 0.3, height));
}
#endif
