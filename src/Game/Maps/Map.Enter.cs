namespace Game;

public sealed partial class Map
{
    /// <summary>Sets up player, partner and sound for this map while the screen is still black.</summary>
    public IEnumerator<Wait> EnterMapAsync(string mapID, MapSO.Data? mapData, UserData.AreaProgressRecord? areaProgress)
    {
        Log.Info($"# Enter Map[{Name} (ID:{mapID})] start");
        MapID = mapID;
        MapData = mapData;
        IsCleared = false;
        yield return Wait.Done(VRManager.Instance.ApplySettingAsync(BuildRenderSettings()));

        _MapResource?.OnEnterMap();
        Partner.Instance.DisableClothWeight(ClothController.CheckTiming.PostUpdate, revertTiming: true);
        yield return Wait.Frame;
        if (_UseCustomCameraSetting) Player.Instance.CameraRig.FarClipPlane = _CustomFarClipPlane;
        VRManager.Recenter();
        yield return Wait.Frame;
        EnterPlayer(Player.Instance);
        EnterPartner(Partner.Instance);

        var game = GameManager.Instance;
        game.MagnetCeilingLimiter.EnableCeilingLimiter(_MagnetCeilingHeight);
        game.GameHealth.Recover();
        game.GameHealth.SetInvincibleMode(false);
        game.SetCurrentMapToRetryMap();
        _EnterEvent?.Invoke();
        StartSounds();

        CurrentRun = new MapRun();
        if (areaProgress != null) Resume(areaProgress);
        else _Areas.FirstOrDefault()?.StartArea();

        SaveDataManager.Instance.SaveCurrentUserData();
        MobDeadIntervalTimer = MobDeadIntervalDefaultValue;
        _clearTimePauseStackCount = _AutoStartClearTime ? 0 : 1;
        CurrentState = State.Entered;
        Log.Info($"# Enter Map[{Name}] end");
    }

    public IEnumerator<Wait> ExitMapAsync()
    {
        CurrentState = State.Exiting;
        Log.Info($"# Exit Map[{Name}] start");
        Player.Instance.ExitMap();
        Player.Instance.SetPlayerFunctionMask(0);
        Player.Instance.SetDefaultHandType(Player.HandType.MenuHand);
        Partner.Instance.ExitMap();

        GameManager.Instance.MagnetCeilingLimiter.DisableCeilingLimiter();
        // One of this map's state machines may have disabled regeneration and is about to be unloaded.
        GameManager.Instance.GameHealth.SetRegenerationActive(true);
        var subtitles = GameManager.Instance.SubtitleController;
        subtitles.Clear();
        subtitles.SetLocator(null);
        subtitles.SetForcedEnabled(false);
        _ExitEvent?.Invoke();

        if (BGMHandle != null || EnvironmentSEHandle != null)
        {
            StopBGM();
            StopEnvironmentSE();
            yield return Wait.Seconds(SoundFadeOutTime);
        }
        GlobalGroupId.Instance.Clear();
        foreach (var light in _MapSettings._LightObjects) light.SetActive(false);
        _MapResource?.OnExitMap();
        CurrentState = State.Inactive;
        Log.Info($"#  Exit Map[{Name}] end");
    }

    VRManager.SettingRequest BuildRenderSettings()
    {
        if (PlatformUtils.IsQuest2())
        {
            if (_UseCustomVRSettingQuest2) return Custom(_CustomFFRLevelQuest2, _CustomRenderScaleQuest2, _CustomAntiAliasingQuest2);
        }
        else if (_UseCustomVRSetting) return Custom(_CustomFFRLevel, _CustomRenderScale, _CustomAntiAliasing);
        return VRManager.SettingRequest.Default();

        static VRManager.SettingRequest Custom(int ffrLevel, float renderScale, int antiAliasing)
        {
            var request = new VRManager.SettingRequest();
            request.SetFFRLevel(ffrLevel);
            request.SetRenderScale(renderScale);
            request.SetAntiAliasing(antiAliasing);
            return request;
        }
    }

    void EnterPlayer(Player player)
    {
        if (_MapSettings.PlayerEntryPoint is { } entry) player.Transform.Pose = entry.Pose;
        player.PlayerEntryRotation = player.Transform.Rotation;
        player.SetRestorePoint(player.Transform.Position, player.Transform.Rotation);
        player.SetMagnetHeightLimit(_MagnetHeightLimit);
        player.SetPlayerOptionEnabled(MapData?.IsOptionEnabled == true);
        player.SetOptionParams(SaveDataManager.Instance.SystemData, SaveDataManager.Instance.GetCurrentUserData());
        player.SetLinkEffectType(LinkEffectType);
        player.EnterMap(IsIngame());
        if (_UseHandDeviceFunctionMask) player.SetPlayerFunctionMask(_HandDeviceFunctionMask);
        player.SetDefaultHandType(_HandType);
    }

    void EnterPartner(Partner partner)
    {
        if (_MapSettings.PartnerEntryPoint is { } entry) TeleportPartner(partner, entry, _MapSettings.FettersEntryPoint);
        partner.EnterMap(IsIngame());
        if (MapData == null || MapData.IsTestMap()) return;

        var isIngame = IsIngame();
        partner.SetLookAtPlayerEnabled(isIngame);
        partner.SetTurnToPlayerEnabled(isIngame);
        partner.KidnappingSystem.ForceResetKidnappingEvent(isIngame && _NoOperationEventDefaultEnabled, lockEnabled: false);
        if (isIngame)
        {
            partner.InitializeRecoverPartsToDeprived(MapData.PartnerDeprivedParts);
            return;
        }
        partner.RemoveSoundMask((Partner.SoundFunctions)(-1));
        partner.SetFlavorMask(0);
    }

    internal static void TeleportPartner(Partner partner, Transform at, Transform? fetters)
    {
        if (fetters == null) partner.Teleport(at.Position, at.Rotation);
        else partner.Teleport(at.Position, at.Rotation, fetters.Position, fetters.Rotation);
    }

    void StartSounds()
    {
        SoundManager.Instance.ChangeSoundPlugin(_UseRoomAcoustics);
        if (!string.IsNullOrEmpty(_BGMID)) PlayBGM(_BGMID, _BGMVolume, isLoop: true);
        if (!string.IsNullOrEmpty(_EnvironmentSEID)) PlayEnvironmentSE(_EnvironmentSEID);
    }

    /// <summary>Restores the area, clear time and secret points of a saved game.</summary>
    void Resume(UserData.AreaProgressRecord progress)
    {
        var index = GetAreaIndexByID(progress.AreaID);
        AreaProgressID = index < 0 ? -1 : progress.AreaID;
        if (index < 0)
        {
            Log.Warning($"進行中のエリア {progress.AreaID} が見つからなかった");
            return;
        }
        JumpTo(index);
        CurrentRun = progress.Run;
        foreach (var id in progress.SecretPoints)
        {
            if (SecretPoints.Find(point => point.ID == id) is { } found) found.Hide();
            else if (MapData?.IsSplitMap != true) Log.Warning($"獲得済みの隠しボール {id} が見つからなかった");
        }
    }
}
