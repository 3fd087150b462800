using static Content.MobRig;

namespace Content;

/// <summary>The animator controllers of the mobs. All have the same states; the gait and the strike differ by kind.</summary>
static class MobAnimator
{
    public const string WindUpEvent = "WindUp", StepEvent = "Step";

    /// <summary>From the start of a melee attack until it can hurt.</summary>
    public const float WindUpSeconds = 0.85f;

    const float ChargeSeconds = MobAttackShootBase.ChargeSeconds;

    /// <summary>The end state must still be playing when the gun has swung back, 0.8 s after the shot.</summary>
    const float ShootSeconds = 1.5f, ShootEndSeconds = 0.6f;

    static readonly Dictionary<MobKind, AnimatorController> Controllers = [];

    public static AnimatorController Of(MobKind kind) =>
        Controllers.TryGetValue(kind, out var known) ? known : Controllers[kind] = Make(kind);

    static AnimatorController Make(MobKind kind)
    {
        var controller = new AnimatorController($"Mob{kind}").Bools("IsLocomotion", "IsBerserkerLocomotion").Floats("Locomotion_Speed")
            .Ints("PointEmissionState").Triggers("Respawn", "Death", "TurnL", "TurnR", "BackStep", "LookAround", "Reaction", "Attack",
                "ShootNormalStart", "ShootFastStart", "ShootLargeStart");
        var layer = controller.Layer("Base Layer");
        var alive = layer.Group("Alive");
        var idle = alive.State("idle", new AnimationClip(2.4f, p => Idle(p, kind)).Looping());
        var walk = alive.State("locomotion", Gait(kind)).WithSpeed(static a => 0.6f + 1.4f * a.GetFloat("Locomotion_Speed"));
        var rush = alive.State("berserkerLocomotion", Gait(kind)).WithSpeed(static _ => 1.9f);
        layer.State("death", new AnimationClip(1.6f, FallApart)).Tagged("death");

        // Death and attacks cut in; everything else waits until the mob is standing or walking.
        alive.AnyState.To("death").When("Death").Over(0.03f).To("attack").When("Attack").Over(0.08f);
        alive.State("attack", Strike(kind)).To("idle");
        AddShot("Normal", extraSeconds: 0);
        AddShot("Fast", extraSeconds: 2 * MobTable.Of(kind).BurstInterval);
        AddShot("Large", extraSeconds: 0);

        idle.To("respawn").When("Respawn").Over(0);
        alive.State("respawn", new AnimationClip(1.7f, Unfold)).To("idle");
        var turnSeconds = MobTable.Of(kind).TurnToMoveInterval + 0.05f;
        AddGesture("TurnL", "turnL", new AnimationClip(turnSeconds, p => Hop(p, side: -1)));
        AddGesture("TurnR", "turnR", new AnimationClip(turnSeconds, p => Hop(p, side: 1)));
        AddGesture("BackStep", "backStep", new AnimationClip(1.4f, BackStep));
        AddGesture("LookAround", "lookAround", new AnimationClip(1.8f, LookAround));
        AddGesture("Reaction", "reaction", new AnimationClip(0.8f, Flinch));

        idle.To("berserkerLocomotion").When("IsBerserkerLocomotion").To("locomotion").When("IsLocomotion");
        walk.To("idle").Unless("IsLocomotion");
        rush.To("idle").Unless("IsBerserkerLocomotion");
        return controller;

        void AddGesture(string trigger, string state, AnimationClip clip)
        {
            alive.State(state, clip).To("idle").Over(0.08f);
            foreach (var from in new[] { idle, walk, rush }) from.To(state).When(trigger).Over(0.08f);
        }

        void AddShot(string name, float extraSeconds)
        {
            alive.AnyState.To($"shoot{name}Start").When($"Shoot{name}Start").Over(0.08f);
            alive.State($"shoot{name}Start", new AnimationClip(ShootSeconds + extraSeconds, InflateAndBlow)).To($"shoot{name}End");
            alive.State($"shoot{name}End", new AnimationClip(ShootEndSeconds, p => Bob(p, 0.03f * p.Wave()))).To("idle");
        }
    }

