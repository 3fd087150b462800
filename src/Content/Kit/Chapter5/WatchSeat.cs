namespace Content;

public static class WatchSeatPiece
{
    /// <summary>
    /// A seal that faces +Z. While the fetters lie in it, the partner looks at the statue instead of turning to the player.
    /// </summary>
    public static SceneObject WatchSeat(this Kit kit, Vector3 at, SceneObject watcher, params SceneObject[] opens)
    {
        var seal = kit.Seal(at, opens);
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
