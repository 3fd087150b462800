namespace Content;

/// <summary>The magnet's tether: a spring joint between two invisible bodies, drawn as a ribbon of light.</summary>
static class MagnetTetherModel
{
    const float RibbonWidth = 0.06f;

    /// <summary>Narrow at the device end, which is close to the camera.</summary>
    static readonly Curve RibbonShape = Curve.Through((0, 0.45f), (0.35f, 1), (1, 0.7f));

    /// <summary>The ring shown at the grab point.</summary>
    static readonly Mesh GrabMarker = new MeshBuilder().Paint(Color.White, glow: 1).At(0, 0, -0.01f, new Vector3(90, 0, 0))
        .Lathe(16, new(0.09f, -0.008f), new(0.115f, -0.008f), new(0.115f, 0.008f), new(0.09f, 0.008f), new(0.09f, -0.008f))
        .Build("MagnetMark");

    static readonly Material GrabMarkerMaterial = new("MagnetMark", HandDeviceVisuals.Magnet);

    /// <summary>Adds the tether to a device. Returns its simulated part, which must be detached from the hand into world space.</summary>
    public static SceneObject Build(HandDevice device)
    {
        var control = device._ControlAction!;
        control._MagnetOrigin = control.Object.Child("MagnetOrigin").Transform;
        control._MagnetHitEffect = control.Object.Child("MagnetMark", o => o.SetActive(false)).Transform;
        control._MagnetHitEffect.Object.AddShadowlessMesh(GrabMarker, GrabMarkerMaterial);
        var ribbon = device._ShownTip.Object.Child("MagnetRibbon", o => o.SetActive(false));
        control._MagnetConnectionEffect = ribbon.Add<MagnetConnectionEffect>(e =>
        {
            e._Lv1LineRenderer = Ribbon(e.Object, HandDeviceVisuals.Magnet, RibbonWidth);
            e._Lv2LineRenderer = Ribbon(e.Object, HandDeviceVisuals.Plain, RibbonWidth * 1.6f);
        });
        control._GrabActionParams.OriginMoveMaxSpeed = 7;
        control._GrabActionParams.PullPushSpeedModifier = 0.14f;
        control._JointReference = new JointSettings { X = JointMotion.Limited, Y = JointMotion.Limited, Z = JointMotion.Limited };

        var simulated = device.Object.Child("Tether");
        control._TetherRoot = simulated.Child("Root", o => o.SetActive(false)).Add(new SoftFollow
        {
            _TargetTransform = control._MagnetOrigin,
        });
        control._HandTether = control._TetherRoot.Object.Child("Hand").Add(new Body { IsKinematic = true });
        control._TargetTether = simulated.Child("Target", o => o.SetActive(false)).Add(new Body
        {
            UseGravity = false,
            Freeze = Freeze.Rotation,
        });
        return simulated;
    }

    static LineRenderer Ribbon(SceneObject o, Color color, float width) => o.Child("Line").Add(new LineRenderer
    {
        Width = width,
        WidthCurve = RibbonShape,
        MinWidthPerMetre = 0.006f,
        Materials = [new Material("Tether", color) { Shader = "Tether", Blend = Blend.Transparent }],
    });
}
