namespace Game;

public sealed partial class Player
{
    /// <summary>The head may be this far from the player's place, in metres, and is looked after once in so many seconds.</summary>
    const float RecentreDistance = 1, RecentreInterval = 1;

    const float FarthestMesh = 1000;

    /// <summary>Who stands off the walkable ground for so many seconds is brought back.</summary>
    public float _RestorePositionTimeout = 5;

    /// <summary>How the bond warns of that. A negative start goes on from what it shows.</summary>
    public float _RestorePositionEffectStartIntensity = -1, _RestorePositionEffectFadeInTime = 5, _RestorePositionEffectFadeOutTime = 0.5f;

    /// <summary>Seconds from one check to the next, after a good one and after a bad one.</summary>
    public float _CheckNavMeshValidInterval = 2, _CheckNavMeshInvalidInterval = 0.5f;

    public SceneObject? _WarpEffect;

    Pose _restorePoint = Pose.Identity;
    float _restorePositionTimer, _checkNavMeshTimer, _recentreCooldown = RecentreInterval;
    bool _wasOnNavMesh = true;

    /// <summary>Where the map wants the player to look.</summary>
    public Quaternion PlayerEntryRotation { get; set; } = Quaternion.Identity;

    /// <summary>When the player last walked, warped or turned.</summary>
    public float LastMoveTime { get; private set; }
    public float StandStillDuration => Clock.Now - LastMoveTime;

    /// <summary>Where there is no mesh at all, nobody can have left it.</summary>
    bool IsOnNavMesh => NavMeshUtils.HasNavMesh(Transform.Position, out _, NavMeshQueryFilter)
        || !NavMesh.Sample(Transform.Position, FarthestMesh, NavMeshQueryFilter, out _);

    /// <summary>Where the player comes back to from off the walkable ground.</summary>
    public void SetRestorePoint(Vector3 pos, Quaternion rot)
    {
        _restorePoint = new Pose(pos, rot);
        NoteOnNavMesh();
    }

    /// <summary>Whether the player's place is under the head, so that the hands may act.</summary>
    public bool IsPositionValid(bool allowComfortZone) =>
        MoveByCamera is not { } follower || (allowComfortZone ? follower.IsInComfortZone : follower.IsPositionValid);

    public void RequestRecenter() => MoveByCamera?.RequestRecenter();

    /// <summary>Brings the player elsewhere within a map. Whatever the magnet holds stays behind.</summary>
    public void WarpTo(Vector3 pos, Quaternion rot, bool playEffect = false, bool playSE = false, bool releaseSpirit = false, bool setRestorePoint = false)
    {
        if (_DiveInControl.IsInsideObject) _DiveInControl.Reset();
        ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: false);
        if (releaseSpirit) ForcedReleaseSpirit();
        LastMoveTime = Clock.Now;
        Transform.SetPose(pos, rot);
        if (setRestorePoint) SetRestorePoint(pos, rot);
        _Waist?.Sync();
        MoveByCamera?.AdjustCameraOffset(false);
        if (playEffect) _WarpEffect?.SetActive(true);
        if (playSE) SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", new Pose(pos, rot));
    }

    public void WarpToRestorePoint()
    {
        if (NavMeshUtils.HasNavMesh(_restorePoint.Position, out _, NavMeshQueryFilter))
            WarpTo(_restorePoint.Position, _restorePoint.Rotation, playSE: true);
        else
            _health?.Kill();
    }

    /// <summary>Warns who stands still off the walkable ground, and brings the player back after a while.</summary>
    void CheckPosition()
    {
        if (DeltaMovement != Vector3.Zero || IsGrabbing(null) || Partner.IsExists && Partner.Instance.JoinHandCure.IsCuring)
        {
            if (!_wasOnNavMesh) EndWarning();
            return;
        }
        if (_checkNavMeshTimer >= 0)
        {
            _checkNavMeshTimer -= Clock.Delta;
            return;
        }
        if (IsOnNavMesh)
        {
            EndWarning();
            return;
        }
        if (_wasOnNavMesh) Warn();
        else _restorePositionTimer += _CheckNavMeshInvalidInterval;
        _wasOnNavMesh = false;
        _checkNavMeshTimer = _CheckNavMeshInvalidInterval;
        if (_restorePositionTimer < _RestorePositionTimeout) return;

        _restorePositionTimer = 0;
        WarpToRestorePoint();
        _PlayerPartnerBond?.EndEventMode(_RestorePositionEffectFadeOutTime);
    }

    void Warn() => _PlayerPartnerBond?.StartEventMode(
        intensity: 1,
        duration: _CheckNavMeshInvalidInterval + _RestorePositionTimeout,
        fadeInTime: Math.Clamp(_RestorePositionEffectFadeInTime, 0, _RestorePositionTimeout),
        fadeOutTime: _RestorePositionEffectFadeOutTime,
        onFinish: null,
        startIntensity: _RestorePositionEffectStartIntensity);

    void EndWarning()
    {
        NoteOnNavMesh();
        _PlayerPartnerBond?.EndEventMode(-1);
    }

    void NoteOnNavMesh()
    {
        _wasOnNavMesh = true;
        _checkNavMeshTimer = _CheckNavMeshValidInterval;
        _restorePositionTimer = 0;
    }

    void CheckRecentre()
    {
        if (MoveByCamera is not { } follower) return;
        if (_recentreCooldown > 0)
        {
            _recentreCooldown -= Clock.RealDelta;
            return;
        }
        _recentreCooldown = RecentreInterval;
        if ((follower.Transform.Position - Transform.Position).Flat().Length() > RecentreDistance) VRManager.Recenter();
    }
}
