/*
 * Switches, appends, finds, cleans out and deletes entries of an object array held in a variable.
 * Each action does its work in Run, reading the array through Items and, if it changes the
 * contents, assigning a new array back. Removal shifts later entries down, so indices stored
 * earlier may then point elsewhere.
 */
namespace Game;

/// <summary>
/// Base for actions on an object array variable. Changes are copy-on-write, so other holders of the array are unaffected.
/// </summary>
public abstract class GameObjectArrayAction : InstantAction
{
    public Var<SceneObject?[]> Array;

    protected SceneObject?[] Items
    {
        // An unset variable reads as an empty array, so the actions need no null check.
        get => Array.Value ?? [];
        set => Array.Value = value;
    }
}

public sealed class ActivateGameObjectFromArray : GameObjectArrayAction
{
    public Var<bool> SetValue, IsAll;
    public Var<int> Index;

    protected override void Run()
    {
        // IsAll takes precedence, and Index is then not checked. Null and destroyed entries are
        // skipped.
        if (IsAll.Value)
            foreach (var it in Items) it.Alive()?.SetActive(SetValue.Value);
        else if (Index.Value >= 0 && Index.Value < Items.Length) Items[Index.Value].Alive()?.SetActive(SetValue.Value);
        else FsmActionUtils.LogError(this, "配列の指定、もしくはIndexの指定が不正です");
    }
}

public sealed class GameObjectArrayAdd : GameObjectArrayAction
{
    public Var<SceneObject?> TargetObject;

    protected override void Run()
    {
        FsmActionUtils.Assert(TargetObject.Value.Alive() != null, this, "nullの変数を使用しています。");
        // Alive turns a destroyed target into null, so no dead reference is stored.
        Items = [.. Items, TargetObject.Value.Alive()];
    }
}

/// <summary>Finds an object's index. Without a target, finds the first null or destroyed entry.</summary>
public sealed class GameObjectArrayContains : GameObjectArrayAction
{
    public Var<SceneObject?> Target;
    [Names(Named.Event)] public string? IsContainedEvent, IsNotContainedEvent;
    public Var<int> Index;

    protected override void Run()
    {
        var target = Target.Value.Alive();
        // Alive makes destroyed entries compare as null: without a target, [a, destroyed, b] gives
        // 1. If nothing matches, Index becomes -1.
        Index.Value = System.Array.FindIndex(Items, it => it.Alive() == target);
        Send(Index.Value >= 0 ? IsContainedEvent : IsNotContainedEvent);
    }
}

/// <summary>Removes null, destroyed and inactive entries.</summary>
public sealed class GameObjectArrayDefrag : GameObjectArrayAction
{
    protected override void Run()
    {
        // Checked first so that a new array is made only if something has to go.
        if (!System.Array.TrueForAll(Items, IsAliveAndActive)) Items = System.Array.FindAll(Items, IsAliveAndActive);
    }

    static bool IsAliveAndActive(SceneObject? it) => it is { IsAlive: true, ActiveSelf: true };
}

public sealed class GameObjectArrayDeleteAt : GameObjectArrayAction
{
    public Var<int> Index;
    [Names(Named.Event)] public string? IndexOutOfRangeEvent;

    protected override void Run()
    {
        var index = Index.Value;
        // Index 1 of [a, b, c] leaves [a, c]. For the last index the second range is empty, which
        // is valid.
        if (index >= 0 && index < Items.Length) Items = [.. Items[..index], .. Items[(index + 1)..]];
        else Send(IndexOutOfRangeEvent);
    }
}
