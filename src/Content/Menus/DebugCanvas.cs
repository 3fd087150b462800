/*
 * Assembles debugging pages on two hosts: a canvas with its own manager, and a tab inside an
 * existing menu panel. Build creates the canvas first, because each page is a child panel of it,
 * and passes the finished pages to the manager in list order. BuildMenuPage makes three child
 * pages and then adds the component for the tab as a whole.
 */
namespace Content;

/// <summary>Builds the debug canvas and the option menu's debug tab. Both remove themselves before a player can see them.</summary>
public static class DebugCanvas
{
    const int LogRows = 8;

    public static void Build(SceneObject o)
    {
        var canvas = new MenuPanel(o.Child("Canvas"));
        o.Add(new DebugManager
        {
            _Canvas = canvas.Object.Transform,
            _PartnerLog = o.Child("PartnerLog").Add<DebugLog>(),
            _SoundLog = o.Child("SoundLog").Add<DebugLog>(),
            _Pages =
            [
                Page(p => new DebugPageBuildInfo { _BuildInfo = Row(p, 0) }),
                Page(p => new DebugPageLog { _LogTexts = [.. Enumerable.Range(0, LogRows).Select(i => Row(p, i))] }),
                Page(_ => new DebugPageActionAndLookAt()),
                Page(p => new DebugPageVoiceAction { _LogText = Row(p, 0), _ActionStatusText = Row(p, 1) }),
                Page(p => new DebugPageMapJump { _MapName = Row(p, 0) }),
                Page(p => new DebugPageHeadGesture { Result = Row(p, 0), Angle = Row(p, 1) }),
                Page(_ => new DebugPageThreat()),
                Page(p => new DebugPageTrophyProgress { _Text = p.Text(null, 0, 0, 0.06f, width: 4, Align.Start, lines: 25) }),
            ],
        });

        // The type argument is inferred from what the callback returns, and its name becomes the
        // name of the child panel.
        T Page<T>(Func<MenuPanel, T> create) where T : DebugPage
        {
            var panel = canvas.Page(typeof(T).Name);
            return panel.Object.Add(create(panel));
        }

        // Row 0 lies at y = 1 and each further row 0.2 lower, so the last of the eight log rows is
        // at -0.4. The caption is null because the page sets the string.
        static TextMesh Row(MenuPanel page, int row) => page.Text(null, 0, 1 - row * 0.2f, 0.1f, width: 4, Align.Start);
    }

    internal static MenuDebugPage BuildMenuPage(MenuPanel panel)
    {
        panel.Object.SetActive(false);
        var page = panel.Page("MapJump");
        page.Object.Add<MenuDebugPageMapJump>(jump =>
        {
            jump._DebugMapJumpButton = page.Button("Jump", null, 0, 0, 1.4f, jump.MapJump).Object;
            // The side serves both as the step and as the sign of x: -1 puts a left arrow at -0.9
            // that steps back by one.
            foreach (var side in Kit.Sides) page.Arrow($"Step{side}", side, side * 0.9f, 0, () => jump.AddMapIDListIndex(side));
        });
        panel.Page("AreaJump").Object.Add<MenuDebugPageAreaJump>();
        panel.Page("EventView").Object.Add<MenuDebugPageEventView>();
        return panel.Object.Add<MenuDebugPage>();
    }
}
