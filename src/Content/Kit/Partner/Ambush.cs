using static Content.Kit;

namespace Content;

public static class AmbushPiece
{
    const float RetrySeconds = 2, CarryingSeconds = 8;

    /// <summary>
    /// Sends the dark ball for the partner, once, when it is activated or else when the player has entered a box, centred on the
    /// position. It waits until she stands beside the fetters, and she asks a player who keeps carrying her to set her down. Its targets
    /// are activated when she has been pulled free.
    /// </summary>
    public static SceneObject Ambush(this Kit kit, Vector3 at, Vector3 size, params SceneObject[] opens) => kit.Put("Ambush", at, 0, o =>
        o.Add<StateMachine>(m =>
        {
            m.State("Wait", new WaitForPlayerInBox { Size = size, Seconds = 0.5f }).Then("Riding?").On(Activate, "Riding?");
            m.State("Riding?", new CheckFettersActionDoing { NoEvent = "STANDING" },
                new WaitTime { Seconds = CarryingSeconds, FinishEvent = "CARRIED" }).On("STANDING", "Kidnap").On("CARRIED", "Ask");
            m.State("Ask", new SayInBackground
            {
                TalkId = "VO_P0001_TiredHand",
                CooldownSeconds = 30,
                When = () => Partner.Instance.Fetters.Grabbable.IsBeingGrabbed,
            }).Then("Riding?");
            m.State("Kidnap", new RequestPartnerKidnappingAction
            {
                EnableRescuedFlavor = true,
                RescuedEvent = "RESCUED",
                FailedEvent = "NO_ROOM",
                KidnappedEvent = "LOST",
            }).On("RESCUED", "Rescued").On("NO_ROOM", "Retry").On("LOST", "Lost");
            m.State("Retry", new WaitTime { Seconds = RetrySeconds }).Then("Riding?");
            m.State("Rescued", SendEventTo(Activate, opens));
            m.State("Lost");
        }));
}
