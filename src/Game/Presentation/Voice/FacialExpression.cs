namespace Game;

/// <summary>The emotions that a cut-scene lays over one voice line.</summary>
public sealed class FacialExpression
{
    public List<LipSyncData.EmotionMarker> EmotionList { get; } = [];

    /// <summary>Start and end are fractions of the voice; blend times are in seconds, the blend-out negative.</summary>
    public void AddEmotionData(string kind, float intensity, float startTime, float endTime, float blendInTime, float blendOutTime) =>
        EmotionList.Add(new(kind, intensity, startTime, endTime, blendInTime, blendOutTime));

    /// <summary>Replaces the voice's markers. The data is shared, so they also apply to later plays of that voice.</summary>
    public void WriteToLipSyncData(LipSyncData? data)
    {
        if (data != null) data.Emotions = [.. EmotionList];
        else Log.Warning("表情データの書き込みに失敗しました。The voice has no lip-sync data.");
    }
}
