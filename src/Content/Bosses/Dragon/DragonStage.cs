using static Content.SunkenLanePiece;
using static Game.BossDragon;

namespace Content;

/// <summary>The Dragon's two isles with their nets, the places where it stands, its rocks and its entrance.</summary>
public static class DragonStage
{
    /// <summary>The height of the Dragon's root; the pads are at 0.</summary>
    public const float DragonHeight = -3;

    /// <summary>The Dragon's distance from an isle's centre while it fights there, and while it throws.</summary>
    public const float MeleeMetres = 15.5f, ThrowingMetres = 27;

    /// <summary>Both start at the back of the first pad, so that a player who walks up to its net is nearer than the partner.</summary>
    public static readonly Vector3[] Isles = [new(0, 0, 4), new(24, 0, 4)];

    /// <summary>For each phase: the isle whose net faces the Dragon, and the direction from that net to it.</summary>
    static readonly (int Isle, float Yaw, CoreType Core)[] Phases =
        [(0, 10, CoreType.Fire), (1, 8, CoreType.Earth), (0, -22, CoreType.Wind)];

    /// <summary>How far in front of an isle's centre its net stands.</summary>
    const float NetMetres = 3;

    static readonly Vector3[] Nets = [Isles[0] + new Vector3(-3.2f, 0, NetMetres), Isles[1] + new Vector3(2.6f, 0, NetMetres)];

    /// <summary>Where the Dragon's hand can seize the fetters. If they drop in there, the partner stays seated.</summary>
    public enum HandReach { Nowhere, Lanes, LanesAndPads }

    /// <summary>A place where a net shields the player in the given phase.</summary>
    public static Vector3 Shelter(int phase) => Nets[Phases[phase].Isle] - Maths.Polar(Phases[phase].Yaw, 2.8f);

    /// <summary>Also false for a player on the bridge who has come more than halfway to the right net.</summary>
    public static bool IsPlayerAtWrongNet(BossDragon dragon)
    {
        if (dragon is not { IsMeleeMode: false, HitPoint: > 0 }) return false;
        var isle = Phases[^dragon.HitPoint].Isle;
        return MetresTo(Isles[isle]) > MetresTo(Isles[1 - isle]);

        static float MetresTo(Vector3 centre) => Vector3.Distance(Player.Instance.Transform.Position, centre);
    }

    /// <summary>Whether the net stands between the Dragon and both of them.</summary>
    public static bool AreBothSheltered(BossDragon dragon)
    {
        const float ReachMetres = 3;
        if (dragon.HitPoint <= 0) return false;
        var shelter = Shelter(Phases.Length - dragon.HitPoint);
        return IsNear(Player.Instance.Transform) && IsNear(Partner.Instance.Transform);

        bool IsNear(Transform it) => (it.Position - shelter).Flat().Length() < ReachMetres;
    }

    public static void Build(AreaBuilder area, BossDragon dragon)
    {
        var kit = area.Kit;
        dragon._IsleParamList = [.. Isles.Select((centre, i) => BuildIsle(kit, centre, Nets[i], dragon))];
        var landing = new Vector3(LaneRadius - 0.6f, 0.02f - LaneDepth, 0);
        kit.Bridge(Isles[0] + landing, Isles[1] + landing with { X = -landing.X }, width: 3.2f, arch: 0.15f);
        area.EndAt(Isles[0] + Isles[1]);
        area.Bounds = Bounds.FromCenterSize((Isles[0] + Isles[1]) / 2, new(50, 12, 26));

        dragon._PhaseParamList = Array.ConvertAll(Phases, phase => new PhaseParam(kit.Put("ThrowingPlace",
            Nets[phase.Isle] + Maths.Polar(phase.Yaw, ThrowingMetres - NetMetres, DragonHeight), phase.Yaw + 180).Transform, phase.Core));
        dragon.Transform.Pose = dragon._PhaseParamList[0].ShootingLocator.Pose;
        dragon.RockGroupController = BuildRocks(kit, dragon);

        dragon._Isle0TriggerDispatcher = AddVolume(kit, "HandReach", (Isles[0] + Isles[1]) / 2, new(50, 1, 26));
        SetHandReach(dragon, HandReach.Nowhere);
        dragon.PhaseFSM = kit.Graph(m =>
        {
            m.State("DownwardCuts").On("PHASE_2", "FlatCuts");
            m.State("FlatCuts", new Call(() => dragon.UseHorizontalSlash = true));
        }, "Phases").Get<StateMachine>();
    }

