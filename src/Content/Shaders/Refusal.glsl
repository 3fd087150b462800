// The barrier that refuses a spirit: a calm ring of segments with ink edges, around a faint pane.
#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    // Faces the camera, with a least size on screen. It is drawn nearer than it is, to clear its target.
    vec3 centre = vec3(modelRowX.w, modelRowY.w, modelRowZ.w);
    float range = distance(Eye, centre), size = length(modelRowX.xyz) * clamp(range / 4, 0.3, max(1, range / 14));
    vec3 forward = (centre - Eye) / range, right = normalize(cross(vec3(0, 1, 0), forward) + vec3(1e-4, 0, 0));
    p = centre + (right * vertexPosition.x + cross(forward, right) * vertexPosition.y) * size;
    p = mix(Eye, p, max(1 - 0.8 / range, 0.5));
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    vec2 p = uv * 2 - 1;
    float radius = length(p), gap = abs(fract(atan(p.y, p.x) / 6.2831853 * 8 + Time * 0.6) * 2 - 1);
    vec4 ring = inkedStroke(max(abs(radius - 0.88) / 0.11, (gap - 0.75) / 0.2), mix(color.rgb, vec3(1), 0.35), color.rgb);
    writeColor(mix(color.rgb, ring.rgb, ring.a), max(ring.a, radius < 0.8 ? 0.2 : 0) * color.a);
}
#endif
