using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Tests;

public sealed partial class TablesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("tables").FullName;

    public TablesTests()
    {
        Startup.Begin(seed: 1, _folder);
        Log.Enabled = false;
    }

    public void Dispose()
    {
        Loop.End();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>The files of a split table load as one; each sound file is a table of its own.</summary>
    static IEnumerable<string> TableNames => Tables.Names.Where(n => !n.Contains('-') || n.StartsWith("sounds", StringComparison.Ordinal));

    static ISettingsTable Load(string name) => name.Split('-')[0] switch
    {
        "bullets" => Tables.Get<BulletParamSO>(name),
        "captions" => Tables.Get<CaptionSO>(name),
        "languages" => Tables.Get<LanguageSO>(name),
        "layers" => Tables.Get<LayerSO>(name),
        "maps" => Tables.Get<MapSO>(name),
        "mobs" => Tables.Get<MobParamSO>(name),
        "shutters" => Tables.Get<ShutterBoxSO>(name),
        "sounds" => SoundTables.Get(name),
        "subtitles" => Tables.Get<SubtitleSO>(name),
        "talks" => Tables.Get<VoiceActionSO>(name),
        "trophies" => Tables.Get<TrophySettingSO>(name),
        _ => throw new NotSupportedException($"Tell this test what kind of table {name}.json is."),
    };

    static CompiledCode[] Code => [new(typeof(Map).Assembly), new(typeof(Kit).Assembly)];

    static IEnumerable<Type> ActionsInAssembliesOf(params Type[] types) => types.SelectMany(type => type.Assembly.GetTypes())
        .Where(type => type.IsSubclassOf(typeof(FsmAction)) && !type.IsAbstract);

    static NameCheck Check() => new(
        Tables.Get<MapSO>("maps"), Tables.Get<CaptionSO>("captions"), [.. TableNames.Select(Load).OfType<SoundResourceSO>()]);

    /// <summary>Shows each mistake in full, which Assert.Empty doesn't.</summary>
    static void AssertNone(List<string> mistakes) => Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));

    [Fact]
    public void Every_name_in_tables_scenes_templates_and_code_resolves()
    {
        var check = Check();
        foreach (var name in TableNames) check.CheckTable(name, Load(name));
        check.CheckAll();
        check.CheckAnimatorNames(Code);
        AssertNone(check.Mistakes);
    }

    [Fact]
    public void Every_sound_talk_and_caption_that_code_names_exists()
    {
        string[] known =
        [
            .. TableNames.Select(Load).OfType<SoundResourceSO>().SelectMany(table => table.Dic.Keys), .. PartnerLines.Talks.Dic.Keys,
            .. Tables.Get<CaptionSO>("captions").Dic.Keys,
            .. Tables.Get<SubtitleSO>("subtitles").List.SelectMany(s => s.Variations.Select((_, i) => $"{s.Id}_{i + 1:00}")),
        ];
        var names = Code.SelectMany(c => c.Strings).Where(text => ContentName().IsMatch(text)).Distinct()
            .SelectMany(text => new GroupId(text).GetIds() ?? [text]);
        // Code completes some of them with a number or another name.
        Assert.Equal([], names.Where(name => !known.Any(id => id.StartsWith(name, StringComparison.Ordinal))));
    }

    [Fact]
    public void No_text_has_a_symbol_that_the_games_own_fonts_lack()
    {
        var engine = typeof(TextMesh).Assembly;
        var fonts = engine.GetManifestResourceNames().Where(name => name.EndsWith(".ttf", StringComparison.Ordinal))
            .Select(name => new SKFont(SKTypeface.FromStream(engine.GetManifestResourceStream(name)))).ToArray();
        var texts = Tables.Names.Select(name => Regex.Unescape(Tables.Text(name)))
            .Concat(Code.Append(new CompiledCode(engine)).SelectMany(c => c.Strings));
        var runes = texts.SelectMany(text => text.EnumerateRunes()).Distinct().Where(r => !Rune.IsControl(r) && !IsEastAsian(r));
        Assert.Equal([], runes.Where(r => !fonts.Any(font => font.ContainsGlyph(r.Value))));

        static bool IsEastAsian(Rune r) => r.Value is >= 0x3000 and < 0xD7B0 or >= 0xFF00 and < 0xFFF0;
    }

    [GeneratedRegex(@"^((SE|VO|BGM)_|\w+\.Text\.)\S+$")]
    private static partial Regex ContentName();

    [Fact]
    public void Every_action_is_used_by_some_state_machine()
    {
        var check = Check();
        check.CheckAll();
        var known = ActionsInAssembliesOf(typeof(StateMachine), typeof(Map));
        Assert.Empty(known.Except(check.Actions).Select(t => t.Name));
    }

    /// <summary>A state would wait for them for ever.</summary>
    [Fact]
    public void Actions_without_an_end_say_that_they_never_finish()
    {
        var finishing = Code.Append(new(typeof(StateMachine).Assembly)).SelectMany(code => code.CallersOf("Finish"))
            .Select(method => OutermostType(method.DeclaringType!)).ToHashSet();
        var silent = ActionsInAssembliesOf(typeof(StateMachine), typeof(Map), typeof(Kit))
            .Where(action => !BasesOf(action).Any(finishing.Contains)
            && action.GetProperty(nameof(FsmAction.NeverFinishes))!.DeclaringType == typeof(FsmAction)).Select(action => action.Name);
        Assert.True(!silent.Any(), string.Join(", ", silent));

        static IEnumerable<Type> BasesOf(Type action)
        {
            for (var type = action; type != typeof(FsmAction); type = type.BaseType!)
                yield return type.IsGenericType ? type.GetGenericTypeDefinition() : type;
        }

        // Iterators and closures are compiled into types of their own.
        static Type OutermostType(Type type) => type.IsNested && type.Name.StartsWith('<') ? OutermostType(type.DeclaringType!) : type;
    }

    [Fact]
    public void The_tables_hold_what_the_game_relies_on()
    {
        var maps = Tables.Get<MapSO>("maps");
        string[] required =
        [
            Const.MainMapID, Const.OpeningMapID, Const.EndingMapID, Const.ClearMapID,
            Const.GameOverMapID, Const.CreditMapID, Const.FirstMapID, Const.LastMapID,
        ];
        Assert.All(required, id => Assert.True(maps.Contains(id), id));
        var scored = maps.List.Where(m => m.HasScoreParam() && m.StartMapId == m.Id).ToList();
        Assert.Equal(Const.AnotherEndConditionSecretPoint, scored.Sum(m => m.SecretPointNum));
        Assert.All(scored, m => Assert.Equal(Const.MapRankMax, m.ScoreClearMsTimes.Length));
        Assert.All(scored, m => Assert.Equal(m.ScoreClearMsTimes.OrderDescending(), m.ScoreClearMsTimes));

        Assert.Equal(Enum.GetNames<Const.Language>(), Tables.Get<LanguageSO>("languages").List.Select(l => l.Id));
        Assert.All(Tables.Get<CaptionSO>("captions").List, c => Assert.True(IsTranslated(c.Captions), c.Id));
        Assert.All(Tables.Get<SubtitleSO>("subtitles").List, s => Assert.True(s.Variations.All(IsTranslated), s.Id));

        var trophies = Tables.Get<TrophySettingSO>("trophies");
        foreach (var trophy in trophies.List)
        {
            Assert.True(Tables.Get<CaptionSO>("captions").Contains($"Trophy.{trophy.Id}"), trophy.Id);
            Assert.All(trophy.ConditionIds, id => Assert.True(trophy.Type switch
            {
                TrophySettingSO.TrophyType.MapRank => maps.Contains(id),
                TrophySettingSO.TrophyType.TrophyCount => trophies.Contains(id),
                _ => true,
            }, $"{trophy.Id}: {id}"));
        }

        static bool IsTranslated(List<string>? texts) => texts?.Count == Const.LanguageNum && !texts.Contains("");
    }

    [Fact]
    public void Layers_have_their_numbers_and_collide_as_the_table_says()
    {
        Assert.All(typeof(Const).GetProperties().Where(p => p.Name.StartsWith("Layer", StringComparison.Ordinal)),
            p => Assert.True((int)p.GetValue(null)! >= 0, p.Name));
        Assert.Equal("IgnoreCasts", Layers.NameOf(Layers.IgnoreCasts));
        Assert.Equal(0, Const.LayerDefault);
        Assert.Equal(0, SceneObject.Create("Lost", o => o.Layer = Layers.IndexOf("Attic")).Layer);

        // A bullet that collided with these would be spent without hurting anybody.
        foreach (var name in new[] { "Player", "Partner", "Mob", "Boss", "BossBullet", "BossGimmick", "UI" })
            Assert.False(Layers.Collide(Const.LayerBossBullet, Layers.IndexOf(name)), name);
        foreach (var name in new[] { "Default", "PlayerCamera", "PartnerHitTrigger", "Fetters", "Spirit", "ShieldGimmick" })
            Assert.True(Layers.Collide(Const.LayerBossBullet, Layers.IndexOf(name)), name);
        Assert.All(Tables.Get<LayerSO>("layers").List, row => Assert.False(Layers.Collide(Const.LayerUI, Layers.IndexOf(row.Id)), row.Id));
    }

    sealed class Sign : Component
    {
        [Names(Named.Caption)] public string _Caption = "";
        [Names(Named.Layer)] public string[] _Layers = [];
        public GroupId _Sounds = new();
    }

    sealed class Ask : TestAction
    {
        protected override bool Test() => true;
    }

    [Fact]
    public void A_wrong_name_is_reported_with_its_location()
    {
        Catalogue.AddScene("Yard", scene => scene.Create("Gate", gate =>
        {
            gate.Child("Sign", o => o.Add(new Sign
            {
                _Caption = "Language.en",
                _Layers = ["Default", "Attic"],
                _Sounds = "SE_NONE_[1-2]",
            }));
            gate.Add<StateMachine>(m =>
            {
                m.State("Shut", new Ask { YesEvent = "OPEN", NoEvent = "STAY" }).On("OPEN", "Ajar");
                m.State("Open", new Ask { YesEvent = "OPEN" });
            });
        }));
        var check = Check();
        check.CheckAll();
        Assert.Equal(
        [
            "Yard, Gate, StateMachine, transition on \"OPEN\": there is no state \"Ajar\"",
            "Yard, Gate, StateMachine, state Shut, Ask, NoEvent: there is no Event \"STAY\"",
            "Yard, Gate, StateMachine, state Open, Ask, YesEvent: there is no Event \"OPEN\"",
            "Yard, Gate/Sign, Sign, _Layers: there is no Layer \"Attic\"",
            "Yard, Gate/Sign, Sign, _Sounds: there is no Sound \"SE_NONE_1\"",
            "Yard, Gate/Sign, Sign, _Sounds: there is no Sound \"SE_NONE_2\"",
        ], check.Mistakes.Where(m => m.StartsWith("Yard", StringComparison.Ordinal)));
    }

    [Fact]
    public void Every_row_of_every_table_can_be_read()
    {
        Loop.Begin();
        var mistakes = new List<string>();
        Log.MessageLogged += (_, text) => mistakes.Add(text);
        foreach (var name in TableNames) Load(name);
        AssertNone(mistakes);
    }

    [Theory]
    [InlineData("""[{ "Id": "A", "ChaptrNo": 1 }, { "Id": "B" }]""", "maps.json, \"A\"", "ChaptrNo")]
    [InlineData("""[{ "Id": "B" }, { "Id": "A", "PartnerDeprivedParts": "Wing" }]""", "maps.json, \"A\"", "PartnerDeprivedParts")]
    public void A_row_with_a_wrong_name_is_reported_with_file_key_and_field_and_left_out(string text, string location, string field)
    {
        var logged = "";
        Log.MessageLogged += (_, message) => logged += message;
        var maps = new MapSO();
        maps.Read("maps.json", text);
        Assert.StartsWith(location, logged);
        Assert.Contains(field, logged);
        Assert.Equal("B", Assert.Single(maps.List).Id);
    }
}
