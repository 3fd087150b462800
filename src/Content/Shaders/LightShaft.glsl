// Dusty light in slowly drifting streaks. It thins out at its silhouette, and near the eye so that walking through it shows no edge.
#ifdef PIXEL
void main()
{
    vec3 ray = worldPos - Eye;
    float facing = abs(dot(normalize(normal.xz), normalize(ray.xz)));
    float streak = 0.55 + 0.45 * noise(worldPos.xz * 1.4 + Time * 0.12);
    writeColor(color.rgb, color.a * streak * smoothstep(0.15, 0.9, facing) * smoothstep(2, 8, length(ray)));
}
#endif
