// Text. The glyph texture has premultiplied alpha.
uniform sampler2D _MainTex;

// The first hidden character: its left edge, and the top and bottom of its line, in texture coordinates.
uniform vec4 _TextCursor = vec4(2);

// Set while text is drawn over a world of lower resolution: 1 / the viewport's size, and that world's depth buffer.
uniform vec2 SceneDepthScale;
uniform sampler2D Frame;

#ifdef PIXEL
// 1 - depth is about proportional to 1 / distance. The margin keeps a coarse pixel of the plate from hiding the text on it.
bool isHidden()
{
    float nearness = 1 - gl_FragCoord.z;
    return 1 - textureLod(Frame, gl_FragCoord.xy * SceneDepthScale, 0).r > nearness * 1.005 + 2 * fwidth(nearness);
}

void main()
{
    vec4 glyph = texture(_MainTex, uv, -0.4);
    if (uv.y > _TextCursor.z || (uv.y > _TextCursor.y && uv.x > _TextCursor.x)) glyph.a = 0;
    if (SceneDepthScale.x > 0 && isHidden()) glyph.a = 0;
    writeColor(glyph.rgb / max(glyph.a, 0.004) * color.rgb + glow.rgb, glyph.a * color.a);
}
#endif
