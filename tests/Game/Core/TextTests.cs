/*
 * Follows one TextController through changes of language, overridden captions and key names. The
 * tables are loaded into a LanguageManager and a CaptionManager in a small scene, and three text
 * meshes stand for a plain caption, a caption with key names and a text that only takes the font.
 * Neither SetLanguage nor SetOverrideCaptionId is relied on to refresh the sign, so ChangeLanguage
 * is called after each before the texts are read.
 */
namespace Tests;

public sealed class TextTests
{
    [Fact]
    public void Signs_follow_the_language_and_name_the_players_keys()
    {
        using var game = GameDriver.Scene(scene =>
        {
            scene.Create("Languages", o => o.Add(new LanguageManager { _LanguageSO = Tables.Get<LanguageSO>("languages") }));
            scene.Create("Captions", o => o.Add(new CaptionManager { _CaptionSO = Tables.Get<CaptionSO>("captions") }));
        });
        // Announces the error that the unknown language at the end of the test logs.
        game.Expect("言語 xx");
        var title = Text("…");
        var pull = Text("…");
        // Shares its caption id with the title but is mapped with _ApplyFontOnly, so it must still
        // read 12 after the title has become Kostüm, though its font changes too.
        var number = Text("12");
        var sign = SceneObject.Create("Sign").Add(new TextController
        {
            TextMappings =
            [
                new() { _CaptionId = "DataSelect.Text.Costume", _TextMesh = title },
                new()
                {
                    _CaptionId = "Option.Text.MagnetTutorialText2",
                    _TextMesh = pull,
                    _FontMaterial = LanguageSO.FontMaterialType.Warning,
                },
                new() { _CaptionId = "DataSelect.Text.Costume", _TextMesh = number, _ApplyFontOnly = true },
            ],
        });

        var languages = LanguageManager.Instance;
        languages.SetLanguage(Const.Language.ja);
        sign.ChangeLanguage();
        Assert.Equal("衣装", title.Text);

        languages.SetLanguage(Const.Language.de);
        sign.ChangeLanguage();
        Assert.Equal(("Kostüm", "Gefangenes heranziehen: E\nwegschieben: Q", "12"), (title.Text, pull.Text, number.Text));
        Assert.All([title, pull, number], text => Assert.Same(languages.CurrentData!.FontAsset, text.Font));
        Assert.Same(languages.GetFontMaterial(LanguageSO.FontMaterialType.Warning), pull.Materials[0]);

        // The override is keyed by the id in the mapping, not by the mesh.
        sign.SetOverrideCaptionId("DataSelect.Text.Costume", "DataSelect.Text.Costume2");
        sign.ChangeLanguage();
        Assert.Equal("Schwarze Priesterin", title.Text);
        sign.SetOverrideCaptionId("DataSelect.Text.Costume", "");
        sign.ChangeLanguage();
        Assert.Equal("", title.Text);
        // Null takes the override away, so the caption of the mapped id returns.
        sign.SetOverrideCaptionId("DataSelect.Text.Costume", null);
        sign.ChangeLanguage();
        Assert.Equal("Kostüm", title.Text);

        // After gamepad input the texts name its buttons; buttons without a label use a localised caption.
        var controls = new Controls();
        KeyNames.Use(controls, _ => "");
        controls.Set(KeyCode.PadSouth, true);
        // GetCaption puts the key names in when it is called, so the sign needs no refresh here.
        // The no-break space keeps a button's name together on one line.
        Assert.Equal("Gefangenes heranziehen: Schultertaste\u00A0links\nwegschieben: Schultertaste\u00A0rechts",
            languages.GetCaption("Option.Text.MagnetTutorialText2"));
        Assert.Equal("Umsehen: Stick\u00A0rechts\nGehen: Stick\u00A0links", languages.GetCaption("Hint.Text.Walk"));

        languages.SetLanguage("xx");
        Assert.Contains("言語 xx はサポートされていません", game.Errors);

        static TextMesh Text(string text) => SceneObject.Create("Text").Add(new TextMesh { Text = text });
    }
}
