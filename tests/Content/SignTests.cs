using Content;

namespace Tests;

/// <summary>Every sign of every scene, in all six languages.</summary>
public sealed class SignTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("signs").FullName;

    public SignTests()
    {
        Startup.Begin(seed: 1, _folder);
        Log.Enabled = false;
    }

    public void Dispose()
    {
        Loop.End();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void No_translation_is_shrunk_much()
    {
        var captions = Tables.Get<CaptionSO>("captions").Dic;
        var languages = Tables.Get<LanguageSO>("languages").List;
        var small = new SortedSet<string>();
        foreach (var scene in Catalogue.SceneNames.ToArray())
            SceneObject.Create("Signs", _ =>
            {
                var before = Scenes.Active.RootObjects.ToHashSet();
                Catalogue.Scene(scene)!(Scenes.Active);
                var roots = Scenes.Active.RootObjects.Where(o => !before.Contains(o) && o.Name != "Signs").ToArray();
                foreach (var root in roots) root.SetActive(false);
                foreach (var mapping in roots.SelectMany(r => r.GetAll<TextController>()).SelectMany(t => t.TextMappings))
                {
                    var text = mapping._TextMesh;
                    if (mapping._ApplyFontOnly || text.Layout.Y <= 0) continue;
                    var sizes = languages.Select(language =>
                    {
                        text.Font = language.FontAsset;
                        text.Text = captions[mapping._CaptionId].Captions[language.CaptionIndex];
                        text.ShrinkToFit(text.AutoSizeMax > 0 ? text.AutoSizeMax : 2.4f);
                        return text.Size;
                    }).ToArray();
                    // A plaque is filled by its text, however large that is.
                    var wanted = text.AutoSizeMax > 0 ? text.AutoSizeMax : sizes[1];
                    for (var i = 0; i < sizes.Length; i++)
                        if (sizes[i] < 0.75f * wanted) small.Add($"{mapping._CaptionId} {languages[i].Id}: {sizes[i] / wanted:P0}");
                }
                foreach (var root in roots) root.Destroy();
            }).Destroy();
        Assert.True(small.Count == 0, string.Join('\n', small));
    }
}
