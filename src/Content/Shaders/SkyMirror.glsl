// Still water that reflects the sky. Rings spread from RippleCenter, in RippleColor.
uniform samplerCube _EnvMap;
uniform vec4 _Quaternion = vec4(0, 0, 0, 1);
uniform vec4 _MapTime;
uniform vec4 RippleCenter;
uniform vec4 RippleColor;
uniform float RippleStrength;

#ifdef PIXEL
void main()
{
    vec2 offset = worldPos.xz - RippleCenter.xz;
    float ripple = sin(length(offset) * 9 - _MapTime.w) * RippleStrength / (1 + dot(offset, offset));
    vec3 ray = reflect(normalize(worldPos - Eye), normalize(vec3(offset.x * ripple * 0.1, 1, offset.y * ripple * 0.1)));
    ray += 2 * cross(_Quaternion.xyz, cross(_Quaternion.xyz, ray) + _Quaternion.w * ray);
    vec3 c = mix(color.rgb, texture(_EnvMap, ray).rgb, 0.75 - 0.5 * ray.y);
    writeColor(mix(c, RippleColor.rgb, RippleColor.a * smoothstep(0.2, 0.25, ripple)), 1);
}
#endif
