namespace Game;

/// <summary>Base of the Tiger's attacks and reactions, with its one-second turn.</summary>
public abstract class BossTigerFsmStateAction : BossAction<BossTiger>
{
    const float TurnEndTime = 1;

    Quaternion _startTurnRot, _endTurnRot;
    float _turnTime;

    protected BossTiger Tiger => Boss;
    protected static Vector3 PlayerPosition => Player.Instance.Transform.Position;

    /// <summary>Returns false if the point lies within half the no-turn angle of the forward axis. With 0 the Tiger always turns.</summary>
    protected bool StartTurn(Vector3 turnPosition, float noTurnAngle)
    {
        var direction = (turnPosition - Body.Position).Flat();
        if (noTurnAngle > 0 && Maths.Angle(direction, Body.Forward) <= noTurnAngle / 2) return false;

        _startTurnRot = Body.Rotation;
        _endTurnRot = FacingTowards(turnPosition);
        _turnTime = 0;
        var isLeft = Vector3.Cross(direction, Body.Forward).Y >= 0;
        Animator.SetTrigger(isLeft ? "TurnL" : "TurnR");
        Watch(isLeft ? "turnL" : "turnR");
        return true;
    }

    /// <summary>Returns true when both the turn and its animation are over.</summary>
    protected bool UpdateTurn()
    {
        _turnTime += Clock.Delta;
        Body.Rotation = Maths.Slerp(_startTurnRot, _endTurnRot, Easing.EaseInOutCubic(0, 1, Maths.Clamp01(_turnTime / TurnEndTime)));
        return AnimStatePassedChecker.UpdateCheck() && _turnTime >= TurnEndTime;
    }

    protected IEnumerator<Wait> Turn(Vector3 turnPosition, float noTurnAngle)
    {
        if (StartTurn(turnPosition, noTurnAngle)) yield return Wait.Until(UpdateTurn);
    }

    /// <summary>
    /// Resumes in the same frame in which the formation ends. A frame later, a stun could find swords that belong to neither the
    /// formation nor the fence or cage, and leave them standing.
    /// </summary>
    protected Wait WaitForFormation()
    {
        return Wait.Steps(Poll());

        IEnumerator<Wait> Poll()
        {
            while (Tiger.IsPlayingSwordFormation()) yield return Wait.FrameEnd;
        }
    }

    protected void AbortPlayingFormation()
    {
        if (Tiger.IsPlayingSwordFormation()) Tiger.AbortSwordFormation();
    }

    protected void PlayAttackVoice() => Tiger.PlayBossVoice(Tiger.AttackVoiceId);
}
