namespace Game;

/// <summary>Sends an event when the partner starts one of the listed voices or, in the other mode, any voice that is not listed.</summary>
public sealed class PartnerVoiceListener : FsmAction
{
    public enum Mode { Target, Other }

    /// <summary>A voice ID, a range of them, or all voices of a talk.</summary>
    public sealed class CheckId
    {
        public enum IdType { SoundId, VoiceActionId }

        public IdType Type;
        public string Id = "";

        string[]? _idList;

        public bool Initialize()
        {
            _idList = null;
            if (string.IsNullOrEmpty(Id)) return false;
            if (Type == IdType.SoundId) _idList = Expand(Id);
            else if (GameManager.Instance.VoiceActionSO.TryGet(Id, out var talk))
                _idList = [.. talk.SettingLists.SelectMany(list => list.Settings).SelectMany(setting => Expand(setting.VoiceId))];
            return _idList != null;
        }

        public bool ContainsId(string id)
        {
            if (_idList != null || Initialize()) return _idList!.Contains(id);
            Log.Error("[PlayVoiceListener] ボイスチェックの初期化に失敗しました。");
            return false;
        }

        static string[] Expand(string id) => new GroupId(id).GetIds() ?? [id];
    }

    public Mode CheckMode;
    public CheckId[] CheckIds = [];
    [Names(Named.Event)] public string? PlayedEvent;

    VocalizationController? _voice;

    public override void Enter()
    {
        if (!Partner.IsExists)
        {
            FsmActionUtils.LogError(this, "パートナーが存在しないため初期化に失敗しました。");
            Finish();
            return;
        }
        _voice = Partner.Instance.VocalizationController;
        _voice.PlayVoiceListener += OnVoice;
        foreach (var check in CheckIds)
            if (!check.Initialize()) FsmActionUtils.Assert(false, this, "IDが設定されていないか、GameManagerが存在しません。");
    }

    public override void Exit() => _voice?.PlayVoiceListener -= OnVoice;

    void OnVoice(string id, SoundManager.Handle handle)
    {
        if (CheckIds.Length > 0 && Array.Exists(CheckIds, check => check.ContainsId(id)) == (CheckMode == Mode.Target)) Finish(PlayedEvent);
    }
}
