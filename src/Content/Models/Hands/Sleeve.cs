namespace Content;

/// <summary>
/// Draws the player's arm from the wrist out of the picture: to the elbow of a free hand, and to the shoulder of one that the partner
/// holds, which may lie anywhere in the view.
/// </summary>
[Runs(Late = LateOrder.Sleeves)]
sealed class Sleeve : Component
{
    /// <summary>In the hand's space, for the right hand.</summary>
    static readonly Vector3 Elbow = new(0.12f, -0.3f, -0.5f);

    /// <summary>In the eyes' space. It lies behind them, so that no field of view or pitch shows the arm's end.</summary>
    static readonly Vector3 Shoulder = new(0.3f, -0.3f, -0.1f);

    public PlayerHand _Hand = null!;
    public Transform _Arm = null!;
    public Const.LeftOrRight _Side;

    public static Vector3 ElbowOf(Const.LeftOrRight side) => Mirror(Elbow, side);

    public static void Stretch(Transform arm, Vector3 end)
    {
        var length = Vector3.Distance(arm.Position, end);
        arm.Rotation = Maths.LookRotation(arm.Position - end);
        arm.LocalScale = new Vector3(1, 1, length);
    }

    protected override void LateStep() => Stretch(_Arm, _Hand.IsLocked
        ? Player.Instance.FaceTransform!.PointToWorld(Mirror(Shoulder, _Side))
        : _Hand.Transform.PointToWorld(ElbowOf(_Side)));

    static Vector3 Mirror(Vector3 point, Const.LeftOrRight side) => side == Const.LeftOrRight.Right ? point : point with { X = -point.X };
}
