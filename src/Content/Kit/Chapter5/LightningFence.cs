using static Content.Kit;

namespace Content;

public static class LightningFencePiece
{
    const float Height = 3;

    /// <summary>A low wall with arcs above it, which bars the route for good.</summary>
    public static SceneObject LightningFence(this Kit kit, Vector3 from, Vector3 to) => Build(kit, from, to, isGate: false);

    /// <summary>A fence with golden pylons whose arcs go out while it is active. The route crosses it with "from" on the left.</summary>
    public static SceneObject LightningGate(this Kit kit, Vector3 from, Vector3 to) => Build(kit, from, to, isGate: true);

    static SceneObject Build(Kit kit, Vector3 from, Vector3 to, bool isGate) =>
        kit.Put(isGate ? "LightningGate" : "LightningFence", (from + to) / 2, Maths.LookRotation(to - from).Yaw() - 90, o =>
        {
            var length = Vector3.Distance(from, to);
            var size = new Vector3(length, Height, 0.3f);
            kit.AddStaticMesh(o, m =>
            {
                if (!isGate)
                {
                    m.Paper(Palette.Ink).At(0, -0.03f, 0).Box(new Vector3(length, 0.1f, 0.3f));
                    kit.Palette.Style.AddWall(m.From(default), kit.Palette, length, height: 0.8f);
                }
                AddPylons(m, length, isGate);
            });
            var field = o.Child("Field", f =>
            {
                if (isGate) GimmickParts.AddKinematicBox(f, Vector3.UnitY * Height / 2, size);
                else AddSolidBox(f, Vector3.UnitY * Height / 2, size);
                var arcs = f.Child("Arcs", a => a.Transform.LocalPosition = Vector3.UnitY * (isGate ? Height / 2 : Height - 0.8f));
                arcs.AddShadowlessMesh(kit.SharedMesh($"Arcs {length} {isGate}", m => AddArcs(m, length, isGate)), SpiritElement.Shine);
                arcs.Add<ArcFlicker>();
            });
            if (!isGate) return;
            GimmickParts.AddOnOffStateMachine(o,
                on: [PlaySound(o, "SE_MAP_FENCE_OUT"), new ActivateObject { Object = field, Active = false }],
                off: [new ActivateObject { Object = field }]);
        });

    static void AddPylons(MeshBuilder m, float length, bool isGate)
    {
        foreach (var side in Sides)
        {
            var x = side * length / 2;
            m.Lacquer(isGate ? Palette.Gold : Palette.Ink * 1.3f).At(x, -0.1f, 0)
                .Prism(6, isGate ? 0.24f : 0.16f, Height + (isGate ? 1.4f : 0.5f), top: 0.2f);
            for (var y = 0.45f; y < Height; y += 0.7f) m.Lacquer(Palette.Paper).At(x, y - 0.05f, 0).Cone(6, 0.3f, 0.16f);
        }
    }

    static void AddArcs(MeshBuilder m, float length, bool isGate)
    {
        var corners = new Vector3[(int)(length / 0.45f) + 2];
        foreach (var y in isGate ? (float[])[-1.05f, -0.35f, 0.35f, 1.05f] : [-0.35f, 0.35f])
        {
            for (var i = 0; i < corners.Length; i++)
                corners[i] = new Vector3(((float)i / (corners.Length - 1) - 0.5f) * length, y + m.RandomRange(-0.2f, 0.2f), 0);
            m.Paint(isGate ? Palette.PaleGold : Lightning.Violet, glow: 1).Tube(corners, isGate ? 0.045f : 0.02f, 3);
        }
    }

    /// <summary>Flips one mesh of arcs through its four symmetries, which reads as a new discharge each time.</summary>
    sealed class ArcFlicker : Component
    {
        const float FlipsPerSecond = 7;

        protected override void Step()
        {
            var flip = (int)(Clock.Now * FlipsPerSecond);
            Transform.LocalRotation = Maths.Euler(flip % 2 * 180, flip / 2 % 2 * 180, 0);
        }
    }
}
