namespace Game;

/// <summary>
/// A behaviour that changes something for the length of its clip. It reverts when the clip is left or the sequence is aborted; a clip that
/// lasts to the sequence's end leaves its change in place.
/// </summary>
public abstract class RevertingClipBehaviour<TClip> : ClipBehaviour<TClip> where TClip : Clip
{
    public sealed override void OnStop(ClipFrame frame, StopReason why)
    {
        if (why is StopReason.Exit or StopReason.Abort) Revert();
    }

    protected abstract void Revert();
}

/// <summary>Switches a character's full-body IK, usually off, so that an authored pose shows unchanged.</summary>
public sealed class SetFullBodyBipedIKEnabled : Clip<SetFullBodyBipedIKEnabledBehaviour>
{
    public PlayableIKManagerResolver _IKManager = new();
    public bool _Enabled, _RevertDefault = true;
}

public sealed class SetFullBodyBipedIKEnabledBehaviour : RevertingClipBehaviour<SetFullBodyBipedIKEnabled>
{
    IKManager? _manager;
    bool _defaultValue;

    public override void OnBuild(Director director) => _manager = Clip._IKManager.GetReference(director);

    public override void OnStart(ClipFrame frame)
    {
        if (_manager.Alive()?.FBBIK is not { } ik) return;
        _defaultValue = ik.Enabled;
        ik.Enabled = Clip._Enabled;
    }

    protected override void Revert()
    {
        if (Clip._RevertDefault && _manager.Alive()?.FBBIK is { } ik) ik.Enabled = _defaultValue;
    }
}

/// <summary>Makes a character look at something.</summary>
public sealed class TLLookAtTarget : Clip<TLLookAtTargetBehaviour>
{
    /// <summary>Names the request. The look-at system ignores a request with an empty ID.</summary>
    public string _ID = "";
    public PlayableLookAtSystemResolver _Owner = new();
    public PlayableLookTransformResolver _Target = new();
}

public sealed class TLLookAtTargetBehaviour : RevertingClipBehaviour<TLLookAtTarget>
{
    LookAtSystem? _owner;
    LookAtSystem.Handle? _handle;

    public override void OnStart(ClipFrame frame)
    {
        _owner = Clip._Owner.GetReference(frame.Director);
        if (_owner == null) Log.Warning("<TLLookAtTarget> ルックアットオーナーがいません");
        _handle = _owner?.SetLookAt(Clip._ID, Clip._Target.GetReference(frame.Director), LookAtSystem.LayerName.Timeline);
    }

    protected override void Revert() => _owner.Alive()?.ResetLayer(_handle);
}

/// <summary>Mutes or enables some of the partner's sounds.</summary>
public sealed class SetPartnerSoundMask : Clip<SetPartnerSoundMaskBehaviour>
{
    public Partner.SoundFunctions _SoundMask;
    public bool _Enable, _RevertDefault = true;
}

public sealed class SetPartnerSoundMaskBehaviour : RevertingClipBehaviour<SetPartnerSoundMask>
{
    Partner.SoundFunctions _currentMask;

    public override void OnStart(ClipFrame frame)
    {
        _currentMask = Partner.Instance.CurrentSoundMask;
        if (Clip._Enable) Partner.Instance.AddSoundMask(Clip._SoundMask);
        else Partner.Instance.RemoveSoundMask(Clip._SoundMask);
    }

    protected override void Revert()
    {
        if (Clip._RevertDefault && Partner.IsExists) Partner.Instance.SetSoundMask(_currentMask);
    }
}
