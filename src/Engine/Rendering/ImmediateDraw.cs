namespace Engine;

/// <summary>Draws meshes without a scene object. A call lasts for the current step only.</summary>
public static class ImmediateDraw
{
    internal readonly record struct Thing(Mesh Mesh, Matrix4x4 Place, Material Material, ValueStore? Values, int Frame);

    static readonly PerGame<List<Thing>> Things = new(() => []);

    public static void Draw(Mesh mesh, in Matrix4x4 place, Material material, ValueStore? values = null)
    {
        var things = Things.Value;
        if (things.Count > 0 && things[^1].Frame != Clock.Frame) things.Clear();
        things.Add(new Thing(mesh, place, material, values, Clock.Frame));
    }

    internal static void Draw(DrawList list, in ViewPoint view)
    {
        foreach (var thing in Things.Value)
        {
            if (thing.Frame != Clock.Frame || !view.Frustum.Sees(thing.Mesh.Bounds.Through(thing.Place))) continue;
            var distance = Vector3.Dot(thing.Place.Translation - view.Eye.Position, view.Eye.Forward);
            for (var part = 0; part < thing.Mesh.Parts.Length; part++)
            {
                ref var it = ref list.Add(thing.Mesh, part, thing.Material, thing.Values, null, distance)[0];
                it = Instance.Of(thing.Material, thing.Place);
                thing.Values?.WriteTo(ref it);
            }
        }
    }
}
