namespace Game;

/// <summary>Lets code set the variables of a state machine.</summary>
public sealed class FsmVariableDispatcher : Component
{
    public StateMachine? _Fsm;

    public void SendInt(string variableName, int value) => Send("int", variableName, value);
    public void SendFloat(string variableName, float value) => Send("float", variableName, value);
    public void SendString(string variableName, string value) => Send("string", variableName, value);
    public void SendGameObject(string variableName, SceneObject? value) => Send("GameObject", variableName, value);
    public void SendVector3(string variableName, Vector3 value) => Send("Vector3", variableName, value);

    protected override void Start()
    {
        if (_Fsm == null) Log.Error($"{Name}のFsmVariableDispatcherにFSMが登録されていません。");
    }

    void Send<T>(string kind, string variableName, T value)
    {
        if (_Fsm == null) return;
        if (_Fsm.Variables.Find<T>(variableName) is { } variable) variable.Value = value;
        else Log.Warning($"{_Fsm.Name}に{kind}変数{variableName}がありませんでした。");
    }
}

public static class GimmickUtils
{
    /// <summary>Passes the source and amount of damage to a shield wall's state machine.</summary>
    public static void DispatchDamageToFsmVariable(SceneObject dispatcherOwner, SceneObject damageSender, float damageAmount)
    {
        if (dispatcherOwner.Get<FsmVariableDispatcher>() is not { } dispatcher) return;
        if (dispatcherOwner.Tag != Const.TagShieldWall)
        {
            Log.Error("実装が想定されていないFsmVariableDispatcherが実装されている可能性があります。"
                + $"オブジェクト名：{dispatcherOwner.Name}、タグ：{dispatcherOwner.Tag}");
            return;
        }
        // Set the object first: the state machine reacts to the damage and then reads the object.
        dispatcher.SendGameObject("CollideObject", damageSender);
        dispatcher.SendFloat("Damage", damageAmount);
    }
}
