namespace Content;

/// <summary>
/// The dot in the centre of a desktop player's view. A ring around it says that a click would operate, take or catch something, and a
/// broken ring that it would if that were nearer.
/// </summary>
public sealed class Crosshair : Component
{
    const float ChangePerSecond = 14;

    static readonly int ActiveID = ShaderValue.Id("_Active"), TooFarID = ShaderValue.Id("_TooFar");

    Renderer _dot = null!;

    /// <summary>From 0 (a plain dot) to 1 (dot and ring).</summary>
    public float Activation { get; private set; }

    /// <summary>From 0 to 1 (broken ring).</summary>
    public float TooFar { get; private set; }
    public bool IsShown => _dot.IsShown;

    protected override void Wake() => _dot = EyeEffects.AddOverlay(Object, "Crosshair", Color.White);

    protected override void LateStep()
    {
        var player = Player.Instance;
        var canPoint = false;
        var hasTarget = false;
        foreach (var hand in player.Hands)
        {
            canPoint |= hand.Has(HandDevice.ControlFunctionsMask);
            hasTarget |= hand._ControlAction!.CanUseTarget;
        }
        _dot.Enabled = canPoint && Devices.Source is DesktopPlayer && player.CurrentHandType == Player.HandType.HandDevice
            && ScreenFade.Instance.CurrentColor.A < 0.5f;
        var isTooFar = !hasTarget && Devices.Source is DesktopPlayer { IsTargetTooFar: true };
        Activation = Maths.MoveTowards(Activation, hasTarget ? 1 : 0, ChangePerSecond * Clock.RealDelta);
        TooFar = Maths.MoveTowards(TooFar, isTooFar ? 1 : 0, ChangePerSecond * Clock.RealDelta);
        _dot.Values.Set(ActiveID, Activation);
        _dot.Values.Set(TooFarID, TooFar);
    }
}

/// <summary>A blob shadow straight below what a hand carries, which shows where it would land.</summary>
public sealed class CarryShadow : Component
{
    const float MaxDropMetres = 30;
    const float LiftMetres = 0.04f;

    static readonly Mesh Quad = new MeshBuilder().Plate(1.1f, 1.1f).Build("CarryShadow");
    static readonly Material Blob = MakeMaterial();

    public HandDevice _Hand = null!;

    readonly RayHit[] _hits = new RayHit[16];
    readonly int _groundLayers = Layers.Mask("Default", "Pointable");
    Renderer _blob = null!;

    protected override void Wake() => _blob = Object.AddShadowlessMesh(Quad, Blob);

    protected override void LateStep()
    {
        _blob.Enabled = false;
        if (_Hand.HoldGrabbable.Alive() is not { } held) return;
        var nearest = float.MaxValue;
        var count = Physics.RayAll(held.Transform.Position + Vector3.UnitY * 0.2f, -Vector3.UnitY, MaxDropMetres, _hits, _groundLayers);
        foreach (var hit in _hits.AsSpan(0, count))
        {
            if (hit.Distance >= nearest || hit.Collider!.Transform.IsSelfOrDescendantOf(held.Transform)) continue;
            nearest = hit.Distance;
            _blob.Enabled = true;
            Transform.SetPose(hit.Point + hit.Normal * LiftMetres, Maths.LookRotation(-hit.Normal, Vector3.UnitZ));
        }
    }

    /// <summary>A dark disc with a bright rim, so that it shows on pale and on dark ground.</summary>
    static Material MakeMaterial()
    {
        var material = Surfaces.UnlitTransparent(Color.White);
        material.Values.Set("_MainTex", new Texture("CarryShadow", Image.Generate(96, 96, uv =>
        {
            var radius = (uv * 2 - Vector2.One).Length();
            var color = Color.Lerp(Palette.Ink.WithAlpha(0.5f), Palette.PaleGold, Maths.Clamp01((radius - 0.86f) * 40));
            return color.WithAlpha(color.A * Maths.Clamp01((0.96f - radius) * 40));
        })));
        return material;
    }
}
