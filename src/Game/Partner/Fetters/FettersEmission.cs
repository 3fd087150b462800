namespace Game;

/// <summary>Copies the fetters' emission mode into the integer "Mode" of the animator it runs on.</summary>
public sealed class FettersEmission : StateBehaviour
{
    static readonly NameHash Mode = "Mode";

    Animator? _animator;
    Fetters? _fetters;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        _animator = animator;
        if (_fetters != null) return;
        _fetters = Partner.Instance.Fetters;
        _fetters.OnChangeEmissionEvent += OnChangeEmissionMode;
    }

    public override void OnDestroyed()
    {
        _fetters?.OnChangeEmissionEvent -= OnChangeEmissionMode;
        _fetters = null;
    }

    void OnChangeEmissionMode(int mode) => _animator.Alive()?.SetInt(Mode, mode);
}
