using static Content.MobRig;

namespace Content;

/// <summary>Animations on the skeleton that all mobs share.</summary>
static class MobClips
{
    public const string WindUpEvent = "WindUp", StepEvent = "Step";

    /// <summary>From the start of a melee attack until it can hurt.</summary>
    public const float WindUpSeconds = 0.85f;

    /// <summary>The length of a single shot, which is fired when the charge is complete.</summary>
    public const float ShootSeconds = 1.5f;
    const float ChargeSeconds = MobAttackShootBase.ChargeSeconds;

    public static AnimationClip Stand(Action<PoseWriter>? sway = null, float armSwing = 7) => new(2.4f, p =>
    {
        Bob(p, 0.025f * p.Wave(2));
        p.Rotate(NeckBone, 0, 0, 5 * p.Wave());
        if (sway != null) sway(p);
        else p.Rotate(BodyBone, 0, 0, 2 * p.Wave(1, 0.15f));
        SpreadArms(p, armSwing * p.Wave(2));
    });

    public static AnimationClip Glide() => new(1.6f, static p => p.Rotate(BodyBone, 24, 0, 11 * p.Wave()));

    public static AnimationClip Walk(float seconds, float stride, float waddle, float bounce) => new AnimationClip(seconds, p =>
    {
        p.Translate(RootBone, 0, bounce * MathF.Abs(p.Wave(1, 0.25f)), 0);
        p.Rotate(BodyBone, 6, waddle * p.Wave(), waddle * p.Wave(1, 0.25f));
        for (var i = 0; i < LegBones.Length; i++) p.Rotate(LegBones[i], Kit.Sides[i] * stride * p.Wave());
        SpreadArms(p, 14 * p.Wave(2));
    }).WithEvent(StepEvent, seconds * 0.25f).WithEvent(StepEvent, seconds * 0.75f);

    /// <summary>Hops from one foot to the other, then spins round with its arms up.</summary>
    public static AnimationClip Dance() => new(4.8f, static p =>
    {
        var twirl = p.Ramp(3.2f, 4.4f);
        var cheer = p.Ramp(3, 3.3f) - p.Ramp(4.3f, 4.7f);
        var sway = (1 - cheer) * p.Wave(3);
        p.Translate(RootBone, 0, 0.12f * MathF.Abs(p.Wave(3)) + 0.15f * cheer, 0);
        p.Rotate(RootBone, 0, 360 * twirl);
        p.Rotate(BodyBone, 0, 10 * sway, 9 * sway);
        p.Rotate(NeckBone, 0, 0, -14 * sway);
        SpreadArms(p, 16 * p.Wave(6) + 40 * cheer, raise: 35 * cheer);
    });

    /// <summary>Nods off, sinks slowly forwards and starts up again.</summary>
    public static AnimationClip Doze() => new(6, static p =>
    {
        var sleep = p.Ramp(0.5f, 4.6f) - p.Ramp(4.6f, 4.9f);
        p.Rotate(BodyBone, 14 * sleep, 0, 2 * p.Wave(2));
        p.Rotate(NeckBone, 16 * sleep, 25 * (p.Ramp(4.9f, 5.2f) - p.Ramp(5.4f, 5.8f)), 0);
        Bob(p, 0.03f * p.Wave(3));
    });

    /// <summary>Lunges with its arms closing in front of it.</summary>
    public static AnimationClip Clap() => Strike(static (p, windUp, lunge) =>
    {
        p.Rotate(BodyBone, 14 * lunge - 16 * windUp, 0, 2.5f * windUp * p.Wave(22));
        SpreadArms(p, 85 * windUp - 40 * lunge, raise: 30 * windUp);
    });

    /// <summary>Lunges while it spins twice.</summary>
    public static AnimationClip Whirl() => Strike(static (p, windUp, _) =>
    {
        var spin = 720 * p.Ramp(WindUpSeconds - 0.1f, 1.45f) - 70 * windUp;
        p.Rotate(BodyBone, -16 * windUp, spin, 2.5f * windUp * p.Wave(22));
        SpreadArms(p, 0, raise: 30 * windUp);
    });

