/*
 * Builds a stone toad that throws one rock over and over. Its state machine alternates between
 * Aim, where LockOn follows a victim with a beam, and Spit, which shoots the rock at the position
 * LockOn stored last. When the rock breaks, a callback revives it and resets its pose, and LockOn
 * does not aim again until the rock is idle. Deactivate leads to Asleep, from where Activate
 * returns to Aim.
 */
using static Content.Kit;

namespace Content;

/// <summary>
/// Nearer compares both distances. Player and Partner each rule out the other by treating its
/// distance as infinite.
/// </summary>
public enum RockAim { Nearer, Player, Partner }

public static class RockThrowerPiece
{
    /// <summary>
    /// The beam lasts this long, and the charge effect is half a second shorter.
    /// </summary>
    const float LockOnSeconds = 3;

    /// <summary>
    /// The front is towards negative Z. The modelled mouth takes its height from here too, so the
    /// rock appears in the opening.
    /// </summary>
    static readonly Vector3 Mouth = new(0, 2.5f, -1.5f);

    /// <summary>
    /// A stone toad that locks on to whoever is within range of its front, and spits a rock. It spits the next one 2.5 s after that has
    /// broken. Deactivation puts it to sleep, activation wakes it.
    /// </summary>
    public static SceneObject RockThrower(
        this Kit kit, Vector3 at, float yaw, RockAim aim = RockAim.Nearer, float range = 25, bool isAwake = true) =>
        kit.Put("RockThrower", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, 1.5f, 0.9f), new Vector3(3.2f, 3, 2.6f));
            kit.AddStaticMesh(o, m => AddToad(m, kit.Palette));
            var mouth = o.Child("Mouth", c => c.Transform.LocalPosition = Mouth);
            var rock = ThrownRockModel.Build(mouth.Child("Rock"));
            var beam = TargetBeamModel.Build(mouth);
            var charge = ScrapEffects.AddCharge(mouth.Child("Charge"), radius: 2, LockOnSeconds - 0.5f);
            o.Add<GimmickActivator>();
            o.Add<StateMachine>(m =>
            {
                var target = m.Var<Vector3>("Target");
                m.State("Start").Then(isAwake ? "Aim" : "Asleep");
                m.State("Asleep").On(Activate, "Aim");
                m.State("Aim", new LockOn { Rock = rock, Beam = beam, Charge = charge, Aim = aim, Range = range, StoreTarget = target })
                    .Then("Spit");
                m.State("Spit", PlaySound(mouth, "SE_BOSS_04_MOTION_ROCK_THROW"), new BossDragonShootRock
                {
                    RockObject = rock.Object,
                    ShootTargetPos = target,
                    ShootForce = ThrownRockModel.ThrowImpulse,
                    RockDamage = 15,
                }).Then("Aim");
                // This applies in whichever state the toad is. If it interrupts Aim, LockOn.Exit
                // clears away the beam and the charge.
                m.On(Deactivate, "Asleep");
            });
            rock._OnBroken = () =>
            {
                rock.Revive();
                rock.Transform.LocalPose = Pose.Identity;
            };
        });

    static void AddToad(MeshBuilder m, Palette palette)
    {
        var stone = palette.Stone * 1.15f;
        m.Paper(palette.Stone * 0.75f).At(0, 0, 0.5f).Prism(8, 2.3f, 0.4f, 0.08f);
        m.Paper(stone).At(0, 1.5f, 0.9f).Sphere(1.6f, 10).At(0, 2.6f, 0.2f).Sphere(1.3f, 10);
        m.Paper(Palette.Ink).At(0, Mouth.Y, -0.7f, FaceFront).Prism(10, 0.9f, 0.45f);
        SpiritShapes.AddRing(m.Lacquer(Palette.Red).At(0, Mouth.Y, -1.1f, FaceFront), 1, 0.4f, 0.25f, 12);
        foreach (var side in Sides)
        {
            m.Paper(stone).At(side * 0.85f, 3.6f, -0.1f).Sphere(0.5f, 8).At(side * 1.5f, 0.95f, 1.2f).Sphere(0.85f, 8)
                .At(0, 0, 0).Tube([new(side * 1.1f, 1.9f, 0), new(side * 1.55f, 1.2f, -0.4f), new(side * 1.2f, 0.4f, -0.9f)], 0.32f);
            m.Lacquer(Palette.Gold, glow: 0.3f).At(side * 0.9f, 3.66f, -0.42f).Sphere(0.27f, 6);
        }
    }

    /// <summary>Waits for the rock and for a victim in range, then shows the target beam and stores where it ends.</summary>
    sealed class LockOn : FsmAction
    {
        public BossDragonRock Rock = null!;
        public BossTargetBeamController Beam = null!;
        public ParticleSystem Charge = null!;
        public RockAim Aim;
        public float Range;
        /// <summary>
        /// The Spit state reads the same variable as its target.
        /// </summary>
        public Var<Vector3> StoreTarget;

        public override void LateStep()
        {
            // Once finished, the beam is inactive, which looks the same as not having started.
            // Without this check the action could lock on a second time.
            if (IsFinished) return;
            if (!Beam.IsActive)
            {
                // While the last rock is still in flight or broken, nobody is targeted.
                if (Rock.CurrentState == BossDragonRock.State.Idle) TryLockOn();
                return;
            }
            // The target is followed every frame, so the rock goes to where the victim stood when
            // the beam ended, and can be dodged by moving on.
            StoreTarget.Value = BossTarget.Of(Beam.IsPlayerTarget).Position;
            Beam.UpdateBeam(Clock.Delta);
            if (!Beam.IsActive) Finish();
        }

        /// <summary>
        /// Runs after a finished lock-on as well as an interrupted one, so neither effect outlives
        /// the Aim state.
        /// </summary>
        public override void Exit()
        {
            Beam.StopBeam();
            Charge.StopEmitting();
        }

        void TryLockOn()
        {
            var toPlayer = Aim == RockAim.Partner ? float.PositiveInfinity : DistanceInFront(BossTarget.Player);
            var toPartner = Aim == RockAim.Player ? float.PositiveInfinity : DistanceInFront(BossTarget.Partner);
            // If nobody qualifies, both distances are infinite and this returns as well. With a
            // range of 25, a player at 12 m and a partner at 9 m, the partner is chosen; a tie
            // also goes to the partner.
            if (MathF.Min(toPlayer, toPartner) > Range) return;
            Beam.ShootBeam(toPlayer < toPartner, LockOnSeconds, 1 << Const.LayerDefault | 1 << Const.LayerPartner, hideWaveEffect: false);
            // LateStep returns right after this method, so the beam gets its first update here,
            // with no time passing.
            Beam.UpdateBeam(0);
            Charge.Play();
        }

        float DistanceInFront(Transform target)
        {
            var local = Beam.Transform.PointToLocal(target.Position);
            // This is the straight distance and not just the depth: a target at (3, 0, -4) is 5 m
            // away, while one at (3, 0, 4) is behind and never chosen.
            return local.Z < 0 ? local.Length() : float.PositiveInfinity;
        }
    }
}
