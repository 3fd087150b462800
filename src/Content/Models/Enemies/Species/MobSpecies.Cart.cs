using static Content.Palette;

namespace Content;

public sealed partial record MobSpecies
{
    /// <summary>A festival cart with tall wheels, a roof and two guns.</summary>
    public static readonly MobSpecies Cart = new("Cart", BuildCart)
    {
        HipHeight = 0.55f,
        Neck = new(0, 0.85f, 0.12f),
        Shoulder = new(0.42f, 0.42f, 0.3f),
        CapsuleRadius = 0.7f,
        Idle = MobClips.Stand(armSwing: 0),
        Gait = new(0.5f, static p => p.Rotate(MobRig.BodyBone, -7 + 2.5f * p.Wave(3), 0, 2.5f * p.Wave(2))),
    };

    static void BuildCart(MobRig rig, Mob mob)
    {
        rig.Tinted(rig.Body, m => m.Paint(Bright).At(0, 0.22f, 0).Box(new Vector3(0.9f, 0.55f, 1.1f), 0.06f)
            .Paint(Shade).At(0, 0.95f, -0.45f).Roof(1.1f, 0.6f, 0.3f, lift: 0.1f, thickness: 0.05f));
        rig.Plain(rig.Body, m =>
        {
            m.Paint(Ink).At(0, -0.03f, 0).Box(new Vector3(1, 0.12f, 1.25f), 0.03f).Paint(Gold).At(0, 0.5f, 0).Box(new(0.96f, 0.05f, 1.16f));
            foreach (var side in Kit.Sides) m.Paint(Ink).At(side * 0.36f, 0.5f, -0.45f).Prism(6, 0.04f, 0.5f);
        });
        mob._LeftWheel = AddWheel(rig, "WheelL", -1);
        mob._RightWheel = AddWheel(rig, "WheelR", 1);
        var barrel = rig.Mesh(m =>
        {
            m.Paint(Shade).Sphere(0.14f, 6);
            for (var i = 0; i < 3; i++)
                m.Paint(Dark).From(default, new Vector3(0, 0, i * 120)).At(0, 0.07f, 0, AlongZ).Prism(6, 0.05f, 0.55f, top: 1.3f);
        });
        foreach (var arm in rig.Arms) MobGunModel.Add(mob, MobRig.Mount("GunMount", arm, new(0, 0.2f, 0)), length: 0.65f, barrel);
    }

    /// <summary>A wheel spins about its own up axis, which points to the mob's left.</summary>
    static Transform AddWheel(MobRig rig, string name, int side)
    {
        const float Radius = 0.55f;
        var wheel = rig.Animator.Bone(name, rig.Root, new Vector3(side * 0.6f, Radius, -0.1f), Maths.Euler(-AlongX));
        rig.Plain(wheel, m =>
        {
            SpiritShapes.AddRing(m.Paint(Ink), Radius - 0.05f, width: 0.14f, thickness: 0.1f, sides: 14);
            for (var i = 0; i < 3; i++) m.Paint(Paper).At(0, 0, 0, new Vector3(0, i * 60, 0)).Box(new Vector3(0.08f, 0.05f, 0.95f));
            m.Paint(Gold).At(0, -0.1f, 0).Prism(8, 0.11f, 0.2f, 0.03f);
        });
        return wheel;
    }
}