    /// <summary>Leans back to draw breath, and snaps forward with the shot. Nothing is scaled, since a bullet waits on the gun.</summary>
    public static void InflateAndBlow(PoseWriter p)
    {
        var breath = p.Ramp(0, 0.8f) - p.Ramp(ChargeSeconds, ChargeSeconds + 0.08f);
        var blow = p.Ramp(ChargeSeconds, ChargeSeconds + 0.08f) - p.Ramp(ChargeSeconds + 0.1f, ShootSeconds);
        p.Rotate(BodyBone, 9 * blow - 13 * breath, 0, 1.5f * breath * p.Wave(18));
        p.Translate(NeckBone, 0, 0.14f * breath, 0);
        p.Scale(NeckBone, 1 + 0.25f * breath);
    }

    public static void Unfold(PoseWriter p)
    {
        var grown = p.Ramp(0, 0.7f);
        p.Scale(RootBone, 0.05f + 0.95f * grown);
        p.Rotate(RootBone, 0, 360 * (1 - grown) * (1 - grown));
        var hop = MathF.Sin(MathF.PI * p.Ramp(1.1f, 1.6f));
        p.Translate(RootBone, 0, 0.25f * hop, 0);
        SpreadArms(p, 50 * hop);
    }

    public static void Hop(PoseWriter p, int side)
    {
        var arc = p.Wave(0.5f);
        p.Translate(RootBone, 0, 0.14f * arc, 0);
        p.Rotate(BodyBone, 0, 0, -9 * side * arc);
    }

    public static void BackStep(PoseWriter p)
    {
        var hops = MathF.Abs(MathF.Sin(MathF.Tau * Maths.InverseLerp(0.33f, 1.33f, p.Time)));
        p.Translate(RootBone, 0, 0.2f * hops, 0);
        p.Rotate(BodyBone, -10 * p.Wave(0.5f));
    }

    public static void LookAround(PoseWriter p)
    {
        var sweep = Math.Clamp(1.6f * p.Wave(), -1, 1);
        p.Rotate(NeckBone, 0, 55 * sweep, 10 * sweep);
        p.Rotate(BodyBone, 0, 18 * sweep);
    }

    public static void Flinch(PoseWriter p)
    {
        var shake = (1 - p.Phase) * p.Wave(3);
        p.Rotate(BodyBone, -20 * (1 - p.Phase) * p.Ramp(0, 0.08f), 0, 8 * shake);
        p.Rotate(NeckBone, 0, 35 * shake);
        SpreadArms(p, 45 * p.Wave(0.5f));
    }

    /// <summary>The head pops off like a cork, the limbs fly away, and the body keels over.</summary>
    public static void FallApart(PoseWriter p)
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

    /// <summary>
    /// Rears up and trembles, then lunges. The blow is posed by how far the mob has reared up and how far it has lunged, from 0 to 1.
    /// </summary>
    static AnimationClip Strike(Action<PoseWriter, float, float> blow) => new AnimationClip(1.9f, p =>
    {
        var windUp = p.Ramp(0, 0.5f) - p.Ramp(WindUpSeconds - 0.08f, WindUpSeconds + 0.04f);
        var lunge = p.Ramp(WindUpSeconds - 0.08f, WindUpSeconds + 0.04f) - p.Ramp(1.2f, 1.8f);
        p.Translate(RootBone, 0, 0.18f * windUp, 0.12f * lunge - 0.25f * windUp);
        blow(p, windUp, lunge);
        foreach (var arm in ArmBones) p.Scale(arm, 1 + 0.3f * (windUp + lunge));
    })
        .WithEvent(WindUpEvent, 0.02f)
        .WithEvent(MobAttackMelee.ActiveWeaponCollisionEvent, WindUpSeconds)
        .WithEvent(MobAttackMelee.InactiveWeaponCollisionEvent, WindUpSeconds + 0.22f);

    public static void Bob(PoseWriter p, float amount) => p.Translate(BodyBone, 0, -amount, 0);

    static void SpreadArms(PoseWriter p, float degrees, float raise = 0)
    {
        for (var i = 0; i < ArmBones.Length; i++) p.Rotate(ArmBones[i], -raise, Kit.Sides[i] * degrees);
    }
}
