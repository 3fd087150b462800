namespace Game;

/// <summary>The tentacle that holds the captured partner.</summary>
public sealed class BossGodTentacle : Component, IAnimatorProxy
{
    public Animator _Animator = null!;
    public Renderer _Renderer = null!;

    public void SetMeshVisible(bool visible) => _Renderer.Enabled = visible;
    public void StartFaintAnim() => _Animator.SetTrigger("ForceFaint1");
    public Animator GetAnimator() => _Animator;
}
