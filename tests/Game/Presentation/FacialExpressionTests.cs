/*
 * Lays facial clips beside one voice clip that lasts from second 2 to second 6, builds the
 * sequence through a director, and reads the baked expression back from the voice clip itself.
 */
using CommonTracks;
using SoundTracks;

namespace Tests;

public sealed class FacialExpressionTests : EngineFixture
{
    readonly Sequence _sequence = new();
    readonly TLSoundPlayVoice _voice = new();
    readonly TLChangeFacialExpressionTrack _faces;

    public FacialExpressionTests()
    {
        _sequence.Track<TLSoundPlayVoiceTrack>().At(2, 4, _voice);
        _faces = _sequence.Track<TLChangeFacialExpressionTrack>();
    }

    [Fact]
    public void Overlapping_facial_clips_are_baked_in_track_order_as_fractions_of_the_voice()
    {
        _faces.At(3, 1, new TLChangeFacialExpression { _Emotion = "Sad", EaseIn = 0.2f, EaseOut = 0.3f })
            .At(1, 2, new TLChangeFacialExpression { _Emotion = "Joy", _Intensity = 1 })
            .At(6, 1, new TLChangeFacialExpression { _Emotion = "Angry" });
        Build();
        // Sad runs from 3 to 4, so it covers (3 - 2) / 4 = 0.25 to 0.5 of the voice. Joy starts
        // early and is clipped to 0. Angry starts at 6, just as the voice ends, and is left out.
        Assert.Equal([new("Sad", 0.5f, 0.25f, 0.5f, 0.2f, -0.3f), new("Joy", 1, 0, 0.25f, 0, 0)], _voice._FacialExpression!.EmotionList);
    }

    [Fact]
    public void An_empty_track_keeps_an_earlier_bake_and_one_without_overlap_clears_it()
    {
        _voice.SetFacialData(new FacialExpression());
        Build();
        Assert.NotNull(_voice._FacialExpression);

        // This clip ends at 2, where the voice begins, and merely touching is no overlap.
        _faces.At(0, 2, new TLChangeFacialExpression());
        Build();
        Assert.Null(_voice._FacialExpression);
    }

    void Build() => SceneObject.Create("Scene").Add(new Director { Sequence = _sequence }).Build();
}
