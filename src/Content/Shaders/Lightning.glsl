// Lightning bolt: a white core in a coloured glow that fades with age.
uniform float LightningEffectTime;
uniform float StartTime;
uniform float InvTotalLife = 1;
uniform float Length = 1;
uniform vec4 Move = vec4(1);    // visible fraction of the length: x at the start of its life, y at the end
uniform vec4 _Color0;
uniform vec4 _Color1;

#ifdef PIXEL
void main()
{
    float age = clamp((LightningEffectTime - StartTime) * InvTotalLife, 0, 1);
    float reached = mix(Move.x, Move.y, age);
    if (uv.x > reached) discard;

    float offset = abs(uv.y * 2 - 1);
    float flicker = 0.7 + 0.3 * noise(vec2(uv.x * Length * 5, Time * 40));
    float thread = 1 - smoothstep(0.06, 0.16, offset);
    float glow = pow(1 - offset, 3);
    float head = exp(-(reached - uv.x) * Length * 6) * step(reached, 0.999);
    float bright = (1 - age * age) * flicker + head;
    writeColor(mix(_Color0.rgb, _Color1.rgb, thread), clamp((0.75 * glow + thread) * bright, 0, 1));
}
#endif
