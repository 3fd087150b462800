namespace Game;

public sealed partial class HandDeviceFreeMoveAction
{
    const string TurnSound = "SE_PLY_ACTION_TURN";

    public PlayerOptions.TurnMode _TurnMode;

    /// <summary>The snap turn angle in degrees, and the stick deflection needed for any turn.</summary>
    public float _SnapAngle = 45, _SnapTurnInputThreshold = 0.8f;

    /// <summary>Degrees per second.</summary>
    public float _SmoothTurnSpeed = PlayerOptions.SmoothTurnSpeedDefault;

    /// <summary>Vignette strength by degrees turned in one frame.</summary>
    public Curve _TurnVignetteStrengthCurve = Curve.Constant(0);

    /// <summary>The stick must return to centre before the next snap turn.</summary>
    bool _hasSnapTurned;

    public PlayerOptions.TurnMode TurnMode { get => _TurnMode; set => _TurnMode = value; }
    public float SmoothTurnSpeed { get => _SmoothTurnSpeed; set => _SmoothTurnSpeed = value; }

    /// <summary>Blacks out the screen for one frame during a snap turn.</summary>
    public bool SnapEffect { get; set; } = true;
    public bool IsTurning { get; private set; }

    static bool CanSnapTurn => !GameManager.Instance.IsLoading && GameManager.Instance.GameHealth.IsAlive();

    void TurnBy(Vector2 stick)
    {
        var turned = 0f;
        if (!Device.AllowTurn || MathF.Abs(stick.X) < _SnapTurnInputThreshold)
        {
            IsTurning = false;
            _hasSnapTurned &= !Device.AllowTurn;
        }
        else if (_TurnMode == PlayerOptions.TurnMode.Smooth)
        {
            IsTurning = true;
            turned = _SmoothTurnSpeed * MathF.Sign(stick.X) * Clock.Delta;
            Turn(Player.Instance, turned);
        }
        else if (!_hasSnapTurned && CanSnapTurn)
        {
            _hasSnapTurned = IsTurning = true;
            SnapTurn(_SnapAngle * MathF.Sign(stick.X));
        }
        Player.Instance.SetTurnSicknessStrength(turned == 0 ? 0 : _TurnVignetteStrengthCurve.At(MathF.Min(MathF.Abs(turned), 90)));
    }

    void SnapTurn(float degrees)
    {
        var clearFade = SnapEffect ? ScreenFade.Cover() : null;
        Timers.NextFrame(this, () =>
        {
            IsTurning = false;
            clearFade?.Invoke();
            if (!CanSnapTurn) return;
            Turn(Player.Instance, degrees);
            GameManager.Instance.SubtitleController.ResetPosition();
            SoundManager.Instance.Play3D(TurnSound, Player.Instance.Transform.Pose);
        });
    }

    static void Turn(Player player, float degrees)
    {
        player.Transform.Rotation = Maths.Euler(0, degrees, 0) * player.Transform.Rotation;
        RecenterHeadIfOffGround(player);
        player.Waist?.Sync();
    }
}
