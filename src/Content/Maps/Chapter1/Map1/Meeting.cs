using CommonTracks;

namespace Content;

/// <summary>
/// The scene in which Nuri meets the gloves. It follows the prologue, and once it has been seen, it is not repeated when the map is played
/// again.
/// </summary>
static class Meeting
{
    static UserData? Slot => SaveDataManager.Instance.GetCurrentUserData();

    public static void Build(Kit kit)
    {
        var scene = StoryScene.OnCue(kit.Put("Meeting", WeightYard.Start), Write);
        // The map's own fade-in opens the scene.
        scene.Spot._UseStartFade = false;
        kit.Graph(m =>
        {
            m.State("Due?", new Check(static () => Slot is { IsMeetingDue: true }) { YesEvent = "YES" }).On("YES", "Enter");
            m.State("Enter", new IsMapState { YesEvent = "READY" }).On("READY", "Play");
            m.State("Play", scene.Play("DONE")).On("DONE", "Seen");
            m.State("Seen", new Call(SaveSeen));
        }, "MeetingStart");
    }

    static void SaveSeen()
    {
        Slot!.IsMeetingDue = false;
        SaveDataManager.Instance.SaveCurrentUserData();
    }

    static void Write(StoryScript s)
    {
        s.Wait(0.6f).Say("VO_MEETING_Nobody_01", "VoAction_Sad")
            .Say("VO_MEETING_Gloves_01", "VoAction_Surprised", Mood.Surprised, Mood.Curious);

        // One voice with two subtitles.
        const string Chained = "VO_MEETING_Chained_01";
        s.Sequence.Track<TLChangeDisplayingSubtitleTrack>()
            .At(s.Time + SoundTables.LengthOf(Chained) * 0.55f, 0.1f, new() { _BaseId = Chained, _SubtitleId = "VO_MEETING_Chained_02" });
        s.Say(Chained, "VoAction_Explain", Mood.Sad, Mood.Resolved)
            .Say("VO_MEETING_CarryMe_01", "VoAction_Offer", Mood.Resolved, Mood.Happy);
        s.Sound("SE_MAP_HOLD_HAND_SUCCESS");
    }
}
