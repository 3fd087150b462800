using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A tall cone of a cloak with organ pipes on its back, blowing a long horn.</summary>
    public static readonly MobSpecies Piper = new("Piper", BuildPiper)
    {
        HipHeight = 0.35f,
        Neck = new(0, 1.42f, 0),
        Shoulder = new(0.2f, 1, 0),
        CapsuleRadius = 0.5f,
        Gait = MobClips.Walk(seconds: 0.5f, stride: 42, waddle: 3, bounce: 0.12f),
    };

    static void BuildPiper(MobRig rig, Mob mob)
    {
        rig.Tinted(rig.Body, m => m.Paint(Shade).Lathe(8, new(0.44f, 0), new(0.24f, 0.55f))
            .Paint(Bright).Lathe(8, new(0.37f, 0.42f), new(0.12f, 1.15f)));
        rig.Plain(rig.Body, m =>
        {
            m.Paint(Ink).Lathe(8, new(0.46f, -0.04f), new(0.44f, 0.06f)).Paint(Paper).Lathe(8, new(0.3f, 0.92f), new(0.1f, 1.2f));
            for (var i = -2; i <= 2; i++)
            {
                var height = 1.25f - 0.16f * Math.Abs(i);
                m.From(new Vector3(i * 0.09f, 0.55f, -0.33f), new Vector3(-6, 0, i * -13)).Paint(Ink).Prism(6, 0.055f, height);
                m.Paint(Gold).At(0, height, 0).Prism(6, 0.055f, 0.1f, top: 1.6f);
            }
        });
        rig.AddLegs(length: 0.35f);
        MobGunModel.Add(mob, MobRig.Mount("GunMount", rig.Body, new(0, 1.15f, 0.2f), pitch: 25), length: 0.75f, rig.Mesh(m =>
            m.Paint(Dark).At(0, 0, 0, AlongZ).Prism(6, 0.04f, 0.5f)
                .Paint(Bright).Lathe(8, new(0.045f, 0.4f), new(0.09f, 0.6f), new(0.21f, 0.75f), new(0.05f, 0.7f))));
    }
}
