namespace Game;

/// <summary>
/// An invisible ceiling that follows the player and limits how high the magnet can lift objects. It blocks from below only: an object
/// that landed on top would ride along out of the magnet's reach.
/// </summary>
public sealed class MagnetCeilingLimiter : Component
{
    public ParentConstraint _ParentConstraint = null!;
    public Collider? _CeilingBlockCollider;

    readonly List<Collider> _collidersAbove = [];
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

    protected override void OnCollisionEnter(Collision collision)
    {
        if (collision.Other.Bounds.Center.Y <= Transform.Position.Y) return;
        Physics.IgnorePair(collision.Own, collision.Other);
        _collidersAbove.Add(collision.Other);
    }

    protected override void PhysicsStep()
    {
        for (var i = _collidersAbove.Count - 1; i >= 0; i--)
        {
            var collider = _collidersAbove[i];
            if (collider.IsActiveAndEnabled && collider.Bounds.Max.Y > Transform.Position.Y) continue;
            Physics.IgnorePair(_CeilingBlockCollider!, collider, ignore: false);
            _collidersAbove.RemoveAt(i);
        }
    }

    void SetBlocking(bool on)
    {
        if (_CeilingBlockCollider != null) _CeilingBlockCollider.Enabled = on;
    }
}
