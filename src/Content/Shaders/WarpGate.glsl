// A window into another place: a cube map seen along the view ray, turned by _XZAngle degrees.
uniform samplerCube _SeeThroughCubemap;
uniform float _XZAngle;

#ifdef PIXEL
void main()
{
    vec3 ray = normalize(worldPos - Eye);
    float angle = radians(_XZAngle);
    ray.xz = mat2(cos(angle), sin(angle), -sin(angle), cos(angle)) * ray.xz;
    writeColor(texture(_SeeThroughCubemap, ray).rgb, 1);
}
#endif
