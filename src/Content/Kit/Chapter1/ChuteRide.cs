using static Content.Kit;

namespace Content;

public static class ChuteRidePiece
{
    /// <summary>Far enough for her to get off on any side of the fetters without standing in the trough.</summary>
    const float RunOutMetres = 2.4f;

    /// <summary>
    /// A seal at the head of a chute. Once the fetters lie in it and the chute is whole, the partner rides them down, and her arrival
    /// activates the target.
    /// </summary>
    public static SceneObject ChuteRide(this Kit kit, Chute chute, SceneObject opens)
    {
        IDisposable? pointingHold = null;
        var ride = kit.Graph(m =>
        {
            m.State("Empty").On(Activate, "Wait");
            m.State("Wait", new Check(() => chute.IsWhole) { YesEvent = "GO", EveryFrame = true })
                .On("GO", "Mount").On(Deactivate, "Empty");
            m.State("Mount", new Call(() => pointingHold = BeginRide(m.Object)),
                new Check(KeepMounted) { YesEvent = "GO", EveryFrame = true }).On("GO", "Ride");
            m.State("Ride", new SayInBackground { TalkId = "VO_P0001_ChuteRide", When = () => m.ActiveState == "Ride" },
                PlaySound(m.Object, "SE_MAP_CHUTE"),
                new SlideDown { Chute = chute, RunOutMetres = RunOutMetres, Move = Steer }).On("ARRIVED", "Arrive");
            m.State("Arrive", new Call(() => EndRide(pointingHold)), SendEventTo(Activate, opens)).Then("Empty");
        }, "ChuteRide");
        kit.Seal(chute.Head, ride).Named("ChuteSeal");
        return ride;
    }

    static Fetters Fetters => Partner.Instance.Fetters;

    static IDisposable BeginRide(SceneObject chute)
    {
        Fetters.Grabbable.SetIgnoreFitting(true);
        return Fetters.HoldPointing(chute);
    }

    static void EndRide(IDisposable? pointingHold)
    {
        pointingHold?.Dispose();
        Fetters.Grabbable.SetIgnoreFitting(false);
        Fetters.Rigidbody.Velocity = Vector3.Zero;
        Fetters.DisablePhysicsEffect();
    }

    static bool KeepMounted()
    {
        Fetters.EnablePhysicsEffect(null);
        return Fetters.IsMountedPartner;
    }

    /// <summary>By velocity rather than by position, so that the chain and her hair follow.</summary>
    static void Steer(Vector3 position)
    {
        const float Stiffness = 20;
        KeepMounted();
        Fetters.Rigidbody.Velocity = (position + Vector3.UnitY * 0.1f - Fetters.Transform.Position) * Stiffness;
    }
}
