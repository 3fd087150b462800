/*
 * Builds paged texts whose pages all lie on one spot, so that a PageViewer can leaf through them.
 * BuildLicenses cuts the embedded notices into pages with NoticePages, while BuildTutorial takes a
 * fixed number of captions. Both fill _PageObjects first and then call AddPager, which adds the
 * arrows and the page counter and finishes the panel.
 */
using System.Text.RegularExpressions;

namespace Content;

/// <summary>Builds the two page viewers of the title: the third-party notices and the guide to the controls.</summary>
static partial class PageViewers
{
    const int MaxCharactersPerPage = 950;
    const int TutorialPageCount = 3;

    public static OutgameScreen BuildLicenses(MenuPanel panel, Action back)
    {
        panel.WithBoard().Heading("Main.Text.Licenses");
        panel.BackButton(back);
        panel.Instructions();
        var viewer = panel.Object.Add<License>(license =>
        {
            foreach (var notice in NoticePages())
            {
                var text = panel.Text(null, 0, 0.05f, 0.095f, width: 4.4f, Align.Start, lines: 12);
                text.Text = notice;
                text.VerticalAlign = Align.Start;
                license._PageObjects.Add(text.Object);
            }
            AddPager(panel, license, MenuPanel.FooterY);
        });
        // AddPager has set the text controller by now, inside the callback above.
        return panel.Object.Add(new OutgameScreen { _TextController = viewer._TextController });
    }

    public static void BuildTutorial(MenuPanel panel) => panel.Object.Add<Tutorial>(tutorial =>
    {
        panel.WithBoard(new Vector2(2.7f, 2.3f));
        panel.Text("Tutorial.Text.Heading", 0, 0.92f, 0.2f, width: 2.4f, color: Palette.PaleGold);
        for (var page = 1; page <= TutorialPageCount; page++)
            tutorial._PageObjects.Add(panel.Text($"Tutorial.Text.Page{page}", 0, 0, 0.16f, width: 2.45f, Align.Start, lines: 6).Object);
        AddPager(panel, tutorial, -0.93f);
    });

    /// <summary>
    /// Must come after the last page has been added, because it ends with panel.Finish.
    /// </summary>
    static void AddPager(MenuPanel panel, PageViewer viewer, float y)
    {
        viewer._BackButton = panel.Arrow("BackPage", -1, -0.55f, y, viewer.BackPage);
        viewer._NextButton = panel.Arrow("NextPage", 1, 0.55f, y, viewer.NextPage);
        viewer._CurrentPage = panel.Text(null, -0.2f, y, 0.13f, width: 0.24f, Align.End);
        viewer._MaxPage = panel.Text(null, 0.2f, y, 0.13f, width: 0.24f, Align.Start);
        panel.Literal("/", 0, y, 0.13f, width: 0.15f);
        viewer._TextController = panel.Finish();
    }

    /// <summary>THIRD-PARTY-NOTICES.md as plain text. Headings start a page; long texts and lists go on on the next.</summary>
    static List<string> NoticePages()
    {
        // The resource has to be embedded under exactly this name; otherwise the stream is null
        // and the reader's constructor throws.
        using var reader = new StreamReader(typeof(PageViewers).Assembly.GetManifestResourceStream("THIRD-PARTY-NOTICES.md")!);
        var pages = new List<string>();
        foreach (var block in MarkdownLink().Replace(reader.ReadToEnd(), "$1").Split("\n\n", StringSplitOptions.TrimEntries))
        {
            // A table loses its first two lines, the header and the separator, and yields one text
            // per library. Other blocks become a single text.
            IEnumerable<string> texts = block[0] switch
            {
                '#' => [$"<b>{block.TrimStart('#', ' ')}</b>"],
                '|' => block.Split('\n').Skip(2).Select(LibraryLine),
                _ => [WrappedLine().Replace(block, " ")],
            };
            foreach (var text in texts)
            {
                // A page of 900 characters still takes a text of 40, but one of 60 starts a new
                // page. A text is never split, even if it exceeds the limit alone. The heading
                // test comes first because there is no page to measure yet at the first block, so
                // the notices must open with a heading.
                if (block[0] == '#' || pages[^1].Length + text.Length > MaxCharactersPerPage) pages.Add(text);
                else pages[^1] += $"\n{text}";
            }
        }
        return pages;

        static string LibraryLine(string tableRow)
        {
            // Dropping empty entries removes the parts outside the outer bars, so "| A | 1 | MIT |
            // B |" gives "<b>A</b>: MIT. © B". The second column is not shown.
            var cells = tableRow.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            return $"<b>{cells[0]}</b>: {cells[2]}. © {cells[3]}";
        }
    }

    [GeneratedRegex(@"\[([^\]]+)\]\([^)]+\)")]
    private static partial Regex MarkdownLink();

    /// <summary>A line break that is not followed by the number of a list item.</summary>
    [GeneratedRegex(@"\n(?!\d\.) *")]
    private static partial Regex WrappedLine();
}
