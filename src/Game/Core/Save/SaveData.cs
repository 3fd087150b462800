using System.Reflection;

namespace Game;

/// <summary>A record that is serialised as a whole.</summary>
public abstract class SaveData
{
    /// <summary>Copies every field from another record of the same type.</summary>
    public void OnDeserialize(SaveData stored)
    {
        foreach (var field in GetType().GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
            field.SetValue(this, field.GetValue(stored));
    }
}
