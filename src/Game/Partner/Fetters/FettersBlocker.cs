namespace Game;

/// <summary>A trigger that stops the fetters dead and cuts the tether that holds them.</summary>
public sealed class FettersBlocker : Component
{
    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Get<Fetters>() is not { } fetters) return;
        if (fetters.Grabbable.IsBeingGrabbed)
            Player.Instance.ForcedEndGrab(fetters.Grabbable, playSE: true, vibrate: true, forceResetPointer: false);
        fetters.Rigidbody.Reset();
    }
}
