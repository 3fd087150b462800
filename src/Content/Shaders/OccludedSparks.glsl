// Sparks that a box or a sphere shields against: they are hidden where the ray back to SparkSource hits it.
uniform float SPHERE_OCCLUDER;
uniform vec4 SparkSource;
uniform mat4 OccluderWorldToObject;
uniform vec4 OccluderSphereCenter;
uniform vec4 OccluderCenterOffset;
uniform float OccluderExtent;

#ifdef PIXEL
bool hitsSphere(vec3 from, vec3 to)
{
    vec3 ray = to - from;
    vec3 nearest = from + ray * clamp(dot(OccluderSphereCenter.xyz - from, ray) / dot(ray, ray), 0, 1);
    return distance(nearest, OccluderSphereCenter.xyz) < OccluderExtent;
}

// Slab test in the occluder's space.
bool hitsBox(vec3 from, vec3 to)
{
    vec3 origin = (OccluderWorldToObject * vec4(from, 1)).xyz - OccluderCenterOffset.xyz;
    vec3 ray = mat3(OccluderWorldToObject) * (to - from);
    vec3 a = (-OccluderExtent - origin) / ray, b = (OccluderExtent - origin) / ray;
    vec3 enter = min(a, b), leave = max(a, b);
    return max(max(enter.x, enter.y), max(enter.z, 0)) < min(min(leave.x, leave.y), min(leave.z, 1));
}

void main()
{
    vec2 corner = abs(uv * 2 - 1);
    float edge = corner.x + corner.y;
    if (edge > 1 || (SPHERE_OCCLUDER > 0 ? hitsSphere(SparkSource.xyz, worldPos) : hitsBox(SparkSource.xyz, worldPos))) discard;
    writeColor(edge > 0.8 ? Ink : color.rgb, color.a);
}
#endif
