namespace Game;

/// <summary>Something to show from a threshold on.</summary>
public abstract class GradualEffectData
{
    public AnimatorParameter? AnimParam;
    public SceneObject? EffectRoot;

    public void ApplyTo(Animator? animator)
    {
        if (animator.Alive() is { } it && !AnimatorParameter.IsNullOrEmpty(AnimParam)) AnimParam!.ApplyTo(it);
    }
}

/// <summary>For a health below this one.</summary>
public sealed class GradualHPEffectData : GradualEffectData
{
    public int HP;
}

/// <summary>For hits of up to this damage: a sound where it struck, and a cry by how much health is left.</summary>
public sealed class GradualHitEffectData : GradualEffectData
{
    /// <summary>Cries for a health of up to this: one of each group, one after the other.</summary>
    public sealed class HitVoiceInfo
    {
        public float Hp = 100;
        public GroupId[] Ids = [];

        string?[] _choice = [];

        /// <summary>None when there is nothing to choose from. The list is filled anew by the next call.</summary>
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

    /// <summary>The partner's cries when a boss has hit her.</summary>
    public HitVoiceInfo[] OtherVoiceList = [];

    public void ApplyTo(Vector3 pos, Quaternion dir, Animator? animator, VoicePlayListPlayer? voicePlayListPlayer, float? hp)
    {
        ApplyTo(animator);
        if (SEId?.IsEmpty() == false && SoundManager.IsExists) SoundManager.Instance.Play3D(SEId.GetRandom(), new Pose(pos, dir));
        if (VoiceList.Length == 0) return;
        if (voicePlayListPlayer.Alive() is not { } player)
        {
            Log.Warning("ボイスを再生する場合はVoicePlayListPlayerを設定してください。");
            return;
        }
        if (GetHitVoice(VoiceList, hp)?.GetRandomChoiceList() is { } ids) player.Play(VoicePlayListSO.CreatePlayListSO(ids, 0, 0));
    }

    /// <summary>The entry whose health lies nearest above this one; the first when it isn't known or lies above all.</summary>
    public static HitVoiceInfo? GetHitVoice(HitVoiceInfo[]? list, float? hp)
    {
        if (list is not { Length: > 0 }) return null;
        var choice = list[0];
        for (var i = 1; hp != null && i < list.Length; i++)
            if (hp <= list[i].Hp && list[i].Hp <= choice.Hp) choice = list[i];
        return choice;
    }
}
