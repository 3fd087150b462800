/*
 * Turns facial clips into expression data on voice clips before playback, since the facial clips
 * do nothing when played.
 */
using Game;
using SoundTracks;

namespace CommonTracks;

/// <summary>Bakes its facial clips into the overlapping clips of the sequence's first voice track.</summary>
public sealed class TLChangeFacialExpressionTrack : Track<TLChangeFacialExpression>
{
    public override void Bake(Sequence sequence)
    {
        if (Clips.Count == 0 || sequence.Tracks.OfType<TLSoundPlayVoiceTrack>().FirstOrDefault() is not { } voices) return;
        // Voices without a facial clip are set to null, which replaces earlier data.
        foreach (var voice in voices.Clips.OfType<TLSoundPlayVoice>()) voice.SetFacialData(ExpressionFor(voice));
    }

    FacialExpression? ExpressionFor(TLSoundPlayVoice voice)
    {
        FacialExpression? expression = null;
        // Clips that merely touch do not overlap.
        foreach (var face in Clips.OfType<TLChangeFacialExpression>().Where(face => voice.Start < face.End && face.Start < voice.End))
        {
            expression ??= new FacialExpression();
            // Times become fractions of the voice: for a voice from 10 to 14, a face from 11 to 13
            // gives 0.25 and 0.75.
            expression.AddEmotionData(face.Emotion, face.Intensity, Fraction(face.Start), Fraction(face.End), face.EaseIn, -face.EaseOut);
        }
        return expression;

        float Fraction(float time) => Maths.InverseLerp(voice.Start, voice.End, time);
    }
}