    /// <summary>The volume is moved rather than switched off, so that it reports the fetters leaving.</summary>
    public static void SetHandReach(BossDragon dragon, HandReach reach)
    {
        var (bottom, top) = reach switch
        {
            // Only fetters that lie in a lane are this low.
            HandReach.Lanes => (-LaneDepth - 0.3f, -LaneDepth + 0.3f),
            HandReach.LanesAndPads => (-LaneDepth - 0.3f, 4),
            _ => (-101, -100),
        };
        var box = dragon._Isle0TriggerDispatcher.Get<BoxCollider>()!;
        box.Center = Vector3.UnitY * (bottom + top) / 2;
        box.Size = box.Size with { Y = top - bottom };
    }

    /// <summary>The Dragon rises from the mist, turning, and roars.</summary>
    public static void WriteEntrance(StoryScript script, BossDragon dragon)
    {
        const float RiseSeconds = 4.5f, DepthMetres = 22;
        var place = dragon.Transform.Pose;
        Rise(0);
        script.Sequence
            .Signal(0.5f, () => BossSound.Play("SE_BOSS_04_PREDATION_DELVE", place))
            .Signal(RiseSeconds - 0.5f, () => dragon.Animator.SetTrigger("Roar"))
            .Track<CurveTrack>().At(0, RiseSeconds, new CurveClip(Curve.Ease(0, 0, RiseSeconds, 1), Rise));
        script.Roar(RiseSeconds).LookAt(dragon.CrownTransform.Object).Wait(RiseSeconds + 2.5f).Do(() => dragon.Transform.Pose = place);

        void Rise(float rate) => dragon.Transform.SetPose(place.Position - Vector3.UnitY * (DepthMetres * (1 - rate)),
            place.Rotation * Maths.Euler(0, 300 * (1 - rate), 0));
    }

    /// <summary>At the Dragon's death its rocks crumble and the lanes let go of the fetters.</summary>
    public static void Calm(BossDragon dragon)
    {
        foreach (var rock in dragon.RockGroupController.Object.GetAll<BossDragonRock>(inactive: false)) rock.Break();
        SetHandReach(dragon, HandReach.Nowhere);
    }

    static IsleParam BuildIsle(Kit kit, Vector3 centre, Vector3 net, BossDragon dragon)
    {
        kit.LilyIsle(centre);
        kit.NetStand(net - Vector3.UnitZ * 2.6f);
        kit.Net(net, yaw: 0, returnsTo: dragon.BodyCenterTransform).Transform.Find("Frame")!.Object.Add(new SinkingNet(dragon));
        return new IsleParam(AddVolume(kit, "IsleVolume", centre, new(2 * LaneRadius, 10, 2 * LaneRadius + 2)),
            kit.Put("MeleePlace", centre + new Vector3(0, DragonHeight, MeleeMetres), yaw: 180).Transform,
            AddVolume(kit, "BehindNet", net - Vector3.UnitZ * 2, new(4, 6, 4.5f)));
    }

    static TriggerEventDispatcher AddVolume(Kit kit, string name, Vector3 centre, Vector3 size)
    {
        var volume = kit.Zone(name, centre, size);
        volume.Layer = Layers.IgnoreCasts;
        return volume.Add<TriggerEventDispatcher>();
    }

    /// <summary>One rock waits beside each throwing place, among plain ones that only bob.</summary>
    static BossDragonRockGroupController BuildRocks(Kit kit, BossDragon dragon)
    {
        var o = kit.Put("Rocks", default);
        Vector3[] scenery = [new(-22, 6, 24), new(-17, 13, 38), new(9, 10, 40), new(13, 4, 33), new(39, 11, 33), new(42, 4, 22)];
        return o.Add(new BossDragonRockGroupController
        {
            _RockInstance = ThrownRockModel.BuildFloating,
            _ProvidePoints = Array.ConvertAll(dragon._PhaseParamList, phase => o.Child("RockPoint", point => point.Transform.Position =
                phase.ShootingLocator.PointToWorld(DragonAnimator.RockCatchPoint + new Vector3(-3, -1, 0))).Transform),
            _DummyRocks = Array.ConvertAll(scenery, at => new BossDragonRockGroupController.DummyRockController
            {
                _Rock = kit.Put("Boulder", at, yaw: at.X * 40,
                    rock => kit.AddSharedMesh(rock, "Boulder", m => m.Paper(kit.Palette.Stone * 1.2f).Sphere(1.2f, 7, roughness: 0.2f))),
                _OperationForLowSpecDevice = BossDragonRockGroupController.DummyRockController.Operation.Stop,
            }),
        });
    }

    /// <summary>Lowers a net into the pad while the Dragon is close, where it would only hide it.</summary>
    sealed class SinkingNet(BossDragon dragon) : Component
    {
        const float SunkHeight = -4.4f, Speed = 4;

        protected override void Step()
        {
            var goal = dragon.BossIsleIndex >= 0 ? SunkHeight : 0;
            if (Transform.LocalPosition.Y != goal)
                Transform.SetLocalPositionY(Maths.MoveTowards(Transform.LocalPosition.Y, goal, Speed * Clock.Delta));
        }
    }
}
