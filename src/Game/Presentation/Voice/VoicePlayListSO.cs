namespace Game;

/// <summary>A timed script of voices: entries that start at given times, each a chain of voices with gaps between them.</summary>
public sealed class VoicePlayListSO : SOReorderableList<VoicePlayListSO.Data, VoicePlayListSO.DataList>
{
    /// <summary>A voice ID or ID range, and the seconds of silence before it.</summary>
    public readonly record struct Request(float IntervalTime, [property: Names(Named.Voice)] string? SoundId);

    public sealed class RequestList : List<Request>
    {
        public static RequestList? FromArray(Request[]? requests) => requests is { Length: > 0 } ? [.. requests] : null;
    }

    public sealed class Data
    {
        public string? Id;

        /// <summary>Seconds from the start of the play list.</summary>
        public float StartTime;
        public RequestList? Requests;
    }

    public sealed class DataList : List<Data>;

    public DataList _List = [];

    /// <summary>The terms for the subtitles.</summary>
    public ScreenText Text = ScreenText.Line;

    public override DataList List => _List;
    public override void SetList(DataList list) => _List = [.. list];

    public static VoicePlayListSO CreatePlayListSO(string? soundId, float startTime) => Create([new Request(0, soundId)], startTime);

    public static VoicePlayListSO? CreatePlayListSO(RequestList? reqList, float startTime) =>
        reqList is { Count: > 0 } ? Create(reqList, startTime) : null;

    public static VoicePlayListSO? CreatePlayListSO(string?[] soundIds, float intervalTime, float startTime) =>
        CreatePlayListSO(RequestList.FromArray([.. soundIds.Select((id, i) => new Request(i == 0 ? 0 : intervalTime, id))]), startTime);

    static VoicePlayListSO Create(RequestList requests, float startTime) =>
        new() { _List = [new Data { Id = requests[0].SoundId, StartTime = startTime, Requests = requests }] };
}
