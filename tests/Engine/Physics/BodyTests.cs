namespace Tests;

public sealed class BodyTests : Yard
{
    [Fact]
    public void A_crate_falls_and_rests()
    {
        Floor();
        var crate = Make<BoxCollider>(new(0, 2, 0), more: o => { o.Add<Body>(); o.Add<Ear>(); });
        Steps(200);
        Near(new(0, 0.5f, 0), crate.Transform.Position, 0.02f);
        Assert.True(BodyOf(crate).IsSleeping);
        Assert.Equal(["hit BoxCollider", "rest BoxCollider"], crate.Get<Ear>()!.Heard.Distinct());
    }
}
