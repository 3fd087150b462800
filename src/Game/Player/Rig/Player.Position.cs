namespace Game;

public sealed partial class Player
{
    /// <summary>Tracking is recentered when the head is farther than this from the root.</summary>
    const float RecenterDistanceMetres = 1;
    const float RecenterIntervalSeconds = 1;

    const float NavMeshSearchMetres = 1000;

    /// <summary>How far from the restore point the player may arrive when something has taken the ground there.</summary>
    const float RestoreSearchMetres = 10;

    /// <summary>Seconds off the navigation mesh until the player is returned to the restore point.</summary>
    public float _RestorePositionTimeout = 5;

    /// <summary>The bond's warning effect while off the mesh. A negative start intensity continues from the current one.</summary>
    public float _RestorePositionEffectStartIntensity = -1, _RestorePositionEffectFadeInTime = 5, _RestorePositionEffectFadeOutTime = 0.5f;

    /// <summary>Seconds between navigation mesh checks, after a passed and after a failed one.</summary>
    public float _CheckNavMeshValidInterval = 2, _CheckNavMeshInvalidInterval = 0.5f;

    public SceneObject? _WarpEffect;

    Pose _restorePoint = Pose.Identity;
    float _restorePositionTimer, _checkNavMeshTimer, _recenterCooldown = RecenterIntervalSeconds;
    bool _wasOnNavMesh = true;

    /// <summary>The direction that the player faces on entering the map.</summary>
    public Quaternion PlayerEntryRotation { get; set; } = Quaternion.Identity;

    /// <summary>When the player last walked, warped or turned.</summary>
    public float LastMoveTime { get; private set; }
    public float StandStillDuration => Clock.Now - LastMoveTime;

    /// <summary>Also true in maps that have no navigation mesh.</summary>
    bool IsOnNavMesh => NavMeshUtils.HasNavMesh(Transform.Position, out _, NavMeshQueryFilter)
        || !NavMesh.Sample(Transform.Position, NavMeshSearchMetres, NavMeshQueryFilter, out _);

    /// <summary>Sets the pose to which the player is returned after leaving the navigation mesh.</summary>
    public void SetRestorePoint(Vector3 pos, Quaternion rot)
    {
        _restorePoint = new Pose(pos, rot);
        ResetOffMeshTimers();
    }

    /// <summary>Whether the root is under the head. The hands only work while it is.</summary>
    public bool IsPositionValid(bool allowComfortZone) =>
        MoveByCamera is not { } follower || (allowComfortZone ? follower.IsInComfortZone : follower.IsPositionValid);

    public void RequestRecenter() => MoveByCamera?.RequestRecenter();

    /// <summary>Teleports the player within the map. The magnet drops what it holds.</summary>
    public void WarpTo(
        Vector3 pos, Quaternion rot, bool playEffect = false, bool playSE = false, bool releaseSpirit = false, bool setRestorePoint = false)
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

    /// <summary>Without any ground near the restore point, the player dies.</summary>
    public void WarpToRestorePoint()
    {
        var (position, rotation) = _restorePoint;
        if (NavMeshUtils.HasNavMesh(position, out _, NavMeshQueryFilter)) WarpTo(position, rotation, playSE: true);
        else if (NavMesh.Sample(position, RestoreSearchMetres, NavMeshQueryFilter, out var nearest))
            WarpTo(nearest.Position, rotation, playSE: true);
        else _health?.Kill();
    }

    /// <summary>Warns a player who stands still off the navigation mesh, and warps him to the restore point after a timeout.</summary>
    void CheckPosition()
    {
        if (DeltaMovement != Vector3.Zero || IsGrabbing(null) || Partner.Instance.JoinHandCure.IsCuring)
        {
            if (!_wasOnNavMesh) EndOffMeshWarning();
            return;
        }
        if (_checkNavMeshTimer >= 0)
        {
            _checkNavMeshTimer -= Clock.Delta;
            return;
        }
        if (IsOnNavMesh)
        {
            EndOffMeshWarning();
            return;
        }
        if (_wasOnNavMesh) StartOffMeshWarning();
        else _restorePositionTimer += _CheckNavMeshInvalidInterval;
        _wasOnNavMesh = false;
        _checkNavMeshTimer = _CheckNavMeshInvalidInterval;
        if (_restorePositionTimer < _RestorePositionTimeout) return;

        _restorePositionTimer = 0;
        WarpToRestorePoint();
        _PlayerPartnerBond?.EndEventMode(_RestorePositionEffectFadeOutTime);
    }

    void StartOffMeshWarning() => _PlayerPartnerBond?.StartEventMode(
        intensity: 1,
        duration: _CheckNavMeshInvalidInterval + _RestorePositionTimeout,
        fadeInTime: Math.Clamp(_RestorePositionEffectFadeInTime, 0, _RestorePositionTimeout),
        fadeOutTime: _RestorePositionEffectFadeOutTime,
        onFinish: null,
        startIntensity: _RestorePositionEffectStartIntensity);

    void EndOffMeshWarning()
    {
        // Others use the bond's event mode too, so end it only if it shows this warning.
        if (!_wasOnNavMesh) _PlayerPartnerBond?.EndEventMode(-1);
        ResetOffMeshTimers();
    }

    void ResetOffMeshTimers()
    {
        _wasOnNavMesh = true;
        _checkNavMeshTimer = _CheckNavMeshValidInterval;
        _restorePositionTimer = 0;
    }

    void CheckRecenter()
    {
        if (MoveByCamera is not { } follower) return;
        if (_recenterCooldown > 0)
        {
            _recenterCooldown -= Clock.RealDelta;
            return;
        }
        _recenterCooldown = RecenterIntervalSeconds;
        if ((follower.Transform.Position - Transform.Position).Flat().Length() > RecenterDistanceMetres) VRManager.Recenter();
    }
}
