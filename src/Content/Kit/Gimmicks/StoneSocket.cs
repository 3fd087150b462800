using static Content.Kit;

namespace Content;

/// <summary>The value is the number of sides.</summary>
public enum StoneShape { Triangle = 3, Square = 4, Round = 14 }

public sealed record ShapedStone(SceneObject Object, StoneShape Shape)
{
    /// <summary>In play, and not yet kept by a socket.</summary>
    public bool IsLoose => Object.Active && Object.Get<Grabbable>()!.IsEnabled;
}

/// <summary>Reports when a stone has settled in a socket, and when it is taken out.</summary>
sealed class StoneSocket : Component
{
    public FitGrabbable Fit = null!;
    public StateMachine Machine = null!;
    public bool KeepsStone;
    bool _isFilled;

    protected override void Step()
    {
        var stone = Fit.LastFittedGrabbable;
        if (stone != null == _isFilled) return;

        _isFilled = stone != null;
        Machine.Send(_isFilled ? "FILLED" : "EMPTIED");
        if (stone == null || !KeepsStone) return;

        stone.IsEnabled = false;
        stone.Rigidbody.IsKinematic = true;
        stone.Get<Respawner>()?.Enabled = false;
        Enabled = Fit.Enabled = false;
    }
}

public static class StoneSocketPiece
{
    const float Radius = 0.55f, Thickness = 0.42f, PedestalHeight = 0.6f;

    /// <summary>A glazed stone. Sockets know their stone by its name, so that must be unique within the map.</summary>
    public static ShapedStone ShapedStone(this Kit kit, string name, Vector3 at, StoneShape shape) => new(kit.Put(name, at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, Thickness / 2, 0), new Vector3(0.76f, Thickness, 0.76f));
        kit.MakeGrabbable(o, mass: 10, $"{shape}Stone", m => m
            .Lacquer(ColorOf(shape), 0.15f).Prism((int)shape, Radius, Thickness, 0.05f)
            .Lacquer(Palette.Gold).At(0, Thickness * 0.4f, 0).Prism((int)shape, Radius + 0.03f, Thickness * 0.2f));
    }), shape);

    /// <summary>
    /// A pedestal whose targets are active while its stone lies on it. One that <paramref name="keepsStone"/> never lets go, which is why
    /// it refuses the stones of other puzzles, even of the same shape.
    /// </summary>
    public static SceneObject StoneSocket(
        this Kit kit, Vector3 at, float yaw, ShapedStone stone, bool keepsStone, params SceneObject[] opens) =>
        kit.Put($"{stone.Shape}Socket", at, yaw, o =>
        {
            var shape = stone.Shape;
            var seat = Vector3.UnitY * PedestalHeight;
            o.Child("Pedestal", p => AddSolidBox(p, seat / 2, new Vector3(1, PedestalHeight, 1)));
            kit.AddStaticMesh(o, m => m
                .Paper(kit.Palette.Stone * 0.8f).Prism((int)shape, Radius + 0.45f, 0.2f, 0.04f)
                .Lacquer(Palette.Ink).Prism((int)shape, Radius + 0.25f, PedestalHeight - 0.1f, 0.03f)
                .Lacquer(ColorOf(shape)).At(0, PedestalHeight - 0.1f, 0).Prism((int)shape, Radius + 0.3f, 0.1f, 0.02f));
            var sign = o.Child("Sign", s => AddSign(kit, s, shape));
            var machine = o.Add<StateMachine>(m =>
            {
                m.State("Empty").On("FILLED", "Filled");
                m.State("Filled", new ActivateObject { Object = sign, Active = false }, PlaySound(o, "SE_MAP_FETTERS_SET_ON_GOAL"),
                    SendEventTo(Activate, opens)).On("EMPTIED", "Emptied");
                m.State("Emptied", new ActivateObject { Object = sign }, SendEventTo(Deactivate, opens)).Then("Empty");
            });
            var fit = o.Add(new FitGrabbable
            {
                _MyTriggerCollider = AddTriggerBox(o, Vector3.UnitY * 1.1f, new Vector3(2, 2.2f, 2)),
                _FitTargetName = stone.Object.Name,
                _FitLocator = o.Child("Seat", s => s.Transform.LocalPosition = seat).Transform,
                _FitPosition = (true, true, true),
                _FitRotation = true,
                _FitTime = 0.6f,
            });
            kit.AddDropTarget(o, Vector3.UnitY * (PedestalHeight + Thickness), hover: 0, ringRadius: 0.95f, fit);
            o.Add(new StoneSocket { Fit = fit, Machine = machine, KeepsStone = keepsStone });
        });

    static Color ColorOf(StoneShape shape) => Color.Hex(shape switch
    {
        StoneShape.Round => "#F6EFE2",
        StoneShape.Triangle => "#E58FA0",
        _ => "#7FB2F0",
    });

    /// <summary>The outline of the missing stone turns above the socket.</summary>
    static void AddSign(Kit kit, SceneObject o, StoneShape shape)
    {
        o.Transform.LocalPosition = Vector3.UnitY * 1.4f;
        o.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 50, 0) });
        kit.AddSharedMesh(o, $"{shape}Sign", m => m.Paper(ColorOf(shape), glow: 0.8f).Tube(
            [.. Enumerable.Range(0, (int)shape)
                .Select(i => Maths.Euler(0, 0, (i + 0.5f) * 360 / (int)shape).Rotate(Vector3.UnitY * -0.45f))],
            radius: 0.06f, sides: 4, closed: true)).CastsShadow = false;
    }
}
