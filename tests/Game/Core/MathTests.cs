/*
 * Checks easing curves, angles, rotations and intersections against values worked out by hand. The
 * tests are independent of each other and call static helpers. Easing is imported statically, so
 * LerpByType and Clerp appear without their class. Many cases sit at the edges, such as rates
 * beyond 1, parallel lines and segments without length, where the result is a convention that
 * callers may rely on.
 */
using static Game.Easing;

namespace Tests;

public sealed class MathTests
{
    [Fact]
    public void Every_curve_leads_from_start_to_end()
    {
        // Punch is left out because LerpByType does not support it.
        foreach (var type in Enum.GetValues<Easing.Type>().Where(t => t != Easing.Type.Punch))
        {
            // The exponential curves are cut off a thousandth before their ends.
            var slack = type.ToString().EndsWith("Expo") ? 0.021f : 1e-4f;
            Assert.Equal(10, LerpByType(10, 30, 0, type), slack);
            Assert.Equal(30, LerpByType(10, 30, 1, type), slack);
        }
    }

    /// <summary>
    /// Linear clamps its rate, so 1.5 gives 1, while EaseInQuad goes on to 1.5² = 2.25. EaseOutCirc
    /// at 2.1 would take the root of 1 - 1.1², which is negative, and must give 0 instead of NaN.
    /// Back and Elastic leave the range of 0 to 1 on purpose of their shape.
    /// </summary>
    [Theory]
    [InlineData(Easing.Type.Linear, 1.5f, 1)]
    [InlineData(Easing.Type.EaseInQuad, 1.5f, 2.25f)]
    [InlineData(Easing.Type.Spring, 0.5f, 1.051016f)]
    [InlineData(Easing.Type.EaseOutQuad, 0.5f, 0.75f)]
    [InlineData(Easing.Type.EaseInOutQuad, 0.75f, 0.875f)]
    [InlineData(Easing.Type.EaseInOutCubic, 0.75f, 0.9375f)]
    [InlineData(Easing.Type.EaseInOutQuart, 0.25f, 0.03125f)]
    [InlineData(Easing.Type.EaseInOutQuint, 0.75f, 0.984375f)]
    [InlineData(Easing.Type.EaseInOutSine, 0.25f, 0.146447f)]
    [InlineData(Easing.Type.EaseInOutExpo, 0.75f, 0.984375f)]
    [InlineData(Easing.Type.EaseInOutCirc, 0.25f, 0.066987f)]
    [InlineData(Easing.Type.EaseOutCirc, 2.1f, 0)]
    [InlineData(Easing.Type.EaseInBounce, 0.5f, 0.234375f)]
    [InlineData(Easing.Type.EaseInOutBounce, 0.75f, 0.882813f)]
    [InlineData(Easing.Type.EaseInOutBack, 0.25f, -0.099682f)]
    [InlineData(Easing.Type.EaseOutElastic, 0.5f, 1.015625f)]
    [InlineData(Easing.Type.EaseInElastic, 0.5f, -0.015625f)]
    public void Curves_between_their_ends(Easing.Type type, float value, float expected) =>
        Assert.Equal(expected, LerpByType(0, 1, value, type), 1e-4f);

    [Fact]
    public void Angles_take_the_shorter_arc_and_unknown_curves_stay_at_the_start()
    {
        // The result is not wrapped: from 350 to 10 the way leads up through 360, and from 10 to
        // 350 down through 0.
        Assert.Equal(360, Clerp(350, 10, 0.5f));
        Assert.Equal(0, Clerp(10, 350, 0.5f));

        Loop.Begin();
        var errors = new List<string>();
        Log.MessageLogged += (_, text) => errors.Add(text);
        // An unsupported type and an undefined number both log an error and return the start
        // value.
        Assert.Equal(3, LerpByType(3, 8, 0.5f, Easing.Type.Punch));
        Assert.Equal(3, LerpByType(3, 8, 0.5f, (Easing.Type)40));
        Assert.Equal(["Punchは未対応です", "40は未対応です"], errors);
    }

