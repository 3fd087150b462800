namespace Content;

/// <summary>The player's gloved hand: palm, thumb and four fingers, posed around a device that shares its origin.</summary>
public static class PlayerHandModel
{
    public const int Joints = 3;

    static readonly string[] Fingers = ["Index", "Middle", "Ring", "Little"];

    /// <summary>Bone names indexed by finger, then by joint from knuckle to tip.</summary>
    public static readonly string[][] FingerBones =
        [.. Fingers.Select(f => Enumerable.Range(0, Joints).Select(joint => f + joint).ToArray())];

    static readonly Material Glove = new("Glove", Color.White);
    static readonly Color Cloth = Color.Hex("#3B3F8F"), Trim = Color.Hex("#E9B44C"), Tip = Color.Hex("#2E3170");

    /// <summary>Size of each finger segment in metres, from knuckle to tip.</summary>
    static readonly float[] Lengths = [0.041f, 0.026f, 0.02f], Widths = [0.0175f, 0.0165f, 0.015f];

    static readonly Vector3 WristTilt = new(-18, 0, 0);

    static readonly Mesh[] FingerParts = [.. Enumerable.Range(0, Joints).Select(i => Make("Finger", m => m
        .Paint(i == 2 ? Tip : Cloth)
        .At(0, 0, Lengths[i] / 2, default, 0.01f).Box(new Vector3(Widths[i], Widths[i], Lengths[i] + 0.007f) * 100, 0.5f)))];

    static readonly Mesh[] ThumbParts = [.. Enumerable.Range(0, 2).Select(i => Make("Thumb", m => m
        .Paint(i == 1 ? Tip : Cloth).At(0, 0, 0.016f, default, 0.01f).Box(new Vector3(2 - 0.2f * i, 1.9f - 0.3f * i, 4), 0.55f)))];

    /// <summary>
    /// One metre long, from the wrist to the end of the arm. <see cref="Sleeve"/> aims and stretches it. A band of trim marks the elbow.
    /// </summary>
    static readonly Mesh SleeveMesh = Make("Sleeve", m =>
    {
        m.From(default, new Vector3(-90, 0, 0));
        m.Paint(Tip).Lathe(9, new(0.03f, 0), new(0.036f, 0.08f), new(0.044f, 0.24f), new(0.037f, 0.43f));
        m.Paint(Trim).Lathe(9, new(0.037f, 0.43f), new(0.042f, 0.435f), new(0.042f, 0.46f), new(0.037f, 0.465f));
        m.Paint(Cloth).Lathe(9, new(0.037f, 0.465f), new(0.045f, 0.7f), new(0.045f, 1));
    });

    static readonly Mesh LeftPalm = Make("Palm", m => AddPalm(m, -1)), RightPalm = Make("Palm", m => AddPalm(m, 1));

    /// <summary>The animated glow around the wrist.</summary>
    static readonly Material CuffMaterial = new("Cuff", Trim) { Shader = "Cuff", Blend = Blend.Additive, TwoSided = true };
    static readonly Mesh LeftCuff = Make("Cuff", m => AddCuff(m, -1)), RightCuff = Make("Cuff", m => AddCuff(m, 1));

    /// <summary>Builds the hand that holds a device.</summary>
    public static PlayerHand Build(SceneObject o, Const.LeftOrRight side) => o.Add<PlayerHand>(h =>
    {
        h._HandMeshRoot = o.Child("Mesh");
        h._Animator = h._MeshAnimator =
            AddHand(h._HandMeshRoot, side, side == Const.LeftOrRight.Left ? PlayerHandController.Left : PlayerHandController.Right);
        h.Object.Add(new Sleeve { _Hand = h, _Arm = h._HandMeshRoot.Transform.Find("Sleeve")!, _Side = side });
        h._HandEffectRoot = o.Child("Cuff");
        h._NoiseEffectRenderer = h._HandEffectRoot.AddShadowlessMesh(side == Const.LeftOrRight.Left ? LeftCuff : RightCuff, CuffMaterial);
        h._NoiseEffects = [new("_Drift")];
    });

