namespace Game;

/// <summary>Drives the glowing band that travels along the device and leaves a mark at its last position.</summary>
public sealed class HandDeviceRecordBandPosition : Component
{
    const float PositionStartOffset = 0.2f;

    public MeshRenderer? _BandMeshRenderer;
    public Animator? _Animator;

    public void RecordAndSetTrigger(string triggerName) => RecordAndSetTrigger(Animator.Hash(triggerName));

    /// <summary>Records the band's position as the mark, rewinds the band and sets the animator trigger.</summary>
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
