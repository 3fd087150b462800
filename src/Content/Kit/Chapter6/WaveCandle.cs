using static Content.KilnShapes;

namespace Content;

/// <summary>A tall candle that burns down during each wave and grows back in between, to show how long the wave will last.</summary>
sealed class WaveCandle : Component
{
    const float StumpFraction = 0.08f, RegrowSeconds = 1.5f;

    public MobWaveManager Waves = null!;
    public Transform Wax = null!, Flame = null!;
    public float Height;

    float _left = 1;

    protected override void Step()
    {
        _left = Maths.Clamp01(_left + Clock.Delta / (Waves.IsWaveClosed ? RegrowSeconds : -Waves.CurrentWaveTime));
        var fraction = float.Lerp(StumpFraction, 1, _left);
        Wax.LocalScale = new Vector3(1, fraction, 1);
        Flame.LocalPosition = Wax.LocalPosition + Vector3.UnitY * Height * fraction;
        Flame.Object.SetActive(!Waves.IsWaveClosed);
    }
}

public static class WaveCandlePiece
{
    /// <summary>A candle in a hanging bowl, whose bottom is at the position. Its chains reach up by <paramref name="drop"/>.</summary>
    public static void WaveCandle(this Kit kit, Vector3 at, float height, float drop, MobWaveManager waves) =>
        kit.Put("WaveCandle", at, 0, o =>
        {
            var radius = height * 0.12f;
            kit.AddStaticMesh(o, m =>
            {
                AddBowl(m.Lacquer(Palette.Gold, 0.2f), radius * 3, sides: 12);
                for (var yaw = 60; yaw < 360; yaw += 120) m.Tube([Polar(yaw, radius * 2.9f, radius * 2.5f), Polar(yaw, 1, drop)], 0.04f, 4);
            });
            var wax = o.Child("Wax", w => w.Transform.LocalPosition = Vector3.UnitY * radius * 2);
            kit.AddDynamicMesh(wax, m => m.Paper(Porcelain, 0.45f).Prism(10, radius, height));
            var flame = o.Child("Flame");
            kit.AddDynamicMesh(flame,
                m => m.Paper(KilnShapes.Flame, 0.9f).Lathe(6, new(0.05f, 0), new(radius, radius * 1.2f), new(0, radius * 4)));
            kit.AddLight(flame, height: 0.5f, range: 16);
            o.Add(new WaveCandle { Waves = waves, Wax = wax.Transform, Flame = flame.Transform, Height = height });
        });
}
