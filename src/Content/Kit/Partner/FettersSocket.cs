namespace Content;

/// <summary>The socket that seals, lifts and panels share.</summary>
public static class FettersSocket
{
    /// <summary>
    /// Adds a trigger that draws released fetters to the object's origin from within the reach, and the place that reports them.
    /// </summary>
    public static FettersPlace AddFettersSocket(this Kit kit, SceneObject o, float reach = 1.45f)
    {
        var socket = o.Child("Socket");
        var trigger = socket.Add(new SphereCollider { Center = Vector3.UnitY * 0.5f, Radius = reach, IsTrigger = true });
        return kit.AddFettersPlace(socket, trigger);
    }

    /// <summary>The same with a trigger of any shape. Carried fetters glide to a point above the object's origin.</summary>
    internal static FettersPlace AddFettersPlace(this Kit kit, SceneObject socket, Collider trigger)
    {
        var fit = socket.Add(new FitGrabbable { _MyTriggerCollider = trigger, _FitTargetName = "Fetters" });
        kit.AddDropTarget(socket, Vector3.UnitY * 0.05f, hover: 0.55f, ringRadius: 0.85f, fit);
        return socket.Add(new FettersPlace { _FitGrabbable = fit });
    }

    /// <summary>A black disc with a golden ring.</summary>
    internal static void AddInlay(MeshBuilder m)
    {
        const float RingWidth = 0.03f;
        m.Lacquer(Palette.Ink).Prism(16, 1, 0.03f, 0.01f);
        // From afar, the ring fades into the disc before it breaks into dashes.
        m.Lacquer(Palette.Gold).UnderJoints(Palette.Ink, RingWidth).At(0, 0.034f, 0);
        SpiritShapes.AddFlatRing(m, 0.72f, RingWidth, 24);
    }

    /// <summary>The glowing marker that shows where the fetters belong.</summary>
    internal static SceneObject AddSocketMarker(this Kit kit, SceneObject o, float height) => o.Child("Sign", s =>
    {
        s.Transform.LocalPosition = new Vector3(0, height, 0);
        kit.AddEmissiveMesh(s, "Seal", m =>
        {
            for (var i = 0; i < 4; i++)
            {
                m.At(Maths.Polar(i * 90, 0.5f), new Vector3(0, i * 90, 0)).Box(new Vector3(0.34f, 0.02f, 0.1f), 0.008f);
            }
        });
    });
}
