/*
 * Boils the state of the running game down to one number, so that two runs can be compared. Hash
 * feeds the object trees, the global variables and the stored entries into a single Sum, which the
 * helpers take by ref because it is a struct and a copy would lose their additions. The order of
 * feeding is part of the result, so reordering the steps or adding a value changes the number.
 */
using System.Collections;
using System.Runtime.InteropServices;

namespace Content;

public sealed partial class GameDriver
{
    /// <summary>
    /// A number made of all poses, speeds, machine states and variables and of the store.
    /// Two runs that differ in one bit of these have different ones.
    /// </summary>
    public ulong Hash()
    {
        var sum = new Sum();
        foreach (var scene in Scenes.All)
            foreach (var root in scene.RootObjects) Add(ref sum, root);
        foreach (var variable in Variables.Global.All) Add(ref sum, variable);
        // Sorted by ordinal key, so neither the dictionary's order nor the culture affects the
        // number.
        foreach (var (key, text) in Stored.OrderBy(v => v.Key, StringComparer.Ordinal))
        {
            sum.Add(key);
            sum.Add(text);
        }
        return sum.Value;
    }

    static void Add(ref Sum sum, SceneObject it)
    {
        sum.Add(it.Name);
        sum.Add(it.Active);
        sum.Add(it.Transform.LocalPosition);
        sum.Add(it.Transform.LocalRotation);
        sum.Add(it.Transform.LocalScale);
        foreach (var component in it.Components)
        {
            if (component is Body body)
            {
                sum.Add(body.Velocity);
                sum.Add(body.AngularVelocity);
            }
            if (component is not StateMachine machine) continue;
            sum.Add(machine.ActiveState);
            foreach (var variable in machine.Variables.All) Add(ref sum, variable);
        }
        foreach (var child in it.Transform.Children) Add(ref sum, child.Object);
    }

    static void Add(ref Sum sum, Variable variable)
    {
        sum.Add(variable.Name);
        AddValue(ref sum, variable.Boxed);
    }

    static void AddValue(ref Sum sum, object? value)
    {
        // A string is itself enumerable and must stay whole. Other sequences are flattened, and an
        // empty one adds nothing.
        if (value is not string && value is IEnumerable many)
            foreach (var one in many) AddValue(ref sum, one);
        else
            sum.Add(value switch
            {
                SceneObject it => it.Path,
                float number => BitConverter.SingleToInt32Bits(number).ToString(),
                IFormattable plain => plain.ToString(null, System.Globalization.CultureInfo.InvariantCulture),
                _ => value?.ToString(),
            });
    }

    /// <summary>
    /// Create it with new Sum(); default would skip the initializer and start at zero.
    /// </summary>
    struct Sum()
    {
        public ulong Value = 14695981039346656037;

        public void Add(ReadOnlySpan<byte> bytes)
        {
            foreach (var b in bytes) Value = (Value ^ b) * 1099511628211;
            // The length marks where a value ends; without it "ab", "c" and "a", "bc" would give
            // the same sum.
            Value = (Value ^ (uint)bytes.Length) * 1099511628211;
        }

        /// <summary>
        /// Null counts as an empty text, which still changes the sum through its length step.
        /// </summary>
        public void Add(string? text) => Add(MemoryMarshal.AsBytes((text ?? "").AsSpan()));
        public void Add<T>(T value) where T : unmanaged => Add(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));
    }
}
