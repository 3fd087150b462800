namespace Tests;

/// <summary>Whatever interrupts her, no part of her body jumps.</summary>
public sealed class SmoothMotionTests : IDisposable
{
    /// <summary>Per frame, apart from the fetters' own motion while she rides. The fastest gestures come near it.</summary>
    const float MaxMetres = 0.16f;

    /// <summary>By how much farther a bone may move in one frame than in those before and after it.</summary>
    const float MaxJumpMetres = 0.04f;

    static readonly string[] Watched =
    [
        FigureBones.Hips, FigureBones.Head, .. FigureBones.SkirtTip,
        .. FigureSide.Both.SelectMany(side => new[] { side.Hand, side.Forearm, side.Shin, side.Foot }),
    ];

    readonly PartnerYard _yard = new(kit =>
    {
        kit.Steps(new(-6, 0, 8), width: 2, height: 1);
        kit.Ledge(new(-6, 0, 12), 3, 4.5f, 1);
    });
    readonly Transform _goal = SceneObject.Create("Goal").Transform;
    readonly List<string> _story = [];
    readonly float[] _last = new float[Watched.Length], _beforeLast = new float[Watched.Length];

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
        (string, Action)[] events =
        [
            ("step", () => Send(Partner.Transform.Position + Maths.Polar(random.Next(360), 0.35f), random.Next(360))),
            ("turn", () => Send(Partner.Transform.Position, random.Next(360))),
            ("walk", () => Send(PartnerYard.Fetters.Transform.Position + Maths.Polar(random.Next(360), 1.5f), random.Next(360))),
            ("hit", () => Partner.DamagePartner(30, HealthSystem.DamageSource.Gimmick)),
            ("heal", () => _yard.Game.Health.Recover()),
            ("grab", Grab),
            ("release", () => _yard.Game.RightHand.Release(Button.Trigger)),
            ("talk", () => PartnerLines.SayInBackground("VO_P0001_Rescued", PartnerLines.Advice(ScreenText.Always))),
            ("spirit", () => Partner.Get<PartnerSpiritReaction>()!.RequestPartnerReaction()),
            ("offer her hand", OfferHand),
            ("kidnapping", () => Partner.KidnappingSystem.RequestKidnapping(null, null, enableKidnappedFlavor: false)),
            ("rescue", () => Partner.KidnappingSystem.CancelKidnapping(resetPartner: false)),
        ];
        _yard.WaitUntilAtEase();
        _yard.Game.Health.SetRegenerationActive(false);

        for (var i = 0; i < 60; i++)
        {
            if (_yard.Game.Health.CurrentHitPoint < 35) _yard.Game.Health.Cure(40);
            var (name, act) = events[random.Next(events.Length)];
            _story.Add(name);
            act();
            Watch(random.Next(5, 90));
        }
        _story.Add("death");
        _yard.Game.Health.Kill();
        Watch(60);
    }

    [Fact]
    public void On_stairs_her_knees_stay_under_the_skirt()
    {
        Partner.Teleport(new Vector3(-6, 0, 7.6f), Quaternion.Identity);
        _yard.Game.Run(seconds: 0.5f);
        Send(new Vector3(-6, 1, 11), yaw: 0);
        for (var frame = 0; frame < 180; frame++)
        {
            Watch(1);
            foreach (var side in FigureSide.Both) Assert.InRange(KneeOutsideSkirt(side), -1, 0.02f);
        }
        Assert.Equal(1, Partner.Transform.Position.Y, 0.1f);
    }

    /// <summary>How far a knee stands out from the front panel on its side, in metres.</summary>
    static float KneeOutsideSkirt(FigureSide side)
    {
        var panel = side == FigureSide.Right ? 0 : FigureBones.Skirt.Length - 1;
        Vector3 top = Bone(FigureBones.Skirt[panel]), middle = Bone(FigureBones.SkirtHem[panel]), edge = Bone(FigureBones.SkirtTip[panel]);
        var outwards = Partner.Transform.Rotation.Rotate(FigureBones.SkirtDirection(panel));
        var knee = Bone(side.Shin);
        var cloth = knee.Y > middle.Y ? middle - top : edge - middle;
        return Vector3.Dot(knee - middle, Maths.ProjectOnPlane(outwards, cloth).Normalized());

        static Vector3 Bone(string name) => Partner.Animator.Transform.Find(name)!.Position;
    }

    void Grab()
    {
        _yard.Game.RightHand.Release(Button.Trigger).AimAt(PartnerYard.Fetters.Object);
        Watch(5);
        _yard.Game.RightHand.Hold(Button.Trigger);
    }

    void OfferHand() => Partner.AI.TryPush("Lead", new PartnerCommandHoldHand
    {
        Name = "Lead",
        Priority = Partner.CommandPriority.JoinHandCure + 1,
        CanCancel = true,
        ActionForward = Partner.Transform.Forward,
        CanHoldHand = true,
    });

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

    void Watch(int frames)
    {
        var bones = Array.ConvertAll(Watched, name => Partner.Animator.Transform.Find(name)!);
        for (var frame = 0; frame < frames; frame++)
        {
            var before = Array.ConvertAll(bones, bone => bone.Position);
            var seat = PartnerYard.Fetters.Transform.Position;
            _yard.Game.Step();
            var carried = PartnerYard.Fetters.IsMountedPartner ? PartnerYard.Fetters.Transform.Position - seat : Vector3.Zero;
            for (var i = 0; i < bones.Length; i++)
            {
                var move = bones[i].Position - before[i];
                var metres = move.Length();
                var jump = _last[i] - MathF.Max(_beforeLast[i], metres);
                if ((move - carried).Length() > MaxMetres || jump > MaxJumpMetres)
                {
                    Assert.Fail(
                        $"{Watched[i]} moves {_beforeLast[i]}, {_last[i]}, {metres} m by frame {frame} of {string.Join(" > ", _story)}");
                }
                (_beforeLast[i], _last[i]) = (_last[i], metres);
            }
        }
    }
}
