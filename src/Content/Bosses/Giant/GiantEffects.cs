using static Content.ScrapEffects;

namespace Content;

/// <summary>The Giant's particles, and the components that tie them to its animator.</summary>
static class GiantEffects
{
    static readonly Color Spray = Color.Hex("#BFE0F0");
    static readonly AnimatorController FallingStones = BuildFallingStonesController();

    public static void Add(BossGiant giant, GiantBody body)
    {
        var o = giant.Object;
        var muzzle = giant._BulletLaunchTransform.Object;
        giant._ChargeEffectRootParticle = AddCharge(muzzle.Child("Charge"), radius: 2.4f, seconds: giant.BulletAttackLockOnTime - 0.5f);
        giant._ChargeEffectRootParticle.Stopped += giant.AfterChargeEffectFinish;
        giant._BulletShootEffect =
            muzzle.Child("Shoot", s => AddBurst(s, BulletModel.Hostile, 16, speed: 10, size: 0.7f).PlaysOnEnable = true);
        giant.RapidShootEffect = muzzle.Child("Rapid", r => AddCharge(r, radius: 1.6f, seconds: 60).PlaysOnEnable = true);
        o.Add(new GiantMouth { Giant = giant });

        giant._CoreBlockerBreakEffectPlayLocator = giant.Core.Transform;
        giant._CoreBlockerBreakEffect = o.Child("BlockerBreak", b => AddRubble(b, count: 50).Add<InactiveOnParticleSystemStopped>());
        giant._ReturnPunchEventFSM = BuildCatchSparks(body.Wrist.Object.Child("CatchSparks"));
        AddFlinch(giant, AddRubble(body.Trunk.Object.Child("Chips", c => c.Transform.LocalPosition = GiantBody.Hatch + Vector3.UnitZ), 24));

        var stones = body.Neck.Object.Child("FallingStones");
        giant._DropStoneEffectEmitter = AddFallingStones(stones);
        giant._EffectManager = o.Add(new BossGiantEffectManager
        {
            _AppearEffects = [o.Child("Surge", AddSurge)],
            _DropStoneAnimator = stones.Get<Animator>()!,
        });
    }

    /// <summary>A burst that plays when its object is activated.</summary>
    static SceneObject AddRubble(SceneObject o, int count)
    {
        o.SetActive(false);
        var rubble = AddBurst(o, GiantBody.Stone, count, speed: 16, size: 0.8f);
        rubble.PlaysOnEnable = true;
        rubble.Force = Physics.Gravity;
        return o;
    }

    /// <summary>Every punch from the launch pad is felt, also one that the blockers withstand.</summary>
    static void AddFlinch(BossGiant giant, SceneObject chips)
    {
        chips.Add<InactiveOnParticleSystemStopped>();
        var previous = giant.Punch.State;
        giant.Punch.ChangeStateEvent += state =>
        {
            if (previous == BossGiantRocketPunch.PunchState.OnLaunchPad && state == BossGiantRocketPunch.PunchState.Dropping)
            {
                chips.SetActive(true);
                giant.Animator.SetTrigger("Flinch");
                BossSound.Play("SE_BOSS_02_STRUCK", giant.Core.Transform);
                if (giant.CoreBlockerDurability > 0) giant.FlavorListener!.SendEventToFSM(GiantHints.BlockersHeldEventName);
            }
            previous = state;
        };
    }

    static StateMachine BuildCatchSparks(SceneObject o)
    {
        o.SetActive(false);
        AddBurst(o, Palette.PaleGold, count: 18, speed: 8, size: 0.5f).PlaysOnEnable = true;
        return HideAfter(o, seconds: 1.2f).Get<StateMachine>()!;
    }

    /// <summary>The water that the Giant throws up as it rises.</summary>
    static void AddSurge(SceneObject o)
    {
        o.SetActive(false);
        var surge = AddDust(o, Spray, radius: 3);
        surge.PlaysOnEnable = true;
        surge.Extent = new Vector3(3.6f);
        surge.Force = Vector3.UnitY * 9;
        surge.Capacity = 120;
        surge.Rate = 110;
        surge.Duration = 2.6f;
    }

    static ParticleSystem AddFallingStones(SceneObject o)
    {
        var stones = AddStream(o, GiantBody.Stone, rate: 0, capacity: 70, speed: 1.5f, size: 0.45f);
        stones.Shape = EmitterShape.Ring;
        stones.Extent = new Vector3(4.2f);
        stones.Life = new(1.2f, 1.6f);
        stones.Drag = 0;
        stones.Force = Physics.Gravity;
        o.Add(new AnimatorReader(o.Add(new Animator { Controller = FallingStones }), "Amount", amount => stones.Rate = amount));
        return stones;
    }

    static AnimatorController BuildFallingStonesController()
    {
        var controller = new AnimatorController("FallingStones").Triggers("SetAmountLv0", "SetAmountLv1").Curves("Amount");
        var layer = controller.Layer("Base Layer");
        layer.State("few", new AnimationClip(1, p => p.SetCurve("Amount", 0.5f)));
        layer.State("many", new AnimationClip(1, p => p.SetCurve("Amount", 35)));
        layer.AnyState.To("few").When("SetAmountLv0").To("many").When("SetAmountLv1");
        return controller;
    }

    /// <summary>Keeps the lid lifted while a shot is charged or a burst is fired.</summary>
    sealed class GiantMouth : Component
    {
        static readonly NameHash Spitting = "Spitting";

        public BossGiant Giant = null!;

        protected override void Step() => Giant.Animator.SetBool(Spitting,
            Giant.TargetBeamController is { IsActive: true, IsPlayerTarget: true } || Giant.RapidShootEffect.ActiveSelf);
    }
}
