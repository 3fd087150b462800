namespace Game;

/// <summary>
/// For a story scene: once its object is activated, eight swords rise over a locator, wait, and dive to circle the partner.
/// </summary>
public sealed class EventSwordCage : EventObject
{
    public enum State { Appear, Wait, Surround }

    /// <summary>Shows the cage effect at the partner.</summary>
    public const string ActiveElectricCageCommand = "ActiveElectricCage";
    public const int SwordNum = 8;

    const float HoverHeight = 13, TopHeight = 22, FloatingHeight = 0.15f;

    static readonly float[] HoverX = [0, -1.5f, 1.5f, -3, 3, -4.5f, 4.5f, 6];

    public Transform _AppearLocator = null!;
    public float _AppearTime = 0.1f, _AppearIntervalTime = 0.3f, _WaitTime = 2;
    public float _CageRadius = 2, _EntrySurroundTime = 0.75f, _TimePerLap = 1.5f;
    public BossTigerSword[] _Swords = [];
    public Animator _CageEffect = null!;

    readonly SwordSquad _squad = new();
    Action<State, float>? _step;

    public SimpleStateMachine<State> StateMachine { get; } = new();

    public override void Command(string command)
    {
        if (command != ActiveElectricCageCommand)
        {
            Log.Error($"不明なコマンドです : {command}");
            return;
        }
        _CageEffect.Transform.Position = Partner.Instance.Transform.Position;
        _CageEffect.Object.SetActive(true);
        _CageEffect.SetFloat("Size", 0);
    }

    protected override void OnEnable()
    {
        _squad.Enlist(_Swords);
        StateMachine.ChangeState(State.Appear);
    }

    protected override void Step() => StateMachine.Update(_step ??= StepState);

    void StepState(State state, float time)
    {
        switch (state)
        {
            case State.Appear:
                if (time <= 0) _squad.Appear(_AppearLocator, Slots(), TopHeight, _AppearTime, FloatingHeight);
                if (_squad.HasAppeared(time)) StateMachine.ChangeState(State.Wait);
                break;
            case State.Wait:
                if (time >= _WaitTime) StateMachine.ChangeState(State.Surround);
                break;
            case State.Surround:
                if (time <= 0) _squad.BeginManoeuvre();
                _squad.StepIntoCage(_AppearLocator, Partner.Instance.Transform, _CageRadius, _EntrySurroundTime, _TimePerLap);
                break;
        }
    }

    SwordSlot[] Slots() => [.. HoverX.Select((x, i) => new SwordSlot(new Vector3(x, HoverHeight, 0), i * _AppearIntervalTime))];
}
