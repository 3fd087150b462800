using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A diamond kite with a propeller on each wing and a tail of bows.</summary>
    public static readonly MobSpecies Kite = new("Kite", BuildKite)
    {
        HipHeight = 2.2f,
        Neck = new(0, 0.25f, 0.2f),
        Shoulder = new(0.05f, 0.25f, 0),
        CapsuleRadius = 0.7f,
        CapsuleBottom = 1.5f,
        Idle = MobClips.Stand(sway: static p => p.Rotate(MobRig.BodyBone, 0, 0, 8 * p.Wave(1, 0.15f))),
    };

    static void BuildKite(MobRig rig, Mob mob)
    {
        rig.Tinted(rig.Body, m =>
        {
            m.Paint(Bright).Loft([Diamond(0.02f), Diamond(-0.02f)]);
            for (var i = 1; i <= 3; i++)
                foreach (var side in Kit.Sides)
                    m.At(0.08f * MathF.Sin(i * 2), -0.7f - i * 0.26f, -i * 0.12f, AlongX * side).Lathe(4, new(0.01f, 0), new(0.09f, 0.17f));

            static Vector3[] Diamond(float z) =>
                [new(0, 1, z), new(-0.95f, 0.25f, z - 0.15f), new(0, -0.75f, z), new(0.95f, 0.25f, z - 0.15f)];
        });
        rig.Plain(rig.Body, m => m.Paint(Ink)
            .Tube([new(0, 1, 0), new(-0.95f, 0.25f, -0.15f), new(0, -0.75f, 0), new(0.95f, 0.25f, -0.15f)], 0.04f, 4, closed: true)
            .Tube([new(-0.95f, 0.25f, -0.12f), new(0, 0.25f, 0.04f), new(0.95f, 0.25f, -0.12f)], 0.025f, 4)
            .Tube([new(0, 1, 0.04f), new(0, -0.75f, 0.04f), new(0, -1.5f, -0.36f)], 0.02f, 4));
        foreach (var side in Kit.Sides)
        {
            var rotor = MobRig.Mount("Propeller", rig.Body, new(side * 0.95f, 0.25f, -0.15f));
            rig.Plain(rotor, m => m.Paint(Gold).Prism(6, 0.035f, 0.26f).Paint(Paper).At(0, 0.22f, 0, new Vector3(20, 0, 0))
                .Box(new Vector3(0.6f, 0.015f, 0.11f)));
            mob._Propellers = [.. mob._Propellers, new MobMoveFly.Propeller(rotor, new Vector3(0, side * 1100, 0))];
        }
        MobGunModel.Add(mob, MobRig.Mount("GunMount", rig.Body, new(0, -0.3f, 0.1f), pitch: 15), length: 0.5f, rig.Mesh(m =>
            m.Paint(Dark).At(0, 0, 0, AlongZ).Lathe(6, new(0.12f, -0.05f), new(0.1f, 0.2f), new(0.05f, 0.45f))));
    }
}
