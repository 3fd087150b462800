namespace Content;

/// <summary>A feeling that colours a voice and shows on a face. Its name is also the face's emotion in lip-sync data.</summary>
public enum Mood { Calm, Happy, Joy, Sad, Angry, Stern, Resolved, Afraid, Surprised, Pain, Shy, Curious, Asleep }

/// <summary>How a mood colours speech. Pitch, syllable length and breath are factors on the speaker's own.</summary>
/// <param name="Melody">How far the pitch varies between syllables, as a fraction.</param>
/// <param name="Fall">How far the pitch sinks over the line; negative rises.</param>
/// <param name="Vibrato">The depth of the voice's tremble.</param>
sealed record Prosody(float Pitch, float SyllableLength, float Melody, float Fall, float Vibrato, float Breath)
{
    public static Prosody Of(Mood mood) => mood switch
    {
        Mood.Happy => new(1.12f, 0.92f, Melody: 0.12f, Fall: 0.02f, Vibrato: 0.008f, Breath: 0.8f),
        Mood.Sad => new(0.88f, 1.25f, Melody: 0.035f, Fall: 0.2f, Vibrato: 0.016f, Breath: 2.4f),
        Mood.Angry => new(0.96f, 0.88f, Melody: 0.11f, Fall: 0.24f, Vibrato: 0.004f, Breath: 0.5f),
        Mood.Stern => new(0.9f, 1.04f, Melody: 0.03f, Fall: 0.16f, Vibrato: 0.002f, Breath: 0.6f),
        Mood.Resolved => new(0.96f, 0.95f, Melody: 0.08f, Fall: 0.22f, Vibrato: 0.004f, Breath: 0.7f),
        Mood.Afraid => new(1.18f, 0.85f, Melody: 0.05f, Fall: -0.06f, Vibrato: 0.035f, Breath: 2.8f),
        Mood.Surprised => new(1.2f, 0.95f, Melody: 0.1f, Fall: -0.16f, Vibrato: 0.008f, Breath: 1.4f),
        _ => new(1, 1, Melody: 0.07f, Fall: 0.14f, Vibrato: 0.008f, Breath: 1),
    };
}
