using static Content.Palette;

namespace Content;

/// <summary>The proportions and the shapes of one kind of mob. Neck and shoulder are relative to the hips.</summary>
sealed record MobDesign(float HipHeight, Vector3 Neck, Vector3 Shoulder, Action<MobRig, Mob> AddParts)
{
    static readonly Color Bright = Color.White, Shade = Color.White * 0.62f, Dark = Color.White * 0.14f;

    /// <summary>Euler angles that point a shape's up axis along +z and along +x.</summary>
    static readonly Vector3 AlongZ = new(90, 0, 0), AlongX = new(0, 0, -90);

    /// <summary>The hit capsule, which is a little larger than the model.</summary>
    public float Radius { get; init; } = 0.55f;
    public float Bottom { get; init; }
    public float Top => HipHeight + Neck.Y + 0.55f;

    public static MobDesign Of(MobKind kind) => kind switch
    {
        MobKind.Clapper => new(0.6f, new(0, 0.92f, 0.03f), new(0.36f, 0.52f, 0), Clapper),
        MobKind.Piper => new(0.35f, new(0, 1.42f, 0), new(0.2f, 1, 0), Piper) { Radius = 0.5f },
        MobKind.Top => new(0.05f, new(0, 1.25f, 0), new(0.55f, 0.85f, 0), SpinningTop) { Radius = 0.62f },
        MobKind.Cart => new(0.55f, new(0, 0.85f, 0.12f), new(0.42f, 0.42f, 0.3f), Cart) { Radius = 0.7f },
        MobKind.Kite => new(2.2f, new(0, 0.25f, 0.2f), new(0.05f, 0.25f, 0), Kite) { Radius = 0.7f, Bottom = 1.5f },
        MobKind.Mask => new(1.2f, new(0, 0.62f, 0.2f), new(0.4f, 0, 0), Mask) { Radius = 0.7f },
        _ => new(0.3f, new(0, 0.95f, 0.55f), new(0.7f, 0.5f, 0), Mortar) { Radius = 0.85f },
    };

    /// <summary>A drum on stilts, with a cymbal for each hand.</summary>
    static void Clapper(MobRig rig, Mob mob)
    {
        rig.Tinted(rig.Body, m => m.Paint(Bright).Lathe(10, new(0.26f, 0.04f), new(0.37f, 0.22f), new(0.37f, 0.42f), new(0.26f, 0.6f)));
        rig.Plain(rig.Body, m =>
        {
            m.Paint(Ink).Prism(10, 0.3f, 0.08f).At(0, 0.57f, 0).Prism(10, 0.3f, 0.08f);
            for (var i = 0; i < 10; i++) m.Paint(Gold).From(default, new Vector3(0, i * 36, 0)).At(0, 0.32f, 0.36f).Sphere(0.04f, 4);
        });
        AddLegs(rig, length: 0.6f);
        rig.TintedArms((m, side) =>
        {
            m.Paint(Dark).Sphere(0.09f, 6).Tube([default, new(side * 0.3f, -0.08f, 0.2f), new(side * 0.3f, 0.1f, 0.6f)], 0.045f);
            m.Paint(Bright).At(side * 0.24f, 0.14f, 0.66f, AlongX * side).Lathe(12, new(0.4f, 0), new(0.38f, 0.03f), new(0.13f, 0.07f));
            m.Paint(Shade).Lathe(12, new(0.27f, -0.01f), new(0.27f, 0.02f));
            m.Paint(Dark).Lathe(8, new(0.14f, -0.025f), new(0.1f, 0.14f), new(0, 0.17f));
        });
    }

    /// <summary>A tall cone of a cloak with organ pipes on its back, blowing a long horn.</summary>
    static void Piper(MobRig rig, Mob mob)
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
        AddLegs(rig, length: 0.35f);
        MobGunModel.Add(mob, MobRig.Mount("GunMount", rig.Body, new(0, 1.15f, 0.2f), pitch: 25), length: 0.75f, rig.Mesh(m =>
            m.Paint(Dark).At(0, 0, 0, AlongZ).Prism(6, 0.04f, 0.5f)
                .Paint(Bright).Lathe(8, new(0.045f, 0.4f), new(0.09f, 0.6f), new(0.21f, 0.75f), new(0.05f, 0.7f))));
    }

    /// <summary>A striped spinning top that swings two fans.</summary>
    static void SpinningTop(MobRig rig, Mob mob)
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

    /// <summary>A festival cart with tall wheels, a roof and two guns.</summary>
    static void Cart(MobRig rig, Mob mob)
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

    /// <summary>A diamond kite with a propeller on each wing and a tail of bows.</summary>
    static void Kite(MobRig rig, Mob mob)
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

    /// <summary>A lion mask on a pole: a mane around the head, and jaws that spit.</summary>
    static void Mask(MobRig rig, Mob mob)
    {
        AddPedestal(rig, mob, m => m.Paint(Ink).Lathe(4, new(0.55f, 0), new(0.5f, 0.15f), new(0.12f, 0.3f), new(0.08f, 1.2f))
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

    /// <summary>A fat jar with a short, wide barrel on its back.</summary>
    static void Mortar(MobRig rig, Mob mob)
    {
        AddPedestal(rig, mob, m =>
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

    static void AddLegs(MobRig rig, float length)
    {
        foreach (var leg in rig.Legs)
            rig.Plain(leg, m => m.Paint(Ink).At(0, 0.06f - length, 0).Prism(6, 0.045f, length, top: 1.5f)
                .Paint(Wood).At(0, 0.05f - length, 0.06f).Box(new Vector3(0.2f, 0.1f, 0.36f), 0.025f));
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

    /// <summary>The base of a turret, which stays aligned with the spawner while the mob turns.</summary>
    static void AddPedestal(MobRig rig, Mob mob, Action<MeshBuilder> shape)
    {
        var pedestal = MobRig.Mount("Pedestal", rig.Root, default);
        mob._StationaryFootConstrain = pedestal.Object.Add<RotationConstraint>();
        rig.Plain(pedestal, shape);
    }
}