    /// <summary>Builds the menu hand, with its index finger along the aim line.</summary>
    public static MenuHand BuildMenuHand(SceneObject o, Const.LeftOrRight side) => o.Add<MenuHand>(m =>
    {
        var isLeft = side == Const.LeftOrRight.Left;
        var mesh = o.Child("Mesh", h => h.Transform.LocalPosition = new Vector3(isLeft ? 0.026f : -0.026f, 0.027f, -0.02f));
        AddHand(mesh, side, isLeft ? PlayerHandController.LeftPointing : PlayerHandController.RightPointing);
        m._Hand = mesh.Get<ModelRenderer>()!;
        m._Hand.Pass = Pass.Menus;
        m._Pointer = o.Child("Pointer", p => p.Transform.LocalPosition = Vector3.UnitZ * 0.085f).Add<VRUIPointer>(p =>
        {
            p._AttachHand = side;
            p._AimLineRenderer = HandDeviceModel.BuildAimLine(p.Object, Pass.Menus);
        });
    });

    static Animator AddHand(SceneObject o, Const.LeftOrRight side, AnimatorController controller)
    {
        var x = side == Const.LeftOrRight.Right ? 1 : -1;
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [Glove], CastsShadow = false });
        var palm = animator.Bone("Palm");
        renderer.Parts.Add(new(x > 0 ? RightPalm : LeftPalm, palm));
        for (var i = 0; i < FingerBones.Length; i++)
        {
            var bone = palm;
            for (var joint = 0; joint < Joints; joint++)
            {
                var at = joint == 0
                    ? new Vector3(0.026f * x, -0.027f - 0.0195f * i, 0.014f - 0.006f * i)
                    : new Vector3(0, 0, Lengths[joint - 1]);
                bone = animator.Bone(FingerBones[i][joint], bone, at);
                renderer.Parts.Add(new(FingerParts[joint], bone));
            }
        }
        var thumb = animator.Bone(
            "Thumb0", palm, new Vector3(-0.004f * x, -0.024f, -0.046f), Maths.LookRotation(new Vector3(-0.6f * x, 0.75f, 0.9f)));
        renderer.Parts.Add(new(ThumbParts[0], thumb));
        renderer.Parts.Add(new(ThumbParts[1], animator.Bone("Thumb1", thumb, new Vector3(0, 0, 0.034f))));
        var arm = animator.Bone("Sleeve", palm, new Vector3(0.027f * x, -0.09f, -0.13f));
        Sleeve.Stretch(arm, o.Transform.PointToWorld(Sleeve.ElbowOf(side)));
        renderer.Parts.Add(new(SleeveMesh, arm));
        animator.Controller = controller;
        return animator;
    }

    static void AddPalm(MeshBuilder m, int x) => m
        .Paint(Cloth).At(0.026f * x, -0.055f, -0.022f, WristTilt, 0.01f).Box(new Vector3(2.4f, 8.4f, 8), 0.9f)
        .Paint(Trim).At(0.027f * x, -0.07f, -0.07f, WristTilt, 0.01f).Box(new Vector3(4.4f, 5.8f, 1.6f), 0.6f)
        .Paint(Cloth).At(0.027f * x, -0.085f, -0.115f, WristTilt, 0.01f).Box(new Vector3(5, 6.2f, 8.5f), 1.4f);

    static void AddCuff(MeshBuilder m, int x) => m
        .At(0.027f * x, -0.07f, -0.07f, WristTilt + new Vector3(90, 0, 0))
        .Tube([.. Enumerable.Range(0, 16).Select(i => Maths.Polar(i * 22.5f, 0.037f))], 0.0016f, closed: true);

    static Mesh Make(string name, Action<MeshBuilder> shape) => new MeshBuilder().With(shape).Build(name);
}
