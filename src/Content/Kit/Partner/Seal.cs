using static Content.Kit;

namespace Content;

public static class SealPiece
{
    /// <summary>
    /// A round stone with a socket for the fetters. Its targets are active while the fetters lie in it, so the player cannot go on
    /// without the partner.
    /// </summary>
    public static SceneObject Seal(this Kit kit, Vector3 at, params SceneObject[] opens) => kit.Put("Seal", at, 0, o =>
    {
        // Flat, because it has no collider: she and the fetters stand on the ground below.
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).At(0, -0.1f, 0).Prism(16, 1.25f, 0.115f, 0.01f);
            FettersSocket.AddInlay(m.From(new Vector3(0, -0.005f, 0)));
        });
        var marker = kit.AddSocketMarker(o, 0.03f);
        var glow = kit.AddGlow(o, "SealGlow", m => SpiritShapes.AddRing(m.At(0, 0.025f, 0), 1.08f, 0.2f, 0.03f, 32));
        var stateMachine = o.Add<StateMachine>(m =>
        {
            m.State("Empty").On("LAID", "Laid");
            m.State("Laid", new ActivateObject { Object = marker, Active = false }, new ActivateObject { Object = glow },
                PlaySound(o, "SE_MAP_FETTERS_SET_ON_GOAL"), SendEventTo(Activate, opens)).On("LIFTED", "Lifted");
            m.State("Lifted", new ActivateObject { Object = marker }, new ActivateObject { Object = glow, Active = false },
                SendEventTo(Deactivate, opens)).Then("Empty");
        });
        var place = kit.AddFettersSocket(o);
        o.Add(new FettersPlaceWatcher { Place = place, Changed = isLaid => stateMachine.Send(isLaid ? "LAID" : "LIFTED") });
    });
}

/// <summary>Reports when the fetters come to rest in a place, and when they leave it, be it by a grab, a boss or a teleport.</summary>
sealed class FettersPlaceWatcher : Component
{
    /// <summary>Fetters that move less than this, as when she gets on or off, still count as lying in the place.</summary>
    const float LeftMetres = 0.3f;

    public FettersPlace Place = null!;
    public Action<bool> Changed = null!;

    public bool IsLaid { get; private set; }

    protected override void Step()
    {
        var fetters = Partner.Instance.Fetters;
        var isNear = Vector3.Distance(fetters.Transform.Position, Place.Transform.Position) < LeftMetres;
        var isCarried = fetters.Grabbable.IsBeingGrabbed && !fetters.IsMountDelaying;
        var isLaid = Place.IsFettersExists || IsLaid && isNear && !isCarried;
        if (isLaid == IsLaid) return;
        IsLaid = isLaid;
        Changed(isLaid);
    }
}
