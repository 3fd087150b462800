using static Game.GradualHitEffectData;

namespace Content;

/// <summary>What the partner shows and says when she is hurt or carried.</summary>
static class PartnerVoices
{
    const int MaxHitPoints = 100;

    /// <summary>Hits of up to this much damage only make her flinch.</summary>
    const int LightDamage = 15;

    /// <summary>She is heavily wounded below the first number of hit points, and lightly below the second.</summary>
    const int HeavyWoundBelow = 25, LightWoundBelow = 50;

    /// <summary>The ID range of both variations of one of her lines.</summary>
    public static string Line(string name) => $"VO_P0001_{name}_[01-02]";

    /// <summary>Has her say either variation of a line at once.</summary>
    public static void Cry(string name) =>
        Partner.Instance.VocalizationController.PlayVoice(new GroupId(Line(name)).Get(), ScreenText.Line);

    public static void Add(Partner partner)
    {
        partner._RemainHPEffects = [Wound(2, HeavyWoundBelow), Wound(1, LightWoundBelow), Wound(0, MaxHitPoints + 1)];
        partner._PartnerHitEffects =
        [
            Hit(LightDamage, "Common_DamageLow", "DamageLow"),
            Hit(LightWoundBelow, "Common_DamageHeavy", "DamageHeavy"),
            Hit(int.MaxValue, "Common_DamageFatal", "DamageHeavy"),
        ];
        partner._ToPlayerDamageReactionVoiceList = [Voice("PlayerHurt")];
        partner._BondDamageReactionVoiceList = [Voice("BondHurt")];
        // The player's own hit already has its sound, and she is not the one who should flash.
        partner._ToPlayerDamageReactionMask = Partner.DamageReactionMask.Voice;
        partner._DeathVoicePlayList = [Line("Death")];
        partner._RemoveHandVoiceId = Line("RemoveHand");
        partner._NoOperationVoice = "VO_P0001_Idle";

        partner._FettersHitVoice = Line("FettersHit");
        partner._FettersThrowVoice = Line("FettersThrow");
        partner._FettersMoveFlavorVoice = Line("FettersFly");
        partner._FettersHighSpeedFlavorVoice = Line("FettersFast");
        partner._FettersStaggerScreamVoice = Line("FettersScream");
        // Above walking pace, or she would stagger all the way through a map.
        partner._FettersStaggerSpeedThreshold = 5;
        partner._ClothesSoundId = "SE_PTN_CLOTHES_[01-03]";
        partner._ClothesSoundSpeedThreashold = 0.015f;
    }

    static GradualHPEffectData Wound(int level, int below) =>
        new() { HP = below, AnimParam = AnimatorParameter.Int(PartnerAnimator.Wound, level, 0) };

    /// <summary>The sound of a hit on her comes from <see cref="PlayerRig"/>, also while she can't react.</summary>
    static GradualHitEffectData Hit(int maxDamage, string trigger, string voice) => new()
    {
        Damage = maxDamage,
        AnimParam = AnimatorParameter.Trigger(trigger),
        VoiceList = [Voice(voice), Voice("DamageWounded", maxHitPoints: HeavyWoundBelow)],
        OtherVoiceList = [Voice("DamageBoss")],
    };

    static HitVoiceInfo Voice(string name, int maxHitPoints = MaxHitPoints) => new() { Hp = maxHitPoints, Ids = [Line(name)] };
}
