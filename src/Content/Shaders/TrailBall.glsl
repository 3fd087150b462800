// A glowing droplet moving along a cubic Bézier curve. Vertices with z > 0 form the head; those with z < 0 trail along the curve.
uniform vec4 _Anchor0;
uniform vec4 _Anchor1;
uniform vec4 _Anchor2;
uniform vec4 _Anchor3;
uniform vec4 _EffectData0;      // how far along the curve, 1 / its length, size, length of the tail

#ifdef VERTEX
vec4 place(inout vec3 at)
{
    float t = max(_EffectData0.x + min(corner.z, 0) * _EffectData0.w * _EffectData0.y, 0);
    vec3 ab = mix(_Anchor0.xyz, _Anchor1.xyz, t), bc = mix(_Anchor1.xyz, _Anchor2.xyz, t), cd = mix(_Anchor2.xyz, _Anchor3.xyz, t);
    vec3 first = mix(ab, bc, t), last = mix(bc, cd, t);
    vec3 way = normalize(last - first + vec3(0, 0, 1e-5));
    vec3 side = normalize(cross(abs(way.y) > 0.99 ? vec3(1, 0, 0) : vec3(0, 1, 0), way));
    picture.x = -corner.z;
    at = mix(first, last, t) + (side * corner.x + cross(way, side) * corner.y + way * max(corner.z, 0)) * _EffectData0.z;
    return ViewProjection * vec4(at, 1);
}
#else
void main()
{
    // White-hot at its head.
    float cool = smoothstep(-1, 0.1, picture.x);
    show(mix(vec3(1, 0.96, 0.84), color.rgb, cool), 1);
}
#endif
