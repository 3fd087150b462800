namespace Tests;

public sealed class Chapter3Map3Walkthrough() : Walkthrough(Chapter3Map3.Recipe, Lowest, Middle, Top)
{
    static void Lowest(ScriptedPlayer player)
    {
        player.GoTo("PlayerStart", right: -1, ahead: 4);
        player.Wait(seconds: 1);
        player.Fight();
        player.Use("Charger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", ahead: 6);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }

    static void Middle(ScriptedPlayer player)
    {
        player.PutDown("PlayerStart", right: 1.5f, ahead: 4);
        player.Fight("a large bullet", human => BurstLargeBullet(human, player.Find("TwinCharger")));
        player.Fight();
        player.GoTo("PlayerStart", ahead: 8);
        player.PullIn("Fetters");
        player.GoTo("Exit", ahead: -6);
        player.GoToNextArea();
    }

    /// <summary>Earns a trophy.</summary>
    static bool BurstLargeBullet(HumanPlayer human, SceneObject twin)
    {
        LargeBullet? Falling() => human.Senses.Bullets.Select(b => b.Bullet).OfType<LargeBullet>().FirstOrDefault(b => b.IsFlying);

        for (var tries = 0; tries < 6 && human.Charge(Spirit.SpiritType.Earth, isStrong: true); tries++)
        {
            human.WalkTo(twin.Transform.PointToWorld(Vector3.UnitX * 2), until: () => Falling() != null);
            human.WaitUntil(() => Falling() != null, seconds: 8);
            if (Falling() is { } bullet && human.Shoot(bullet.Object) && human.WaitUntil(() => bullet.CurrentDurability == 0, seconds: 1))
                return true;
        }
        return false;
    }

    static void Top(ScriptedPlayer player)
    {
        player.GoTo("Seal", ahead: -4);
        player.PutDown("Seal");
        player.Fight("Mobs/LastFight");
        player.Use("FireCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("Seal", ahead: 4);
        player.PullIn("Fetters");
        player.FinishAtGoal();
    }

    [Theory]
    [InlineData(4)]
    [InlineData(9)]
    public void A_Mortar_lobs_its_bullet_over_the_shut_shutter(float ahead)
    {
        using var game = GameDriver.Enter(Chapter3Map3.Recipe.Id);
        game.StartIn("Area3").GoTo("PlayerStart", ahead: ahead);
        LargeBullet? Flying() => game.All<LargeBullet>().FirstOrDefault(b => b.IsFlying);

        game.RunUntil(() => Flying() != null, seconds: 12);
        var bullet = Flying()!;
        var start = bullet.Transform.Position;
        game.Run(seconds: 2);
        Assert.True(bullet.IsFlying && Vector3.Distance(bullet.Transform.Position, start) > 4, "It burst on the shutter");
    }
}
