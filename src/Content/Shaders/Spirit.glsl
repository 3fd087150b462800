// Spirit body: unaffected by scene lighting, shaded by the facing ratio to the camera.
#ifdef PIXEL
void main()
{
    vec3 n = normalize(normal);
    float facing = max(dot(n, normalize(Eye - worldPos)), 0);
    writeColor(color.rgb * (0.62 + 0.34 * facing + 0.12 * n.y) + glow.rgb * 0.4, color.a);
}
#endif
