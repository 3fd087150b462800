using static Content.KilnShapes;

namespace Content;

/// <summary>A tall candle that burns down during each wave and grows back in between, to show how long the wave will last.</summary>
sealed class WaveCandle : Component
{
    public const float Height = 3.2f;

    const float StumpFraction = 0.08f, RegrowSeconds = 1.5f, IdleFlameScale = 0.4f;

    public MobWaveManager Waves = null!;
    public Transform Wax = null!, Flame = null!;

    float _left = 1;

    protected override void Step()
    {
        _left = Waves.IsWaveClosed ? MathF.Min(_left + Clock.Delta / RegrowSeconds, 1) : Waves.TimeLeftFraction;
        var fraction = float.Lerp(StumpFraction, 1, _left);
        Wax.LocalScale = new Vector3(1, fraction, 1);
        Flame.LocalPosition = Wax.LocalPosition + Vector3.UnitY * Height * fraction;
        Flame.LocalScale = new Vector3(Waves.IsWaveClosed ? IdleFlameScale : 1);
    }
}

public static class WaveCandlePiece
{
    const float Radius = 0.24f, StandHeight = 0.8f;

    /// <summary>A candle on a stand, which times the waves.</summary>
    public static void WaveCandle(this Kit kit, Vector3 at, MobWaveManager waves) => kit.Put("WaveCandle", at, 0, o =>
    {
        Kit.AddSolidBox(o, Vector3.UnitY, new Vector3(2 * Radius, 2, 2 * Radius));
        kit.AddStaticMesh(o, m =>
        {
            m.Lacquer(Palette.Ink).Lathe(8, new(0.45f, 0), new(0.16f, 0.25f), new(0.12f, StandHeight - 0.2f));
            AddBowl(m.Lacquer(Palette.Gold).At(0, StandHeight - 0.25f, 0), 2 * Radius);
        });
        var wax = o.Child("Wax", w => w.Transform.LocalPosition = Vector3.UnitY * (StandHeight - 0.1f));
        kit.AddSharedMesh(wax, "CandleWax", m => m.Paper(Palette.Red, 0.3f).Prism(8, Radius, Content.WaveCandle.Height));
        var flame = o.Child("Flame");
        kit.AddSharedMesh(flame, "CandleFlame", m => m.Paper(Flame, 0.9f).Lathe(6, new(0.05f, 0), new(Radius, 0.3f), new(0, 1)));
        kit.AddLight(flame, height: 0.5f, range: 9);
        o.Add(new WaveCandle { Waves = waves, Wax = wax.Transform, Flame = flame.Transform });
    });
}
