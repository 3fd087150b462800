namespace Content;

public static class WatchSeatPiece
{
    /// <summary>
    /// A seal that faces along the yaw. While the fetters lie in it the partner looks at the statue, and doesn't turn to the player even
    /// to talk.
    /// </summary>
    public static SceneObject WatchSeat(this Kit kit, Vector3 at, float yaw, SceneObject watcher)
    {
        var seal = kit.Within("WatchSeat", at, yaw).Seal(default);
        seal.Get<FettersPlaceWatcher>()!.Place._Constraint = FettersPlace.Constraint.DismountForward;
        var watch = seal.Child("Watch", o => o.SetActive(false));
        watch.Add(new KeepWatch(watcher.Get<Watcher>()!.Gaze.Transform));
        seal.Get<FettersPlaceWatcher>()!.Changed += watch.SetActive;
        return seal;
    }

    sealed class KeepWatch(Transform target) : Component
    {
        LookAtSystem.Handle? _lookAt;
        IDisposable? _turnHold, _bodyHold;

        protected override void OnEnable()
        {
            _turnHold = Partner.Instance.HoldTurning(this);
            _bodyHold = Partner.Instance.BackgroundTalkController.HoldBody(this);
            _lookAt = Partner.Instance.LookAtSystem.SetLookAt("KeepWatch", target, LookAtSystem.LayerName.MoreInterest);
        }

        protected override void OnDisable()
        {
            _turnHold?.Dispose();
            _bodyHold?.Dispose();
            Partner.Instance.LookAtSystem.ResetLayer(_lookAt);
        }
    }
}