    static void Idle(PoseWriter p, MobKind kind)
    {
        Bob(p, 0.025f * p.Wave(2));
        p.Rotate(NeckBone, 0, 0, 5 * p.Wave());
        if (kind == MobKind.Top) p.Rotate(BodyBone, 6 * p.Wave(2), 0, 6 * p.Wave(2, 0.25f));
        else p.Rotate(BodyBone, 0, 0, (kind == MobKind.Kite ? 8 : 2) * p.Wave(1, 0.15f));
        SpreadArms(p, kind == MobKind.Cart ? 0 : 7 * p.Wave(2));
    }

    static AnimationClip Gait(MobKind kind) => (kind switch
    {
        MobKind.Clapper => Walk(seconds: 0.8f, stride: 38, waddle: 9, bounce: 0.06f),
        MobKind.Piper => Walk(seconds: 0.5f, stride: 42, waddle: 3, bounce: 0.12f),
        MobKind.Top => new AnimationClip(0.9f, p => p.Rotate(BodyBone, 17 + 4 * p.Wave(), 0, 12 * p.Wave(1, 0.25f))),
        MobKind.Cart => new AnimationClip(0.5f, p => p.Rotate(BodyBone, -7 + 2.5f * p.Wave(3), 0, 2.5f * p.Wave(2))),
        _ => new AnimationClip(1.6f, p => p.Rotate(BodyBone, 24, 0, 11 * p.Wave())),
    }).Looping();

    static AnimationClip Walk(float seconds, float stride, float waddle, float bounce) => new AnimationClip(seconds, p =>
    {
        p.Translate(RootBone, 0, bounce * MathF.Abs(p.Wave(1, 0.25f)), 0);
        p.Rotate(BodyBone, 6, waddle * p.Wave(), waddle * p.Wave(1, 0.25f));
        for (var i = 0; i < LegBones.Length; i++) p.Rotate(LegBones[i], Kit.Sides[i] * stride * p.Wave());
        SpreadArms(p, 14 * p.Wave(2));
    }).WithEvent(StepEvent, seconds * 0.25f).WithEvent(StepEvent, seconds * 0.75f);

    /// <summary>Rears up with its arms wide and trembles, then lunges: the Clapper claps, the Top whirls.</summary>
    static AnimationClip Strike(MobKind kind) => new AnimationClip(1.9f, p =>
    {
        var windUp = p.Ramp(0, 0.5f) - p.Ramp(WindUpSeconds - 0.08f, WindUpSeconds + 0.04f);
        var lunge = p.Ramp(WindUpSeconds - 0.08f, WindUpSeconds + 0.04f) - p.Ramp(1.35f, 1.9f);
        var whirl = kind == MobKind.Top ? 720 * p.Ramp(WindUpSeconds - 0.1f, 1.45f) - 70 * windUp : 0;
        p.Translate(RootBone, 0, 0.18f * windUp, 0.55f * lunge - 0.2f * windUp);
        p.Rotate(BodyBone, (kind == MobKind.Top ? 0 : 14) * lunge - 16 * windUp, whirl, 2.5f * windUp * p.Wave(22));
        SpreadArms(p, kind == MobKind.Top ? 0 : 85 * windUp - 40 * lunge, raise: 30 * windUp);
        foreach (var arm in ArmBones) p.Scale(arm, 1 + 0.3f * (windUp + lunge));
    })
        .WithEvent(WindUpEvent, 0.02f)
        .WithEvent(MobAttackMelee.ActiveWeaponCollisionEvent, WindUpSeconds)
        .WithEvent(MobAttackMelee.InactiveWeaponCollisionEvent, WindUpSeconds + 0.22f);

