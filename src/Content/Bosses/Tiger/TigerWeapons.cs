/*
 * Equips a tiger boss from code: Add creates the parts below the boss's object and stores them on
 * the BossTiger passed in. The private builders also read settings from that tiger, such as the
 * cage radii and the thunder patterns, so these must be set before Add runs. Order matters inside
 * Add too, because the thunder manager is given the fence that was made before it. Fence sections
 * and cage bars both get their lightning anchor from AddAnchor.
 */
using Game.Effect;
using static Game.Spirit;

namespace Content;

/// <summary>Builds the Tiger's swords, fence, cage and thunder.</summary>
static class TigerWeapons
{
    /// <summary>
    /// Each of the two sword lists gets nine swords, as many as the largest entry of ThrowCounts.
    /// </summary>
    const int SwordCount = 9, FenceDamage = 8, CageTouchDamage = 5;
    const float FanHeight = 9;

    static readonly int[] ThrowCounts = [3, 5, 7, 9];

    /// <summary>
    /// Handed to the fence as a recipe. Its damage area leaves the target at the default, whereas
    /// the cage's touch area names the player.
    /// </summary>
    static readonly Template FenceSection = new("FenceSection", o =>
    {
        o.Layer = Const.LayerBossBullet;
        o.Add(new BoxCollider { IsTrigger = true });
        o.Add(new DamageArea { Damage = FenceDamage, _DamageSource = HealthSystem.DamageSource.Boss });
        o.Add<SoundAgent>();
        AddAnchor(o);
    });

    public static void Add(BossTiger tiger)
    {
        var o = tiger.Object;
        tiger.MainSwordList = SwordModel.AddList(o.Child("MainSwords"), new BossTigerSwordList(), SwordCount);
        tiger.SubSwordList = SwordModel.AddList(o.Child("SubSwords"), new BossTigerSwordList(), SwordCount);
        var formations = o.Child("Formations");
        // The order fixes the indices: throws of 3, 5, 7 and 9 swords take 0 to 3, the fence 4 and
        // the cage 5, so another entry in ThrowCounts moves the last two up.
        tiger._SwordFormationList =
        [
            .. ThrowCounts.Select(count => AddThrowing(formations, count)),
            formations.Add<BossTigerFormationSwordFence>(),
            formations.Add<BossTigerFormationSwordCage>(),
        ];
        tiger.SwordFence = o.Child("SwordFence").Add(new BossTigerSwordFence { _Tiger = tiger, _FenceTrigger = FenceSection });
        tiger.SwordCage = BuildCage(o.Child("SwordCage"), tiger);
        // Has to follow the fence, since BuildThunder reads tiger.SwordFence and passes on what it
        // holds at that moment.
        tiger.ThunderManager = BuildThunder(o.Child("ThunderManager"), tiger);
    }

    static BossTigerFormationThrowingSwords AddThrowing(SceneObject o, int count)
    {
        var formation = SwordModel.AddThrowingFormation(o, count, FanHeight, radius: 6);
        // Low enough for the circling swords to be in the view of a player who looks straight ahead.
        formation._SurroundLocalOffset = new Vector3(0, 3.6f, 7);
        formation._TimePerLap = 2.2f;
        formation._SurroundRoundAngle = 400;
        formation._PreChargeTime = 0.4f;
        return formation;
    }

    static BossTigerSwordCage BuildCage(SceneObject o, BossTiger tiger)
    {
        // The element shows above the blades, which would hide it once the ring is tight.
        var effect = CageEffect.Build(o.Child("Effect"), tiger.SwordCageFinishRadius, tiger.SwordCageInitialRadius, lockHeight: 4.6f);
        var reach = o.Child("Touch", t => t.Layer = Const.LayerBossBullet);
        reach.Add(new DamageArea
        {
            Damage = CageTouchDamage,
            _DamageTarget = DamageArea.Targets.Player,
            _DamageSource = HealthSystem.DamageSource.Boss,
        });
        // The initializer runs before o.Add, so the bars, the receiver, the obstacle and the
        // reflector exist by the time the cage component joins the object.
        return o.Add(new BossTigerSwordCage
        {
            _Tiger = tiger,
            _FenceColliders = [.. Enumerable.Range(0, BossTigerFormationSwordCage.SwordNum).Select(_ =>
                AddAnchor(o.Child("Bar", bar => bar.Layer = Const.LayerBossGimmick)).Add<BoxCollider>())],
            _CageHitPoint = 2,
            _WeakSpiritTypeList = [SpiritType.Fire, SpiritType.Wind, SpiritType.Earth],
            _SpiritCollisionController = BossBuilder.AddSpiritReceiver(o),
            _ObstacleObject = o.Child("Obstacle").Add<NavObstacle>(),
            _DamageAreaTrigger = reach.Add(new CapsuleCollider { Center = Vector3.UnitY, Height = 4, IsTrigger = true }),
            _SwordCageEffect = effect.Object,
            _SwordCageEffectAnimator = effect,
            _LightningReflector = LightningRodPiece.AddReflector(o.Child("CageRod", r => r.Transform.LocalPosition = new Vector3(0, 5, 0)),
                new LightningReflector { _Tiger = tiger, _CollectTarget = LightningReflector.CollectTargets.BossSwordCage }),
            _SoundAgent = o.Add<SoundAgent>(),
            _PartnerDeadVoiceId = "VO_P0001_Death_[01-02]",
        });
    }

    static BossTigerThunderManager BuildThunder(SceneObject o, BossTiger tiger)
    {
        // The pools are sized for the largest need: patterns of 3, 5 and 4 points give five main
        // strikes. Max throws on an empty list, so the tiger needs at least one pattern.
        return o.Add(new BossTigerThunderManager
        {
            _Tiger = tiger,
            _ThunderSkyEffect = TigerEffects.BuildStorm(o.Child("Storm")),
            _MainThunderPool = Pool(tiger._ThunderPatterns.Max(pattern => pattern.ThunderPoints.Count)),
            _SubThunderPool = Pool(tiger._AroundPlayerThunderOffsets.Length),
            _SwordFence = tiger.SwordFence,
        });

        BossTigerThunder[] Pool(int count) => [.. Enumerable.Range(0, count).Select(_ => ThunderStrike.Build(o.Child("Strike")))];
    }

    /// <summary>Every live bolt is a draw call, and a rod may draw from many anchors at once.</summary>
    static SceneObject AddAnchor(SceneObject o) => o.Add(new LightningEffectAnchor { _SizeMinMax = new(0.5f, 0.8f), _MaxCount = 1 }).Object;
}
