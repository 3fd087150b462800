/*
 * Plays one tour of the effects garden in a single driven game. A warp stone makes the exhibits
 * active, buttons set off most of them, the pool reacts to the player being put in it, and a
 * second stone leads away again. Game and player are shared by the steps, so their order matters:
 * the storm exhibit is inactive before the first warp and after the last. Press goes through Use,
 * which places the player, aims and pulls the trigger.
 */
using Game.Effect;

namespace Tests;

public sealed class EffectsGardenTests
{
    /// <summary>Rendering each exhibit also compiles its shaders, and the driver fails on one that is broken.</summary>
    [Fact]
    public void A_warp_stone_leads_to_the_garden_where_every_exhibit_plays_and_resets()
    {
        using var game = GameDriver.Enter("Test_Gimmicks");
        Assert.False(game.Object("StormExhibit").Active);
        Use("Isle8", new Vector3(1, 0.05f, -4.9f), "GardenStone").Run(seconds: 2);
        Assert.True(game.Object("StormExhibit").Active);

        Press("Storm", seconds: 1);
        Assert.NotEmpty(game.The<LightningEffectManager>().Object.GetAll<LineRenderer>(inactive: false));
        game.RunUntil(() => game.Object("Surge").Active).Look(64, 36);

        var statue = game.The<MeshRenderer>("BlastExhibit/Statue");
        Press("Blast", seconds: 2);
        Assert.False(statue.IsShown);
        Assert.Null(game.TryObject("Puff"));
        Assert.Contains(game.Object("Rubble").GetAll<Body>(), stone => stone.Transform.LocalPosition.Length() > 1);
        // With the 2 seconds of the press, 8 seconds have now passed, by which time the statue
        // must be back and the rubble gone.
        game.Run(seconds: 6);
        Assert.Equal((true, false), (statue.IsShown, game.Object("Rubble").Active));

        Press("Portal", seconds: 3.5f);
        Assert.False(game.Object("PortalExhibit/Barrier").Active);
        Assert.True(game.The<Renderer>("PortalExhibit/Ring").Values.IsKeywordOn("_EnableObjectRingClipping"));

        Press("Brazier", seconds: 1);
        Assert.True(game.The<ParticleSystem>("Jet").Count > 0);
        var bowl = game.The<MeshRenderer>("BrazierExhibit/Bowl");
        Assert.Equal(2, bowl.Materials.Length);
        game.RunUntil(() => bowl.Materials.Length == 1, seconds: 5).Look(64, 36);

        Player.Instance.Transform.Position = game.Object("PoolExhibit/Pool").Transform.Position;
        game.Run(seconds: 1).Look(64, 36);
        Assert.True(game.Object("Tint").Active);

        Use("EffectsGarden", new Vector3(0, 0, -5), "CourseStone").Run(seconds: 2);
        Assert.False(game.Object("StormExhibit").Active);

        void Press(string exhibit, float seconds) =>
            Use($"{exhibit}Exhibit", new Vector3(0.6f, 0, -2), $"{exhibit}Exhibit/Button").Run(seconds).Look(64, 36);

        GameDriver Use(string place, Vector3 standAt, string target)
        {
            // The pose is local to the place, so the player faces along that object's own forward
            // axis however it is turned in the world.
            Player.Instance.Transform.Pose = game.Object(place).Transform.PoseToWorld(new Pose(standAt, Quaternion.Identity));
            game.RightHand.Hold(Button.Grip);
            game.Run(seconds: 0.3f).RightHand.AimAt(target);
            game.Run(seconds: 0.3f).RightHand.Press(Button.Trigger);
            return game;
        }
    }
}
