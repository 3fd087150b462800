/*
 * Fills each wall bay with two columns of dark lancet niches, and paints a flat bowl in front of
 * each.
 */
using static Content.KilnShapes;

namespace Content;

/// <summary>Blue-and-white walls, full of pigeonholes that each hold the same bowl.</summary>
sealed class WareHallStyle : LastHallsStyle
{
    protected override Color WallColor => Porcelain * 0.92f;

    protected override void AddBay(MeshBuilder m, Palette palette, Vector2 size, int storey)
    {
        const float RowMetres = 1.4f;
        var width = size.X * 0.36f;
        // A bay 5 high gets rows at 0.75, 2.15 and 3.55. Niches are 0.2 shorter than a row, so the
        // top one still ends below the bay's edge despite the 0.1 of slack.
        for (var y = 0.75f; y + RowMetres < size.Y + 0.1f; y += RowMetres)
            foreach (var side in Kit.Sides)
            {
                var x = side * size.X / 4;
                AddLancet(m.Paper(palette.Glaze, 0.25f).At(x, y, -0.165f), width, RowMetres - 0.2f);
                m.Paper(Porcelain, 0.25f).At(x, y, -0.18f, size: width).Face(
                    new(-0.15f, 0, 0), new(-0.32f, 0.14f, 0), new(-0.38f, 0.36f, 0), new(0.38f, 0.36f, 0), new(0.32f, 0.14f, 0),
                        new(0.15f, 0, 0));
            }
    }
}
