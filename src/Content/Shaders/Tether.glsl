// Magnet tether: a bright core and two helical strands, scrolling towards the hand.

#ifdef PIXEL
float thread(float off, float at, float thin) { return exp(-(off - at) * (off - at) * thin); }

void main()
{
    float off = picture.y * 2 - 1;
    float swing = 0.6 * sin(picture.x * 24 + Time * 9);
    float wound = thread(off, swing, 70) + thread(off, -swing, 70);
    float core = thread(off, 0, 45) * (0.8 + 0.2 * sin(picture.x * 60 + Time * 25));
    float veil = 0.3 * (1 - off * off);
    float light = clamp(core + 0.5 * wound, 0, 1);
    show(mix(color.rgb, vec3(1), 0.75 * light), clamp(veil + light, 0, 1) * smoothstep(0, 0.04, picture.x) * color.a);
}
#endif
