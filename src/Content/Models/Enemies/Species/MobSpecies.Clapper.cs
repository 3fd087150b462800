using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A drum on stilts, with a cymbal for each hand.</summary>
    public static readonly MobSpecies Clapper = new("Clapper", BuildClapper)
    {
        HipHeight = 0.6f,
        Neck = new(0, 0.92f, 0.03f),
        Shoulder = new(0.36f, 0.52f, 0),
        Gait = MobClips.Walk(seconds: 0.8f, stride: 38, waddle: 9, bounce: 0.06f),
    };

    static void BuildClapper(MobRig rig, Mob mob)
    {
        rig.Tinted(rig.Body, m => m.Paint(Bright).Lathe(10, new(0.26f, 0.04f), new(0.37f, 0.22f), new(0.37f, 0.42f), new(0.26f, 0.6f)));
        rig.Plain(rig.Body, m =>
        {
            m.Paint(Ink).Prism(10, 0.3f, 0.08f).At(0, 0.57f, 0).Prism(10, 0.3f, 0.08f);
            for (var i = 0; i < 10; i++) m.Paint(Gold).From(default, new Vector3(0, i * 36, 0)).At(0, 0.32f, 0.36f).Sphere(0.04f, 4);
        });
        rig.AddLegs(length: 0.6f);
        rig.TintedArms((m, side) =>
        {
            m.Paint(Dark).Sphere(0.09f, 6).Tube([default, new(side * 0.3f, -0.08f, 0.2f), new(side * 0.3f, 0.1f, 0.6f)], 0.045f);
            m.Paint(Bright).At(side * 0.24f, 0.14f, 0.66f, AlongX * side).Lathe(12, new(0.4f, 0), new(0.38f, 0.03f), new(0.13f, 0.07f));
            m.Paint(Shade).Lathe(12, new(0.27f, -0.01f), new(0.27f, 0.02f));
            m.Paint(Dark).Lathe(8, new(0.14f, -0.025f), new(0.1f, 0.14f), new(0, 0.17f));
        });
    }
}
