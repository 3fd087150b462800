// A glowing droplet moving along a cubic Bézier curve. Vertices with z > 0 form the head; those with z < 0 trail along the curve.
uniform vec4 _Anchor0;
uniform vec4 _Anchor1;
uniform vec4 _Anchor2;
uniform vec4 _Anchor3;
uniform vec4 _EffectData0;      // x: curve parameter, y: 1 / curve length, z: size, w: tail length

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    float t = max(_EffectData0.x + min(vertexPosition.z, 0) * _EffectData0.w * _EffectData0.y, 0);
    vec3 ab = mix(_Anchor0.xyz, _Anchor1.xyz, t), bc = mix(_Anchor1.xyz, _Anchor2.xyz, t), cd = mix(_Anchor2.xyz, _Anchor3.xyz, t);
    vec3 first = mix(ab, bc, t), last = mix(bc, cd, t);
    vec3 direction = normalize(last - first + vec3(0, 0, 1e-5));
    vec3 side = normalize(cross(abs(direction.y) > 0.99 ? vec3(1, 0, 0) : vec3(0, 1, 0), direction));
    uv.x = -vertexPosition.z;
    vec3 offset = side * vertexPosition.x + cross(direction, side) * vertexPosition.y + direction * max(vertexPosition.z, 0);
    p = mix(first, last, t) + offset * _EffectData0.z;
    return ViewProjection * vec4(p, 1);
}
#else
void main()
{
    // White-hot at its head.
    float cool = smoothstep(-1, 0.1, uv.x);
    writeColor(mix(vec3(1, 0.96, 0.84), color.rgb, cool), 1);
}
#endif
