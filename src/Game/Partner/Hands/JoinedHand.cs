namespace Game;

/// <summary>One of the partner's hands during the cure. It is joined by the player's hand of the other side.</summary>
public sealed class JoinedHand(HandFollower follower)
{
    const float FollowHandMaxTime = 0.15f, LeaveHandMaxTime = 0.33f, BendWeightRevertTime = 0.75f;
    const float BendWeight = 0.5f;

    public Transform? PlayerHand => follower.PlayerHand;
    public bool IsJoined => PlayerHand != null;

    Partner Partner => follower.Partner;
    Const.LeftOrRight PlayerSide => follower.Hand == Const.LeftOrRight.Left ? Const.LeftOrRight.Right : Const.LeftOrRight.Left;

    /// <summary>Takes or releases the player's hand, and shows the guide while she waits for it.</summary>
    public void UpdateStatus()
    {
        var offered = Partner.GetJoiningPlayerHand(PlayerSide).Alive();
        if (offered != PlayerHand)
        {
            if (offered == null) OnReleased();
            else follower.Follow(offered, Partner.JoinHandBone(follower.Hand));
        }
        follower.UpdateGuide(!IsJoined && Partner.IsTaggedMotion(Partner.WaitJoinHandTagHash, acceptInTransition: true));
        if (IsJoined && !follower.CheckContinue()) Partner.SetJoiningPlayerHand(PlayerSide, null);
    }

    /// <param name="joinedWeights">The position and rotation weights of a joined hand.</param>
    public void FadeWeights(Vector2 joinedWeights)
    {
        var step = Clock.Delta / (IsJoined ? FollowHandMaxTime : LeaveHandMaxTime);
        follower.MoveWeights(IsJoined ? joinedWeights : Vector2.Zero, new Vector2(step));
        follower.Arm.BendWeight = IsJoined ? BendWeight : MathF.Max(follower.Arm.BendWeight - Clock.Delta / BendWeightRevertTime, 0);
    }

    public void HideGuide() => follower.Guide.HideGuide();
    public void Reset() => follower.Reset();

    public void LetGo()
    {
        Partner.SetJoiningPlayerHand(PlayerSide, null);
        if (IsJoined) follower.Release();
        HideGuide();
    }

    void OnReleased()
    {
        follower.Release();
        if (!Partner.GameHealth.IsHealthy && Partner._RemoveHandVoiceId?.Get() is { Length: > 0 } voice)
            Partner.VocalizationController.PlayVoice(voice, ScreenText.Line);
    }
}
