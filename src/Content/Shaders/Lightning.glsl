// Lightning bolt: a bright core in a coloured body with an ink edge. It thins with age.
uniform float LightningEffectTime;
uniform float StartTime;
uniform float InvTotalLife = 1;
uniform float InvLineSize = 1;
uniform float Length = 1;
uniform float Move;                 // 1 while the line grows: it reaches MoveStartLength at birth and MoveEndLength at death
uniform float MoveStartLength;
uniform float MoveEndLength;
uniform float AlertMode;
uniform vec4 _Color0;
uniform vec4 _Color1;

#ifdef PIXEL
void main()
{
    float age = clamp((LightningEffectTime - StartTime) * InvTotalLife, 0, 1);
    float metres = uv.x * Length;
    float reached = Move > 0 ? min(mix(MoveStartLength, MoveEndLength, age), Length) : Length;
    float taper = clamp(min(metres, reached - metres) * InvLineSize * 2, 0, 1);
    float flicker = 0.55 + 0.45 * noise(vec2(metres * InvLineSize * 2, Time * 30));

    // Warning bolts are thin already, so they fill their whole ribbon.
    float width = mix(0.36, 1, AlertMode) * (1 - age * age) * flicker * taper;
    vec4 bolt = inkedStroke(abs(uv.y * 2 - 1) / max(width, 0.001), _Color1.rgb, _Color0.rgb);
    // Sharp kinks fold the ribbon into slivers, which would show as specks.
    if (fwidth(uv.y) > 0.7 || width <= 0) discard;
    writeColor(bolt.rgb, bolt.a);
}
#endif
