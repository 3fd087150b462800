using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A striped spinning top that swings two fans.</summary>
    public static readonly MobSpecies Top = new("Top", BuildTop)
    {
        HipHeight = 0.05f,
        Neck = new(0, 1.25f, 0),
        Shoulder = new(0.55f, 0.85f, 0),
        CapsuleRadius = 0.62f,
        Idle = MobClips.Stand(sway: static p => p.Rotate(MobRig.BodyBone, 6 * p.Wave(2), 0, 6 * p.Wave(2, 0.25f))),
        Gait = new(0.9f, static p => p.Rotate(MobRig.BodyBone, 17 + 4 * p.Wave(), 0, 12 * p.Wave(1, 0.25f))),
        Strike = MobClips.Whirl(),
    };

    static void BuildTop(MobRig rig, Mob mob)
    {
        var spinner = MobRig.Mount("Spinner", rig.Body, default);
        spinner.Object.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 500, 0) });
        rig.Tinted(spinner, m => m.Paint(Bright).Lathe(12, new(0.12f, 0.22f), new(0.62f, 0.72f), new(0.62f, 0.86f), new(0.2f, 1)));
        rig.Plain(spinner, m =>
        {
            m.Paint(Gold).Lathe(6, new(0.01f, -0.05f), new(0.13f, 0.25f)).Paint(Ink).Lathe(12, new(0.34f, 0.42f), new(0.45f, 0.53f));
            for (var i = 0; i < 6; i++)
                m.Paint(i % 2 == 0 ? Paper : Ink).From(default, new Vector3(0, i * 60, 0)).At(0, 0.79f, 0.6f)
                    .Box(new Vector3(0.3f, 0.18f, 0.08f), 0.02f);
        });
        rig.TintedArms((m, side) =>
        {
            for (var blade = 0; blade < 4; blade++)
                m.Paint(blade % 2 == 0 ? Bright : Dark).From(new Vector3(0, 0.1f, 0), new Vector3(0, 0, side * -(20 + blade * 17)))
                    .Beam(default, new(0, 0.62f, blade * 0.01f), new(0.1f, 0.02f), flare: 1.8f);
        });
    }
}
