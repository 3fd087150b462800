using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

/// <summary>
/// Shows the partner's condition in her shader: which parts are grey paper and which painted, her pallor, and the flash of a hit. A part
/// is lost at once, and painted in gradually when it returns.
/// </summary>
public sealed class PartnerPaint : Component
{
    public const float PaintSeconds = 1.6f;

    public required Animator _Animator;
    public required Renderer _Renderer;

    /// <summary>By <see cref="PartsKind"/>: an object that is active while she has the part.</summary>
    public required SceneObject[] _RecoveredMarkers;
    public required HangingSleeve _LeftSleeve;

    Vector4 _paint = Vector4.One;

    /// <summary>0 for grey paper, 1 when fully painted.</summary>
    public float PaintOf(PartsKind part) => _paint[(int)part];

    protected override void LateStep()
    {
        for (var i = 0; i < _RecoveredMarkers.Length; i++)
            _paint[i] = _RecoveredMarkers[i].ActiveSelf ? MathF.Min(_paint[i] + Clock.Delta / PaintSeconds, 1) : 0;

        _LeftSleeve.Fullness = Maths.SmoothStep(PaintOf(PartsKind.Arm));
        _Renderer.Values.Set("_Recovered", _paint);
        _Renderer.Values.Set("_Pallor", Maths.Clamp01(_Animator.GetFloat("Effect_LowHealth")));
        _Renderer.Values.Set("_Flash", _Animator.GetFloat(PartnerAnimator.Flash));
    }
}
