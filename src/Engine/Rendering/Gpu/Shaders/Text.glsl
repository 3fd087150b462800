// Text. The glyph texture has premultiplied alpha.
uniform sampler2D _MainTex;

#ifdef PIXEL
void main()
{
    vec4 glyph = texture(_MainTex, uv);
    writeColor(glyph.rgb / max(glyph.a, 0.004) * color.rgb + glow.rgb, glyph.a * color.a);
}
#endif
