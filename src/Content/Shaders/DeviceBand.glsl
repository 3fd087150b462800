// A light pulse running along the device's sleeve, leaving a fading mark. uv.y is in metres from the middle.
uniform float _Position;
uniform float _OffsetCache;
uniform float _KeepPosition;

#ifdef PIXEL
void main()
{
    float p = uv.y / 7.5 + 0.56;
    float front = _Position - 0.2;
    float behind = front - p;
    float wave = behind > 0 ? exp(-behind * 5) : exp(behind * 30);
    float mark = exp(-abs(p - _KeepPosition) * 25) * max(1 - front, 0);
    float grain = 0.7 + 0.3 * sin((p + _Position + _OffsetCache) * 60);
    writeAdditive(color.rgb * (wave * grain + mark * 0.5));
}
#endif
