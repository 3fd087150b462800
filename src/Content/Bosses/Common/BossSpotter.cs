namespace Content;

/// <summary>Has the partner call out where a boss is that has moved while the player wasn't looking.</summary>
sealed class BossSpotter(BossBase boss) : Component
{
    const string Left = "LOST_LEFT", Right = "LOST_RIGHT", Behind = "LOST_BEHIND", Above = "LOST_ABOVE";

    /// <summary>The boss counts as lost once it has been out of view this long, and is this far from where it was last seen.</summary>
    const float LostSeconds = 2, LostMetres = 8;
    const float RepeatSeconds = 10;
    const float ScreenAspect = 16 / 9f, AheadDegrees = 45, BehindDegrees = 135;

    public static BossHint[] Hints(BossBase boss) =>
    [
        new(Left, "VO_BOSS_Left_01", () => IsAt(boss, Left)) { Times = int.MaxValue },
        new(Right, "VO_BOSS_Right_01", () => IsAt(boss, Right)) { Times = int.MaxValue },
        new(Behind, "VO_BOSS_Behind_01", () => IsAt(boss, Behind)) { Times = int.MaxValue },
        new(Above, "VO_BOSS_Above_01", () => IsAt(boss, Above)) { Times = int.MaxValue },
    ];

    Vector3 _lastSeenAt;
    float _nextCallTime;

    protected override void Step()
    {
        if (Camera.Main is not { } camera) return;
        var body = boss._BodyColliders[0].Bounds;
        if (boss.State != BossBase.BossState.Aggressive || camera.Frustum(ScreenAspect).Intersects(body))
        {
            _lastSeenAt = body.Center;
            _nextCallTime = MathF.Max(_nextCallTime, Clock.Now + LostSeconds);
        }
        if (Clock.Now < _nextCallTime || Vector3.Distance(body.Center, _lastSeenAt) < LostMetres) return;
        if (Partner.Instance.VocalizationController.IsVoicePlaying || DirectionOf(body.Center, camera.Transform) is not { } call) return;

        _nextCallTime = Clock.Now + RepeatSeconds;
        boss.FlavorListener!.SendEventToFSM(call);
    }

    static bool IsAt(BossBase boss, string call) =>
        Camera.Main is { } camera && DirectionOf(boss._BodyColliders[0].Bounds.Center, camera.Transform) == call;

    /// <summary>Null for a point ahead and below the view.</summary>
    static string? DirectionOf(Vector3 point, Transform eyes)
    {
        var yaw = Maths.DeltaAngle(eyes.Rotation.Yaw(), Maths.LookRotation(point - eyes.Position).Yaw());
        if (MathF.Abs(yaw) > BehindDegrees) return Behind;
        if (MathF.Abs(yaw) > AheadDegrees) return yaw < 0 ? Left : Right;
        return eyes.PointToLocal(point).Y > 0 ? Above : null;
    }
}
