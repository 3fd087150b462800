uniform sampler2D _MainTex;
uniform float _Gloss;       // strength of the specular highlight and the Fresnel sky reflection

#ifdef PIXEL
void main()
{
    vec4 surface = color * texture(_MainTex, uv);
    vec3 n = normalize(normal);
    vec3 c = lit(surface.rgb * paperGrain(n), n) + glow.rgb;
#ifndef PLAIN_LIGHT
    float gloss = max(_Gloss, surfaceGloss);
    if (gloss > 0)
    {
        vec3 toEye = normalize(Eye - worldPos);
        float fresnel = 1 - max(dot(n, toEye), 0);
        float specular = max(dot(n, normalize(toEye + SunDirection)), 0);
        specular *= specular; specular *= specular; specular *= specular; specular *= specular;
        c += gloss * (SunColor * specular + SkyTop * fresnel * fresnel * fresnel * 0.6);
    }
#endif
    writeColor(mix(c, vec3(1), glow.a), surface.a);
}
#endif
