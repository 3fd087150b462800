using static Content.Kit;

namespace Content;

public static class LiftPiece
{
    /// <summary>
    /// An elevator that starts by itself, in either direction, once the fetters lie in its socket and both the partner and the player
    /// stand in its cage. With <paramref name="isPowered"/> it rises only while that is true.
    /// </summary>
    public static SceneObject Lift(this Kit kit, Vector3 at, float rise, float ahead, float yaw = 0, bool isOpenLeft = false,
        Func<bool>? isPowered = null)
    {
        // By then the screen has faded out and the riders can no longer leave.
        const float DepartureSeconds = 0.6f;
        // A player who comes back in after a ride means to fetch her, unless he stays.
        const float StayingSeconds = 5;
        var elevator = kit.Elevator(at, rise, yaw, ahead, isOpenLeft);
        elevator.Get<Elevator>()!._CageObject.Child("Riders", r =>
        {
            // Reaches out of the entrance: a player there no longer sees its posts, and thinks that he is inside.
            AddTriggerBox(r, new Vector3(0, 1, 0.4f), new Vector3(2.2f, 1.8f, 3.4f));
            kit.AddSharedMesh(r, "LiftInlay", m => FettersSocket.AddInlay(m.From(new Vector3(0, ElevatorPiece.CageFloorHeight, 0))));
            kit.AddSocketMarker(r, ElevatorPiece.CageFloorHeight + 0.035f);
            var floor = r.Child("Floor", f => f.Transform.LocalPosition = Vector3.UnitY * ElevatorPiece.CageFloorHeight);
            var place = kit.AddFettersSocket(floor, reach: 1.15f);
            WaitForBothRiders Boarding(Func<bool>? power = null, float seconds = 0.6f) =>
                new() { Place = place, IsPowered = power, Seconds = seconds, SendEvent = "ABOARD" };
            Check IsEmpty() => new(() => !place.IsFettersExists) { YesEvent = "EMPTY", EveryFrame = true };
            r.Add<StateMachine>(m =>
            {
                m.State("Below", Boarding(isPowered)).On("ABOARD", "Rise");
                m.State("Rise", Ride(Activate)).Then("Arrived");
                m.State("Arrived", Leaving()).On("LEFT", "Unloading");
                m.State("Unloading", IsEmpty(), Boarding(seconds: StayingSeconds)).On("EMPTY", "Above").On("ABOARD", "Sink");
                m.State("Above", Boarding()).On("ABOARD", "Sink");
                m.State("Sink", Ride(Deactivate)).Then("Back");
                m.State("Back", Leaving()).On("LEFT", "UnloadingBelow");
                m.State("UnloadingBelow", IsEmpty(), Boarding(isPowered, StayingSeconds)).On("EMPTY", "Below").On("ABOARD", "Rise");
            });
        });
        return elevator;

        FsmAction[] Ride(string direction) =>
            [new Call(PartnerLines.TellOfLostSpirits), SendEventTo(direction, [elevator]), new WaitTime { Seconds = DepartureSeconds }];

        static AdvancedTriggerEvent Leaving() => new() { Trigger = ContactKind.Exit, OnlyPlayer = true, SendEvent = "LEFT" };
    }

    /// <summary>
    /// Waits until the player has been in the owner's trigger for some seconds while the partner stands at the place, doesn't heal him,
    /// and no mob is near, since a player who dodges into a lift doesn't mean to leave the fight.
    /// </summary>
    sealed class WaitForBothRiders : FsmAction
    {
        const float SafeRadiusMetres = 20;

        /// <summary>A contact that has not been reported for this long has ended.</summary>
        const float ContactTimeoutSeconds = 0.1f;

        public FettersPlace Place = null!;
        public Func<bool>? IsPowered;
        public float Seconds;
        [Names(Named.Event)] public string? SendEvent;

        float _playerSeenAt, _secondsAboard;

        public override void Enter()
        {
            _playerSeenAt = float.NegativeInfinity;
            _secondsAboard = 0;
        }

        public override void OnTrigger(ContactKind kind, Collider other)
        {
            if (kind != ContactKind.Exit && other.Object.Layer == Const.LayerPlayer) _playerSeenAt = Clock.Now;
        }

        public override void Step()
        {
            var areAllAboard = Place.HasPartnerDismounted && !Partner.Instance.IsJoiningHand
                && Clock.Now - _playerSeenAt < ContactTimeoutSeconds;
            _secondsAboard = areAllAboard && IsPowered?.Invoke() != false && !IsMobNear() ? _secondsAboard + Clock.Delta : 0;
            if (_secondsAboard >= Seconds) Finish(SendEvent);
        }

        static bool IsMobNear() =>
            Map.Current?.MobSpawnerManager.CheckLivingMobAroundPoint(Player.Instance.Transform.Position, SafeRadiusMetres) == true;
    }
}
