// Aim line: a bright core with a dark outline, so that it also shows on white walls.
// _Weights blends three styles: plain, charger (flows towards the hand) and magnet (spiral).
uniform vec4 _DefaultModeColor = vec4(1);
uniform float _GlobalFade = 1;
uniform vec4 _Weights = vec4(1, 0, 0, 0);
uniform float _InvStartLengthInU = 1;
uniform float _Length = 1;
uniform float _StartCutOffInU = 1;
uniform float DEFAULT_ON = 1;
uniform float CHARGER_ON;
uniform float MAGNET_ON;

#ifdef PIXEL
void main()
{
    float metres = uv.x * _Length;
    float start = min(uv.x * _InvStartLengthInU, 1);
    float offset = abs(uv.y * 2 - 1);

    vec3 c = vec3(0);
    float opacity = 0;
    if (DEFAULT_ON != 0)
    {
        c += _DefaultModeColor.rgb * _Weights.x;
        opacity += 0.55 * _Weights.x;
    }
    if (CHARGER_ON != 0)
    {
        float flow = fract(metres * 1.5 + Time * 2);
        c += mix(vec3(1, 0.95, 0.86), vec3(1, 0.72, 0.3), flow) * _Weights.y;
        opacity += (0.55 + 0.45 * flow * flow) * _Weights.y;
    }
    if (MAGNET_ON != 0)
    {
        float spiral = 0.5 + 0.5 * sin(metres * 18 - Time * 9 + uv.y * 3);
        c += mix(vec3(0.35, 0.6, 1), vec3(0.9, 0.97, 1), spiral) * _Weights.z;
        opacity += (0.7 + 0.3 * spiral) * _Weights.z;
    }
    // More opaque towards the end, where both hands' lines meet at the aim point.
    float end = smoothstep(0.4, 1, uv.x);
    float shown = _Weights.x + _Weights.y + _Weights.z;
    opacity = mix(opacity, 1, end * 0.7 * shown);
    float feather = min(2 * fwidth(uv.y), 0.35);
    float coreWidth = mix(0.35, 0.6, end);
    float core = 1 - smoothstep(coreWidth - feather, coreWidth + feather, offset);
    float rim = (1 - smoothstep(0.8, 1, offset)) * (0.45 + 0.15 * end);
    if (uv.x > _StartCutOffInU) discard;
    writeColor(mix(vec3(0.1, 0.08, 0.1), c, core), (core + rim * (1 - core)) * opacity * _GlobalFade * smoothstep(0, 0.35, start));
}
#endif
