namespace Game;

/// <summary>An invisible ceiling that follows the player and limits how high the magnet can lift objects.</summary>
public sealed class MagnetCeilingLimiter : Component
{
    public ParentConstraint _ParentConstraint = null!;
    public Collider? _CeilingBlockCollider;

    Routine? _enableTimer;

    public void EnableCeilingLimiter(float magnetCeilingHeight)
    {
        _ParentConstraint.Sources.Clear();
        if (Player.IsExists)
        {
            var offset = new Vector3(0, magnetCeilingHeight, 0);
            _ParentConstraint.Sources.Add(new ConstraintSource(Player.Instance.Transform) { TranslationOffset = offset });
            _ParentConstraint.Locked = false;
        }
        else
        {
            Log.Error("Playerのインスタンスが存在しません。");
        }
        // Enable the collider a frame later, once the constraint has moved it, so that it pushes nothing on the way.
        _enableTimer?.Stop();
        _enableTimer = Timers.NextFrame(this, () => SetBlocking(true));
    }

    public void DisableCeilingLimiter()
    {
        _enableTimer?.Stop();
        _ParentConstraint.Sources.Clear();
        SetBlocking(false);
    }

    void SetBlocking(bool on)
    {
        if (_CeilingBlockCollider != null) _CeilingBlockCollider.Enabled = on;
    }
}
