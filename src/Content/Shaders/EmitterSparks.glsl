// Sparks shaded in their emitter's space: white-hot at its origin, and cut off below its base.
uniform mat4 _ExtraRotationMatrix;
uniform mat4 _ExtraWorldToObjectMatrix;
uniform mat4 _ExtraObjectToWorldMatrix;

#ifdef PIXEL
void main()
{
    vec2 offset = abs(uv * 2 - 1);
    if (offset.x + offset.y > 1 || (_ExtraWorldToObjectMatrix * vec4(worldPos, 1)).y < -0.1) discard;
    vec3 fromOrigin = mat3(_ExtraRotationMatrix) * (worldPos - _ExtraObjectToWorldMatrix[3].xyz);
    writeColor(mix(vec3(1, 0.95, 0.7), color.rgb, min(length(fromOrigin) * 1.6, 1)), color.a);
}
#endif
