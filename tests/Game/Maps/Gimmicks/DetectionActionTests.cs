namespace Tests;

public class DetectionActionTests
{
    /// <summary>Direction from the player's eyes in degrees, distance, and whether the point is seen from there.</summary>
    static readonly (float Yaw, float Up, float Distance, bool IsSeen)[] Points =
    [
        (0, 0, 9, true), (0, 0, 12, false), (95, 0, 5, true), (110, 0, 5, false),
        (0, 50, 5, true), (0, 65, 5, false), (0, -65, 1, true), (0, -75, 1, false), (0, 90, 5, false),
    ];

    [Fact]
    public void A_point_is_visible_within_the_view_angles_and_range_unless_occluded()
    {
        using var game = Gym.Play(_ => { });
        var eyes = Player.Instance.LookTransform!;
        foreach (var (yaw, up, distance, isSeen) in Points)
            Assert.True(IsSeen(PointAt(yaw, up, distance)) == isSeen, $"{yaw} degrees aside, {up} up, {distance} m");

        var wall = Gym.Box(Scenes.Active, "Wall", PointAt(0, 0, 4), Vector3.One * 0.5f).Get<Collider>()!;
        Assert.False(IsSeen(PointAt(0, 0, 6)));
        Assert.True(IsSeen(PointAt(0, 0, 6), wall));

        Vector3 PointAt(float yaw, float up, float distance) =>
            eyes.Position + Maths.Euler(-up, eyes.Rotation.Yaw() + yaw, 0).Forward() * distance;

        bool IsSeen(Vector3 point, params Collider[] between)
        {
            var statue = SceneObject.Create("Statue", o =>
            {
                o.Transform.Position = point;
                Gym.AddListener(o, new CheckVisible
                {
                    LookAtOwners = [new() { LookAtOwner = ReferenceResolver.Type.Player }],
                    TargetColliders = between,
                    VisibleEvent = "SEEN",
                    InvisibleEvent = "UNSEEN",
                }, "SEEN", "UNSEEN");
            });
            game.Step();
            return statue.Get<StateMachine>()!.ActiveState == "SEEN";
        }
    }

    [Fact]
    public void A_distance_check_repeats_at_its_interval_and_is_silent_at_distance_zero()
    {
        SceneObject stone = null!;
        using var game = GameDriver.Scene(scene =>
        {
            stone = scene.Create("Stone");
            var isNear = new CheckDistance
            {
                Target2 = stone,
                Distance = 3,
                LessThanEvent = "NEAR",
                GreaterThanEvent = "FAR",
                CheckInterval = 0.5f,
            };
            scene.Create("Ring", o => Gym.AddListener(o, isNear, "NEAR", "FAR"));
        });
        game.Run(seconds: 1);
        Assert.Equal("Wait", game.Machine("Ring").ActiveState);
        stone.Transform.Position = new Vector3(3.1f, 0, 0);
        game.Run(seconds: 0.5f);
        Assert.Equal("FAR", game.Machine("Ring").ActiveState);
    }

    [Fact]
    public void Only_the_right_spirit_in_the_right_place_solves_the_puzzle()
    {
        StateMachine puzzle = null!;
        using var game = Gym.Play(scene =>
        {
            var area = Gym.Box(scene, "Area", new Vector3(0, 0, 5), Vector3.One * 2, isTrigger: true);
            var isStruck = new OnSpiritInvokeObjectDestroyed { Lv1 = false, Lv2 = true, DestroyedArea = area, OnDestroyed = "SOLVED" };
            puzzle = scene.Create("Puzzle", o => Gym.AddListener(o, isStruck, "SOLVED")).Get<StateMachine>()!;
            scene.GetAll<Map>()[0]._MapSettings.SpiritPoolManager = scene.Create("Spirits").Add(new SpiritPoolManager
            {
                _PoolOrders = [new(Spirit.SpiritType.Earth, new Template("Earth", o => o.Add(new Spirit
                {
                    _Type = Spirit.SpiritType.Earth,
                })))],
            });
        });
        foreach (var (level2, z, expected) in new[] { (false, 5f, "Wait"), (true, 9, "Wait"), (true, 5.5f, "SOLVED") })
        {
            var spirit = Map.Current!.SpiritPoolManager!.GetSpiritPool(Spirit.SpiritType.Earth)!.Rent();
            spirit.IsLevelUp = level2;
            spirit.CurrentState = Spirit.State.Invoke;
            spirit.Transform.Position = new Vector3(0, 0, z);
            spirit.Disperse();
            Assert.Equal(expected, puzzle.ActiveState);
        }
    }
}
