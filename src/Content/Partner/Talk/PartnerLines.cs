namespace Content;

/// <summary>
/// Makes the partner speak. A talk is a row of <c>talks*.json</c>. Each of her subtitles is also a talk of its own ID, in which she looks
/// at the player and says one of its variations.
/// </summary>
public static class PartnerLines
{
    /// <summary>How much longer she waits each time before she repeats advice, for players who have something else in mind.</summary>
    public const float BackOffSeconds = 10;

    const string VoicePrefix = "VO_P0001_";

    static readonly PerGame<VoiceActionSO> Table = new(LoadTalks);

    public static VoiceActionSO Talks => Table.Value;

    /// <summary>The terms for a remark or for advice, which is up only while the condition holds: that what she says is true.</summary>
    public static ScreenText Advice(Func<bool> when) => new() { IsHint = true, When = when };

    /// <summary>The terms for an answer to what the player has just done, or for an order that is due now.</summary>
    public static ScreenText Answer(Func<bool> when) => new() { IsHint = true, Level = ScreenText.Urgency.Prompt, When = when };

    /// <summary>An action that has her say a talk, with gestures if she is free. It finishes when she is done, or can't say it.</summary>
    /// <param name="about">The name of the object that she looks and points at meanwhile.</param>
    public static RequestPartnerTalkAction Say(
        string talkId, Func<bool> when, string? failedEvent = null, string? about = null) => new()
        {
            Text = Advice(when),
            Subject = about,
            ActionName = talkId,
            VoiceActionId = talkId,
            Priority = Partner.CommandPriority.TalkAction,
            RequestFailedEvent = failedEvent,
        };

    /// <summary>Whether she began the talk within the last seconds, for whatever reason.</summary>
    public static bool HasSaid(string talkId, float withinSeconds) =>
        Clock.Now < Partner.Instance.BackgroundTalkController.LastStartOf(talkId) + withinSeconds;

    /// <summary>
    /// Has her say a talk at once, without interrupting what she does. Returns false if she can't speak now, or another text is being read.
    /// </summary>
    /// <param name="about">The name of the object that she looks at meanwhile.</param>
    public static bool SayInBackground(string talkId, ScreenText text, string? about = null)
    {
        if (!ScreenTexts.Instance.CanShow(text)) return false;
        const int Priority = Partner.CommandPriority.TalkAction;
        var partner = Partner.Instance;
        var talk = partner.BackgroundTalkController;
        if (!talk.IsTalking() && (partner.VocalizationController.IsVoicePlaying || IsAboutToTalk(partner.AI))) return false;
        var outcome = talk.CheckContinueTalk(Priority, out _, Talks.Dic.GetValueOrDefault(talkId));
        if (outcome == PartnerTalkController.CheckContinueResult.AbortAll) return false;
        const PartnerTalkController.Functions Functions = PartnerTalkController.Functions.LookAt;
        return partner.PlayTalk(talkId, lookHighPriority: false, onEndTalk: null, Functions, Priority, text, about);
    }

    /// <summary>Call this before the player travels by lift or warp stone, which releases the spirits that he holds.</summary>
    public static void TellOfLostSpirits()
    {
        if (Array.Exists(Player.Instance.Hands, static hand => hand.HoldSpirit != null))
            SayInBackground("VO_P0001_SpiritLeft", Answer(ScreenText.Always));
    }

    /// <summary>A queued talk command could not start if a background talk took its place.</summary>
    static bool IsAboutToTalk(PartnerAI queue)
    {
        for (var i = 0; i < queue.CommandQueue.Count; i++)
            if (queue.CommandQueue[i].FirstCommand is PartnerCommandTalk) return true;
        return false;
    }

    static VoiceActionSO LoadTalks()
    {
        var subtitles = Tables.Get<SubtitleSO>("subtitles").List.Where(row => row.Id.StartsWith(VoicePrefix, StringComparison.Ordinal));
        // Authored rows come last, so they win.
        return new VoiceActionSO { _List = [.. subtitles.Select(SingleLineTalk), .. Tables.Get<VoiceActionSO>("talks").List] };
    }

    static VoiceActionSO.Data SingleLineTalk(SubtitleSO.Data subtitle)
    {
        var count = subtitle.Variations.Count;
        var line = new VoiceActionSO.Setting
        {
            VoiceId = count > 1 ? $"{subtitle.Id}_[01-{count:00}]" : $"{subtitle.Id}_01",
            AnimTrigger = "VoAction_Explain",
            LookAtTargetType = VoiceActionSO.LookAtTargetType.Player,
        };
        return new VoiceActionSO.Data
        {
            Id = subtitle.Id,
            DiscardInterrupted = true,
            KeepTalkByThreatAction = true,
            SettingLists = [new() { Settings = [line] }],
        };
    }
}
