using CommonTracks;
using static Game.PartnerModelBinding.RecoverParts;

namespace Content;

static partial class Course
{
    /// <summary>A lever takes all four parts from the partner and plays a scene in which they return one by one.</summary>
    static void Mending(Kit kit)
    {
        var scene = StoryScene.OnCue(kit.Put("MendingScene", new(0, 0, 3)), script =>
        {
            script.PlacePartner(new(0, 0, 2));
            foreach (var part in Enum.GetValues<PartsKind>()) script.ReturnPart(part);
            script.Sequence.Track<TLChangeFacialExpressionTrack>()
                .At(script.Time, 0.8f, new TLChangeFacialExpression { _Emotion = "Surprised", _Intensity = 0.8f, EaseOut = 0.2f })
                .At(script.Time + 0.8f, 2, new TLChangeFacialExpression { _Emotion = "Shy", _Intensity = 1, EaseIn = 0.2f });
            // Whole again, she is free of her chain for a moment.
            script.Sequence.Track<FettersChainFadeOutTrack>().At(script.Time, 2, new FettersChainFadeOut());
            script.Say("VO_P0001_Mended_01", pose: "VoAction_Heart").Wait(1).Do(() => Partner.Instance.Fetters.Reset());
        });

        var flag = kit.Flag(new(3.3f, 0, 7));
        var all = PartsKindFlag.Foot | PartsKindFlag.Arm | PartsKindFlag.Heart | PartsKindFlag.Eye;
        var mending = kit.Graph(m =>
        {
            m.State("Wait").On(Kit.Activate, "Mend").On(Kit.Deactivate, "Mend");
            m.State("Mend", [new PartnerPartsRecoverAction { Parts = all, IsRecover = false }, .. scene.Play("OVER")]).On("OVER", "Whole");
            m.State("Whole", Kit.SendEventTo(Kit.Activate, flag)).Then("Wait");
        }, "Mending");
        kit.Lever(new(2, 0, 2.6f), yaw: 15, mending);
    }
}
