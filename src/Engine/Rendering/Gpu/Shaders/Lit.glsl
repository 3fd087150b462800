// The standard surface. Its meshes are made of flat faces.
uniform sampler2D _MainTex;

#ifdef PIXEL
void main()
{
#if defined(PLAIN_LIGHT) && defined(GRAINLESS) && !defined(SHADOWS) && !defined(TEXTURED)
    fadeNear();
    fragColor = vec4(paint.rgb * paint.a, paint.a);
#else
    vec4 surface = color;
#ifdef TEXTURED
    surface *= texture(_MainTex, uv);
#endif
    float sun = shadowFactor();
    vec3 c = litFace(surface.rgb * paperGrain(paperPos), sun) + faceGlow.rgb;
#if !defined(PLAIN_LIGHT) && !defined(MATT)
    float perMetre = inversesqrt(dot(toEye, toEye)), toNormal = facing.x * perMetre;
    float fresnel = 1 - max(toNormal, 0);
    // The square of the cosine between the normal and the half vector saves a square root.
    float specular = max(toNormal + faceSunlight.a, 0);
    specular *= specular / (2.001 + 2 * facing.y * perMetre);
    specular *= specular; specular *= specular; specular *= specular;
    c += gloss * (SunColor * specular * sun + SkyTop * fresnel * fresnel * fresnel * 0.6);
#endif
    writeColor(mix(c, vec3(1), faceGlow.a), surface.a);
#endif
}
#endif
