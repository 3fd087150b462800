namespace Game;

/// <summary>Root component of a standalone scene. <see cref="OnStart"/> runs once the framework is initialised.</summary>
public abstract class SceneBase : Component
{
    protected abstract void OnStart(SceneDeliveryData? deliverData);

    protected override void Wake()
    {
        if (!Framework.IsExists) Catalogue.Find<Template>("System/Framework")?.Create();
    }

    protected override void Start() => Run(WaitForFramework());

    IEnumerator<Wait> WaitForFramework()
    {
        while (!Framework.Instance.IsInitialized()) yield return Wait.Frame;
        OnStart(SceneController.Instance.DeliveryData);
    }
}

/// <summary>The first scene; loads the game scene as soon as the framework is ready.</summary>
public sealed class BootScene : SceneBase
{
    [Names(Named.Map)] public string _NextMapID = Const.MainMapID;

    protected override void OnStart(SceneDeliveryData? deliverData) =>
        SceneController.Instance.LoadSceneAsync(Const.GameSceneName, new GameSceneDeliveryData(_NextMapID));
}

/// <summary>The main scene, into which maps are loaded additively.</summary>
public sealed class GameScene : SceneBase
{
    public GameManager _GameManager = null!;

    // The language getters reset the choice if the device language differs from the one stored at the last start, and
    // UpdateSubtitleDefault reads that one too. So all of them must come before the current device language is stored.
    protected override void OnStart(SceneDeliveryData? deliverData)
    {
        ScreenFade.Play(Color.Black, 0, 0);
        var saves = SaveDataManager.Instance;
        saves.LoadAllSaveData();
        var system = saves.SystemData;
        var voiceLanguage = system.GetVoiceLanguage();
        LanguageManager.Instance.SetLanguage(system.GetSystemLanguage());
        SubtitleManager.Instance.SetLanguage(system.GetSubtitleLanguage());
        system.UpdateSubtitleDefault();
        system.DeviceSettingLanguage = Device.Language;
        saves.SaveSystemData();
        _GameManager.SubtitleController.SetEnabled(system.EnableSubtitle);

        var sounds = SoundManager.Instance;
        sounds.SetLanguage(voiceLanguage);
        sounds.SetVolume(Const.SoundVolumeCategory.BGM, system.GetBGMVolume());
        sounds.SetVolume(Const.SoundVolumeCategory.SE, system.GetSEVolume());
        sounds.SetVolume(Const.SoundVolumeCategory.Voice, system.GetVoiceVolume());
        Player.Instance.SetOptionParams(system, saves.GetCurrentUserData());

        if (deliverData is GameSceneDeliveryData { MapID: var mapID })
            _GameManager.ChangeMap(mapID, option: GameManager.DefaultMapChangeOption);
        else
            Log.Error("実機ではシーン名を指定した起動が必須です");
    }
}
