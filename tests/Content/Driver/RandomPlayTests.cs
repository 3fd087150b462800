namespace Tests;

/// <summary>Random mouse and keyboard input in the test course.</summary>
public sealed class RandomPlayTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Gimmicks");
    readonly RandomPlayer _player;
    readonly Controls _controls;

    public RandomPlayTests()
    {
        _player = new RandomPlayer(_game, seed: 5);
        _controls = _game.DesktopControls;
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(PlayerOptions.MoveMode.FreeMove)]
    [InlineData(PlayerOptions.MoveMode.WarpMove)]
    public void Random_input_breaks_nothing(PlayerOptions.MoveMode moveMode)
    {
        _game.ChangeOptions(options => options.PlayerMoveMode = moveMode);
        // The long run outlasts the idle time after which she would be kidnapped.
        Partner.Instance.KidnappingSystem.SetEnableKidnappingEvent(false, resetTimer: true);
        for (var inputs = RunLength.Of(brief: 150, full: 4500); inputs > 0; inputs--)
        {
            // Thorns may hurt, and an ambush may draw the partner into the dark ball, but neither ends the play.
            _game.Health.Cure(100);
            if (Partner.Instance.KidnappingSystem.IsDeath) Partner.Instance.KidnappingSystem.CancelKidnapping(resetPartner: false);
            CloseMenu();
            _player.Act();
            // She may be carried or flung across a gap.
            var isCarried = Partner.Instance.Fetters is { Grabbable.IsBeingGrabbed: true } or { IsMountedPartner: true };
            Assert.True(IsOnMap(Player.Instance.Transform) && (isCarried || IsOnMap(Partner.Instance.Transform)),
                $"after {inputs}: {Player.Instance.Transform.Position} {Partner.Instance.Transform.Position}");
        }

        _controls.ReleaseAll();
        _game.Run(seconds: 1);
        CloseMenu();
        var entry = _game.Object("PlayerEntryPoint").Transform;
        Player.Instance.WarpTo(entry.Position, entry.Rotation, releaseSpirit: true, setRestorePoint: true);
        _game.Run(seconds: 4);
        if (!Player.Instance.LeftHandDevice.IsHoldingDevice) _game.Press(KeyCode.G, frames: 6);
        foreach (var (button, hand) in new[] { (KeyCode.MouseRight, Player.Instance.LeftHandDevice),
            (KeyCode.MouseLeft, Player.Instance.RightHandDevice) })
        {
            Carries(button, hand);
            Shoots(button, hand);
        }
    }

    /// <summary>One of the stations opens it to explain the magnet.</summary>
    void CloseMenu()
    {
        while (Player.Instance._PlayerOption.IsOpen()) _game.Press(KeyCode.Escape);
    }

    void Carries(KeyCode button, HandDevice hand)
    {
        var crate = new Kit(SceneObject.Create("Kit"), Palette.Of(1)).Crate(new Vector3(0.6f, 0, -0.5f)).Get<Grabbable>()!;
        _game.Run(seconds: 0.5f);
        _player.LookAt(crate.Transform.Position + Vector3.UnitY * 0.4f, 20);
        _controls.Set(button, true);
        _game.Run(seconds: 0.5f);
        _player.LookAt(crate.Transform.Position + Vector3.UnitY * 2, 30);
        _game.Run(seconds: 1.5f);
        Assert.True(hand.HoldGrabbable == crate && crate.Transform.Position.Y > 0.8f,
            $"{hand._AttachHand} {hand.CurrentAction} {crate.Transform.Position}");
        _controls.Set(button, false);
        _game.Run(seconds: 0.1f);
        crate.Object.Destroy();
        _game.Run(seconds: 1);
    }

    void Shoots(KeyCode button, HandDevice hand)
    {
        _player.LookAt(_game.Object("Yard/Charger").Transform.Position + Vector3.UnitY * 1.2f, 20);
        _game.Run(seconds: 0.3f);
        _game.Press(button, frames: 6);
        Assert.NotNull(hand.HoldSpirit);
        _player.LookAt(_game.Object("Yard/Gong").Transform.Position + Vector3.UnitY * 1.6f, 20);
        _game.Run(seconds: 0.3f);
        var heard = _game.Sounds.Count;
        _game.Press(button, frames: 6);
        _game.Run(seconds: 2.5f);
        Assert.Contains("SE_MAP_GONG", _game.Sounds.Skip(heard));
    }

    static bool IsOnMap(Transform it) =>
        it.Position.Y > -2 && NavMesh.Sample(it.Position, 1.5f, Player.Instance.NavMeshQueryFilter, out _);
}
