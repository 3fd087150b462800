/*
 * Checks the spline and the resampling of paths on points whose results can be worked out by hand.
 */
namespace Tests;

public sealed class CurveUtilsTests
{
    /// <summary>
    /// The curve is y = x(2 - x) with x = 2 * rate, so rate 0.25 gives (0.5, 0.75). A rate above 1
    /// stays at the last point.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 0.5f, 0.75f)]
    [InlineData(0.5f, 1, 1)]
    [InlineData(0.75f, 1.5f, 0.75f)]
    [InlineData(1.2f, 2, 0)]
    public void Three_points_give_a_parabola(float rate, float x, float y) =>
        Assert.Equal(new Vector3(x, y, 0), CurveUtils.SplineCurve([new(0, 0, 0), new(1, 1, 0), new(2, 0, 0)], rate));

    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void The_spline_passes_through_every_point(int count)
    {
        var points = Enumerable.Range(0, count).Select(i => new Vector3(i * i, i % 2, -i)).ToArray();
        // Rates are shared out by index, not by distance: with 5 unevenly spaced points, point 1
        // lies at 0.25.
        for (var i = 0; i < count; i++) Assert.True(Vector3.Distance(points[i], CurveUtils.SplineCurve(points, i / (count - 1f))) < 1e-4f);
    }

    [Fact]
    public void Resampling_spaces_points_evenly_and_stops_short_of_the_end()
    {
        var path = CurveUtils.Resample([new(0, 0, 0), new(8, 0, 0), new(21, 0, 0)], spacing: 4);
        Assert.Equal([0, 4, 8, 12, 16, 20], path.Select(p => (int)p.X));
        Assert.Single(CurveUtils.Resample([new(0, 0, 0), new(4.5f, 0, 0)], spacing: 10));
    }
}
