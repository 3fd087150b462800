namespace Tests;

/// <summary>Whatever interrupts her, no part of her body jumps.</summary>
public sealed class SmoothMotionTests : IDisposable
{
    /// <summary>Per frame. The fastest gestures come near it.</summary>
    const float MaxMetres = 0.16f;

    static readonly string[] Watched =
    [
        FigureBones.Hips, FigureBones.Head,
        .. FigureSide.Both.SelectMany(side => new[] { side.Hand, side.Forearm, side.Shin, side.Foot }),
    ];

    readonly PartnerYard _yard = new();
    readonly Transform _goal = SceneObject.Create("Goal").Transform;

    static Partner Partner => Partner.Instance;

    public void Dispose() => _yard.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void She_never_jumps_whatever_interrupts_her(int seed)
    {
        var random = new Random(seed);
        var story = new List<string>();
        (string, Action)[] events =
        [
            ("step", () => Send(Partner.Transform.Position + Maths.Polar(random.Next(360), 0.35f), random.Next(360))),
            ("turn", () => Send(Partner.Transform.Position, random.Next(360))),
            ("walk", () => Send(PartnerYard.Fetters.Transform.Position + Maths.Polar(random.Next(360), 1.5f), random.Next(360))),
            ("hit", () => _yard.Game.Health.DamagePartner(30, HealthSystem.DamageSource.Gimmick, default, Quaternion.Identity, false)),
            ("heal", () => _yard.Game.Health.Recover()),
            ("grab", Grab),
            ("release", () => _yard.Game.RightHand.Release(Button.Trigger)),
        ];
        _yard.WaitUntilAtEase();
        _yard.Game.Health.SetRegenerationActive(false);
        void Grab()
        {
            _yard.Game.RightHand.Release(Button.Trigger).AimAt(PartnerYard.Fetters.Object);
            Watch(5, story);
            _yard.Game.RightHand.Hold(Button.Trigger);
        }

        for (var i = 0; i < 40; i++)
        {
            if (_yard.Game.Health.CurrentHitPoint < 35) _yard.Game.Health.Cure(40);
            var (name, act) = events[random.Next(events.Length)];
            story.Add(name);
            act();
            Watch(random.Next(5, 90), story);
        }
    }

    void Send(Vector3 position, float yaw)
    {
        _goal.SetPose(position, Maths.Euler(0, yaw, 0));
        Partner.AI.TryPush("Test", new PartnerCommandGeneric
        {
            Name = "Test",
            Priority = 1,
            CanCancel = true,
            CancellableAtDamage = true,
            MoveTarget = _goal,
            TurnTarget = _goal,
            TurnType = PartnerCommandGeneric.ActionTurnType.LocatorFit,
            ActionType = PartnerCommandGeneric.ArrivedActionType.Wait,
            GoalRadius = 0.1f,
            AllowShortLocomotion = true,
        });
    }

    void Watch(int frames, List<string> story)
    {
        var bones = Array.ConvertAll(Watched, name => Partner.Animator.Transform.Find(name)!);
        for (var frame = 0; frame < frames; frame++)
        {
            var before = Array.ConvertAll(bones, bone => bone.Position);
            _yard.Game.Step();
            foreach (var (bone, position) in bones.Zip(before))
            {
                var metres = Vector3.Distance(bone.Position, position);
                Assert.True(metres < MaxMetres, $"{bone.Object.Name} moves {metres} m in frame {frame} of {string.Join(" > ", story)}");
            }
        }
    }
}
