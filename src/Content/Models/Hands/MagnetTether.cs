namespace Content;

/// <summary>What a hand's magnet holds things with: a spring between two bodies that nobody sees, and a ribbon of light.</summary>
static class MagnetTether
{
    const float RibbonWidth = 0.06f;

    /// <summary>Thin where it leaves the device, close to the eyes.</summary>
    static readonly Curve RibbonShape = Curve.Through((0, 0.45f), (0.35f, 1), (1, 0.7f));

    /// <summary>A ring that lies on the surface where it is held.</summary>
    static readonly Mesh Mark = new MeshBuilder().Paint(Color.White, glow: 1).At(0, 0, -0.01f, new Vector3(90, 0, 0))
        .Lathe(16, new(0.09f, -0.008f), new(0.115f, -0.008f), new(0.115f, 0.008f), new(0.09f, 0.008f), new(0.09f, -0.008f)).Build("MagnetMark");

    static readonly Material MarkLight = new("MagnetMark", HandDeviceLook.Magnet);

    /// <summary>Gives the device its tether. The part that swings after the hand is answered: it belongs in the world, not in the hand.</summary>
    public static SceneObject Build(HandDevice device)
    {
        var control = device._ControlAction!;
        control._MagnetOrigin = control.Object.Child("MagnetOrigin").Transform;
        control._MagnetHitEffect = control.Object.Child("MagnetMark", o => o.SetActive(false)).Transform;
        control._MagnetHitEffect.Object.Show(Mark, MarkLight);
        control._MagnetConnectionEffect = control.Object.Child("MagnetRibbon", o => o.SetActive(false)).Add<MagnetConnectionEffect>(e =>
        {
            e._Lv1LineRenderer = Ribbon(e.Object, HandDeviceLook.Magnet, RibbonWidth);
            e._Lv2LineRenderer = Ribbon(e.Object, HandDeviceLook.Plain, RibbonWidth * 1.6f);
        });
        control._GrabActionParams.OriginMoveMaxSpeed = 7;
        control._GrabActionParams.PullPushSpeedModifier = 0.14f;
        control._JointReference = new JointSettings { X = JointMotion.Limited, Y = JointMotion.Limited, Z = JointMotion.Limited };

        var swing = device.Object.Child("Tether");
        control._TetherRoot = swing.Child("Root", o => o.SetActive(false)).Add(new SoftFollow { _TargetTransform = control._MagnetOrigin });
        control._HandTether = control._TetherRoot.Object.Child("Hand").Add(new Body { IsKinematic = true });
        control._TargetTether = swing.Child("Target", o => o.SetActive(false)).Add(new Body
        {
            UseGravity = false,
            Freeze = Freeze.Rotation,
        });
        return swing;
    }

    static LineRenderer Ribbon(SceneObject o, Color color, float width) => o.Child("Line").Add(new LineRenderer
    {
        Width = width,
        WidthCurve = RibbonShape,
        LeastShare = 0.006f,
        Materials = [new Material("Tether", color) { Shader = "Tether", Blend = Blend.Transparent }],
    });
}
