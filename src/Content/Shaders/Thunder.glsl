// Thunderbolt: a strip along z, turned to the camera and kinked. phase.x is the time since the strike in seconds.
uniform vec4 ThunderDir = vec4(0, 0, 1, 0);
uniform float MeshScale = 1;
uniform float ThunderLengthScalar = 1;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    float along = vertexPosition.z;
    vec3 centre = vec3(modelRowX.w, modelRowY.w, modelRowZ.w) + ThunderDir.xyz * MeshScale * along;
    vec3 side = normalize(cross(ThunderDir.xyz, Eye - centre) + vec3(0, 1e-4, 0));
    float random = fract(sin(round(along * 28) * 91.7 + floor(Time * 12) * 37.3) * 437.585) * 2 - 1;
    float kink = random * min(MeshScale * 0.045, 1.2) * min(8 * min(along, 1 - along), 1);
    p = centre + side * (kink + vertexPosition.x * max(0.3, 0.012 * distance(Eye, centre)));
    uv = vec2(along, vertexPosition.x);
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    float reached = phase.x * 3 * ThunderLengthScalar;
    float width = (1 - smoothstep(0.3, 0.7, phase.x)) * clamp((reached - uv.x) * MeshScale, 0, 1);
    vec4 bolt = inkedStroke(abs(uv.y) / max(width, 0.001), vec3(1), color.rgb);
    if (width <= 0) discard;
    writeColor(bolt.rgb, bolt.a);
}
#endif
