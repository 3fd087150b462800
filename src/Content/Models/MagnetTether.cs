namespace Content;

/// <summary>What a hand's magnet holds things with: a spring between two bodies that nobody sees, and a ribbon of light.</summary>
static class MagnetTether
{
    const float RibbonWidth = 0.05f;

    /// <summary>Gives the device its tether. The part that swings after the hand is answered: it belongs in the world, not in the hand.</summary>
    public static SceneObject Build(HandDevice device)
    {
        var control = device._ControlAction!;
        control._MagnetOrigin = control.Object.Child("MagnetOrigin").Transform;
        control._MagnetHitEffect = control.Object.Child("MagnetMark", o => o.SetActive(false)).Transform;
        control._MagnetConnectionEffect = control.Object.Child("MagnetRibbon", o => o.SetActive(false)).Add<MagnetConnectionEffect>(e =>
        {
            e._Lv1LineRenderer = Ribbon(e.Object, HandDeviceLook.Magnet, RibbonWidth);
            e._Lv2LineRenderer = Ribbon(e.Object, HandDeviceLook.Plain, RibbonWidth * 1.6f);
        });
        control._JointReference = new JointSettings { X = JointMotion.Limited, Y = JointMotion.Limited, Z = JointMotion.Limited };

        var swing = device.Object.Child("Tether");
        control._TetherRoot = swing.Child("Root", o => o.SetActive(false)).Add<SoftFollow>(f => f._TargetTransform = control._MagnetOrigin);
        control._HandTether = control._TetherRoot.Object.Child("Hand").Add<Body>(b => b.IsKinematic = true);
        control._TargetTether = swing.Child("Target", o => o.SetActive(false)).Add<Body>(b => (b.UseGravity, b.Freeze) = (false, Freeze.Rotation));
        return swing;
    }

    static LineRenderer Ribbon(SceneObject o, Color color, float width) => o.Child("Line").Add<LineRenderer>(l =>
    {
        (l.Width, l.LeastShare, l.Materials) = (width, 0.004f, [new Material("Tether", color) { Shader = "Glow", Blend = Blend.Additive }]);
        l.Values.Set("Spot", 0);
    });
}
