uniform sampler2D _MainTex;

#ifdef PIXEL
void main()
{
    vec4 surface = color * texture(_MainTex, uv);
    writeColor(surface.rgb + glow.rgb, surface.a);
}
#endif
