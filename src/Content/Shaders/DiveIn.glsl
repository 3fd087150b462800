// Darkness shown while the head is inside geometry, with a glow in the direction of the exit.
uniform float ENABLE_DIRECTION_HINT;
uniform vec4 _HintDirection;
uniform float Cover = 1;

#ifdef PIXEL
void main()
{
    vec3 direction = normalize(worldPos - Eye);
    float layer = direction.y * 9 + 0.5 * noise(direction.xz * 5) + 0.3 * noise(direction.xz * 14);
    vec3 c = vec3(0.045, 0.04, 0.065) * (0.7 + 0.5 * fract(layer)) * (0.85 + 0.3 * noise(direction.xy * 90));

    if (ENABLE_DIRECTION_HINT != 0)
    {
        float ahead = dot(normalize(direction.xz), normalize(_HintDirection.xz)) * 0.5 + 0.5;
        float gap = pow(ahead, 14) * (1 - smoothstep(0.1, 0.75, abs(direction.y)));
        c += vec3(0.24, 0.84, 0.71) * gap * (0.22 + 0.3 * fract(layer));
    }
    fragColor = premultiply(vec4(c, color.a), Cover * Cover);
}
#endif
