namespace Content;

/// <summary>
/// The Kirin's arena: a terrace, five blocks in an arc beyond its rim, and a bell in front of two of them. Of the three hidden spots, two
/// lie just above those blocks, where a bell reaches the Kirin but can't bring it down.
/// </summary>
public sealed class KirinStage
{
    public const float TerraceRadius = 11.5f;

    const float SpotDistance = 18, BellDistance = 13.2f, BellYaw = 25;
    const float StandHeight = 3.4f, HoverHeight = 5.4f;

    /// <summary>Heights of a swung block's tip: low enough to hit, and in the entrance just over the player's head.</summary>
    const float AttackSwingHeight = 0.3f, EntranceSwingHeight = 2.7f;

    /// <summary>The terrace's centre; the player starts behind it.</summary>
    public static readonly Vector3 Center = new(0, 0, 3);

    readonly Kit _kit;

    public KirinStage(AreaBuilder area)
    {
        _kit = area.Kit;
        _kit.Isle(Center - Vector3.UnitY * 0.08f, 2 * TerraceRadius + 1.5f, 2 * TerraceRadius + 1.5f);
        _kit.Terrace(Center, TerraceRadius);
        area.EndAt(Center * 2);
        SwingHeight = _kit.Put("SwingHeight", Vector3.UnitY * AttackSwingHeight).Transform;

        // The left one comes with the Kirin's entrance, and the outer ones are its first ammunition.
        BellSpots = Array.ConvertAll(Kit.Sides, side => Spot(side * BellYaw, SpotDistance, StandHeight, isLost: side < 0));
        Bells = Array.ConvertAll(Kit.Sides, BuildJib);
        Spots = _kit.Put("Spots", default).Add(new BossKirinSpotList
        {
            _Spots =
            [
                .. BellSpots,
                Spot(0, SpotDistance, StandHeight + 0.6f, hasBell: false),
                .. Kit.Sides.Select(side => Spot(side * 56, SpotDistance - 1, StandHeight - 0.7f, isLost: true, hasBell: false)),
                Spot(0, SpotDistance + 2, HoverHeight + 0.8f, isHidden: true),
                .. Kit.Sides.Select(side => Spot(side * (BellYaw - 6.5f), SpotDistance, HoverHeight, isHidden: true)),
            ],
        });
        // Flying blocks pass the bells without knocking them about.
        foreach (var spot in Spots._Spots)
            foreach (var bell in Bells) Physics.IgnorePair(spot.Grabbable.Get<Collider>()!, bell.Get<Collider>()!);
    }

    public BossKirinSpotList Spots { get; }
    public Transform SwingHeight { get; }

    /// <summary>The bells, and the spots that they reach; left, then right.</summary>
    public Pendulum[] Bells { get; }
    public BossKirinSpot[] BellSpots { get; }

    /// <summary>A position by its direction and distance from the centre.</summary>
    public static Vector3 At(float yaw, float distance, float height = 0) => Center + Maths.Polar(yaw, distance, height);

    /// <summary>Puts a block back behind a bell if both are gone, so that the fight can always be won.</summary>
    public void KeepABellSpot()
    {
        if (!Array.TrueForAll(BellSpots, spot => spot.CurrentState == BossKirinSpot.State.Lost)) return;
        var spot = BellSpots[Rng.Range(0, BellSpots.Length)];
        spot.Hold();
        spot._CollapseEffect.Transform.Pose = spot.CenterLocator.Pose;
        spot._CollapseEffect.SetActive(true);
        BossSound.Play("SE_BOSS_03_BLOCK_GENERATE", spot.CenterLocator);
    }

    /// <summary>The Kirin sinks into view curled up, unfolds, swings a block over the pair's heads, and leaps to its first spot.</summary>
    public void WriteEntrance(StoryScript script, BossKirin kirin)
    {
        const float SummonAt = 3, MoveAt = 12.2f, EndAt = 17.8f;
        kirin.Transform.SetPose(_kit.Root.Transform.PointToWorld(At(-14, SpotDistance + 9, StandHeight + 0.5f)), Maths.Euler(0, 180, 0));
        kirin._GroundHeight = kirin.Transform.Position.Y - 1;

        script.Sequence
            .Signal(0, () => kirin.Animator.SetTrigger("Appear"))
            .Signal(1.5f, () => kirin.PlayBossVoice(kirin.DamageVoiceId))
            .Command(kirin, 0, "FitGround")
            .Command(kirin, SummonAt, "AppearSummonSpot")
            .Command(kirin, MoveAt, "AppearMoveSpot")
            .Command(kirin, EndAt, "AppearSetupBattle");
        script.LookAt(kirin.LeftCore.Object)
            .Do(() => SwingHeight.LocalPosition = Vector3.UnitY * EntranceSwingHeight)
            .Wait(EndAt - script.Time)
            .Do(() => SwingHeight.LocalPosition = Vector3.UnitY * AttackSwingHeight);
    }

    BossKirinSpot Spot(float yaw, float distance, float height, bool isHidden = false, bool isLost = false, bool hasBell = true)
    {
        var spot = KirinSpotModel.Build(_kit, At(yaw, distance, height), yaw + 180, isHidden, isLost);
        spot.IsDeprecated = !hasBell;
        return spot;
    }

    /// <summary>The mast stands far to the side, where it hides no core.</summary>
    Pendulum BuildJib(int side)
    {
        var foot = At(side * 72, 15.5f, -3);
        _kit.Isle(foot - Vector3.UnitY * 0.08f, width: 4, depth: 4);
        return _kit.Jib(foot, At(side * BellYaw, BellDistance, StandHeight + 1.7f), yaw: side * BellYaw, length: 8);
    }
}
