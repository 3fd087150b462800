using static Game.LightningReflector;

namespace Content;

/// <summary>The layout of the Tiger's arena: its return points, rods, fences and thunder patterns, and its entrance.</summary>
public static class TigerStage
{
    /// <summary>The player is kept inside the court; the Tiger stands on the ledge around it.</summary>
    public const float CourtRadius = 14.5f, LedgeRadius = 26;

    /// <summary>A rod draws the strikes that land within this many metres of its foot.</summary>
    public const float RodReach = 5.5f;

    const float ReturnDistance = 19.5f, FenceRadius = 12, SkyHeight = 34;
    const int FenceCount = 9;
    const CollectTargets ReturnedLightning = CollectTargets.BossSwordFence | CollectTargets.BossThunder;

    public static readonly Vector3 Center = new(0, 0, 4);
    public static readonly Vector3[] Rods = [At(-52, 8), At(52, 8)];

    /// <summary>A position by its direction and distance from the centre.</summary>
    public static Vector3 At(float yaw, float distance, float height = 0) => Center + Maths.Polar(yaw, distance, height);

    public static void AddLocators(Kit kit, BossTiger tiger)
    {
        tiger._TackleReturnLocators = [.. Enumerable.Range(0, 3).Select(i => Point(At(i * 120, ReturnDistance), i * 120 + 180))];
        tiger._SwordFenceLocators = [.. Enumerable.Range(0, FenceCount).Select(i => Point(At((i + 0.5f) * 360 / FenceCount, FenceRadius)))];
        tiger._SwordFencePatterns = [Fence("Triangles", stride: 3), Fence("Ring", stride: 2), Fence("Star", stride: 4)];
        tiger.ThunderManagerPoint = Point(Center + Vector3.UnitY * SkyHeight);

        // Every pattern has strikes within a rod's reach.
        Transform left = Point(At(-28, 8.5f)), right = Point(At(28, 8.5f)), farLeft = Point(At(-80, 9)), farRight = Point(At(80, 9));
        tiger._ThunderPatterns =
        [
            new("Both rods", IntervalTime: 3.2f, [null, left, right]),
            new("Chase", IntervalTime: 4, [farRight, null, null, farLeft]),
            new("Sweep", IntervalTime: 1.5f, [farLeft, left, Point(Center), right, farRight]),
        ];

        Transform Point(Vector3 at, float yaw = 0) => kit.Put("Locator", at, yaw).Transform;
    }

    public static void AddRods(Kit kit, BossTiger tiger)
    {
        foreach (var at in Rods)
        {
            var rod = new LightningReflector
            {
                _Tiger = tiger,
                _CollectTarget = ReturnedLightning,
                _CollectRange = new Vector2(RodReach, LightningRodPiece.Height).Length(),
                // A rod that is raised at any time during a warning lasts until the strike can be collected.
                _ActiveTime = tiger._TargetThunderNoticeTime + tiger._ThunderBlankTime + 2,
            };
            kit.LightningRod(at, rod).Add(new CageDrain(rod));
        }
    }

    /// <summary>The Tiger leaps up from beyond the summit's edge, lands and roars.</summary>
    public static void WriteEntrance(StoryScript script, BossTiger tiger)
    {
        const float LeapStart = 1.6f, LeapSeconds = 1.9f, Landing = LeapStart + LeapSeconds;
        var post = tiger._TackleReturnLocators[0];
        var lair = post.PointToWorld(new Vector3(0, -17, -22));
        tiger.Transform.Position = lair;

        script.Sequence
            .Signal(0.4f, () => tiger.PlayBossVoice(tiger.AttackVoiceId))
            .Signal(LeapStart, () => tiger.Animator.Play("backJump"))
            .Signal(Landing, Land)
            .Signal(Landing + 0.8f, () => tiger.Animator.SetTrigger("Roar"))
            .Signal(Landing + 1.4f, Roar)
            .Track<CurveTrack>().At(LeapStart, LeapSeconds, new CurveClip(Curve.Linear(0, 0, LeapSeconds, 1), Leap));
        script.Roar(Landing + 1.4f).LookAt(tiger.BodyCenterLocator.Object).Wait(Landing + 3.4f).Do(() =>
        {
            tiger.Transform.Pose = post.Pose;
            tiger.BackJumpSmokeEffect.SetActive(false);
            if (!tiger.Animator.Current().IsNamed("idle")) tiger.Animator.Rebind();
        });

        void Leap(float t) => tiger.Transform.Position = Vector3.Lerp(lair, post.Position, t) + Vector3.UnitY * (52 * t * (1 - t));

        void Land()
        {
            tiger.Transform.Pose = post.Pose;
            tiger.BackJumpSmokeEffect.SetActive(true);
            BossSound.Play("SE_BOSS_05_JUMP_LAND", post);
        }

        void Roar()
        {
            var bolt = tiger.LaunchThunderController;
            bolt.StartEffect(tiger.ThunderManagerPoint.Position, bolt.Transform.Position,
                _ => tiger.LaunchThunderCastEffect.SetActive(true));
            BossSound.Play("SE_THUNDER_STRIKE", post);
            tiger.PlayBossVoice(tiger.DamageVoiceId);
        }
    }

    /// <summary>Links every sword to the one that stands a number of places further round the ring.</summary>
    static BossTigerSwordFence.Pattern Fence(string name, int stride) =>
        new(name, [.. Enumerable.Range(0, FenceCount).Select(i => new BossTigerSwordFence.LocatorPair(i, (i + stride) % FenceCount))]);

    /// <summary>
    /// Lets a rod free the partner from a cage that can't be broken any more. It only draws the lightning off: the Tiger is struck by the
    /// cage's own rod, as the reward for breaking the cage.
    /// </summary>
    sealed class CageDrain(LightningReflector rod) : Component
    {
        protected override void Step()
        {
            var isCageLive = rod._Tiger!.SwordCage.IsFinishing;
            // The other rod may have ended the cage while this one was still drawing on it.
            if (!isCageLive && rod.Object.Active) return;
            rod._CollectTarget = isCageLive ? CollectTargets.BossSwordCage : ReturnedLightning;
            rod._CanCharge = !isCageLive;
        }
    }
}
