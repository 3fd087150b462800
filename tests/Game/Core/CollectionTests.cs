/*
 * Checks the helpers for tables, lists, enums and text conversion on small values, without
 * starting the game.
 */
namespace Tests;

public sealed class CollectionTests
{
    sealed class Lamp : Destroyable
    {
        public bool IsOut;
        public void Destroy() => IsOut = true;
    }

    /// <summary>
    /// Two rows share the id "A", and the later one with chapter 2 replaces the first. TryGet
    /// reports a missing id with false, where Get throws.
    /// </summary>
    [Fact]
    public void The_last_row_of_an_id_counts_and_a_missing_one_is_an_error()
    {
        var maps = new MapSO { _List = [new() { Id = "A", ChapterNo = 1 }, new() { Id = "A", ChapterNo = 2 }] };
        Assert.Equal(2, maps.Get("A").ChapterNo);
        Assert.False(maps.TryGet("B", out _));
        Assert.Throws<KeyNotFoundException>(() => maps.Get("B"));
    }

    [Fact]
    public void Dropping_a_list_destroys_what_it_holds()
    {
        var lamp = new Lamp();
        List<object?>? list = ["a", lamp, null];
        // A second reference to the list shows that its entries are cleared as well, not only the
        // variable. The list keeps its length of 3.
        var same = list;
        MemoryUtils.SetNullCollection(ref list);
        Assert.Null(list);
        Assert.True(lamp.IsOut);
        Assert.Equal([null, null, null], same);
    }

    /// <summary>
    /// The array is cut to the three entries that the enum calls for and keeps its leading values.
    /// Setting or clearing one flag leaves the others, here One, alone.
    /// </summary>
    [Fact]
    public void Arrays_and_flags_follow_their_enums()
    {
        int[]? levels = [1, 2, 3, 4];
        EnumUtils.EnsureEnumArrayLength(ref levels, typeof(Const.CostumeType));
        Assert.Equal([1, 2, 3], levels);

        var buttons = Button.Grip | Button.One;
        EnumUtils.SetEnumFlagsBit(ref buttons, Button.Grip, false);
        EnumUtils.SetEnumFlagsBit(ref buttons, Button.Two, true);
        Assert.Equal(Button.One | Button.Two, buttons);
    }

    /// <summary>
    /// A text counts only as a whole, so "12a" gives the default 5 and not 12. 99999999999 is too
    /// large for an int but fine as a float. Yes is recognised as "TRUE" and "y", and null is no.
    /// </summary>
    [Theory]
    [InlineData("12", 12, 12f, false)]
    [InlineData("12a", 5, 5f, false)]
    [InlineData("1.5", 5, 1.5f, false)]
    [InlineData("99999999999", 5, 99999999999f, false)]
    [InlineData("TRUE", 5, 5f, true)]
    [InlineData("y", 5, 5f, true)]
    [InlineData(null, 5, 5f, false)]
    public void Texts_become_values_or_their_defaults(string? text, int whole, float number, bool yes) =>
        Assert.Equal((whole, number, yes), (
            StringConversionUtils.StringToInt(text, 5),
            StringConversionUtils.StringToFloat(text, 5),
            StringConversionUtils.StringToBoolType(text)));

    sealed record Step(int Height);

    sealed class StepList : SOList<Step>;

    [Fact]
    public void A_list_table_appends_its_files_in_order()
    {
        var steps = new StepList();
        steps.Read("first", """[{ "Height": 3 }, { "Height": 1 }]""");
        steps.Read("second", """[{ "Height": 2 }]""");
        Assert.Equal([3, 1, 2], steps.ToArray().Select(step => step.Height));
        // The count is one past the last valid index.
        Assert.Throws<ArgumentOutOfRangeException>(() => steps.Get(steps.GetCount()));
    }
}
