// Text. The glyph texture has premultiplied alpha.
uniform sampler2D _MainTex;

#ifdef PIXEL
void main()
{
    vec4 letter = texture(_MainTex, picture);
    show(letter.rgb / max(letter.a, 0.004) * color.rgb + glow.rgb, letter.a * color.a);
}
#endif
