using Game.Effect;

namespace Content;

/// <summary>The persistent scene under every map: player, partner and all services that outlive a map.</summary>
static class GameSceneBuilder
{
    /// <summary>Both are far from every map. The partner waits below the result room, close enough not to stretch the bond.</summary>
    static readonly Vector3 SafePoint = new(0, 500, 0), ResultRoomPosition = new(0, 530, 0);

    public static void Build(Scene scene)
    {
        Service<SaveDataManager>(scene);
        Service<SoundManager>(scene, SoundTables.SetUp);
        Service<GlobalGroupId>(scene);
        Service<LanguageManager>(scene, m => m._LanguageSO = Tables.Get<LanguageSO>("languages"));
        Service<CaptionManager>(scene, m => m._CaptionSO = Tables.Get<CaptionSO>("captions"));
        Service<SubtitleManager>(scene, m => m._SubtitleSO = Tables.Get<SubtitleSO>("subtitles"));
        Service<ScreenTexts>(scene);
        Service<TrophyManager>(scene, m => m._TrophySettingSO = Tables.Get<TrophySettingSO>("trophies"));
        Service<WindController>(scene);
        Service<ShaderGlobalPropertyManager>(scene);
        Lightning.Build(scene.Create("Lightning", o => o.Tag = "SingletonObject"));

        var player = scene.Create("Player", PlayerRig.Build);
        var fetters = scene.Create("Fetters", FettersModel.Build).Get<Fetters>()!;
        scene.Create("Partner", o => PartnerModel.Build(o, fetters));
        Service<ScreenFade>(scene, f => f._EyeEffectManager = player.GetInChildren<PlayerEyeEffectManager>(inactive: true));
        var manager = Service<GameManager>(scene, m => BuildGameManager(m, player));
        scene.Create("DebugManager", DebugCanvas.Build);
        scene.Create("DeathFlow", DeathFlow.Build);
        scene.Create("Scene", o => o.Add(new GameScene { _GameManager = manager }));
        manager._TimelineInitializer!.CollectTimelines(scene);
    }

    /// <summary>Creates a singleton component on an object of its own.</summary>
    static T Service<T>(Scene scene, Action<T>? set = null) where T : Component, new() =>
        scene.Create(typeof(T).Name, o => o.Tag = "SingletonObject").Add(set);

    static void BuildGameManager(GameManager manager, SceneObject player)
    {
        var o = manager.Object;
        manager._MapManager = o.Add(new MapManager { _MapSO = Tables.Get<MapSO>("maps") });
        manager.GameHealth = o.Add(new GameHealth { _HealthSystem = o.Add(new HealthSystem { _HasRegeneration = true }) });
        manager.BarrierPoolManager = SpiritBarrier.BuildPools(o.Child("Barriers"), BarrierPool.Type.Partner);
        manager._TimelineInitializer = o.Add<TimelineInitializer>();
        manager._SubtitleController = SubtitlePanel.Build(player.Get<Player>()!._EyeAnchorAttachRoot!.Object.Child("Subtitles"));
        manager._VoiceActionSO = PartnerLines.Talks;
        manager.MagnetCeilingLimiter = o.Child("MagnetCeiling", BuildCeiling).Get<MagnetCeilingLimiter>()!;
        manager._SafePoint = o.Child("SafePoint", BuildSafePoint).Transform;
        manager._MapResultRoom = ResultRoom.Build(o.Child("MapResultRoom", r => r.Transform.Position = ResultRoomPosition));
        manager._LoadingScreen = o.Child("LoadingScreen", BuildLoadingScreen);
    }

    /// <summary>Has an invisible floor, for the partner to stand on between maps.</summary>
    static void BuildSafePoint(SceneObject o)
    {
        o.Transform.Position = SafePoint;
        o.Add(new BoxCollider { Center = -Vector3.UnitY * 0.5f, Size = new Vector3(6, 1, 6) });
    }

    /// <summary>An invisible ceiling that blocks only objects carried by the magnet; casts ignore it.</summary>
    static void BuildCeiling(SceneObject o)
    {
        o.Layer = Layers.IgnoreCasts;
        o.Add(new MagnetCeilingLimiter
        {
            _ParentConstraint = o.Add(new ParentConstraint { Locked = true }),
            _CeilingBlockCollider = o.Add(new BoxCollider
            {
                Size = new Vector3(100, 1, 100),
                Center = Vector3.UnitY * 0.5f,
                Enabled = false,
            }),
        });
    }

    static void BuildLoadingScreen(SceneObject o)
    {
        o.Transform.Position = SafePoint + new Vector3(0, Devices.EyeHeight, 4);
        var text = o.Add(new TextMesh { Size = 3, Pass = Pass.OnBlack });
        o.Add(new TextController
        {
            TextMappings =
            [
                new() { _CaptionId = "Common.Text.Loading", _TextMesh = text, _FontMaterial = LanguageSO.FontMaterialType.Loading },
            ],
        });
        o.SetActive(false);
    }
}
