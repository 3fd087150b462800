namespace Game;

/// <summary>Fills in the exposed variables of a gimmick's state machines and sets their active state, before any of them starts.</summary>
public sealed class GimmickRoot : Component
{
    public List<GimmickEvent> EventList = [];

    public bool IsInited { get; private set; }

    public void InitFSMs()
    {
        foreach (var it in EventList)
        {
            if (it.FSM.Alive() is not { } machine)
            {
                Log.Warning($"GimmickRootのイベントにFSMが設定されていません(GameObject={Name})");
                continue;
            }
            machine.Object.SetActive(it.ActivateOnStart);
            foreach (var variable in machine.Variables.All) Fill(variable, it);
        }
        IsInited = true;
    }

    protected override void Start() => InitFSMs();

    void Fill(Variable variable, GimmickEvent from)
    {
        if (variable.Name == "") Log.Warning($"{Name}のGimmickRootに空の変数が存在します");
        else if (!variable.Exposed) return;
        else if (from.UseEventVariables.Find(v => v.Name == variable.Name && v.Type == variable.Type) is { } given)
            variable.Boxed = given.Boxed;
        else Log.Warning($"{Name}のGimmickRootに{variable.Name}が設定されていません。");
    }
}

/// <summary>One state machine of a gimmick and the values for its exposed variables.</summary>
public sealed class GimmickEvent
{
    public StateMachine? FSM;
    public bool ActivateOnStart = true;
    public List<Variable> UseEventVariables = [];
}

/// <summary>Waits until a <see cref="GimmickRoot"/> has initialised its state machines.</summary>
public sealed class WaitGimmickRootInit : FsmAction
{
    public Var<SceneObject?> Target;
    [Names(Named.Event)] public string? FinishedEvent;

    GimmickRoot? _root;

    public override void Enter()
    {
        _root = Target.Value.Alive()?.Get<GimmickRoot>();
        if (_root != null)
        {
            Step();
            return;
        }
        FsmActionUtils.LogWarning(this, "GimmickRootが見つからなかった");
        Finish();
    }

    public override void Step()
    {
        if (_root!.IsInited) Finish(FinishedEvent);
    }
}
