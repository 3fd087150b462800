// Lightning bolt: a white core in a coloured glow that fades with age.
uniform float LightningEffectTime;
uniform float StartTime;
uniform float InvTotalLife = 1;
uniform float Length = 1;
uniform vec4 Move = vec4(1);    // how far it has come when the bolt strikes, and when it is gone
uniform vec4 _Color0;
uniform vec4 _Color1;

#ifdef PIXEL
void main()
{
    float age = clamp((LightningEffectTime - StartTime) * InvTotalLife, 0, 1);
    float reached = mix(Move.x, Move.y, age);
    if (picture.x > reached) discard;

    float off = abs(picture.y * 2 - 1);
    float flicker = 0.7 + 0.3 * noise(vec2(picture.x * Length * 5, Time * 40));
    float thread = 1 - smoothstep(0.06, 0.16, off);
    float glow = pow(1 - off, 3);
    float head = exp(-(reached - picture.x) * Length * 6) * step(reached, 0.999);
    float bright = (1 - age * age) * flicker + head;
    show(mix(_Color0.rgb, _Color1.rgb, thread), clamp((0.75 * glow + thread) * bright, 0, 1));
}
#endif
