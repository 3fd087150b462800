// A spirit's impact: a paper cut-out in the element's form that pops up and hollows out. phase.x is its age, from 0 to 1.
uniform float Element;      // 0 fire: spikes, 1 earth: slabs, 2 wind: a pinwheel

#ifdef VERTEX
vec4 projectVertex(inout vec3 p)
{
    // Smaller close to the eyes, and never below a least size on screen. It is drawn nearer than it is, to clear the surface it hit.
    vec3 centre = vec3(modelRowX.w, modelRowY.w, modelRowZ.w);
    float range = distance(Eye, centre);
    p = centre + (p - centre) * clamp(range / 5, 0.25, max(1, range / 14));
    p = mix(Eye, p, max(1 - 1.1 / range, 0.5));
    return ViewProjection * vec4(p, 1);
}
#else
// 1 on the form's outline.
float form(vec2 p)
{
    float radius = length(p), turns = atan(p.y, p.x) / 6.2831853;
    if (Element == 0) return radius / (0.5 + 0.5 * abs(fract(turns * 9) * 2 - 1) * (0.8 + 0.2 * sin(turns * 25.13)));
    float major = max(abs(p.x), abs(p.y)), minor = min(abs(p.x), abs(p.y));
    if (Element == 1) return min(major / 0.7, max(major / 0.98, minor / 0.3));
    return radius / (0.62 + 0.38 * fract(turns * 5 + radius * 0.9 - phase.x));
}

void main()
{
    float outer = 1 - 0.55 * pow(1 - phase.x, 5), inner = outer * smoothstep(0.25, 1, phase.x);
    float level = form(uv * 2 - 1);
    if (level > outer || level < inner) discard;
    vec3 c = level < outer * 0.45 + inner * 0.4 ? vec3(1, 0.97, 0.88) : color.rgb;
    writeColor(level > outer - 0.07 || level < inner + 0.04 * step(0.01, inner) ? Ink : c, 1);
}
#endif
