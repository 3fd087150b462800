// Magnet tether: a bright core and two helical strands, scrolling towards the hand.

#ifdef PIXEL
float thread(float offset, float centre, float sharpness) { return exp(-(offset - centre) * (offset - centre) * sharpness); }

void main()
{
    float offset = uv.y * 2 - 1;
    float swing = 0.6 * sin(uv.x * 24 + Time * 9);
    float wound = thread(offset, swing, 70) + thread(offset, -swing, 70);
    float core = thread(offset, 0, 45) * (0.8 + 0.2 * sin(uv.x * 60 + Time * 25));
    float veil = 0.3 * (1 - offset * offset);
    float light = clamp(core + 0.5 * wound, 0, 1);
    writeColor(mix(color.rgb, vec3(1), 0.75 * light), clamp(veil + light, 0, 1) * smoothstep(0, 0.04, uv.x) * color.a);
}
#endif
