namespace Game;

/// <summary>A ceiling that keeps above the player, so that the magnet lifts nothing through it.</summary>
public sealed class MagnetCeilingLimiter : Component
{
    public ParentConstraint _ParentConstraint = null!;
    public Collider? _CeilingBlockCollider;

    Routine? _closing;

    public void EnableCeilingLimiter(float magnetCeilingHeight)
    {
        _ParentConstraint.Sources.Clear();
        if (Player.IsExists)
        {
            _ParentConstraint.Sources.Add(new ConstraintSource(Player.Instance.Transform) { TranslationOffset = new Vector3(0, magnetCeilingHeight, 0) });
            _ParentConstraint.Locked = false;
        }
        else
        {
            Log.Error("Playerのインスタンスが存在しません。");
        }
        // By the next frame it is in its place, and pushes nothing on the way there.
        _closing?.Stop();
        _closing = Timers.NextFrame(this, () => SetBlocking(true));
    }

    public void DisableCeilingLimiter()
    {
        _closing?.Stop();
        _ParentConstraint.Sources.Clear();
        SetBlocking(false);
    }

    void SetBlocking(bool on)
    {
        if (_CeilingBlockCollider != null) _CeilingBlockCollider.Enabled = on;
    }
}
