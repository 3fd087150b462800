// Dissolve cover: paper scraps cover the object (phase 0 to 1), then peel off (1 to 2). Scraps about to change glow gold.
#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    // The pattern is laid out in the mesh's own space, so that it stays on a moving object.
    uv = vec2(dot(vertexPosition, vec3(0.8, 0.35, 0.5)), dot(vertexPosition, vec3(-0.45, 0.9, 0.4))) * 9 + vertexBone * 3.7;
    p += normalize(Eye - p) * (0.012 + 0.001 * distance(Eye, p));
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    float scrap = 0.45 * hash(floor(uv)) + 0.55 * noise(uv * 0.3);
    float margin = phase.x < 1 ? phase.x - scrap : scrap - (phase.x - 1);
    vec3 n = normalize(normal);
    vec3 paper = lit(vec3(0.93, 0.88, 0.8), n) + 0.12;
    if (margin <= 0) discard;
    writeColor(margin < 0.025 ? Ink : margin < 0.09 ? vec3(1, 0.78, 0.36) : paper, 1);
}
#endif
