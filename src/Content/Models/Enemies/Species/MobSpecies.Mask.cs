using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A lion mask on a pole: a mane around the head, and jaws that spit.</summary>
    public static readonly MobSpecies Mask = new("Mask", BuildMask)
    {
        HipHeight = 1.2f,
        Neck = new(0, 0.62f, 0.2f),
        Shoulder = new(0.4f, 0, 0),
        CapsuleRadius = 0.7f,
        Pastime = MobClips.Doze(),
    };

    static void BuildMask(MobRig rig, Mob mob)
    {
        rig.AddPedestal(mob, m => m.Paint(Ink).Lathe(4, new(0.55f, 0), new(0.5f, 0.15f), new(0.12f, 0.3f), new(0.08f, 1.2f))
            .Paint(Gold).At(0, 0.8f, 0).Prism(8, 0.13f, 0.08f));
        rig.Tinted(rig.Body, m =>
        {
            for (var i = -5; i <= 5; i++)
                m.Paint(i % 2 == 0 ? Bright : Shade).From(new Vector3(0, 0.5f, -0.06f), new Vector3(0, 0, i * 28))
                    .Lathe(4, new(0.14f, 0.45f), new(0.17f, 0.62f), new(0, i % 2 == 0 ? 1 : 0.85f));
        });
        rig.Plain(rig.Body, m =>
        {
            m.Paint(Paper).At(0, 0.5f, -0.08f, AlongZ).Prism(12, 0.6f, 0.12f, 0.04f);
            m.Paint(Ink).At(0, 0.08f, 0.1f).Box(new Vector3(0.62f, 0.36f, 0.3f), 0.06f);
            foreach (var side in Kit.Sides) m.Paint(Gold).At(side * 0.22f, 0.26f, 0.27f, new Vector3(180, 0, 0)).Cone(4, 0.06f, 0.24f);
        });
        MobGunModel.Add(mob, MobRig.Mount("GunMount", rig.Body, new(0, 0.06f, 0.15f)), length: 0.5f, rig.Mesh(m =>
            m.Paint(Bright).At(0, 0, 0, AlongZ).Lathe(8, new(0.1f, 0), new(0.1f, 0.25f), new(0.16f, 0.36f), new(0.06f, 0.3f))));
    }
}
