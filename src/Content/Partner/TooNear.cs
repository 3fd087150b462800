namespace Content;

/// <summary>Hides somebody who stands where the player's eyes are, so that nobody sees a head from within.</summary>
[Runs(Late = 100)]
sealed class TooNear : Component
{
    /// <summary>Metres between the two heads, seen from above. The brim of the hat reaches that far.</summary>
    const float Hidden = 0.34f, Shown = 0.42f;

    /// <summary>Who looks past somebody taller or smaller sees nothing wrong.</summary>
    const float Height = 0.4f;

    public Transform _Head = null!;
    public DiveInObject _Body = null!;

    bool _isHidden;

    protected override void LateStep()
    {
        var way = _Head.Position - Player.Instance.FaceTransform!.Position;
        var isHidden = way.Flat().Length() < (_isHidden ? Shown : Hidden) && MathF.Abs(way.Y) < Height;
        if (isHidden == _isHidden) return;
        _isHidden = isHidden;
        _Body.SetRenderersEnabled(!isHidden, Object.Id);
    }
}
