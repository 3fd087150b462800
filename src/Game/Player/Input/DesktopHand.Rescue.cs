namespace Game;

// Pulling the partner free. With a headset the hand is turned away from the threat while the eyes stay on her; with a mouse both turn
// together, so here the hand exaggerates a small turn.
sealed partial class DesktopHand
{
    /// <summary>Looking this far to the side of the fetters counts as pulling.</summary>
    const float MinLookAsideDegrees = 12;

    /// <summary>How far the hand then points away from what draws her in.</summary>
    const float RescueDegrees = 70;
    const float RescueTurnRate = 10;

    /// <summary>The yaw that is added to the hand's aim, in degrees.</summary>
    float _rescueYaw;

    /// <summary>Swings the hand away from what draws the held fetters in, while the player looks aside or tugs.</summary>
    public void TurnFromAbsorption(in DesktopView view, bool isTugging)
    {
        _rescueYaw += (WantedRescueYaw(view, isTugging) - _rescueYaw) * DesktopPlayer.SmoothingFactor(RescueTurnRate);
        if (MathF.Abs(_rescueYaw) <= 0.01f) return;
        var turn = Maths.Euler(0, _rescueYaw, 0);
        Pose = Pose with { Rotation = turn * Pose.Rotation };
        ShownPose = ShownPose with { Rotation = turn * ShownPose.Rotation };
    }

    float WantedRescueYaw(in DesktopView view, bool isTugging)
    {
        if (Held is not { } held || !Partner.IsExists || held != Partner.Instance.Fetters.Grabbable) return 0;
        if (Partner.Instance.AI.CurrentCommand is not PartnerCommandAbsorption { Target: { } target }) return 0;

        var fetters = TrackingPositionOf(held.Transform);
        var aside = Maths.DeltaAngle(Maths.LookRotation(fetters - view.Head).Yaw(), view.Yaw);
        var looksAside = MathF.Abs(aside) >= MinLookAsideDegrees;
        if (!looksAside && !isTugging) return 0;

        var fromThreat = Maths.DeltaAngle(Maths.LookRotation(TrackingPositionOf(target) - fetters).Yaw(), Pose.Rotation.Yaw());
        var side = looksAside ? MathF.Sign(aside) : _side;
        return MathF.Abs(fromThreat) >= RescueDegrees ? 0 : side * RescueDegrees - fromThreat;
    }
}
