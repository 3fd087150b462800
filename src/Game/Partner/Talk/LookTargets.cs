namespace Game;

/// <summary>Registers objects of a map under IDs that the partner's lines can name as their look target.</summary>
public sealed class LookTargetList : Component
{
    public sealed record LookTarget(string ObjectID, Transform? Target);

    const string NoTargetWarning = "注視対象が設定されていません。";

    public LookTarget[] _LookTargets = [];

    protected override void Start()
    {
        if (!Partner.IsExists)
        {
            Log.Warning("パートナーが存在していません。");
            return;
        }
        if (_LookTargets.Length == 0) Log.Warning(NoTargetWarning);
        foreach (var entry in _LookTargets)
        {
            if (string.IsNullOrEmpty(entry.ObjectID)) Log.Warning("ObjectIDが設定されていません。");
            else if (entry.Target.Alive() is not { } target) Log.Warning(NoTargetWarning);
            else Partner.Instance.BackgroundTalkController.AddLookTargetList(entry.ObjectID, target);
        }
    }
}

/// <summary>Sets what the partner looks at when nothing more important holds her attention. An unset target clears it.</summary>
public sealed class SetPartnerTargetProxy : InstantAction
{
    public Var<SceneObject?> Target;

    protected override void Run() =>
        Partner.Instance.LookAtSystem.SetLookAt(Owner.Name, Target.Value.Alive()?.Transform, LookAtSystem.LayerName.Base);
}

/// <summary>Follows another transform, so that a look or aim target can be redirected without changing who refers to it.</summary>
public sealed class TargetProxy : Component
{
    Transform? _overrideTarget, _defaultTarget;

    public void SetDefaultTarget(Transform? target) => _defaultTarget = target;

    /// <summary>Overrides the default target; null returns to it.</summary>
    public void SetCurrentTarget(Transform? target) => _overrideTarget = target;

    public Transform? GetCurrentTarget() => _overrideTarget.Alive() ?? _defaultTarget.Alive();

    protected override void Step()
    {
        if (GetCurrentTarget() is { } target) Transform.Position = target.Position;
    }
}
