using static Content.Kit;

namespace Content;

public static class PlatePiece
{
    /// <summary>
    /// A pressure plate whose targets are active while it is held down. It needs a body of at least the given mass or, with mass 0, the
    /// player or the fetters.
    /// </summary>
    public static SceneObject Plate(this Kit kit, Vector3 at, float mass, params SceneObject[] opens) => kit.Put("Plate", at, 0, o =>
    {
        AddTriggerBox(o, new Vector3(0, 0.25f, 0), new Vector3(1.1f, 0.4f, 1.1f));
        kit.AddStaticMesh(o, m => m.Paper(Palette.Ink).At(0, 0.015f, 0).Box(new Vector3(1.5f, 0.05f, 1.5f), 0.02f));
        var stone = o.Child("Stone", s => kit.AddSharedMesh(s, mass > 0 ? "PlateForThings" : "PlateForPeople", m =>
        {
            m.Paper(kit.Palette.Stone * 1.1f).At(0, 0.05f, 0).Box(new Vector3(1.26f, 0.1f, 1.26f), 0.03f);
            m.Lacquer(kit.Palette.Accent).At(0, 0.1f, 0).Prism(mass > 0 ? 4 : 12, 0.34f, 0.015f);
        }).CastsShadow = false);
        var glow = kit.AddGlow(o, "PlateGlow", m => SpiritShapes.AddRing(m.At(0, 0.05f, 0, new Vector3(0, 45, 0)), 1, 0.14f, 0.04f, 4));
        // An object held by the magnet does not press the plate, but its exit still counts.
        AdvancedTriggerEvent OnContact(ContactKind kind, string name) => new()
        {
            Trigger = kind,
            OnlyPlayer = mass <= 0,
            OnlyFetters = mass <= 0,
            RequireMass = mass,
            EffectiveEvenOnBeingGrabbed = kind == ContactKind.Exit,
            SendEvent = name,
        };
        var machine = o.Add<StateMachine>(m =>
        {
            m.State("Up", OnContact(ContactKind.Enter, "PRESSED")).On("PRESSED", "Press");
            m.State("Press", PlaySound(o, "SE_MAP_PLATE"), SendEventTo(Activate, opens), new ActivateObject { Object = glow }).Then("Held");
            // The stone sinks in the state that listens, or a load that only brushes the plate would leave unnoticed.
            m.State("Held", OnContact(ContactKind.Exit, "LEFT"), MoveLocal(stone, new Vector3(0, -0.045f, 0), seconds: 0.15f))
                .On("LEFT", "Lift");
            // Check briefly for another object that is still on the plate.
            m.State("Lift", OnContact(ContactKind.Enter, "PRESSED"), new WaitTime { Seconds = 0.2f, FinishEvent = "FREE" })
                .On("PRESSED", "Held").On("FREE", "Release");
            m.State("Release", SendEventTo(Deactivate, opens), new ActivateObject { Object = glow, Active = false },
                MoveLocal(stone, Vector3.Zero, seconds: 0.3f)).Then("Up");
        });
        kit.AddDropTarget(o, Vector3.UnitY * 0.1f, hover: 0.5f, ringRadius: 0.95f,
            held => machine.ActiveState == "Up" && IsLoad(held, mass));
    });

    /// <summary>The fetters would also press a plate for heavy things, but they are only carried past it.</summary>
    static bool IsLoad(Grabbable held, float mass) =>
        held.Object.Layer == Const.LayerFetters ? mass <= 0 : mass > 0 && held._Rigidbody.Mass >= mass;
}
