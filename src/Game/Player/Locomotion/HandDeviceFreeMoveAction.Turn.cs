namespace Game;

public sealed partial class HandDeviceFreeMoveAction
{
    const string TurnSound = "SE_PLY_ACTION_TURN";

    public PlayerOptions.TurnMode _TurnMode;

    /// <summary>Degrees of one step, and how far aside the stick must go for any turn.</summary>
    public float _SnapAngle = 45, _SnapTurnInputThreshold = 0.8f;

    /// <summary>Degrees a second.</summary>
    public float _SmoothTurnSpeed = PlayerOptions.SmoothTurnSpeedDefault;

    /// <summary>How much the view narrows by the degrees turned in one frame.</summary>
    public Curve _TurnVignetteStrengthCurve = Curve.Constant(0);

    /// <summary>The stick must come back before the next step.</summary>
    bool _isTurned;

    public PlayerOptions.TurnMode TurnMode { get => _TurnMode; set => _TurnMode = value; }
    public float SmoothTurnSpeed { get => _SmoothTurnSpeed; set => _SmoothTurnSpeed = value; }

    /// <summary>The view is black for a frame while it turns by a step.</summary>
    public bool SnapEffect { get; set; } = true;
    public bool IsTurning { get; private set; }

    static bool MayTurnByStep => GameManager.IsExists && !GameManager.Instance.IsLoading && GameManager.Instance.GameHealth.IsAlive();

    void TurnBy(Vector2 stick)
    {
        var turned = 0f;
        if (!Device.AllowTurn || MathF.Abs(stick.X) < _SnapTurnInputThreshold)
        {
            IsTurning = false;
            _isTurned &= !Device.AllowTurn;
        }
        else if (_TurnMode == PlayerOptions.TurnMode.Smooth)
        {
            IsTurning = true;
            turned = _SmoothTurnSpeed * MathF.Sign(stick.X) * Clock.Delta;
            Turn(Player.Instance, turned);
        }
        else if (!_isTurned && MayTurnByStep)
        {
            _isTurned = IsTurning = true;
            TurnByStep(_SnapAngle * MathF.Sign(stick.X));
        }
        Player.Instance.SetTurnSicknessStrength(turned == 0 ? 0 : _TurnVignetteStrengthCurve.At(MathF.Min(MathF.Abs(turned), 90)));
    }

    void TurnByStep(float degrees)
    {
        var cover = SnapEffect ? ScreenFade.Cover() : null;
        Timers.NextFrame(this, () =>
        {
            IsTurning = false;
            cover?.Invoke();
            if (!MayTurnByStep) return;
            if (Player.Instance.IsHoldingHand()) TurnPartner(Player.Instance.Transform.Position, degrees);
            Turn(Player.Instance, degrees);
            GameManager.Instance.SubtitleController.ResetPosition();
            SoundManager.Instance.Play3D(TurnSound, Player.Instance.Transform.Pose);
        });
    }

    /// <summary>Nobody loses the partner's hand by a step: she comes round with the player, unless there is no ground for her.</summary>
    static void TurnPartner(Vector3 middle, float degrees)
    {
        var (partner, turn) = (Partner.Instance.Transform, Maths.Euler(0, degrees, 0));
        var place = middle + turn.Rotate(partner.Position - middle);
        if (!NavMesh.Ray(middle, place, Player.Instance.NavMeshQueryFilter, out _)) partner.SetPose(place, turn * partner.Rotation);
    }

    static void Turn(Player player, float degrees)
    {
        player.Transform.Rotation = Maths.Euler(0, degrees, 0) * player.Transform.Rotation;
        KeepHead(player);
        player.Waist?.Sync();
    }
}
