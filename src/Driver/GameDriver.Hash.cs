using System.Collections;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Driver;

public sealed partial class GameDriver
{
    /// <summary>
    /// A hash of all poses, velocities, state machine states and variables, and of the store.
    /// Used to check that two runs are identical to the bit.
    /// </summary>
    public ulong Hash()
    {
        var hash = new Fnv1a();
        foreach (var scene in Scenes.All)
            foreach (var root in scene.RootObjects) Add(ref hash, root);
        foreach (var variable in Variables.Global.All) Add(ref hash, variable);
        foreach (var (key, text) in Stored.OrderBy(v => v.Key, StringComparer.Ordinal))
        {
            hash.Add(key);
            hash.Add(text);
        }
        return hash.Value;
    }

    static void Add(ref Fnv1a hash, SceneObject it)
    {
        hash.Add(it.Name);
        hash.Add(it.Active);
        hash.Add(it.Transform.LocalPosition);
        hash.Add(it.Transform.LocalRotation);
        hash.Add(it.Transform.LocalScale);
        foreach (var component in it.Components)
        {
            if (component is Body body)
            {
                hash.Add(body.Velocity);
                hash.Add(body.AngularVelocity);
            }
            if (component is not StateMachine machine) continue;
            hash.Add(machine.ActiveState);
            foreach (var variable in machine.Variables.All) Add(ref hash, variable);
        }
        foreach (var child in it.Transform.Children) Add(ref hash, child.Object);
    }

    static void Add(ref Fnv1a hash, Variable variable)
    {
        hash.Add(variable.Name);
        AddValue(ref hash, variable.Boxed);
    }

    static void AddValue(ref Fnv1a hash, object? value)
    {
        if (value is not string && value is IEnumerable many)
            foreach (var one in many) AddValue(ref hash, one);
        else
            hash.Add(value switch
            {
                SceneObject it => it.Path,
                float number => BitConverter.SingleToInt32Bits(number).ToString(CultureInfo.InvariantCulture),
                IFormattable plain => plain.ToString(null, CultureInfo.InvariantCulture),
                _ => value?.ToString(),
            });
    }

    struct Fnv1a()
    {
        public ulong Value = 14695981039346656037;

        public void Add(ReadOnlySpan<byte> bytes)
        {
            foreach (var b in bytes) Value = (Value ^ b) * 1099511628211;
            Value = (Value ^ (uint)bytes.Length) * 1099511628211;
        }

        public void Add(string? text) => Add(MemoryMarshal.AsBytes((text ?? "").AsSpan()));
        public void Add<T>(T value) where T : unmanaged => Add(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));
    }
}
