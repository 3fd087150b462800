uniform sampler2D _MainTex;
uniform float _Gloss;       // lacquer: how much of the sun and sky it mirrors

#ifdef PIXEL
void main()
{
    vec4 surface = color * texture(_MainTex, picture);
    vec3 n = normalize(normal);
    vec3 c = lit(surface.rgb * fibres(n), n) + glow.rgb;
    if (_Gloss > 0)
    {
        vec3 look = normalize(Eye - world);
        float edge = 1 - max(dot(n, look), 0);
        float spot = max(dot(n, normalize(look + SunDirection)), 0);
        spot *= spot; spot *= spot; spot *= spot; spot *= spot;
        c += _Gloss * (SunColor * spot + SkyTop * edge * edge * edge * 0.6);
    }
    show(mix(c, vec3(1), glow.a), surface.a);
}
#endif
