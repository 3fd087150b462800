namespace Game;

/// <summary>A background character, whose animator cut-scenes can bind to.</summary>
public sealed class NPC : Component, IAnimatorProxy
{
    public Animator? _Animator;

    public Animator? GetAnimator() => _Animator;
}
