namespace Tests;

/// <summary>The machines of the course, set going by somebody who stands before them and has nothing but head and hands.</summary>
public sealed class CourseTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Gimmicks");

    public void Dispose()
    {
        _game.Dispose();
        Assert.Empty(_game.Errors);
    }

    /// <summary>Puts the player before a station, or somewhere on it.</summary>
    void StandAt(string station, float x = 0, float z = -1.5f)
    {
        var place = _game.Object(station).Transform;
        Player.Instance.Transform.SetPose(place.PointToWorld(new Vector3(x, 0, z)), place.Rotation);
        _game.RightHand.Hold(Button.Grip);
        _game.Run(seconds: 0.3f);
    }

    void Use(string name)
    {
        _game.RightHand.AimAt(name);
        _game.Run(seconds: 0.3f);
        _game.RightHand.Press(Button.Trigger);
    }

    void WaitForFlag(string station) => _game.RunUntil(() => _game.Machine($"{station}/Flag").ActiveState == "Up", seconds: 15);

    [Fact]
    public void Spirits_strike_gongs_and_change_on_the_way()
    {
        foreach (var station in new[] { "GongStation", "ChangeStation" })
        {
            StandAt(station);
            Use($"{station}/Charger");
            _game.Run(seconds: 1);
            Use($"{station}/Gong/Disc");
            WaitForFlag(station);
        }
    }
}
