namespace Content;

/// <summary>One row of a sound table.</summary>
public sealed class SoundRow
{
    /// <summary>One ID, or a range like "SE_STEP_[01-04]" whose sounds are variations with different seeds.</summary>
    public string Id = "";

    /// <summary>The score; see <see cref="SoundRecipe"/>.</summary>
    public string[] Play = [];
    public bool Loop;

    /// <summary>Stereo with baked reverb, for music and other non-positional sounds.</summary>
    public bool Stereo;

    /// <summary>Decibels relative to its family's loudness.</summary>
    public float Level;

    /// <summary>Whether it is ducked while a jingle plays.</summary>
    public bool Ducks = true;
    public string? Template;

    /// <summary>Of a voice: 10 for comments in passing, 20 for talks, 30 in cut-scenes, 40 for damage, 50 for death.</summary>
    public int Priority;

    /// <summary>Colours a voice and the speaker's face.</summary>
    public Mood Mood;

    /// <summary>Moves the mouth at random instead of by the syllables; for cries.</summary>
    public bool RandomLips;
    public int[] Tags = [];
}

/// <summary>Builds the game's sounds from the tables <c>sounds*.json</c>.</summary>
public static class SoundTables
{
    /// <summary>An ID's prefix selects its mixer group and its loudness in decibels.</summary>
    static readonly (string Prefix, Const.SoundGroup Group, float Loudness)[] Families =
    [
        ("BGM_", Const.SoundGroup.BGM, -26),
        ("VO_", Const.SoundGroup.Voice, -21),
        ("SE_UI_", Const.SoundGroup.SystemSE, -26),
        ("SE_ENV_", Const.SoundGroup.SE, -37),
        ("SE_", Const.SoundGroup.SE, -21),
    ];

    /// <summary>Distance attenuation presets, in metres. Voices are quieter behind the speaker.</summary>
    static readonly SoundManager.SoundSourceTemplate[] Templates =
    [
        new("Default", new RollOff(3, 80)),
        new("Footstep", new RollOff(2, 30)),
        new("Voice", new RollOff(5, 100, RearGain: 0.6f)),
        new("Boss", new RollOff(14, 300)),
    ];

    static readonly PerGame<Dictionary<string, SoundResourceSO>> Cache = new(() => []);

    static IEnumerable<SoundResourceSO> All => Tables.Names.Where(n => n.StartsWith("sounds", StringComparison.Ordinal)).Select(Get);

    public static void SetUp(SoundManager manager)
    {
        // Loud enough to be heard over the music, and short enough for every word to stay clear.
        manager._Snapshots[nameof(Const.SoundEnvironment.IndoorWeakReverb)] = new(0.45f, 0.9f, 0.7f);
        manager._Snapshots[nameof(Const.SoundEnvironment.IndoorStrongReverb)] = new(0.7f, 2.2f, 0.5f);
        manager._SourceTemplates = Templates;
        manager._PreloadResources = [.. All];
    }

    /// <summary>A sound's length in seconds, for timing cut-scenes.</summary>
    public static float LengthOf(string id) => ClipOf(id).Length;

    public static AudioClip ClipOf(string id) => Find(id).AudioClips[0];

    /// <summary>The times at which a voice pauses between two phrases.</summary>
    public static IEnumerable<float> PausesOf(string voiceId)
    {
        const float ShortestPause = 0.05f;
        var syllables = Find(voiceId).LipSyncDataList[0].Shapes;
        return syllables.Zip(syllables.Skip(1)).Select(pair => (End: pair.First.Time + pair.First.Length, Next: pair.Second.Time))
            .Where(gap => gap.Next - gap.End > ShortestPause).Select(gap => gap.End);
    }

    static SoundResourceSO.Data Find(string id) => All.FirstOrDefault(table => table.Contains(id))?.Get(id)
        ?? throw new KeyNotFoundException($"There is no sound \"{id}\".");

    public static SoundResourceSO Get(string name)
    {
        if (Cache.Value.TryGetValue(name, out var cached)) return cached;
        var table = new SoundResourceSO();
        foreach (var row in JsonTable.ReadRows<SoundRow>($"{name}.json", Tables.Text(name)))
            foreach (var id in new GroupId(row.Id).GetIds() ?? [row.Id])
            {
                try
                {
                    table.List.Add(Make(id, row));
                }
                catch (InvalidDataException error)
                {
                    Log.Error($"{name}.json, {error.Message}");
                }
            }
        Cache.Value.Add(name, table);
        return table;
    }

    static SoundResourceSO.Data Make(string id, SoundRow row)
    {
        var family = Array.Find(Families, f => id.StartsWith(f.Prefix, StringComparison.Ordinal));
        if (family.Prefix == null) throw new InvalidDataException($"{id} has no known prefix.");

        var recipe = new SoundRecipe(id, row.Play, row.Loop, row.Stereo, row.Mood);
        var isVoice = family.Group == Const.SoundGroup.Voice;
        var lips = new LipSyncData { Shapes = [.. recipe.LipShapes] };
        if (row.Mood != Mood.Calm) lips.Emotions = [new(row.Mood.ToString(), 0.8f, 0, 1, BlendInTime: 0.15f, BlendOutTime: 0)];
        var lipFlag = row.RandomLips ? Const.SoundFunctions.RandomLipSync : Const.SoundFunctions.LipMotionPlayer;
        return new SoundResourceSO.Data
        {
            Id = id,
            Group = family.Group,
            Tags = row.Tags,
            VoicePriority = row.Priority,
            Functions = isVoice ? lipFlag : row.Ducks ? Const.SoundFunctions.DuckingTarget : 0,
            AudioClips = isVoice ? [Clip(english: false), Clip(english: true)] : [Clip(english: false)],
            LipSyncDataList = isVoice ? [lips, lips] : [],
            SourceTemplateName = row.Template ?? (isVoice ? "Voice" : null),
        };

        AudioClip Clip(bool english) =>
            new(id, recipe.Length, () => recipe.Render(family.Loudness + row.Level, english), row.Stereo);
    }
}
