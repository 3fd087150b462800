/*
 * Checks that Holds reports a hold for as long as at least one owner has neither let go nor been
 * destroyed.
 */
namespace Tests;

public sealed class HoldsTests
{
    [Fact]
    public void Stays_held_until_every_owner_has_let_go()
    {
        var holds = new Holds();
        var scene = holds.Add("scene");
        var talk = holds.Add("talk");

        scene.Dispose();
        // The second Dispose must do nothing. If it released once more, it would end the hold of
        // talk.
        scene.Dispose();
        Assert.True(holds.Any);
        talk.Dispose();
        Assert.False(holds.Any);
    }

    [Fact]
    public void An_old_maps_hold_ends_with_the_map_and_cannot_end_a_new_one()
    {
        var holds = new Holds();
        var old = holds.Add("old map");
        holds.ReleaseAll();
        Assert.False(holds.Any);

        holds.Add("new map");
        // A handle from before ReleaseAll is spent and must not touch holds added later.
        old.Dispose();
        Assert.True(holds.Any);
    }

    [Fact]
    public void A_destroyed_owner_holds_nothing()
    {
        var holds = new Holds();
        var owner = new Owner();
        holds.Add(owner);
        Assert.True(holds.Any);

        // The owner sends no notice, so Holds has to look at IsAlive when it is asked.
        owner.IsAlive = false;
        Assert.False(holds.Any);
    }

    sealed class Owner : IDestroyable
    {
        public bool IsAlive { get; set; } = true;
    }
}
