// Enemy shots: unlit, with a white-hot centre and an ink rim, so that they read against pale and dark skies alike.
#ifdef PIXEL
void main()
{
    // A shot that is about to hit the player must not fill the view.
    if (isDissolved((distance(Eye, worldPos) - 0.7) / 0.4)) discard;
    float facing = abs(dot(normalize(normal), normalize(Eye - worldPos)));
    vec3 body = mix(color.rgb, vec3(1, 0.95, 0.97), 0.8 * smoothstep(0.88, 0.97, facing));
    writeColor(mix(vec3(0.1, 0.06, 0.14), body, smoothstep(0.42, 0.55, facing)), 1);
}
#endif
