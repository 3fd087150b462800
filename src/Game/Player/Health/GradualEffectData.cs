namespace Game;

/// <summary>An effect that is selected by a health or damage threshold.</summary>
public abstract class GradualEffectData
{
    public AnimatorParameter? AnimParam;
    public SceneObject? EffectRoot;

    public void ApplyTo(Animator? animator)
    {
        if (animator.Alive() is { } it && !AnimatorParameter.IsNullOrEmpty(AnimParam)) AnimParam!.ApplyTo(it);
    }
}

/// <summary>The effect for health below <see cref="HP"/>.</summary>
public sealed class GradualHPEffectData : GradualEffectData
{
    public int HP;
}

/// <summary>
/// The effect for hits of up to <see cref="Damage"/>: a sound at the impact, and a voice line chosen by remaining health.
/// </summary>
public sealed class GradualHitEffectData : GradualEffectData
{
    /// <summary>The voice lines for health up to <see cref="Hp"/>: one from each group, played in sequence.</summary>
    public sealed class HitVoiceInfo
    {
        public float Hp = 100;
        public GroupId[] Ids = [];

        string?[] _choice = [];

        /// <summary>Returns null if there is nothing to choose from. The next call reuses the array.</summary>
        public string?[]? GetRandomChoiceList()
        {
            if (Ids.Length == 0) return null;
            if (Array.Exists(Ids, static id => id.IsEmpty()))
            {
                Log.Error("id内に空欄があるためGroupIdを設定できませんでした。");
                return null;
            }
            if (_choice.Length != Ids.Length) _choice = new string?[Ids.Length];
            for (var i = 0; i < Ids.Length; i++) _choice[i] = Ids[i].GetRandom();
            return _choice;
        }
    }

    public int Damage;
    public GroupId? SEId;
    public HitVoiceInfo[] VoiceList = [];

    /// <summary>The partner's voice lines for hits by a boss.</summary>
    public HitVoiceInfo[] OtherVoiceList = [];

    public void ApplyTo(Vector3 pos, Quaternion dir, Animator? animator, VoicePlayListPlayer? voicePlayListPlayer, float? hp)
    {
        ApplyTo(animator);
        if (SEId?.IsEmpty() == false) SoundManager.Instance.Play3D(SEId.GetRandom(), new Pose(pos, dir));
        if (VoiceList.Length == 0) return;
        if (voicePlayListPlayer.Alive() is not { } player)
        {
            Log.Warning("ボイスを再生する場合はVoicePlayListPlayerを設定してください。");
            return;
        }
        if (GetHitVoice(VoiceList, hp)?.GetRandomChoiceList() is { } ids) player.Play(VoicePlayListSO.CreatePlayListSO(ids, 0, 0));
    }

    /// <summary>
    /// Returns the entry with the lowest threshold at or above the health; the first entry if there is none or the health is unknown.
    /// </summary>
    public static HitVoiceInfo? GetHitVoice(HitVoiceInfo[]? list, float? hp)
    {
        if (list is not { Length: > 0 }) return null;
        var choice = list[0];
        for (var i = 1; hp != null && i < list.Length; i++)
            if (hp <= list[i].Hp && list[i].Hp <= choice.Hp) choice = list[i];
        return choice;
    }
}
