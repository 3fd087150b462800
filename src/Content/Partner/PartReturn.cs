using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

public static class PartReturn
{
    /// <summary>Until she has turned to the part, and until her reaction is over.</summary>
    const float NoticeSeconds = 0.6f, ReactionSeconds = 3.7f;

    /// <summary>
    /// A beat of about four seconds in which a lost part is painted in and the partner delights in it. She also gets it back if the scene
    /// is skipped. <c>s.PlacePartner(at).ReturnPart(PartsKind.Foot).Say("…")</c>
    /// </summary>
    public static StoryScript ReturnPart(this StoryScript script, PartsKind part)
    {
        var parts = FlagOf(part);
        script.Pose($"Recover_{part}", NoticeSeconds).Wait(NoticeSeconds).Sound("SE_PTN_PART_RETURNS");
        script.Sequence.Track<PartnerPartsRecoverPlayableTrack>()
            .At(script.Time, PartnerPaint.PaintSeconds, new PartnerPartsRecoverPlayable { _Parts = parts });
        return script.Wait(ReactionSeconds)
            .Do(() => Partner.Instance.CurrentModelBinding.ChangeRecoverPartsState(parts, recover: true, inverseOther: false));
    }
}
