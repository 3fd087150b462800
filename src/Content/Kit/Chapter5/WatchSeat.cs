namespace Content;

public static class WatchSeatPiece
{
    /// <summary>
    /// A seal with a lamp. While the fetters lie in it, the partner faces along the yaw and looks at the statue, instead of
    /// turning to the player.
    /// </summary>
    public static SceneObject WatchSeat(this Kit kit, Vector3 at, float yaw, SceneObject watcher)
    {
        var seat = kit.Within("WatchSeat", at, yaw);
        var seal = seat.Seal(default, seat.Lamp(new(-2.4f, 0, -0.6f)));
        seal.Get<FettersPlaceWatcher>()!.Place._Constraint = FettersPlace.Constraint.DismountForward;
        var watch = seal.Child("Watch", o => o.SetActive(false));
        watch.Add(new KeepWatch(watcher.Get<Watcher>()!.Gaze.Transform));
        seal.Get<FettersPlaceWatcher>()!.Changed += watch.SetActive;
        return seal;
    }

    sealed class KeepWatch(Transform target) : Component
    {
        LookAtSystem.Handle? _lookAt;

        protected override void OnEnable()
        {
            Partner.Instance.SetTurnToPlayerEnabled(false);
            _lookAt = Partner.Instance.LookAtSystem.SetLookAt("KeepWatch", target, LookAtSystem.LayerName.MoreInterest);
        }

        protected override void OnDisable()
        {
            if (!Partner.IsExists) return;
            Partner.Instance.SetTurnToPlayerEnabled(true);
            Partner.Instance.LookAtSystem.ResetLayer(_lookAt);
        }
    }
}
