namespace Tests;

/// <summary>Fixture: a map with the partner in it, and a player with a headset who carries her about.</summary>
sealed class PartnerYard : IDisposable
{
    readonly SceneObject _aim;

    /// <summary>Enters a map of the game.</summary>
    public PartnerYard(string mapId) : this(GameDriver.Enter(mapId)) { }

    /// <summary>Enters a flat map. The partner stands 5 m ahead and faces the player, with the fetters in front of her.</summary>
    public PartnerYard(Action<Kit>? build = null) : this(EnterFlatMap(build)) { }

    PartnerYard(GameDriver game)
    {
        Game = game;
        _aim = SceneObject.Create("Aim");
        Game.Head.MoveTo(new Vector3(0, 1.6f, 0), Quaternion.Identity);
        Game.LeftHand.Hold(Button.Grip);
        Game.RightHand.MoveTo(new Vector3(0.25f, 1.3f, 0.3f)).Hold(Button.Grip);
        Game.Run(seconds: 0.5f);
    }

    public GameDriver Game { get; }
    public static Partner Partner => Partner.Instance;
    public static Fetters Fetters => Partner.Fetters;

    /// <summary>She stands on her own feet with nothing to do.</summary>
    public static bool IsAtEase => Partner.IsIdle() && Partner.AI.CommandQueue.Count == 0 && !Fetters.IsMountedPartner
        && Partner.Rigidbody.DetectCollisions && !Fetters.IsFettersCommandExecuting;

    public void Dispose() => Game.Dispose();

    /// <summary>Points at the fetters and holds the trigger.</summary>
    public void Grab()
    {
        Game.RightHand.AimAt(Fetters.Object);
        Game.RunUntil(() => Player.Instance.RightHandDevice.Pointer.CurrentPointable == Fetters.Grabbable, seconds: 1);
        Game.RightHand.Hold(Button.Trigger);
        Game.RunUntil(() => Fetters.Grabbable.IsBeingGrabbed, seconds: 1);
    }

    public void PickUp()
    {
        Grab();
        Game.RunUntil(() => Fetters.IsMountedPartner && !Fetters.Rigidbody.IsKinematic, seconds: 3);
    }

    public void Release()
    {
        Game.RightHand.Release(Button.Trigger);
        Game.Step(2);
    }

    public void AimAt(Vector3 position)
    {
        _aim.Transform.Position = position;
        Game.RightHand.AimAt(_aim);
    }

    /// <summary>Puts the fetters down at a position as if they had been carried there.</summary>
    public void SetDownAt(Vector3 position)
    {
        PickUp();
        Release();
        Fetters.Transform.Position = position + Vector3.UnitY * 0.4f;
        Fetters.Rigidbody.Reset();
        Game.Step(2);
    }

    public void WaitUntilAtEase(float seconds = 10) => Game.RunUntil(() => IsAtEase, seconds);

    static GameDriver EnterFlatMap(Action<Kit>? build)
    {
        var game = GameDriver.Boot();
        TestMaps.Add("PartnerYard", map =>
        {
            var kit = new Kit(map.Object.Child("Pieces"), Palette.Of(1));
            map._MapSettings.PartnerEntryPoint = kit.Put("PartnerEntry", new(0, 0, 5), yaw: 180).Transform;
            map._MapSettings.SpiritPoolManager = SpiritModel.BuildPools(map.Object.Child("Spirits"));
            build?.Invoke(kit);
        });
        return game.GoTo("PartnerYard");
    }
}
