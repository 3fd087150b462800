namespace Tests;

public class GameDriverTests
{
    sealed class Tumbler : Component
    {
        protected override void Step() => Transform.Rotation *= Maths.AngleAxis(Rng.Range(0f, 5f), Rng.OnSphere());
    }

    sealed class Faulty : Component
    {
        public Action Fault = () => { };

        protected override void Step() => Fault();
    }

    public static TheoryData<string, Action> Faults => new()
    {
        { "planted", () => throw new InvalidOperationException("planted") },
        { "SE_MAP_DOR", () => SoundManager.Instance.Play2D("SE_MAP_DOR") },
        { "_EmisionScale", () => new ValueStore().Set("_EmisionScale", 1) },
        { "timed out", () => Log.Warning("timed out") },
    };

    [Theory]
    [MemberData(nameof(Faults), DisableDiscoveryEnumeration = true)]
    public void A_fault_that_the_engine_only_logs_fails_the_script_unless_it_is_expected(string text, Action fault)
    {
        using var game = GameDriver.Boot().FailOnWarnings();
        SceneObject.Create("Faulty").Add(new Faulty { Fault = fault });
        Assert.Contains(text, Assert.Throws<InvalidOperationException>(() => game.Step()).Message);
        game.Expect(text).Step();
    }

    static void Yard(Scene scene)
    {
        scene.Create("Player", player =>
        {
            player.Transform.SetPose(new Vector3(3, 0, 5), Maths.Euler(0, 90, 0));
            player.Add(new TrackedSpace
            {
                Head = player.Child("Head").Transform,
                LeftHand = player.Child("Left").Transform,
                RightHand = player.Child("Right").Transform,
            });
        });
        scene.Create("Stone", stone =>
        {
            stone.Transform.Position = new Vector3(-4, 3, 1);
            stone.Add<Tumbler>();
        });
    }

    [Fact]
    public void A_hand_points_at_a_thing_wherever_the_player_stands()
    {
        using var game = GameDriver.Scene(Yard);
        game.RightHand.AimAt("Stone");
        game.Step();
        foreach (var origin in new[] { TrackingOrigin.Floor, TrackingOrigin.Eyes })
        {
            Devices.Origin = origin;
            game.Step();
            var hand = game.Object("Player/Right").Transform;
            Assert.True(Maths.Angle(hand.Forward, game.Object("Stone").Transform.Position - hand.Position) < 0.1f);
        }
    }

    [Fact]
    public void The_same_script_ends_the_same_to_the_bit_and_another_seed_does_not()
    {
        Assert.Equal(Play(seed: 7), Play(seed: 7));
        Assert.NotEqual(Play(seed: 7), Play(seed: 8));

        static ulong Play(ulong seed)
        {
            using var game = GameDriver.Scene(Yard, seed);
            game.Head.Turn(yaw: 40, pitch: 10);
            return game.Run(seconds: 2).Hash();
        }
    }

    [Fact]
    public void A_map_is_entered_the_same_to_the_bit_with_and_without_a_screen()
    {
        var hash = Enter();
        using var screen = Engine.Screen.OffScreen(60, 36, isPrewarmed: true);
        Assert.Equal(hash, Enter());
        // Nothing but the map's prewarming has been rendered.
        Assert.True(screen.ShaderCount > 0);

        static ulong Enter()
        {
            using var game = GameDriver.Enter("Ch1_Map2");
            return game.Hash();
        }
    }

    [Fact]
    public void A_script_plays_any_map_and_sees_hears_and_reads_what_a_player_does()
    {
        using var game = GameDriver.Boot();
        Tables.Get<MapSO>("maps").Dic["Yard"] = new MapSO.Data { Id = "Yard", ChapterNo = 1 };
        Catalogue.AddScene("Yard", scene =>
        {
            TestMaps.BuildEmpty(scene);
            scene.Create("Sign", o => o.Add(new TextMesh { Text = "This way" }));
        });
        game.GoTo("Yard");
        Assert.Contains("This way", game.Texts);
        Assert.Equal("Yard", SaveDataManager.Instance.GetCurrentUserData()!.CurrentMap);
        Assert.NotEmpty(game.Stored);

        SoundManager.Instance.Play2D("SE_UI_OK");
        Assert.Equal("SE_UI_OK", game.Sounds[^1]);
        var image = game.Look(160, 90);
        Assert.NotEqual(image[80, 5], image[80, 85]);
    }
}
