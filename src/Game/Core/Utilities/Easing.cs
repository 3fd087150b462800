namespace Game;

/// <summary>Easing curves. Progress runs from 0 to 1; most curves extrapolate outside that range.</summary>
public static partial class Easing
{
    /// <summary>Stored by number in settings.</summary>
    public enum Type
    {
        Linear, Clerp, Spring,
        EaseInQuad, EaseOutQuad, EaseInOutQuad,
        EaseInCubic, EaseOutCubic, EaseInOutCubic,
        EaseInQuart, EaseOutQuart, EaseInOutQuart,
        EaseInQuint, EaseOutQuint, EaseInOutQuint,
        EaseInSine, EaseOutSine, EaseInOutSine,
        EaseInExpo, EaseOutExpo, EaseInOutExpo,
        EaseInCirc, EaseOutCirc, EaseInOutCirc,
        EaseInBounce, EaseOutBounce, EaseInOutBounce,
        EaseInBack, EaseOutBack, EaseInOutBack,
        Punch,
        EaseInElastic, EaseOutElastic, EaseInOutElastic,
    }

    const float Pi = MathF.PI;
    const float HalfPi = Pi / 2;
    const float ElasticAngularFrequency = 2 * Pi / 0.3f;

    public static float LerpByType(float start, float end, float value, Type type) => type switch
    {
        Type.Clerp => Clerp(start, end, value),
        Type.Punch or < Type.Linear or > Type.EaseInOutElastic => Unknown(start, type),
        _ => start + (end - start) * Shape(type, value),
    };

    public static Vector3 LerpByType(Vector3 start, Vector3 end, float value, Type type) => type switch
    {
        Type.Clerp => Clerp(start, end, value),
        Type.Punch or < Type.Linear or > Type.EaseInOutElastic => Unknown(start, type),
        _ => start + (end - start) * Shape(type, value),
    };

    /// <summary>A damped oscillation around 0.</summary>
    public static float Punch(float amplitude, float value) =>
        value is 0 or 1 ? 0 : amplitude * MathF.Pow(2, -10 * value) * MathF.Sin(value * ElasticAngularFrequency);

    /// <summary>Interpolates between two angles in degrees along the shorter arc.</summary>
    public static float Clerp(float start, float end, float value)
    {
        var delta = end - start;
        if (delta < -180) delta += 360;
        else if (delta > 180) delta -= 360;
        return start + delta * value;
    }

    public static Vector3 Clerp(Vector3 start, Vector3 end, float value) =>
        new(Clerp(start.X, end.X, value), Clerp(start.Y, end.Y, value), Clerp(start.Z, end.Z, value));

    static T Unknown<T>(T start, Type type)
    {
        Log.Error($"{type}は未対応です");
        return start;
    }

    /// <summary>Evaluates a curve normalised to run from 0 to 1.</summary>
    static float Shape(Type type, float v)
    {
        float w = 2 * v, u = v - 1;
        return type switch
        {
            Type.Linear => Maths.Clamp01(v),
            Type.Spring => Spring(Maths.Clamp01(v)),
            Type.EaseInQuad => v * v,
            Type.EaseOutQuad => -v * (v - 2),
            Type.EaseInOutQuad => w < 1 ? w * w / 2 : -((w - 1) * (w - 3) - 1) / 2,
            Type.EaseInCubic => v * v * v,
            Type.EaseOutCubic => u * u * u + 1,
            Type.EaseInOutCubic => w < 1 ? MathF.Pow(w, 3) / 2 : (MathF.Pow(w - 2, 3) + 2) / 2,
            Type.EaseInQuart => v * v * v * v,
            Type.EaseOutQuart => 1 - u * u * u * u,
            Type.EaseInOutQuart => w < 1 ? MathF.Pow(w, 4) / 2 : (2 - MathF.Pow(w - 2, 4)) / 2,
            Type.EaseInQuint => v * v * v * v * v,
            Type.EaseOutQuint => u * u * u * u * u + 1,
            Type.EaseInOutQuint => w < 1 ? MathF.Pow(w, 5) / 2 : (MathF.Pow(w - 2, 5) + 2) / 2,
            Type.EaseInSine => 1 - MathF.Cos(v * HalfPi),
            Type.EaseOutSine => MathF.Sin(v * HalfPi),
            Type.EaseInOutSine => (1 - MathF.Cos(v * Pi)) / 2,
            Type.EaseInExpo => MathF.Pow(2, 10 * u),
            Type.EaseOutExpo => 1 - MathF.Pow(2, -10 * v),
            Type.EaseInOutExpo => w < 1 ? MathF.Pow(2, 10 * (w - 1)) / 2 : (2 - MathF.Pow(2, -10 * (w - 1))) / 2,
            Type.EaseInCirc => 1 - CircleHeight(v),
            Type.EaseOutCirc => CircleHeight(u),
            Type.EaseInOutCirc => w < 1 ? (1 - CircleHeight(w)) / 2 : (CircleHeight(w - 2) + 1) / 2,
            Type.EaseInBounce => 1 - Bounce(1 - v),
            Type.EaseOutBounce => Bounce(v),
            Type.EaseInOutBounce => v < 0.5f ? (1 - Bounce(1 - w)) / 2 : (1 + Bounce(w - 1)) / 2,
            Type.EaseInBack => v * v * (2.70158f * v - 1.70158f),
            Type.EaseOutBack => u * u * (2.70158f * u + 1.70158f) + 1,
            Type.EaseInOutBack => w < 1
                ? w * w * (3.5949094f * w - 2.5949094f) / 2
                : ((w - 2) * (w - 2) * (3.5949094f * (w - 2) + 2.5949094f) + 2) / 2,
            _ when v is 0 or 1 => v,
            Type.EaseInElastic => -ElasticWave(u, u),
            Type.EaseOutElastic => 1 + ElasticWave(-v, v),
            _ => w < 1 ? -ElasticWave(w - 1, w - 1) / 2 : 1 + ElasticWave(1 - w, w - 1) / 2,
        };
    }

    static float Spring(float v) =>
        (MathF.Sin(v * Pi * (0.2f + 2.5f * v * v * v)) * MathF.Pow(1 - v, 2.2f) + v) * (1 + 1.2f * (1 - v));

    /// <summary>The height of the unit circle at v; 0 outside it.</summary>
    static float CircleHeight(float v) => MathF.Sqrt(MathF.Max(1 - v * v, 0));

    static float ElasticWave(float fade, float v) => MathF.Pow(2, 10 * fade) * MathF.Sin((v - 0.075f) * ElasticAngularFrequency);

    static float Bounce(float v)
    {
        const float Span = 2.75f;
        return v switch
        {
            < 1 / Span => 7.5625f * v * v,
            < 2 / Span => 7.5625f * (v - 1.5f / Span) * (v - 1.5f / Span) + 0.75f,
            < 2.5f / Span => 7.5625f * (v - 2.25f / Span) * (v - 2.25f / Span) + 0.9375f,
            _ => 7.5625f * (v - 2.625f / Span) * (v - 2.625f / Span) + 0.984375f,
        };
    }
}
