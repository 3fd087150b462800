namespace Tests;

/// <summary>Whatever moves, draws or holds the partner or her fetters: a teleport takes both away from it, at any moment.</summary>
public sealed class TeleportTests : IDisposable
{
    const string MapId = "PartnerYard";

    static readonly Vector3 Entry = new(0, 0, 5), Seal = new(2, 0, 7), Far = new(20, 0, -10), LiftOffset = new(-14, 0, 9);

    static readonly (string Name, Action<TeleportTests> Start)[] Movers =
    [
        ("nothing", _ => { }),
        ("a place draws the fetters",
            _ => Partner.Teleport(Entry, Quaternion.Identity, Seal + new Vector3(0.5f, 0.3f, 0), Quaternion.Identity)),
        ("the hand carries her", t => t.Grab()),
        ("she mounts", _ => Fetters.RequestTransport(null)),
        ("she walks", _ => Partner.AI.PushChain("Walk", new PartnerCommandGeneric
        {
            Priority = Partner.CommandPriority.TalkAction,
            CanCancel = true,
            MoveTarget = SceneObject.Create("Goal", o => o.Transform.Position = new(-3, 0, 2)).Transform,
        })),
        ("the dark ball draws her", _ => Partner.KidnappingSystem.RequestKidnapping(null, null, enableKidnappedFlavor: false)),
    ];

    /// <summary>Each returns where the fetters should be afterwards.</summary>
    static readonly (string Name, Func<TeleportTests, Vector3> Go)[] Teleports =
    [
        ("teleport", _ =>
        {
            Partner.Teleport(Far, Quaternion.Identity);
            return Far;
        }),
        ("lift", t => t.RideLift()),
        ("scene", t => t.SkipScene()),
        ("retry", t =>
        {
            GameManager.Instance.ChangeMap(MapId, isRetry: true);
            t._yard.Game.Arrive();
            return Entry;
        }),
        ("death", t =>
        {
            t._yard.Game.Health.Kill();
            t._yard.Game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive().GoTo(MapId);
            return Entry;
        }),
    ];

    static Partner Partner => Partner.Instance;
    static Fetters Fetters => Partner.Fetters;

    readonly Random _random = new(1);
    readonly PartnerYard _yard = new(kit =>
    {
        kit.Seal(Seal);
        kit.Put("Lift", default, 0, o => o.Add(new Elevator
        {
            _CageObject = o.Child("Cage"),
            _UpLocator = o.Child("Up", u => u.Transform.Position = LiftOffset),
        }));
        StoryScene.OnCue(kit.Put("Scene", new(9, 0, -16)), s => s.PlacePartner(new(0, 0, 3)).Wait(1));
    });

    public void Dispose() => _yard.Dispose();

    Vector3 RideLift()
    {
        var lift = _yard.Game.The<Elevator>();
        var isUp = lift._CageObject.Transform.Position != default;
        if (isUp) lift.MoveDown();
        else lift.MoveUp();
        _yard.Game.Run(seconds: _random.NextSingle() * 0.4f);
        PressMenuButton();
        var start = Fetters.Transform.Position;
        // A click during the fade.
        _yard.Game.RightHand.Press(Button.Trigger);
        _yard.Game.RunUntil(() => !lift.IsMoving);
        return start + (isUp ? -LiftOffset : LiftOffset);
    }

    Vector3 SkipScene()
    {
        var scene = _yard.Game.The<EventSpot>();
        scene.StartEvent(restart: false);
        _yard.Game.Run(seconds: _random.NextSingle());
        scene.SkipEvent();
        _yard.Game.Run(seconds: _random.NextSingle());
        PressMenuButton();
        _yard.Game.RunUntil(() => !scene.IsRunning);
        return scene.Transform.Position + Vector3.UnitZ * 3;
    }

    /// <summary>Opens the menu, if that is possible now, and closes it.</summary>
    void PressMenuButton()
    {
        _yard.Game.LeftHand.Press(Button.Start);
        var menu = Player.Instance._PlayerOption;
        Assert.False(menu.IsOpen() && ScreenFade.HidesPicture);
        menu.Close(forcedClose: true);
        _yard.Game.RunUntil(() => !menu.IsOpen());
    }

    void Grab()
    {
        Player.Instance.WarpTo(Fetters.Transform.Position - Vector3.UnitZ * 4, Quaternion.Identity);
        _yard.Game.RightHand.AimAt(Fetters.Object);
        _yard.Game.Step(5);
        _yard.Game.RightHand.Hold(Button.Trigger);
    }

    [Theory]
    [InlineData("Ch1_Map1")]
    [InlineData("Ch3_Map2")]
    [InlineData("Ch2_Map1")]
    public void A_lift_takes_everybody_along_whenever_the_fetters_are_clicked(string mapId)
    {
        var game = _yard.Game.GoTo(mapId);
        game.UseDesktopControls();
        var lift = game.The<Elevator>();
        var cage = lift._CageObject.Transform;
        // It waits while enemies are near.
        foreach (var spawner in game.All<MobSpawner>()) spawner.Object.SetActive(false);
        foreach (var delay in (float[])[0, 0.1f, 0.2f, 0.3f])
        {
            // It starts again once both have left it.
            Player.Instance.WarpTo(cage.PointToWorld(new(0, 0.12f, -5)), cage.Rotation);
            game.Step(5);
            Partner.Teleport(cage.PointToWorld(new(0, 0.12f, -4)), cage.Rotation);
            game.Step(5);
            Player.Instance.WarpTo(cage.PointToWorld(new(0, 0.12f, -0.8f)), cage.Rotation);
            Partner.Teleport(cage.PointToWorld(new(0.7f, 0.12f, 0.6f)), cage.Rotation, cage.PointToWorld(new(0, 0.2f, 0)), cage.Rotation);
            game.RunUntil(() =>
            {
                game.TurnTo(Fetters.Transform.Position + Vector3.UnitY * 0.2f);
                return lift.IsMoving;
            }, seconds: 20);
            game.Run(delay).Press(KeyCode.MouseLeft).RunUntil(() => !lift.IsMoving).Run(seconds: 2);
            foreach (var rider in (Transform[])[Player.Instance.Transform, Partner.Transform, Fetters.Transform])
                Assert.True(Vector3.Distance(rider.Position, cage.Position) < 1.6f,
                    $"Clicked after {delay} s, {rider.Object.Name} is left at {rider.Position}");
        }
    }

    [Fact]
    public void The_partner_and_her_fetters_arrive_together_whatever_was_moving_them()
    {
        for (var round = 0; round < RunLength.Of(brief: 30, full: 600); round++)
        {
            var mover = Movers[_random.Next(Movers.Length)];
            var teleport = Teleports[_random.Next(Teleports.Length)];
            mover.Start(this);
            _yard.Game.Run(seconds: _random.NextSingle() * 1.5f);
            if (_random.Next(3) == 0) PressMenuButton();
            var goal = teleport.Go(this);
            _yard.Release();
            _yard.Game.Run(seconds: 2);
            var (her, ball) = (Partner.Transform.Position, Fetters.Transform.Position);
            Assert.True((ball - goal).Flat().Length() < 2.5f && Vector3.Distance(her, ball) < 2 && MathF.Abs(her.Y) < 0.3f,
                $"Round {round}, while {mover.Name}, {teleport.Name} to {goal}: she is at {her}, the fetters are at {ball}");
            Partner.Teleport(Entry, Quaternion.Identity);
            _yard.Game.Run(seconds: 0.5f);
        }
    }
}
