// The standard surface. Its meshes are made of flat faces.
uniform sampler2D _MainTex;
uniform float _Gloss;       // strength of the specular highlight and the Fresnel sky reflection

#ifdef PIXEL
void main()
{
    vec4 surface = color;
#ifdef TEXTURED
    surface *= texture(_MainTex, uv);
#endif
    vec3 c = litFace(surface.rgb * paperGrain(paperPos)) + faceGlow.rgb;
#ifndef PLAIN_LIGHT
    vec3 toEye = (Eye - worldPos) / distance(Eye, worldPos);
    float facing = dot(faceNormal, toEye);
    float fresnel = 1 - max(facing, 0);
    // The square of the cosine between the normal and the half vector saves a square root.
    float specular = max(facing + dot(faceNormal, SunDirection), 0);
    specular *= specular / (2.001 + 2 * dot(toEye, SunDirection));
    specular *= specular; specular *= specular; specular *= specular;
    c += max(_Gloss, surfaceGloss) * (SunColor * specular + SkyTop * fresnel * fresnel * fresnel * 0.6);
#endif
    writeColor(mix(c, vec3(1), faceGlow.a), surface.a);
}
#endif
