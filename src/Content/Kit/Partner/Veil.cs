using static Content.Kit;

namespace Content;

public static class VeilPiece
{
    /// <summary>
    /// A curtain of violet streamers that cuts the tether when the fetters are carried into it. The player can walk through, and can
    /// catch the sinking fetters again once they are inside.
    /// </summary>
    public static SceneObject Veil(this Kit kit, Vector3 at, float width = 4, float height = 4, float yaw = 0) =>
        kit.Put("Veil", at, yaw, o =>
    {
        const float Depth = 0.5f;
        const float StreamerSpacing = 0.3f;
        var trigger = AddTriggerBox(o, Vector3.UnitY * height / 2, new Vector3(width, height, Depth));
        o.Add<FettersBlocker>();
        o.Add(new VeilGrace { Trigger = trigger });
        foreach (var side in Sides)
            o.Child("Post", p => AddSolidBox(p, new Vector3(side * (width / 2 + 0.1f), height / 2, 0), new Vector3(0.2f, height, 0.2f)));
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Sides)
            {
                var x = side * (width / 2 + 0.1f);
                m.Paper(kit.Palette.Stone * 0.8f).At(x, 0, 0).Prism(6, 0.24f, 0.25f, 0.03f);
                m.Lacquer(Palette.Ink).At(x, 0, 0).Prism(6, 0.1f, height + 0.3f).Lacquer(Palette.Gold).At(x, height + 0.3f, 0)
                    .Cone(6, 0.14f, 0.3f);
            }
            m.Lacquer(Palette.Ink).At(0, height, 0).Box(new Vector3(width + 0.7f, 0.12f, 0.12f), 0.02f);

            var count = (int)(width / StreamerSpacing);
            for (var i = 0; i < count; i++)
            {
                // Only the ends flutter: a strip of cloth as long as a tall veil would whip about.
                var x = ((i + 0.5f) / count - 0.5f) * width;
                var color = i % 2 == 0 ? DarkBall.Violet : Palette.Paper;
                var joint = m.RandomRange(1.9f, 2.5f);
                m.Paper(color, glow: 0.2f).At(x, (height + joint) / 2, 0).Box(new Vector3(0.1f, height - joint, 0.01f));
                m.At(x, joint, 0, new Vector3(90, 0, 0)).Cloth(color, 1.6f, 0.1f, 0.04f, segments: 3);
            }
        });
    });
}

/// <summary>
/// Gives the player time for a second grab: inside the veil, loose fetters sink slowly. It also deepens the trigger meanwhile. They stop
/// at its very face, so otherwise the least sway after a new grab would take them out and in again, and cut the tether a second time.
/// </summary>
sealed class VeilGrace : Component
{
    const float MarginMetres = 2.4f;
    const float SinkMetresPerSecond = 0.2f;

    public BoxCollider Trigger = null!;

    float _depth;
    Fetters? _inside;

    protected override void Wake() => _depth = Trigger.Size.Z;
    protected override void OnDisable() => Leave();

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Get<Fetters>() is not { } fetters) return;
        _inside = fetters;
        SetDepth(_depth + MarginMetres);
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (other.Get<Fetters>() is not { } fetters) return;
        var body = fetters.Rigidbody;
        fetters.IsSinking = !fetters.Grabbable.IsBeingGrabbed && !body.IsKinematic;
        if (fetters.IsSinking) body.Velocity = body.Velocity with { Y = MathF.Max(body.Velocity.Y, -SinkMetresPerSecond) };
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Get<Fetters>() == null) return;
        SetDepth(_depth);
        Leave();
    }

    void SetDepth(float depth) => Trigger.Size = Trigger.Size with { Z = depth };

    void Leave()
    {
        _inside.Alive()?.IsSinking = false;
        _inside = null;
    }
}
