using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Game;

/// <summary>A plain object whose timers, subscriptions or pooled items must be released explicitly.</summary>
public interface Destroyable
{
    void Destroy();
}

public static class CollectionExtension
{
    public static bool IsNullOrEmpty<T>([NotNullWhen(false)] this IEnumerable<T>? it) => it == null || !it.Any();
}

public static class DictionaryExtension
{
    public static TValue GetOrCreate<TKey, TValue>(this Dictionary<TKey, TValue> dict, TKey key) where TKey : notnull where TValue : new()
    {
        if (!dict.TryGetValue(key, out var value)) dict.Add(key, value = new TValue());
        return value;
    }
}

public static class EnumUtils
{
    /// <summary>Resizes the array to one entry for each enum member, keeping the entries that fit.</summary>
    public static void EnsureEnumArrayLength<T>([NotNull] ref T[]? array, Type enumType)
    {
        array ??= [];
        Array.Resize(ref array, Enum.GetNames(enumType).Length);
    }

    public static void SetEnumFlagsBit<T>(ref T flags, T bit, bool on) where T : unmanaged, Enum
    {
        ref var bits = ref Unsafe.As<T, int>(ref flags);
        var mask = Unsafe.As<T, int>(ref bit);
        bits = on ? bits | mask : bits & ~mask;
    }
}

public static class MemoryUtils
{
    /// <summary>Destroys the <see cref="Destroyable"/> elements, clears all entries and sets the reference to null.</summary>
    public static void SetNullCollection<T>(ref T?[]? array)
    {
        Clear(array);
        array = null;
    }

    public static void SetNullCollection<T>(ref List<T?>? list)
    {
        Clear(list);
        list = null;
    }

    public static void SetNullDestroyable<T>(ref T? it) where T : Destroyable
    {
        it?.Destroy();
        if (!typeof(T).IsValueType) it = default;
    }

    static void Clear<T>(IList<T?>? items)
    {
        for (var i = 0; i < items?.Count; i++)
        {
            (items[i] as Destroyable)?.Destroy();
            items[i] = default;
        }
    }
}

public static class StringConversionUtils
{
    public static int StringToInt(string? value, int defaultValue) =>
        int.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    public static float StringToFloat(string? value, float defaultValue) =>
        float.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    public static bool StringToBoolType(string? value) =>
        string.Equals(value, "true", StringComparison.OrdinalIgnoreCase) || string.Equals(value, "Y", StringComparison.OrdinalIgnoreCase);
}
