// The dot in the centre of the view, drawn in screen space. _Active (0 to 1) grows the left and the right half of a ring around it, and
// _TooFar a broken ring.
uniform vec2 _Active;
uniform float _TooFar;

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    // The lengths of the projection's first two rows are in the ratio of the view's height to its width.
    mat4 rows = transpose(ViewProjection);
    vec2 halfSize = vec2(length(rows[0].xyz) / length(rows[1].xyz), 1) * 0.034;
    p = vec3(vertexPosition.xy, 0);
    return vec4(vertexPosition.xy * halfSize, 0, 1);
}
#else

void main()
{
    float radius = length(worldPos.xy);
    float edge = fwidth(radius);
    float most = max(_Active.x, _Active.y);
    float dotEdge = radius - mix(0.15, 0.2, most);
    float side = worldPos.x < 0 ? _Active.x : _Active.y;
    float ringEdge = abs(radius - 0.72 * side) - 0.075 * side;
    // Four arcs, open at the top, bottom and sides.
    float gap = 0.26 - min(abs(worldPos.x), abs(worldPos.y));
    float arcs = max(abs(radius - 0.72 * _TooFar) - 0.055 * _TooFar, gap);
    float shape = min(dotEdge, min(ringEdge, arcs));
    vec3 fill = mix(vec3(1), vec3(1, 0.8, 0.35), most);
    vec3 tint = mix(fill, vec3(0.08, 0.07, 0.11), smoothstep(-edge, edge, shape));
    fragColor = vec4(tint, 1) * smoothstep(edge, -edge, shape - 0.1) * mix(0.75, 1, max(most, _TooFar));
}
#endif
