using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A fat jar with a short, wide barrel on its back.</summary>
    public static readonly MobSpecies Mortar = new("Mortar", BuildMortar)
    {
        HipHeight = 0.3f,
        Neck = new(0, 0.95f, 0.55f),
        Shoulder = new(0.7f, 0.5f, 0),
        CapsuleRadius = 0.85f,
        Pastime = MobClips.Doze(),
    };

    static void BuildMortar(MobRig rig, Mob mob)
    {
        rig.AddPedestal(mob, m =>
        {
            for (var i = 0; i < 4; i++)
                m.Paint(Ink).From(default, new Vector3(0, 45 + i * 90, 0)).Beam(new(0, 0.4f, 0.4f), new(0, 0.06f, 1), new(0.22f, 0.2f))
                    .Paint(Gold).At(0, 0, 1).Dome(0.17f, 6);
        });
        rig.Tinted(rig.Body, m => m.Paint(Bright).Lathe(10, new(0.45f, 0), new(0.78f, 0.3f), new(0.8f, 0.55f), new(0.5f, 0.85f)));
        rig.Plain(rig.Body, m => m.Paint(Ink).Lathe(10, new(0.8f, 0.34f), new(0.84f, 0.42f), new(0.81f, 0.5f))
            .Paint(Gold).At(0, 0.83f, 0).Prism(10, 0.53f, 0.06f));
        var mount = MobRig.Mount("GunMount", rig.Body, new(0, 1.15f, -0.25f), pitch: -65);
        MobGunModel.Add(mob, mount, MobAttackShootLarge.BarrelMetres, rig.Mesh(m =>
            m.Paint(Dark).At(0, 0, 0, AlongZ).Lathe(10, new(0.15f, -0.35f), new(0.36f, -0.1f), new(0.33f, 0.8f))
                .Paint(Bright).Lathe(10, new(0.35f, 0.75f), new(0.48f, 1), new(0.46f, 1.07f), new(0.3f, 1))));
    }
}
