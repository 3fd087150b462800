using static Content.RivalModel;

namespace Content;

/// <summary>Applies what the Rival's clips cannot reach through bones: his height and size, his cracks, and his warning signs.</summary>
[Runs(Late = LateOrder.StateMachines)]
sealed class RivalVisuals : Component
{
    static readonly NameHash Sink = RivalClips.Sink, Shrink = RivalClips.Shrink, WarningCurve = RivalClips.Warning;
    static readonly NameHash LowHealth = RivalAnimator.LowHealth;

    public BossRival Rival = null!;
    public Renderer Figure = null!;
    public SceneObject WeakPoint = null!, Warning = null!;

    protected override void LateStep()
    {
        var animator = Rival.Animator;
        if (!animator.Object.Active) return;
        var size = Maths.Lerp(1, 0.02f, animator.GetFloat(Shrink));
        var feet = Maths.Lerp(FloatHeight, 0, animator.GetFloat(Sink));
        animator.Transform.LocalPosition = Vector3.UnitY * Maths.Lerp(CenterHeight, feet, size);
        animator.Transform.LocalScale = new Vector3(Scale * size);
        Figure.Values.Set("_Cracks", animator.GetFloat(LowHealth));
        Rival._ArrowShield._BarrierEffect.Transform.LocalScale = new Vector3(size);
        WeakPoint.SetActive(Rival.State == BossBase.BossState.Down);
        Warning.SetActive(animator.GetFloat(WarningCurve) > 0.5f);
    }
}
