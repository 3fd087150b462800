namespace Game;

/// <summary>The mouth shapes and emotions of a voice line.</summary>
public sealed class LipSyncData
{
    /// <summary>A vowel (a, i, u, e or o) with its start time and length in seconds.</summary>
    public readonly record struct Shape(float Time, float Length, char Vowel);

    /// <summary>Start and end are fractions of the voice. The blend times are seconds from them, so the blend-out is negative.</summary>
    public readonly record struct EmotionMarker(
        string Emotion, float Intensity, float StartTime, float EndTime, float BlendInTime, float BlendOutTime);

    public Shape[] Shapes = [];
    public EmotionMarker[] Emotions = [];

    /// <summary>The strongest marker of an emotion, <paramref name="time"/> seconds into a voice of the given length.</summary>
    public float EmotionWeightAt(string emotion, float time, float length)
    {
        var strongest = 0f;
        foreach (var marker in Emotions)
        {
            float sinceStart = time - marker.StartTime * length, untilEnd = marker.EndTime * length - time;
            if (marker.Emotion != emotion || sinceStart < 0 || untilEnd < 0) continue;
            var blend = MathF.Min(Ramp(sinceStart, marker.BlendInTime), Ramp(untilEnd, -marker.BlendOutTime));
            strongest = MathF.Max(strongest, marker.Intensity * blend);
        }
        return strongest;

        static float Ramp(float seconds, float blendTime) => blendTime > 0 ? Maths.SmoothStep(seconds / blendTime) : 1;
    }
}
