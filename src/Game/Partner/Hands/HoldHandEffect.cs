namespace Game;

/// <summary>The flash at the partner's hand when the holding begins.</summary>
public sealed class HoldHandEffect : Component
{
    const float ShowSeconds = 1.5f;

    /// <summary>In the hand bone's space.</summary>
    public Vector3 _Offset = new(-0.04f, 0, 0);

    Routine? _hiding;

    /// <summary>Restarts the effect if it is showing.</summary>
    public void Show(Transform holdHandBone)
    {
        _hiding?.Stop();
        Object.SetActive(false);
        Transform.Position = holdHandBone.PointToWorld(_Offset);
        Object.SetActive(true);
        _hiding = Timers.After(this, ShowSeconds, () => Object.SetActive(false));
    }
}
