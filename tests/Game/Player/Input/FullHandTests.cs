using Content;

namespace Tests;

/// <summary>What a player with mouse and keys learns while the right hand holds a spirit and the left one is free.</summary>
public sealed class FullHandTests : IDisposable
{
    readonly GoalYard _yard = new(build: kit =>
    {
        kit.Charger(new(-4, 0, 6), Spirit.SpiritType.Fire);
        kit.Lever(new(-2, 0, 6));
        kit.Plaque(new(-6, 0, 6), "Level.Text.Stone");
        kit.Elevator(new(-4, 0, 2), rise: 3);
    });

    public FullHandTests()
    {
        Game.UseDesktopControls();
        Player.Instance.WarpTo(new Vector3(-4, 0, 2), Quaternion.Identity);
        Assert.Contains(Game.Step(2).Texts, text => text.EndsWith("it carries you over: Left click"));
        LookAt(Game.The<Charger>());
        Game.Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.NotNull(Right.HoldSpirit);
    }

    GameDriver Game => _yard.Game;
    static HandDevice Left => Player.Instance.LeftHandDevice;
    static HandDevice Right => Player.Instance.RightHandDevice;

    public void Dispose() => _yard.Dispose();

    [Fact]
    public void Signs_and_targets_point_out_the_free_hand()
    {
        Assert.Contains(Game.Texts, text => text.EndsWith("it carries you over: Right click"));
        var lever = Game.The<Lever>();
        LookAt(lever);
        Assert.Equal((lever, lever), (Left.Pointer.CurrentPointable, Right.Pointer.CurrentPointable));
        Assert.NotNull(lever.GetPointReaction(Left));
        Assert.Null(lever.GetPointReaction(Right));
    }

    [Fact]
    public void The_devices_are_put_down_together_once_both_hands_are_empty()
    {
        Game.Press(KeyCode.G).Run(seconds: 1);
        Assert.Equal((true, true), (Left.IsHoldingDevice, Right.IsHoldingDevice));
        Assert.Contains("Empty both hands to put the devices down", Game.Texts);

        Game.Press(KeyCode.MouseLeft).Run(seconds: 1);
        Assert.Equal((true, true), (Left.IsHoldingDevice, Right.IsHoldingDevice));
        Game.Press(KeyCode.G).Step(2);
        Assert.Equal((false, false), (Left.IsHoldingDevice, Right.IsHoldingDevice));
    }

    [Fact]
    public void A_lift_takes_the_spirit_while_the_player_can_still_see_it()
    {
        Game.The<Elevator>().MoveUp();
        Game.Step(2);
        Assert.Null(Right.HoldSpirit);
        Assert.Contains("SE_SPIRIT_DIST_DELETE", Game.Sounds);
        Assert.True(ScreenFade.Instance.CurrentColor.A < 0.1f);
    }

    void LookAt(Pointable target) =>
        Game.LookAt(target.Object.GetInChildren<Collider>()!.Bounds.Center);
}