    [Fact]
    public void A_limited_step_never_passes_its_goal()
    {
        // The step from 10 towards the goal 0 is held between 2 and 5. A proposed 100 lies on the
        // wrong side but still moves by 2, to 8, and -100 moves by 5, to 5.
        Assert.Equal(8, MathUtils.ClampChange(100, 10, 0, 2, 5));
        Assert.Equal(5, MathUtils.ClampChange(-100, 10, 0, 2, 5));
        // The goal 9 is nearer than the smallest step of 2, so the result stops there.
        Assert.Equal(9, MathUtils.ClampChange(0, 10, 9, 2, 5));
        // A tenth of the way from 0.004 to 0 is less than the smallest step of 0.01, and that step
        // would pass 0, so the result is 0.
        Assert.Equal(0, MathUtils.LerpMinMax(0.004f, 0, 0.1f, 0.01f, 0.05f));
    }

    [Fact]
    public void Signed_angles_and_binomial_coefficients()
    {
        Assert.Equal(90, MathUtils.SignedAngleY(Vector3.UnitZ, Vector3.UnitX), 3);
        // The angle of the way between two points is measured from +Y, with +X at -90.
        Assert.Equal(-90, MathUtils.SignedAngle(Vector2.Zero, Vector2.UnitX), 3);
        Assert.Equal(180, MathUtils.SignedAngle(Vector2.Zero, -Vector2.UnitY), 3);
        Assert.Equal(45, MathUtils.SignedVerticalAngle(Vector3.UnitZ, new Vector3(0, 1, 1)), 3);
        Assert.Equal(-30, MathUtils.AngleAroundAxis(Maths.Euler(0, 20, 0), Maths.Euler(0, 350, 0), Vector3.UnitY), 3);
        // The range excludes -180 and includes 180, so -180 becomes 180.
        Assert.Equal([180f, 180, -179], new[] { -180f, 540, 181 }.Select(MathUtils.NormalizeAngle));
        // The way from 20 to 0 leads upwards to 360 here, and half of it is 190.
        Assert.Equal(190, MathUtils.LerpAroundAxis(Maths.Euler(0, 20, 0), Maths.Euler(0, 0, 0), 0.5f, Vector3.UnitY).ToEuler().Y, 2);
        Assert.Equal([10L, 1, 20, 3, 1, 1],
            new[] { (5, 2), (4, 0), (6, 3), (3, 2), (0, 0), (1, 1) }.Select(c => MathUtils.NCR(c.Item1, c.Item2)));
    }

    [Fact]
    public void A_rotation_splits_into_swing_and_twist()
    {
        // The twist about Y is applied first and the swing about X after it, and the split must
        // return the two in these roles.
        var q = Maths.AngleAxis(40, Vector3.UnitX) * Maths.AngleAxis(70, Vector3.UnitY);
        Assert.True(MathUtils.DecomposeSwingTwist(q, Vector3.UnitY, out var swing, out var twist));
        Assert.Equal(70, twist.Yaw(), 2);
        Assert.Equal(40, Maths.Angle(swing, Quaternion.Identity), 2);
        // Without any rotation the method returns false and leaves a half turn in twist, so the
        // result has to be checked before twist is used.
        Assert.False(MathUtils.DecomposeSwingTwist(Quaternion.Identity, Vector3.UnitY, out _, out twist));
        Assert.Equal(180, Maths.Angle(twist, Quaternion.Identity), 2);
    }

    /// <summary>
    /// NaN as x marks a miss, for which the point must be zero. Segments on one line meet in the
    /// middle of their overlap: 0 to 4 and 2 to 6 share 2 to 4, which gives 3. The direction of a
    /// segment does not matter.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 4, 0, 2, 0, 6, 0, 3, 0)]
    [InlineData(0, 0, 2, 0, 3, 0, 2, 0, 2, 0)]
    [InlineData(0, 0, 4, 4, 0, 4, 4, 0, 2, 2)]
    [InlineData(0, 5, 0, 1, 0, 2, 0, 3, 0, 2.5f)]
    [InlineData(0, 0, 1, 0, 2, 0, 3, 0, float.NaN, 0)]
    [InlineData(0, 0, 1, 0, 0, 1, 1, 1, float.NaN, 0)]
    public void Segments_intersect(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4, float x, float y)
    {
        var meet = MathUtils.LineIntersect(new(x1, y1), new(x2, y2), new(x3, y3), new(x4, y4), out var at);
        Assert.Equal((!float.IsNaN(x), float.IsNaN(x) ? Vector2.Zero : new Vector2(x, y)), (meet, at));
    }

