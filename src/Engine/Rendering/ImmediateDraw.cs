namespace Engine;

/// <summary>Draws meshes without a scene object. A call lasts for the current step only.</summary>
public static class ImmediateDraw
{
    internal readonly record struct Command(Mesh Mesh, Matrix4x4 Matrix, Material Material, ValueStore? Values, int Frame);

    static readonly PerGame<List<Command>> Commands = new(() => []);

    public static void Draw(Mesh mesh, in Matrix4x4 matrix, Material material, ValueStore? values = null)
    {
        var commands = Commands.Value;
        if (commands.Count > 0 && commands[^1].Frame != Clock.Frame) commands.Clear();
        commands.Add(new Command(mesh, matrix, material, values, Clock.Frame));
    }

    internal static void Draw(DrawList list, in ViewPoint view)
    {
        foreach (var command in Commands.Value)
        {
            if (command.Frame != Clock.Frame || !view.Frustum.Intersects(command.Mesh.Bounds.Transformed(command.Matrix))) continue;
            var distance = Vector3.Dot(command.Matrix.Translation - view.Eye.Position, view.Eye.Forward);
            for (var part = 0; part < command.Mesh.Parts.Length; part++)
            {
                ref var instance = ref list.Add(command.Mesh, part, command.Material, command.Values, null, distance)[0];
                instance = Instance.Of(command.Material, command.Matrix);
                command.Values?.WriteTo(ref instance);
            }
        }
    }
}
