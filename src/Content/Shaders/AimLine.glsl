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
    if (picture.x > _StartCutOffInU) discard;
    float far = picture.x * _Length;
    float start = min(picture.x * _InvStartLengthInU, 1);
    float off = abs(picture.y * 2 - 1);

    vec3 c = vec3(0);
    float thick_ = 0;
    if (DEFAULT_ON != 0)
    {
        c += _DefaultModeColor.rgb * _Weights.x;
        thick_ += 0.55 * _Weights.x;
    }
    if (CHARGER_ON != 0)
    {
        float flow = fract(far * 1.5 + Time * 2);
        c += mix(vec3(1, 0.95, 0.86), vec3(1, 0.72, 0.3), flow) * _Weights.y;
        thick_ += (0.55 + 0.45 * flow * flow) * _Weights.y;
    }
    if (MAGNET_ON != 0)
    {
        float wound = 0.5 + 0.5 * sin(far * 18 - Time * 9 + picture.y * 3);
        c += mix(vec3(0.35, 0.6, 1), vec3(0.9, 0.97, 1), wound) * _Weights.z;
        thick_ += (0.7 + 0.3 * wound) * _Weights.z;
    }
    // More opaque towards the end, where both hands' lines meet at the aim point.
    float end = smoothstep(0.4, 1, picture.x);
    thick_ = mix(thick_, 1, end * 0.7);
    float soft = min(2 * fwidth(picture.y), 0.35);
    float reach = mix(0.35, 0.6, end);
    float core = 1 - smoothstep(reach - soft, reach + soft, off);
    float rim = (1 - smoothstep(0.8, 1, off)) * (0.45 + 0.15 * end);
    show(mix(vec3(0.1, 0.08, 0.1), c, core), (core + rim * (1 - core)) * thick_ * _GlobalFade * smoothstep(0, 0.35, start));
}
#endif
