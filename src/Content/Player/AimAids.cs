namespace Content;

/// <summary>
/// The dot in the centre of a desktop player's view. A ring around it says that a click would operate, take or catch something, and a
/// broken ring that it would if that were nearer. If only one hand would, the ring's other half is missing.
/// </summary>
public sealed class Crosshair : Component
{
    const float ChangePerSecond = 14;

    static readonly int ActiveID = ShaderValue.Id("_Active"), TooFarID = ShaderValue.Id("_TooFar");

    Renderer _dot = null!;

    /// <summary>From 0 (a plain dot) to 1 (dot and ring).</summary>
    public float Activation => MathF.Max(Halves.X, Halves.Y);

    /// <summary>The left and the right half of the ring, from 0 to 1.</summary>
    public Vector2 Halves { get; private set; }

    /// <summary>From 0 to 1 (broken ring).</summary>
    public float TooFar { get; private set; }
    public bool IsShown => _dot.IsShown;

    protected override void Wake() => _dot = EyeEffects.AddOverlay(Object, "Crosshair", Color.White);

    protected override void LateStep()
    {
        var player = Player.Instance;
        HandDevice left = player.LeftHandDevice, right = player.RightHandDevice;
        var canPoint = left.Has(HandDevice.ControlFunctionsMask) || right.Has(HandDevice.ControlFunctionsMask);
        // While the partner holds the right hand, the left one answers to both buttons.
        var halves = new Vector2(UseOf(left), UseOf(right.IsHoldingHand() ? left : right));
        _dot.Enabled = canPoint && Devices.Source is DesktopPlayer && player.CurrentHandType == Player.HandType.HandDevice
            && !ScreenFade.HidesPicture;
        var isTooFar = halves == Vector2.Zero && Devices.Source is DesktopPlayer { IsTargetTooFar: true };
        var change = ChangePerSecond * Clock.RealDelta;
        Halves = new Vector2(Maths.MoveTowards(Halves.X, halves.X, change), Maths.MoveTowards(Halves.Y, halves.Y, change));
        TooFar = Maths.MoveTowards(TooFar, isTooFar ? 1 : 0, change);
        _dot.Values.Set(ActiveID, new Vector4(Halves, 0, 0));
        _dot.Values.Set(TooFarID, TooFar);

        static float UseOf(HandDevice hand) => hand._ControlAction!.CanUseTarget ? 1 : 0;
    }
}

/// <summary>
/// A blob shadow straight below what a hand carries, which shows where it would land. Over a void or deep water it is a red cross at the
/// height of the player's feet.
/// </summary>
public sealed class CarryShadow : Component
{
    const float LiftMetres = 0.04f;

    /// <summary>
    /// Whatever falls farther than this below the player's feet is lost, unless its <see cref="Respawner"/> lets it lie there.
    /// </summary>
    const float MaxFallMetres = 4.5f;
    const float MaxGroundDistance = 40;

    static readonly Mesh Quad = new MeshBuilder().Plate(1.1f, 1.1f).Build("CarryShadow");
    static readonly Material Blob = MakeMaterial("CarryShadow", BlobAt), Cross = MakeMaterial("CarryCross", CrossAt);

    public HandDevice _Hand = null!;

    readonly RayHit[] _hits = new RayHit[16];
    readonly int _groundLayers = Layers.Mask("Default", "Pointable");
    Renderer _blob = null!, _cross = null!;

    /// <summary>What the hand holds would be lost if it were released.</summary>
    public bool IsOverVoid => _cross.Enabled;

    protected override void Wake()
    {
        _blob = Object.AddShadowlessMesh(Quad, Blob);
        _cross = Object.Child("Cross").AddShadowlessMesh(Quad, Cross);
        _cross.Enabled = false;
    }

    protected override void LateStep()
    {
        _blob.Enabled = _cross.Enabled = false;
        if (_Hand.HoldGrabbable.Alive() is not { } held) return;

        var start = held.Transform.Position + Vector3.UnitY * 0.2f;
        var feet = Player.Instance.Transform.Position.Y;
        var ground = GroundBelow(start, held);
        _blob.Enabled = ground.Collider != null
            && (ground.Point.Y > feet - MaxFallMetres || held.Get<Respawner>()?.IsWithinReach(ground.Point) == true);
        _cross.Enabled = !_blob.Enabled;
        if (_blob.Enabled) Transform.SetPose(ground.Point + ground.Normal * LiftMetres, Maths.LookRotation(-ground.Normal, Vector3.UnitZ));
        else Transform.SetPose(start with { Y = MathF.Min(feet, start.Y - 0.5f) }, Maths.LookRotation(-Vector3.UnitY, Vector3.UnitZ));
    }

    RayHit GroundBelow(Vector3 from, Grabbable held)
    {
        RayHit nearest = default;
        var count = Physics.RayAll(from, -Vector3.UnitY, MaxGroundDistance, _hits, _groundLayers);
        foreach (ref readonly var hit in _hits.AsSpan(0, count))
        {
            if (nearest.Collider != null && hit.Distance >= nearest.Distance) continue;
            if (!hit.Collider!.Transform.IsSelfOrDescendantOf(held.Transform)) nearest = hit;
        }
        return nearest;
    }

    static Material MakeMaterial(string name, Func<Vector2, Color> colorAt)
    {
        var material = Surfaces.UnlitTransparent(Color.White);
        material.Values.Set("_MainTex", new Texture(name, Image.Generate(96, 96, uv => colorAt(uv * 2 - Vector2.One))));
        return material;
    }

    /// <summary>A dark disc with a bright rim, so that it shows on pale and on dark ground.</summary>
    static Color BlobAt(Vector2 at)
    {
        var radius = at.Length();
        var color = Color.Lerp(Palette.Ink.WithAlpha(0.5f), Palette.PaleGold, Maths.Clamp01((radius - 0.86f) * 40));
        return color.WithAlpha(color.A * Maths.Clamp01((0.96f - radius) * 40));
    }

    /// <summary>A red ring with a cross in it.</summary>
    static Color CrossAt(Vector2 at)
    {
        const float HalfWidth = 0.09f;
        var radius = at.Length();
        var toRing = MathF.Abs(radius - 0.82f) - HalfWidth;
        var toBars = MathF.Max(MathF.Min(MathF.Abs(at.X - at.Y), MathF.Abs(at.X + at.Y)) * 0.707f - HalfWidth, radius - 0.82f);
        return Palette.Red.WithAlpha(Maths.Clamp01(-MathF.Min(toRing, toBars) * 40));
    }
}
