/*
 * Builds the light and scripts its flight to the partner. Build makes two siblings: a Look with
 * the mesh, lamp and trail, and a Burst kept outside it so that it can still play once the Look is
 * switched off. ReturnLight lays the flight on the sequence and lets the story wait for the same 3
 * s. FlyToPartner and GoOut both reach the visible part through Look.
 */
using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>The golden light that a beaten boss leaves behind.</summary>
public static class LightBallModel
{
    static readonly Mesh Orb = MakeOrb();

    public static BossLightBall Build(SceneObject o)
    {
        // Has to be the first child added, because Look finds it as Children[0].
        var look = o.Child("Look");
        look.AddShadowlessMesh(Orb, SpiritElement.Shine);
        look.Add(new ConstantRotation { DegreesPerSecond = new Vector3(40, 110, 0) });
        look.Add(new PointLight { Color = Palette.PaleGold, Range = 6 });
        ScrapEffects.AddStream(look.Child("Trail"), Palette.Gold, rate: 30, capacity: 40, speed: 0.8f, size: 0.14f);
        var burst = ScrapEffects.AddBurst(o.Child("Burst"), Palette.PaleGold, count: 40, speed: 3, size: 0.1f);
        return o.Add(new BossLightBall { _DisappearParticles = [burst] });
    }

    /// <summary>A beat in which the boss's light sinks to the partner and goes out, returning a part of hers if one is given.</summary>
    public static StoryScript ReturnLight(this StoryScript script, BossBase boss, PartsKindFlag part = 0)
    {
        const float FlightSeconds = 3;
        var ball = boss._LightBall!;
        script.Sequence.Track<CurveTrack>().At(script.Time, FlightSeconds, FlyToPartner(ball, FlightSeconds));
        script.LookAt(ball.Object).Wait(FlightSeconds).Sound("SE_BOSS_LIGHT_RETURNS").Do(() => GoOut(ball)).LookAt(null);
        // Log2 turns the flag's bit into the part's index, so a flag of 4 gives 2. With several
        // bits set, only the highest counts.
        return part == 0 ? script.Wait(1) : script.ReturnPart((PartsKind)BitOperations.Log2((uint)part));
    }

    /// <summary>The light flies in an arc and shrinks to the size of a hand.</summary>
    static CurveClip FlyToPartner(BossLightBall ball, float seconds)
    {
        // Filled on the first evaluation, so the flight starts from where the ball is then, not
        // from where it was when the script was built.
        Vector3? start = null;
        return new CurveClip(Curve.Ease(0, 0, seconds, 1), t =>
        {
            var from = start ??= ball.Transform.Position;
            var to = Partner.Instance.Transform.PointToWorld(new(0, 0.8f, 0.25f));
            ball.Transform.Position = CurveUtils.CubicBezierCurve(from, from, to + new Vector3(0, 1.5f, 3), to, t);
            Look(ball).LocalScale = new Vector3(Maths.Lerp(1, 0.15f, t));
        });
    }

    static void GoOut(BossLightBall ball)
    {
        Look(ball).Object.SetActive(false);
        foreach (var particles in ball._DisappearParticles) particles.Play();
    }

    static Transform Look(BossLightBall ball) => ball.Transform.Children[0];

    static Mesh MakeOrb()
    {
        var m = new MeshBuilder().Paint(Color.Hex("#FFF6D8"), glow: 1).Sphere(0.6f, 10).Paint(Palette.Gold, glow: 0.6f);
        SpiritShapes.AddRing(m, 1, 0.1f, 0.05f, 24);
        return SpiritShapes.AddRing(m.At(0, 0, 0, new Vector3(70, 0, 30)), 0.82f, 0.1f, 0.05f, 24).Build("Orb");
    }
}
