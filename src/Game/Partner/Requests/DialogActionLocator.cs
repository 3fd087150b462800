namespace Game;

/// <summary>A spot from which the partner can point at the subject of a question and keep the player in view.</summary>
public sealed class DialogActionLocator : Component
{
    public const float ScoreMax = 1000;
    public const float ScoreFarFromFetters = -2;
    public const float ScoreOutOfArea = -1;

    const float PlayerDetectionRange = 20;

    // The angle between the subject and the player, as seen from the spot.
    const float AllowAimTargetToPlayerAngleMax = 157.5f;
    const float BestAimTargetToPlayerAngle = 60;

    /// <summary>Her body faces this fraction of the way from the subject to the player.</summary>
    const float BodyToArmAngleRate = 0.75f;

    public Transform _AimTarget = null!;

    Vector3 ToAimTarget => (_AimTarget.Position - Transform.Position).Flat();
    float AimTargetToPlayerAngle => MathUtils.SignedAngleY(ToAimTarget, Player.Instance.Transform.Position - Transform.Position);

    public bool IsPlayerWithinRange() => Vector3.Distance(Transform.Position, Player.Instance.Transform.Position) <= PlayerDetectionRange;

    /// <summary>Higher is better; a spot with a negative score can't be used.</summary>
    public float CalcScore()
    {
        if (Vector3.Distance(Transform.Position, Partner.Instance.Fetters.Transform.Position) > Partner.ChainLimitDistance)
            return ScoreFarFromFetters;
        var angle = MathF.Abs(AimTargetToPlayerAngle);
        if (!IsPlayerWithinRange() || angle > AllowAimTargetToPlayerAngleMax) return ScoreOutOfArea;
        return ScoreMax - MathF.Abs(BestAimTargetToPlayerAngle - angle);
    }

    /// <summary>Turns the spot to the direction she should face.</summary>
    public void Setup() =>
        Transform.Rotation = Maths.Euler(0, AimTargetToPlayerAngle * BodyToArmAngleRate, 0) * Maths.LookRotation(ToAimTarget);
}
