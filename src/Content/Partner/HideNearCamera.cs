namespace Content;

/// <summary>Hides a character while the camera is inside its head, unless the camera makes near things fade.</summary>
[Runs(Late = LateOrder.ReadBones)]
sealed class HideNearCamera : Component
{
    // Horizontal distance between the heads, with hysteresis. The hat's brim reaches this far.
    const float HideWithinMetres = 0.34f;
    const float ShowBeyondMetres = 0.42f;

    /// <summary>With a larger height difference the camera clears the head.</summary>
    const float MaxHeightDifferenceMetres = 0.4f;

    public Transform _Head = null!;
    public DiveInObject _Body = null!;

    bool _isHidden;

    protected override void LateStep()
    {
        var offset = _Head.Position - Player.Instance.FaceTransform!.Position;
        var isHidden = Player.Instance.MainCamera is { FadeDistance: 0 }
            && offset.Flat().Length() < (_isHidden ? ShowBeyondMetres : HideWithinMetres)
            && MathF.Abs(offset.Y) < MaxHeightDifferenceMetres;
        if (isHidden == _isHidden) return;
        _isHidden = isHidden;
        _Body.SetRenderersEnabled(!isHidden, Object.Id);
    }
}
