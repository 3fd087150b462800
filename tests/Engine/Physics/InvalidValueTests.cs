/*
 * Writes NaN, infinite and non-positive values to a body and its transform and expects each to be
 * refused with a logged error instead of an exception. The table supplies the write and the member
 * name the message has to contain; the test then lets the crate land to show that its state stayed
 * usable.
 */
namespace Tests;

public sealed class InvalidValueTests : EngineFixture
{
    /// <summary>
    /// One bad component among finite ones has to be enough for a refusal.
    /// </summary>
    static readonly Vector3 NaN = new(0, float.NaN, 0);
    static readonly Vector3 Infinite = new(float.PositiveInfinity, 0, 0);

    public static TheoryData<string, Action<Body>> Writes => new()
    {
        { "Velocity", b => b.Velocity = NaN },
        { "Velocity", b => b.Velocity = Infinite },
        { "AngularVelocity", b => b.AngularVelocity = NaN },
        { "Mass", b => b.Mass = 0 },
        { "Mass", b => b.Mass = -1 },
        { "Mass", b => b.Mass = float.NaN },
        { "Mass", b => b.Mass = float.PositiveInfinity },
        { "CenterOfMass", b => b.CenterOfMass = NaN },
        { "AddForce", b => b.AddForce(NaN) },
        { "AddTorque", b => b.AddTorque(Infinite) },
        { "MovePosition", b => b.MovePosition(NaN) },
        { "MoveRotation", b => b.MoveRotation(new Quaternion(NaN, 1)) },
        { "Position", b => b.Transform.Position = NaN },
        { "Position", b => b.Transform.LocalPosition = Infinite },
        { "Rotation", b => b.Transform.Rotation = new Quaternion(Infinite, 1) },
        { "Scale", b => b.Transform.LocalScale = NaN },
    };

    [Theory, MemberData(nameof(Writes))]
    public void An_invalid_value_is_refused_with_one_error_and_the_body_falls_on(string member, Action<Body> write)
    {
        Floor();
        var crate = Make<BoxCollider>(new(0, 2, 0), more: o =>
        {
            o.Name = "Crate";
            o.Add(new Body { Mass = 3 });
        });
        // Five steps leave the crate still in the air, so the bad write hits a moving body.
        Steps(5);

        write(BodyOf(crate));
        Run(seconds: 2);

        // Half the height of the unit crate above the floor: it went on falling and landed where
        // it would have anyway.
        AssertNear(new(0, 0.5f, 0), crate.Transform.Position, within: 0.02f);
        // A mass of 3 differs from the default of 1, so a reset to the default would be noticed.
        Assert.Equal(3, BodyOf(crate).Mass);
        var error = Assert.Single(Errors);
        Assert.Contains(member, error);
        Assert.Contains("Crate", error);
        Errors.Clear();
    }

    [Fact]
    public void A_zero_mass_is_refused_before_the_body_is_attached()
    {
        // The initializer runs before the body has an object, so the check must work without one.
        Assert.Equal(1, new Body { Mass = 0 }.Mass);
        Assert.Single(Errors);
        Errors.Clear();
    }
}
