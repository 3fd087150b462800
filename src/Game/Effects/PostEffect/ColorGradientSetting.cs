namespace Game.Effect;

/// <summary>A colour grading. The defaults change nothing.</summary>
public record struct ColorGradientSetting()
{
    static readonly Vector3 Luma = new(0.299f, 0.587f, 0.114f);

    /// <summary>Gains on the input channels.</summary>
    public float _Red = 1, _Green = 1, _Blue = 1;

    /// <summary>What each input channel contributes to the output's red, green and blue.</summary>
    public Vector3 _MixerR = Vector3.UnitX, _MixerG = Vector3.UnitY, _MixerB = Vector3.UnitZ;
    public Color _Tint = Color.White;
    public float _Saturation = 1, _Brightness = 1;
    public Vector3 _Contrast = Vector3.One, _Gamma = Vector3.One;

    /// <summary>Brightness, saturation, tint, mixer and gains in one matrix, for column vectors.</summary>
    public readonly Matrix4x4 MixerMatrix
    {
        get
        {
            Vector3 r = Column(_MixerR * _Red), g = Column(_MixerG * _Green), b = Column(_MixerB * _Blue);
            return new Matrix4x4(r.X, g.X, b.X, 0, r.Y, g.Y, b.Y, 0, r.Z, g.Z, b.Z, 0, 0, 0, 0, 1);
        }
    }

    /// <summary>The fourth component is the pivot of the contrast.</summary>
    public readonly Vector4 ContrastVector => new(_Contrast, 0.5f * _Brightness);
    public readonly Vector4 GammaVector => new(_Gamma, 0);

    public static ColorGradientSetting Lerp(in ColorGradientSetting a, in ColorGradientSetting b, float t) => new()
    {
        _Red = Maths.Lerp(a._Red, b._Red, t),
        _Green = Maths.Lerp(a._Green, b._Green, t),
        _Blue = Maths.Lerp(a._Blue, b._Blue, t),
        _MixerR = Maths.Lerp(a._MixerR, b._MixerR, t),
        _MixerG = Maths.Lerp(a._MixerG, b._MixerG, t),
        _MixerB = Maths.Lerp(a._MixerB, b._MixerB, t),
        _Tint = Color.Lerp(a._Tint, b._Tint, t),
        _Saturation = Maths.Lerp(a._Saturation, b._Saturation, t),
        _Brightness = Maths.Lerp(a._Brightness, b._Brightness, t),
        _Contrast = Maths.Lerp(a._Contrast, b._Contrast, t),
        _Gamma = Maths.Lerp(a._Gamma, b._Gamma, t),
    };

    readonly Vector3 Column(Vector3 mixed)
    {
        var tinted = mixed * new Vector3(_Tint.R, _Tint.G, _Tint.B);
        var grey = new Vector3(Vector3.Dot(tinted, Luma));
        return (tinted * _Saturation + grey * (1 - _Saturation)) * _Brightness;
    }
}
