using static Game.PartnerModelBinding.RecoverParts;

namespace Game;

/// <summary>A cut-scene clip that shows body parts of the partner as recovered or taken.</summary>
public sealed class PartnerPartsRecoverPlayable : Clip<PartnerPartsRecoverPlayableBehaviour>
{
    /// <summary>Used unless the table has parts for <see cref="VariableID"/>.</summary>
    public PartsKindFlag _Parts;
    public Exposed<PartsRecoverTimelineVariables> TimelineVariable;
    public string VariableID = "";
    public bool _IsRecover = true;
}

public sealed class PartnerPartsRecoverPlayableBehaviour : ClipBehaviour<PartnerPartsRecoverPlayable>
{
    PartsKindFlag _parts;

    public override void OnBuild(Director director)
    {
        _parts = Clip.TimelineVariable.Resolve(director)?.GetPartsKind(Clip.VariableID) ?? 0;
        if (_parts == 0) _parts = Clip._Parts;
    }

    public override void OnStart(ClipFrame frame)
    {
        if (_parts != 0) Partner.Instance.CurrentModelBinding.ChangeRecoverPartsState(_parts, Clip._IsRecover, inverseOther: false);
        else Log.Warning($"部位回復Partsが設定されていません。Object[{frame.Director.Name}] > Timeline[{frame.Director.Sequence?.Name}]");
    }
}

public sealed class PartnerPartsRecoverPlayableTrack : Track<PartnerPartsRecoverPlayable>;

/// <summary>Names sets of parts, so that one sequence can return different parts in different scenes.</summary>
public sealed class PartsRecoverTimelineVariables : Component
{
    public readonly record struct PartsInfo(string VariableID, PartsKindFlag Parts);

    public PartsInfo[] _PartsInfos = [];

    public PartsKindFlag GetPartsKind(string id) => id == "" ? 0 : Array.Find(_PartsInfos, info => info.VariableID == id).Parts;
}

/// <summary>Shows body parts of the partner as recovered or taken.</summary>
public sealed class PartnerPartsRecoverAction : InstantAction
{
    public PartsKindFlag Parts;
    public bool IsRecover = true;

    protected override void Run()
    {
        if (Parts == 0) FsmActionUtils.LogWarning(this, $"部位回復Partsが設定されていません。Object[{Owner.Name}]");
        else Partner.Instance.CurrentModelBinding.ChangeRecoverPartsState(Parts, IsRecover, inverseOther: false);
    }
}