    [Fact]
    public void Nearest_points_and_spheres()
    {
        Vector3 a = new(0, 0, 0), b = new(4, 0, 0), beyond = new(6, 1, 0);
        // By default the line goes on past b, so the nearest point is at 6. With the last two
        // flags as false and true it is held at b, and with false alone a point beyond the end is
        // a miss.
        Assert.True(MathUtils.NearestPointOnLine(a, b, beyond, out var at));
        Assert.Equal(6, at.X);
        Assert.True(MathUtils.NearestPointOnLine(a, b, beyond, out at, false, true));
        Assert.Equal(4, at.X);
        Assert.False(MathUtils.NearestPointOnLine(a, b, beyond, out _, false));
        // A line without length has no direction, so this is a miss with a zero point.
        Assert.False(MathUtils.NearestPointOnLine(a, a, beyond, out at));
        Assert.Equal(Vector3.Zero, at);

        Assert.True(MathUtils.IntersectRaySphere(a, Vector3.UnitX, b, 1, out at));
        Assert.Equal(3, at.X, 4);
        // A ray that starts inside the sphere hits at its own origin. From outside it hits the
        // near side, at 4 - 1 = 3.
        Assert.True(MathUtils.IntersectRaySphere(a, Vector3.UnitX, a, 1, out at));
        Assert.Equal(a, at);
        Assert.False(MathUtils.IntersectRaySphere(a, -Vector3.UnitX, b, 1, out _));
    }

    [Fact]
    public void Each_named_curve_is_the_curve_of_its_type()
    {
        Vector3 start = new(1, 2, 3), end = new(4, -5, 9);
        foreach (var type in Enum.GetValues<Easing.Type>().Where(t => t != Easing.Type.Punch))
        {
            Assert.Equal(LerpByType(1, 4, 0.3f, type), Call(type, 1f, 4f));
            Assert.Equal(LerpByType(start, end, 0.3f, type), Call(type, start, end));
        }

        // Finds the method that has the name of the enum value, with T choosing between the float
        // and the Vector3 overload. A new type without such a method fails here.
        static T Call<T>(Easing.Type type, T start, T end) =>
            (T)typeof(Easing).GetMethod($"{type}", [typeof(T), typeof(T), typeof(float)])!.Invoke(null, [start, end, 0.3f])!;
    }

    /// <summary>The first segment runs from the origin to (4, 4).</summary>
    [Theory]
    [InlineData(0, 2, 2, 0, 1f)]
    [InlineData(4, 4, 9, 0, 4f)]
    [InlineData(6, 6, 2, 2, 3f)]
    [InlineData(0, 2, 0.5f, 1.5f, null)]
    [InlineData(1, 0, 5, 4, null)]
    [InlineData(5, 5, 6, 6, null)]
    public void Segments_meet_at_their_crossing_or_in_the_middle_of_their_overlap(float x1, float y1, float x2, float y2, float? expected)
    {
        var meets = MathUtils.LineIntersect(Vector2.Zero, new(4, 4), new(x1, y1), new(x2, y2), out var point);
        // Each hit lies on the diagonal, so one number gives both coordinates. In the first miss
        // the lines would cross at (1, 1), but the second segment ends before it.
        Assert.Equal((expected != null, new Vector2(expected ?? 0)), (meets, point));
    }

    /// <summary>
    /// The plane is y = 1. Going from 0 to 4 in height crosses it after a quarter of the way, at x
    /// = 2. A segment that lies within the plane counts as parallel and gives no point.
    /// </summary>
    [Theory]
    [InlineData(0, 4, true)]
    [InlineData(2, 4, false)]
    [InlineData(0, 0, false)]
    [InlineData(1, 1, false)]
    public void A_segment_meets_a_plane_only_between_its_ends_and_never_in_parallel(float fromY, float toY, bool expected)
    {
        var meets = MathUtils.IntersectSegmentPlane(new(0, fromY, 0), new(8, toY, 0), Vector3.UnitY, planeDot: 1, out var point);
        Assert.Equal((expected, expected ? new Vector3(2, 1, 0) : Vector3.Zero), (meets, point));
    }
}
