namespace Game;

public sealed class PartnerBow : Component
{
    public Animator? Animator;
}

public sealed class PartnerArrow : Component
{
    public SceneObject? _ArrowModel;
    public Body? _Rigidbody;
    public Collider? _Collider;

    public Transform? Tip;

    /// <summary>Freezes the arrow and disables its collider.</summary>
    public void Stop()
    {
        if (_Rigidbody != null) _Rigidbody.Enabled = false;
        if (_Collider != null) _Collider.Enabled = false;
    }

    public void ShowArrow(bool isShow, bool immediately) => _ArrowModel?.SetActive(isShow);
}
