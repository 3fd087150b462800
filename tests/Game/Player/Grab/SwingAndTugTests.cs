namespace Tests;

/// <summary>Swinging a jib's bell, and tearing a held object out of its flight.</summary>
public class SwingAndTugTests
{
    const float MaxForce = 130;

    [Theory]
    [InlineData(0, true)]
    [InlineData(10, true)]
    [InlineData(0, false)]
    public void A_bell_that_is_pulled_back_and_let_go_rings_the_gong(float asideMetres, bool pulls)
    {
        Pendulum bell = null!;
        using var game = Battlefield.Open(kit =>
        {
            bell = kit.Jib(foot: new(-4, 0, 12), bell: new(0, 1.6f, 12));
            kit.Gong(new(0, 0.4f, 15.2f), 0, element: null);
        });
        var controls = game.UseDesktopControls();
        Battlefield.PutPlayerAt(new(asideMetres, 0, 0));
        Catch(game, bell.Transform);
        game.Run(seconds: 1);
        Assert.Contains(game.Texts, text => text.StartsWith("Pull it back"));

        controls.Set(KeyCode.E, pulls);
        game.Run(seconds: 1.5f);
        Assert.True(bell._Grabbable.IsBeingGrabbed);
        controls.Set(KeyCode.E, false);
        controls.Set(KeyCode.MouseLeft, false);
        game.Run(seconds: 3);
        Assert.Equal(pulls, game.Sounds.Contains("SE_MAP_GONG"));

        game.Run(seconds: 5);
        Assert.InRange(Vector3.Distance(bell.Transform.Position, new(0, 1.6f, 12)), 0, 0.15f);
    }

    [Theory]
    [InlineData("mouse", -1)]
    [InlineData("mouse", 1)]
    [InlineData("stick", -1)]
    [InlineData("key", -1)]
    [InlineData("nothing", -1)]
    public void Any_desktop_tug_resists_whichever_way_the_object_flies(string tug, float flightZ)
    {
        using var game = Battlefield.Open(kit => kit.Crate(new(0, 0, 12)).Add(new TugAssist { Direction = new(0, 0, flightZ) }));
        var controls = game.UseDesktopControls();
        var crate = game.The<Grabbable>("Crate");
        Catch(game, crate.Transform, above: 0.4f);
        game.Run(seconds: 0.5f);
        Assert.Contains(game.Texts, text => text.Contains("yank aside"));

        var force = new ResistanceForce();
        controls.Set(KeyCode.E, tug == "key");
        for (var frame = 0; frame < 30; frame++)
        {
            // A flick of 15 degrees in an eighth of a second.
            if (tug == "mouse" && frame < 8) controls.MoveMouse(new Vector2(21, 0));
            if (tug == "stick") controls.Set(PadAxis.RightX, frame < 8 ? 1 : 0);
            game.Step();
            force.Update(crate, new Vector3(0, 0, flightZ), MaxForce);
        }
        game.Step();
        Assert.Equal(tug == "nothing" ? 0 : MaxForce, force.TotalResistanceForceMag, 3f);
        Assert.Equal(tug == "nothing" ? 0.2f : 1, VRInput.GetVibrationStrength(Const.LeftOrRight.Right), 0.03f);

        var allocated = GC.GetAllocatedBytesForCurrentThread();
        force.Update(crate, Vector3.UnitZ, MaxForce);
        Assert.Equal(allocated, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData(0, -3, true, 53)]
    [InlineData(0, -2.9f, false, 49.5f)]
    [InlineData(0, 10, false, 50)]
    [InlineData(9, 5, true, 60.3f)]
    [InlineData(8, 5, false, 50)]
    [InlineData(0, -200, true, MaxForce)]
    public void Only_a_firm_pull_away_from_the_direction_counts(float x, float z, bool counts, float total)
    {
        var grabbable = new Grabbable();
        var force = new ResistanceForce { TotalResistanceForceMag = 50 };
        grabbable.SetCurrentMagnetMotionVector(new Vector3(x, 0, z));
        Assert.Equal(counts, force.Update(grabbable, Vector3.UnitZ * 7, MaxForce));
        Assert.Equal(total, force.TotalResistanceForceMag, 0.05f);
    }

    static void Catch(GameDriver game, Transform target, float above = 0)
    {
        game.Step(5).TurnTo(target.Position + Vector3.UnitY * above).Run(seconds: 0.6f).DesktopControls.Set(KeyCode.MouseLeft, true);
        game.RunUntil(() => Player.Instance.IsGrabbing(null), seconds: 1);
    }
}
