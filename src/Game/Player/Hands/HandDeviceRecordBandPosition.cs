namespace Game;

/// <summary>A glowing band that runs along the device and leaves a mark where it was.</summary>
public sealed class HandDeviceRecordBandPosition : Component
{
    const float PositionStartOffset = 0.2f;

    public MeshRenderer? _BandMeshRenderer;
    public Animator? _Animator;

    public void RecordAndSetTrigger(string triggerName) => RecordAndSetTrigger(Animator.Hash(triggerName));

    /// <summary>Keeps the mark where the band is, starts the band anew and lets it run.</summary>
    public void RecordAndSetTrigger(int triggerHash)
    {
        if (_BandMeshRenderer?.Values is { } values)
        {
            var kept = values.Float("_Position") - PositionStartOffset;
            values.Set("_Position", PositionStartOffset);
            values.Set("_KeepPosition", kept);
            values.Set("_OffsetCache", kept + values.Float("_OffsetCache"));
        }
        if (triggerHash != 0) _Animator?.SetTrigger(triggerHash);
    }
}
