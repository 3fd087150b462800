using static Content.MobClips;

namespace Content;

/// <summary>The animator controllers of the mobs. All have the same states; idling, gait and strike differ by species.</summary>
static class MobAnimator
{
    /// <summary>The end state must still be playing when the gun has swung back, 0.8 s after the shot.</summary>
    const float ShootEndSeconds = 0.6f;

    static readonly Dictionary<MobSpecies, AnimatorController> Controllers = [];

    public static AnimatorController Of(MobSpecies species) =>
        Controllers.TryGetValue(species, out var known) ? known : Controllers[species] = Make(species);

    static AnimatorController Make(MobSpecies species)
    {
        var controller = new AnimatorController($"Mob{species.Name}")
            .Bools("IsLocomotion", "IsBerserkerLocomotion", "IsAtLeisure").Floats("Locomotion_Speed").Ints("PointEmissionState").Triggers(
                "Respawn", "Death", "TurnL", "TurnR", "BackStep", "LookAround", "Reaction", "Attack",
                "ShootNormalStart", "ShootFastStart", "ShootLargeStart");
        var layer = controller.Layer("Base Layer");
        var alive = layer.Group("Alive");
        var idle = alive.State("idle", species.Idle.Looping());
        var walk = alive.State("locomotion", species.Gait.Looping()).WithSpeed(static a => 0.6f + 1.4f * a.GetFloat("Locomotion_Speed"));
        var rush = alive.State("berserkerLocomotion", species.Gait.Looping()).WithSpeed(static _ => 1.9f);
        var pastime = alive.State("pastime", species.Pastime.Looping());
        layer.State("death", new AnimationClip(1.6f, FallApart)).Tagged("death");

        // Death and attacks cut in; everything else waits until the mob is standing or walking.
        alive.AnyState.To("death").When("Death").Over(0.03f).To("attack").When("Attack").Over(0.08f);
        alive.State("attack", species.Strike).To("idle");
        AddShot("Normal", extraSeconds: 0);
        AddShot("Fast", extraSeconds: 2 * species.Row.BurstInterval);
        AddShot("Large", extraSeconds: 0);

        idle.To("respawn").When("Respawn").Over(0);
        alive.State("respawn", new AnimationClip(1.7f, Unfold)).To("idle");
        var turnSeconds = species.Row.TurnToMoveInterval + 0.05f;
        AddGesture("TurnL", "turnL", new AnimationClip(turnSeconds, p => Hop(p, side: -1)));
        AddGesture("TurnR", "turnR", new AnimationClip(turnSeconds, p => Hop(p, side: 1)));
        AddGesture("BackStep", "backStep", new AnimationClip(1.4f, BackStep));
        AddGesture("LookAround", "lookAround", new AnimationClip(1.8f, LookAround));
        AddGesture("Reaction", "reaction", new AnimationClip(0.8f, Flinch));

        idle.To("berserkerLocomotion").When("IsBerserkerLocomotion").To("locomotion").When("IsLocomotion")
            .To("pastime").When("IsAtLeisure").Over(0.4f);
        pastime.To("idle").Unless("IsAtLeisure").Over(0.15f);
        walk.To("idle").Unless("IsLocomotion");
        rush.To("idle").Unless("IsBerserkerLocomotion");
        return controller;

        void AddGesture(string trigger, string state, AnimationClip clip)
        {
            alive.State(state, clip).To("idle").Over(0.08f);
            foreach (var from in new[] { idle, walk, rush, pastime }) from.To(state).When(trigger).Over(0.08f);
        }

        void AddShot(string name, float extraSeconds)
        {
            alive.AnyState.To($"shoot{name}Start").When($"Shoot{name}Start").Over(0.08f);
            alive.State($"shoot{name}Start", new AnimationClip(ShootSeconds + extraSeconds, InflateAndBlow)).To($"shoot{name}End");
            alive.State($"shoot{name}End", new AnimationClip(ShootEndSeconds, p => Bob(p, 0.03f * p.Wave()))).To("idle");
        }
    }
}