    /// <summary>Leans back to draw breath, and snaps forward with the shot. Nothing is scaled, since a bullet waits on the gun.</summary>
    static void InflateAndBlow(PoseWriter p)
    {
        var breath = p.Ramp(0, 0.8f) - p.Ramp(ChargeSeconds, ChargeSeconds + 0.08f);
        var blow = p.Ramp(ChargeSeconds, ChargeSeconds + 0.08f) - p.Ramp(ChargeSeconds + 0.1f, ShootSeconds);
        p.Rotate(BodyBone, 9 * blow - 13 * breath, 0, 1.5f * breath * p.Wave(18));
        p.Translate(NeckBone, 0, 0.14f * breath, 0);
        p.Scale(NeckBone, 1 + 0.25f * breath);
    }

    static void Unfold(PoseWriter p)
    {
        var grown = p.Ramp(0, 0.7f);
        p.Scale(RootBone, 0.05f + 0.95f * grown);
        p.Rotate(RootBone, 0, 360 * (1 - grown) * (1 - grown));
        var hop = MathF.Sin(MathF.PI * p.Ramp(1.1f, 1.6f));
        p.Translate(RootBone, 0, 0.25f * hop, 0);
        SpreadArms(p, 50 * hop);
    }

    static void Hop(PoseWriter p, int side)
    {
        var arc = p.Wave(0.5f);
        p.Translate(RootBone, 0, 0.14f * arc, 0);
        p.Rotate(BodyBone, 0, 0, -9 * side * arc);
    }

    static void BackStep(PoseWriter p)
    {
        var hops = MathF.Abs(MathF.Sin(MathF.Tau * Maths.InverseLerp(0.33f, 1.33f, p.Time)));
        p.Translate(RootBone, 0, 0.2f * hops, 0);
        p.Rotate(BodyBone, -10 * p.Wave(0.5f));
    }

    static void LookAround(PoseWriter p)
    {
        var sweep = Math.Clamp(1.6f * p.Wave(), -1, 1);
        p.Rotate(NeckBone, 0, 55 * sweep, 10 * sweep);
        p.Rotate(BodyBone, 0, 18 * sweep);
    }

    static void Flinch(PoseWriter p)
    {
        var shake = (1 - p.Phase) * p.Wave(3);
        p.Rotate(BodyBone, -20 * (1 - p.Phase) * p.Ramp(0, 0.08f), 0, 8 * shake);
        p.Rotate(NeckBone, 0, 35 * shake);
        SpreadArms(p, 45 * p.Wave(0.5f));
    }

    /// <summary>The head pops off like a cork, the limbs fly away, and the body keels over.</summary>
    static void FallApart(PoseWriter p)
    {
        var burst = 1 - MathF.Exp(-5 * p.Time);
        var fall = p.Ramp(0.15f, 0.8f);
        p.Translate(NeckBone, 0, 1.3f * burst, 0.6f * fall);
        p.Rotate(NeckBone, 0, 900 * burst);
        p.Rotate(BodyBone, -32 * fall, 40 * burst, 0);
        p.Translate(BodyBone, 0, 0.35f * MathF.Sin(MathF.PI * p.Ramp(0, 0.6f)), -0.25f * burst);
        for (var i = 0; i < Kit.Sides.Length; i++)
        {
            var side = Kit.Sides[i];
            p.Translate(ArmBones[i], side * 0.9f * burst, 0.7f * burst - 0.9f * fall, 0);
            p.Rotate(ArmBones[i], 200 * burst, 0, side * -160 * burst);
            p.Translate(LegBones[i], side * 0.4f * burst, -0.25f * fall, 0);
            p.Rotate(LegBones[i], 0, 0, side * 75 * fall);
        }
    }

    static void Bob(PoseWriter p, float amount) => p.Translate(BodyBone, 0, -amount, 0);

    static void SpreadArms(PoseWriter p, float degrees, float raise = 0)
    {
        for (var i = 0; i < ArmBones.Length; i++) p.Rotate(ArmBones[i], -raise, Kit.Sides[i] * degrees);
    }
}
